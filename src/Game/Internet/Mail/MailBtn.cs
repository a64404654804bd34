using static Game.Posthorn;

namespace Game;

/// <summary>A folder of the mail client: its button and its letters.</summary>
public sealed class MailBtn : Component
{
    readonly Text label;
    readonly Image icon;
    readonly Button button;
    readonly Panel mark = Block(Brand.Accent, radius: 2);
    readonly Panel unread = Badge("", Brand.Accent);

    /// <param name="icon">Name of the icon, and also of the object.</param>
    internal MailBtn(string name, string icon, Action choose)
    {
        Name = name;
        label = OneLine(name);
        this.icon = Icon(icon, 24);
        var face = new Panel { Radius = 8 };
        button = new Button { Face = face };
        button.Clicked += choose;
        Object.With(face).With(button);
        this.Name(icon).At(0, 0, 0, 52).WithChildren(
            mark.FromLeft(0, 4, 24),
            this.icon.FromLeft(20),
            label.Fill(left: 58, right: 48),
            unread.FromRight(14).Name("have_newMail").Hide());
    }

    public List<Letter> mailList { get; private set; } = [];

    /// <summary>Title of the folder, as a text key. It can depend on the content.</summary>
    public string Name { get; private set; }

    /// <summary>Replaces the folder's letters, and shows their number after its title.</summary>
    public void SetLetters(IEnumerable<Letter> mails, string? name = null)
    {
        mailList = [.. mails];
        Name = name ?? Name;
        var gap = I18N.IsChinese ? "" : " ";
        label.SetText(mailList.Count == 0 ? Name : $"{I18N.Say(Name)}<size=18>{gap}({mailList.Count})</size>");
    }

    public void AddMailData(IEnumerable<Letter> mails, string? name = null) => SetLetters(mails, name);     // old name

    public void ShowUnread(int count)
    {
        unread.Object.Active = count > 0;
        unread.Object.GetBelow<Text>().First().SetText(count.ToString());
    }

    public void Highlight(bool on)
    {
        mark.Object.Active = on;
        label.Color = on ? Brand.Ink : Brand.Soft;
        icon.Color = on ? Brand.Accent : Brand.Soft;
        if (on) button.SetColors(Brand.Sheet, hovered: Brand.Sheet, pressed: Brand.Sheet.WithAlpha(160));
        else button.SetColors(Brand.Sheet.WithAlpha(0), hovered: Brand.Sheet.WithAlpha(110), pressed: Brand.Sheet.WithAlpha(160));
    }
}
