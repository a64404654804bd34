namespace Game;

public static partial class Kit
{
    const float MaxPictureHeight = 560;

    /// <summary>
    /// Builds the parts of a letter, post or article for a column: texts with their clues, links, pictures and recordings.
    /// </summary>
    /// <param name="width">Width of the column.</param>
    /// <param name="pictures">Folder of the pictures, such as "Email/".</param>
    public static IEnumerable<SceneObject> Passages(
        IEnumerable<Passage> passages, Palette brand, float width, string pictures = "", float size = Theme.Body,
        float spacing = 1.3f) =>
        passages.Select(passage => passage.Kind switch
        {
            PassageKind.Link when passage.Page != "" => PageLink(passage.Text, passage.Page, brand, width, passage.AsOwner, size),
            PassageKind.Picture => CluePhoto(passage, pictures, width),
            PassageKind.Recording => new TapEmail(passage.Text, brand, width),
            PassageKind.Words or PassageKind.Link => ClueParagraph(passage, brand, size, spacing).At(0, 0, width, 0).Object,
        });

    /// <summary>Builds a post or a comment from the text of a table's field: lines and pictures, each with its clue.</summary>
    public static IEnumerable<SceneObject> StoryPassages(string lines, Palette brand, float width, float size = Theme.Body)
    {
        var passages = Passage.Read(lines).Select(FindPicture);
        return Passages(passages, brand, width, size: size);
    }

    /// <summary>Replaces the name of a picture by its path in the player's language, and adds the clue in the picture.</summary>
    static Passage FindPicture(Passage passage)
    {
        if (passage.Kind != PassageKind.Picture) return passage;
        var name = passage.Text;
        return passage with { Text = StoryPicturePath(name), Clue = Clue.In(name) };
    }

    /// <summary>A text that marks its clues; it updates when the language changes.</summary>
    /// <param name="before">Returns a text to put in front, such as the speaker's name.</param>
    /// <param name="values">Replace {0}, {1}, ... in the text.</param>
    public static MultiplyText ClueParagraph(
        Passage passage, Palette brand, float size = Theme.Body, float spacing = 1.3f, bool bold = false,
        Func<string>? before = null, string font = "sans", params string[] values)
    {
        var text = ClueText(size, brand.Ink, bold, spacing, font);
        if (passage.Clue == "") passage = passage with { Clue = Clue.In(passage.Text) };
        var clues = passage.Clues;
        if (clues.Length > 1) text.JointClues = clues;
        text.FillWith(() =>
        {
            text.Show(before?.Invoke() + I18N.Say(passage.Text, values));
            text.MarkClue(clues.FirstOrDefault(""), MarkedPhrase());
        });
        return text;

        string MarkedPhrase()
        {
            if (passage.Phrase != "") return I18N.Say(passage.Phrase);
            if (clues is []) return "";
            return Clue.Row(clues[0]) is { } clue ? Clue.Text(clue) : "";
        }
    }

    /// <summary>
    /// The author's name in the head of a letter or comment. If the
    /// signature at the end is a clue, the name is marked as the same clue.
    /// </summary>
    /// <param name="signedTexts">The author's text, the last of which may be a signature.</param>
    /// <param name="line">Key of the whole line that contains the name; null if it is only the name.</param>
    public static MultiplyText AuthorName(
        string name, IEnumerable<Passage> signedTexts, Palette brand, float size = Theme.Body, bool bold = false,
        string? line = null)
    {
        var clues = signedTexts.SelectMany(passage => passage.Clues);
        var signature = clues.FirstOrDefault(EndsWithName, "");
        return ClueParagraph(new(line ?? name, signature, name), brand, size, bold: bold);

        bool EndsWithName(string clue) =>
            Clue.Row(clue) is { } row && Clue.Text(row).EndsWith(I18N.Say(name), StringComparison.Ordinal);
    }

    /// <summary>A link to a page of the fictional web.</summary>
    public static SceneObject PageLink(
        string label, string page, Palette brand, float width, bool asOwner = false, float size = Theme.Body)
    {
        var words = OneLine(label, size, brand.Accent);
        var textWidth = TextLayout.MeasureWidth(words.Content, words.Style);
        var underline = Block(brand.Accent).Name("img_line");
        var link = new Button();
        link.ShowState = state => underline.Object.Height = state == ButtonState.Idle ? 1 : 2;
        link.Clicked += () =>
        {
            link.Object.GetAbove<ScalePanel>()?.HidePanel();        // the enlarged sheet would cover the page
            Home.OpenPage(page, asOwner);
        };
        var linkWidth = MathF.Min(textWidth, width);
        var linkHeight = MathF.Ceiling(size * 1.55f);
        return new SceneObject("link").With(new Area()).With(link).At(0, 0, linkWidth, linkHeight).WithChildren(
            words.Fill(right: -4),      // a little wider, so that rounding never adds an ellipsis
            underline.AlongBottom(height: 1));
    }

    /// <summary>A picture with its clue, as wide as the column, but not higher than <see cref="MaxPictureHeight"/>.</summary>
    static SceneObject CluePhoto(Passage passage, string folder, float width)
    {
        var name = passage.Text;
        var picture = CluePicture(folder + name, radius: 4);
        picture.SetClue(passage.Clue != "" ? passage.Clue : Clue.In(name));
        var sprite = picture.Object.Get<Image>()!.Sprite;
        if (sprite is null) return picture;     // the file is missing
        var scale = MathF.Min(width / sprite.Width, MaxPictureHeight / sprite.Height);
        return picture.At(0, 0, sprite.Width * scale, sprite.Height * scale);
    }
}
