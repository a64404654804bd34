using Engine;
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

/// <summary>A folder of the mail client: its button and its letters.</summary>
public sealed class MailBtn : Component
{
    Text label = null!;
    Image icon = null!;
    Panel face = null!, mark = null!, unread = null!;

    public List<Letter> mailList { get; private set; } = [];

    /// <summary>Title of the folder, as a text key. It can depend on the content.</summary>
    public string Name { get; private set; } = "";

    internal static MailBtn Look(string name, string icon, Action choose)
    {
        var button = new MailBtn
        {
            Name = name,
            label = Label(name, Body, wrap: false),
            icon = Icon(icon, 24),
            face = new Panel { Radius = 8 },
            mark = Block(Brand.Accent, 2),
            unread = Badge("", Brand.Accent),
        };
        var click = new Button { Face = button.face };
        click.Clicked += choose;
        var o = new SceneObject(icon).With(button.face).With(click).With(button);
        o.WithChildren(
            button.mark.FromLeft(0, 4, 24),
            button.icon.FromLeft(20),
            button.label.Fill(left: 58, right: 48),
            button.unread.FromRight(14).Name("have_newMail").Hide());
        o.SizeDelta = new(0, 52);
        return button;
    }

    /// <summary>Despite its name: replaces the folder's letters, and shows their number after its title.</summary>
    public void AddMailData(IEnumerable<Letter> mails, string? name = null)
    {
        mailList = [.. mails];
        Name = name ?? Name;
        var gap = I18N.IsChinese ? "" : " ";
        label.SetText(mailList.Count == 0 ? Name : $"{I18N.Say(Name)}<size=18>{gap}({mailList.Count})</size>");
    }

    public void ShowUnread(int count)
    {
        unread.Object.Active = count > 0;
        unread.Object.GetBelow<Text>().First().SetText(count.ToString());
    }

    /// <summary>Highlights the button while its folder is selected.</summary>
    public void Highlight(bool on)
    {
        mark.Object.Active = on;
        label.Color = on ? Brand.Ink : Brand.Soft;
        icon.Color = on ? Brand.Accent : Brand.Soft;
        var idle = on ? Brand.Sheet : Brand.Sheet.WithAlpha(0);
        var button = Object.Get<Button>()!;
        button.SetColors(idle, hovered: on ? idle : Brand.Sheet.WithAlpha(110), pressed: Brand.Sheet.WithAlpha(160));
    }
}
