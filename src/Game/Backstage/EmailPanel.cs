using Data;
using Engine;

namespace Game;

/// <summary>Letters of other people, kept by the company.</summary>
sealed class EmailPanel : Component
{
    const float Step = 164;

    SceneObject listpanel = null!, currentemailpanel = null!;

    internal static SceneObject Make(HoutaiPanel system, TotalPanel total)
    {
        var panel = new EmailPanel { listpanel = Group("listpanel").Fill(), currentemailpanel = Group("letter").Fill().Hide() };
        var letters = system.Content.Mails.Select(id => Tables.Letters.GetValueOrDefault(id)).OfType<Letter>().ToArray();
        // The envelopes lie alternately a little to the left and to the right.
        foreach (var (i, letter) in letters.Index())
            panel.listpanel.Add(EmailItem(letter, () => panel.ShowSingleEmail(letter)).At(i % 2 * 24 - 12, ((letters.Length - 1) / 2f - i) * Step - 30));
        void Back()
        {
            if (panel.listpanel.Active) total.ShowCorridor();
            else
            {
                panel.currentemailpanel.Active = false;
                panel.listpanel.Active = true;
            }
        }
        return HoutaiPanel.MakeRoom("emailpanel", HoutaiPanel.Title("^houtai02"), Back, panel.listpanel, panel.currentemailpanel).With(panel);
    }

    void ShowSingleEmail(Letter letter)
    {
        currentemailpanel.DestroyChildren();
        currentemailpanel.Add(Singleemail(letter));
        currentemailpanel.Active = true;
        listpanel.Active = false;
    }

    static string InSoftColor(string label) => $"<color=#6B5B50>{I18N.Say(label)}</color>";

    static Text Line(float size, Func<string> words, bool bold = false)
    {
        var line = OneLine("", size, Posthorn.Brand.Ink, bold: bold);
        line.SetText(words);
        return line;
    }

    /// <summary>Makes an open envelope that shows the letter when clicked.</summary>
    static SceneObject EmailItem(Letter letter, Action open)
    {
        var brand = Posthorn.Brand;
        var envelope = new Panel { Color = brand.Sheet, Radius = 5, Shadow = 14, Border = brand.Line };
        var button = new Button();
        button.Clicked += open;
        var o = new SceneObject("emailitem").With(envelope).With(button).WithChildren(
            new AirmailEdge().AlongTop(height: 8).Object,
            Posthorn.Face(I18N.Say(letter.sender), 84, 4).Pin(0, 0.5f).At(32, -4),
            Line(28, () => I18N.Say(letter.title), bold: true).AlongTop(top: 24, height: 40, left: 148, right: 240),
            Line(20, () => InSoftColor("^houtai24") + Posthorn.SplitSender(I18N.Say(letter.sender)).Name).AlongTop(top: 66, height: 30, left: 148, right: 460),
            Line(20, () => InSoftColor("^houtai22") + I18N.Say(letter.sendTime)).AlongTop(top: 96, height: 30, left: 148, right: 460),
            OneLine("^houtai25", 20, brand.Accent, TextAlign.Right, bold: true).Pin(1, 0.5f).At(-36, -4, 200, 32)).At(0, 0, 1080, 140);
        button.ShowState = state =>
        {
            envelope.Border = state == ButtonState.Idle ? brand.Line : Wellnigh.Amber;
            o.ScaleTo(state == ButtonState.Idle ? 1 : 1.01f, 0.2f);
        };
        return o;
    }

    static SceneObject Singleemail(Letter letter)
    {
        const float width = 900;
        var paragraphs = Passage.Of(letter).Where(passage => passage.Kind is PassageKind.Words or PassageKind.Link)
            .Select(passage =>
            {
                var line = Paragraph("", 24, passage.Kind == PassageKind.Link ? Posthorn.Brand.Soft : Posthorn.Brand.Ink);
                // Links don't work on paper.
                line.SetText(() => passage.Kind == PassageKind.Link ? $"[{I18N.Say(passage.Text)}]" : I18N.Say(passage.Text));
                return (SceneObject)line;
            });
        SceneObject[] head = [Line(20, () => InSoftColor("^houtai24") + I18N.Say(letter.sender)).At(0, 0, 0, 30), Line(20, () => InSoftColor("^houtai22") + I18N.Say(letter.sendTime)).At(0, 0, 0, 30)];
        var title = Paragraph(letter.title, 38, Posthorn.Brand.Ink, font: "serif", spacing: 1.1f);
        var sheet = new Panel { Color = Posthorn.Brand.Sheet, Radius = 5, Shadow = 28 }.Name("sheet").Object
            .With(new LayoutGroup { Stretches = true, Left = 72, Right = 72, Top = 56, Bottom = 64, Spacing = 18 })
            .WithChildren([title, .. head, Rule(Posthorn.Brand.Line).At(0, 0, 0, 1), .. paragraphs]);
        var edge = new AirmailEdge().AlongTop(height: 8).Object;
        sheet.WithChildren(edge.With(new LayoutIgnored()));
        (sheet.Pivot, sheet.SizeDelta) = (new(0.5f, 0.5f), new(width, 0));
        return sheet.At(0, -30);
    }
}
