using Data;
using Engine;

namespace Game;

public static partial class Kit
{
    const float MaxPictureHeight = 560;

    /// <summary>Paragraphs for a column: clue texts, links and clue pictures, as letters, posts, articles and sites show them.</summary>
    /// <param name="width">Of the column.</param>
    /// <param name="pictures">Folder of the pictures, such as "Email/".</param>
    public static IEnumerable<SceneObject> Passages(IEnumerable<Passage> passages, Palette brand, float width, string pictures = "", float size = Theme.Body, float spacing = 1.3f) =>
        passages.Select(passage => passage.Kind switch
        {
            PassageKind.Link when passage.Page != "" => PageLink(passage.Text, passage.Page, brand, width, passage.AsOwner, size),
            PassageKind.Picture => CluePhoto(passage, pictures, width),
            PassageKind.Recording => TapEmail.Make(passage.Text, brand, width),
            PassageKind.Words or PassageKind.Link => ClueParagraph(passage, brand, size, spacing).At(0, 0, width, 0).Object,
        });

    /// <summary>What somebody says on a site: lines and pictures in the form of the tables, each with the clue that lies in it.</summary>
    public static IEnumerable<SceneObject> Said(string lines, Palette brand, float width, float size = Theme.Body) =>
        Passages(Passage.Read(lines, "", "").Select(LocalizePicture), brand, width, "Image/", size);

    /// <summary>Pictures with words have one for each language.</summary>
    static Passage LocalizePicture(Passage passage) => passage.Kind == PassageKind.Picture ? passage with { Text = SearchedPicture.PathOf(passage.Text)["Image/".Length..], Clue = Clue.In(passage.Text) } : passage;

    /// <summary>A text with its clue; in another language it is filled anew.</summary>
    /// <param name="before">Words in front, such as who speaks.</param>
    /// <param name="values">What its {0}, {1}, ... stand for.</param>
    public static MultiplyText ClueParagraph(Passage passage, Palette brand, float size = Theme.Body, float spacing = 1.3f, bool bold = false, Func<string>? before = null, string font = "sans", params string[] values)
    {
        var text = ClueText(size, brand.Ink, bold, spacing, font);
        if (passage.Clue == "") passage = passage with { Clue = Clue.In(passage.Text) };
        var clues = passage.Clues;
        if (clues.Length > 1) text.otheritem = clues;
        text.Compose(() => text.SetContent3(before?.Invoke() + I18N.Say(passage.Text, values), clues.FirstOrDefault(""),
            passage.Phrase != "" ? I18N.Say(passage.Phrase) : clues.Length > 0 && Clue.Row(clues[0]) is { } clue ? Clue.Text(clue) : ""));
        return text;
    }

    /// <summary>Who says it, in the head of a letter or a comment. Where the signature is a clue, so is the name up there.</summary>
    /// <param name="line">What stands in that line; only the name for null.</param>
    public static MultiplyText Signer(string name, IEnumerable<Passage> passages, Palette brand, float size = Theme.Body, bool bold = false, string? line = null)
    {
        var clue = passages.SelectMany(passage => passage.Clues).FirstOrDefault(id => Clue.Row(id) is { } row && Clue.Text(row).EndsWith(I18N.Say(name), StringComparison.Ordinal), "");
        return ClueParagraph(new(line ?? name, clue, name), brand, size, bold: bold);
    }

    /// <summary>Words that open a page of the fictional web.</summary>
    public static SceneObject PageLink(string label, string page, Palette brand, float width, bool asOwner = false, float size = Theme.Body)
    {
        var words = Words(label, size, brand.Accent);
        var line = Block(brand.Accent);
        var link = new Button { Look = state => line.Object.SizeDelta = new(0, state == ButtonState.Idle ? 1 : 2) };
        link.Clicked += () =>
        {
            link.Object.GetAbove<ScalePanel>()?.HidePanel();        // it would lie over the page
            gameManager.homeScene!.OpenPage(page, asOwner);
        };
        return new SceneObject("link").With(new Area()).With(link)
            .Holds(words.Fill(right: -4), line.Bottom(1).Name("img_line"))
            .At(0, 0, MathF.Min(TextLayout.Advance(words.Content, words.Style), width), MathF.Ceiling(size * 1.55f));
    }

    /// <summary>A picture as wide as the text, or as high as a page allows.</summary>
    static SceneObject CluePhoto(Passage passage, string folder, float width)
    {
        var picture = CluePicture(folder + passage.Text, radius: 4);
        picture.SetContent(passage.Clue != "" ? passage.Clue : Clue.In(passage.Text));
        if (picture.Object.Get<Image>()!.Sprite is { } sprite)
        {
            var scale = MathF.Min(width / sprite.Width, MaxPictureHeight / sprite.Height);
            picture.At(0, 0, sprite.Width * scale, sprite.Height * scale);
        }
        return picture;
    }
}
