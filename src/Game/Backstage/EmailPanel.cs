/*
 * Builds a page with two layers, a stack of clickable envelopes and one open letter, of which one
 * is visible at a time. The constructor looks up the letters named by the system's content and
 * makes an envelope for each. A click on an envelope runs ShowLetter, which builds a fresh sheet
 * and swaps the layers. GoBack swaps them back, or calls the leave callback when the envelopes are
 * already showing.
 */
using static Game.Furniture;
using static Game.Posthorn;

namespace Game;

/// <summary>Letters of other people, kept by the company.</summary>
sealed class EmailPanel : Component
{
    const string SenderCaption = "^houtai24", DateCaption = "^houtai22";

    readonly Action leave;
    readonly SceneObject envelopes = Group("listpanel");
    readonly SceneObject openLetter = Group("letter");

    internal EmailPanel(HoutaiPanel system, Action leave)
    {
        this.leave = leave;
        // Ids without an entry in Letters are dropped here, so that the lookup below finds each
        // one. The rest keep the order of Mails, which becomes their order from top to bottom.
        var knownIds = system.Content.Mails.Where(Tables.Letters.ContainsKey);
        AddEnvelopes([.. knownIds.Select(id => Tables.Letters[id])]);
        this.Furnish("emailpanel", RoomTitle("^houtai02"), GoBack,
            envelopes.Fill(),
            openLetter.Fill().Hide());
    }

    /// <summary>Lays out the envelopes from top to bottom, alternately a little to the left and to the right.</summary>
    void AddEnvelopes(Letter[] letters)
    {
        const float step = 164;
        foreach (var (i, letter) in letters.Index())
        {
            var x = i % 2 == 0 ? -12 : 12;
            // Negated because y grows upwards, so later letters lie lower. With a step of 164 and
            // a height of 140, 24 remain between two envelopes.
            var y = -OffsetInRow(i, letters.Length, step) - 30;
            var envelope = MakeEnvelope(letter, () => ShowLetter(letter));
            envelopes.Add(envelope.At(x, y, 1080, 140));
        }
    }

    /// <summary>Returns from an open letter to the envelopes, or from there to the corridor.</summary>
    void GoBack()
    {
        // Whether the envelopes are active is the only record of which layer is showing, so the
        // two Active flags must change together.
        if (envelopes.Active)
        {
            leave();
            return;
        }
        openLetter.Active = false;
        envelopes.Active = true;
    }

    void ShowLetter(Letter letter)
    {
        // GoBack only hides the sheet of the letter read before, so it is still here. Without this
        // step the new sheet would join the old one.
        openLetter.DestroyChildren();
        openLetter.Add(MakeSheet(letter));
        openLetter.Active = true;
        envelopes.Active = false;
    }

    // --- envelope ----------------------------------------------------------------------------------------------

    /// <summary>Makes an open envelope that shows the letter when clicked.</summary>
    static SceneObject MakeEnvelope(Letter letter, Action open)
    {
        var envelope = new SceneObject("emailitem");
        var paper = new Panel { Color = Brand.Sheet, Radius = 5, Shadow = 14, Border = Brand.Line };
        var button = new Button();
        button.Clicked += open;
        // Each state but Idle gives the amber border and enlarges the envelope by 1%, from a width
        // of 1080 to about 1091.
        button.ShowState = state =>
        {
            var isIdle = state == ButtonState.Idle;
            paper.Border = isIdle ? Brand.Line : Wellnigh.Amber;
            envelope.ScaleTo(isIdle ? 1 : 1.01f, 0.2f);
        };

        var face = Face(I18N.Say(letter.sender), 84, radius: 4);
        var title = OneLine("", 28, Brand.Ink, bold: true).Saying(() => I18N.Say(letter.title));
        var sender = DetailLine(SenderCaption, () => SplitSender(I18N.Say(letter.sender)).Name);
        var date = DetailLine(DateCaption, () => I18N.Say(letter.sendTime));
        var openLabel = OneLine("^houtai25", 20, Brand.Accent, TextAlign.Right, bold: true);
        return envelope.With(paper).With(button).WithChildren(
            new AirmailEdge().AlongTop(height: 8),
            face.FromTopLeft(32, 32),
            title.AlongTop(top: 24, height: 40, left: 148, right: 240),
            sender.AlongTop(top: 66, height: 30, left: 148, right: 460),
            date.AlongTop(top: 96, height: 30, left: 148, right: 460),
            openLabel.FromTopRight(36, 58, 200, 32));
    }

    /// <summary>Makes a line such as "From: Lisa Snyder", with the caption in a softer colour.</summary>
    static Text DetailLine(string caption, Func<string> value) =>
        OneLine("", 20, Brand.Ink).Saying(() => $"<color=#6B5B50>{I18N.Say(caption)}</color>{value()}");

    // --- letter ------------------------------------------------------------------------------------------------

    static SceneObject MakeSheet(Letter letter)
    {
        var title = Paragraph(letter.title, 38, Brand.Ink, font: "serif", spacing: 1.1f);
        var sender = DetailLine(SenderCaption, () => I18N.Say(letter.sender));
        var date = DetailLine(DateCaption, () => I18N.Say(letter.sendTime));
        // Kept out of the layout group, so that it lies along the paper's top edge instead of
        // being stacked below the paragraphs as the last child.
        var edge = new AirmailEdge().Object.With(new LayoutIgnored());

        var paper = new Panel { Color = Brand.Sheet, Radius = 5, Shadow = 28 };
        var layout = new LayoutGroup { Stretches = true, Left = 72, Right = 72, Top = 56, Bottom = 64, Spacing = 18 };
        return new SceneObject("sheet").With(paper).With(layout).At(0, -30, 900, 0).WithChildren(
        [
            title,
            sender.At(0, 0, 0, 30),
            date.At(0, 0, 0, 30),
            Rule(Brand.Line).At(0, 0, 0, 1),
            .. MakeParagraphs(letter),
            edge.AlongTop(height: 8),
        ]);
    }

    /// <summary>
    /// Yields one paragraph for each passage of words or link, in order. A passage of another kind
    /// yields nothing and so leaves no gap in the layout.
    /// </summary>
    static IEnumerable<SceneObject> MakeParagraphs(Letter letter)
    {
        foreach (var passage in Passage.Of(letter))
        {
            if (passage.Kind == PassageKind.Words)
                yield return Paragraph("", 24, Brand.Ink).Saying(() => I18N.Say(passage.Text));
            // Links don't work on paper, so they are only marked.
            if (passage.Kind == PassageKind.Link)
                yield return Paragraph("", 24, Brand.Soft).Saying(() => $"[{I18N.Say(passage.Text)}]");
        }
    }
}
