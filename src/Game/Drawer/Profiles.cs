using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The profiles of all players, whose names are in the preference "players", and a button for a new one.</summary>
sealed class Profiles : Component
{
    readonly List<UserItem> userlists = [];
    readonly DeleteWindow savehurtWindow = Confirm("^error_save_damaged", "^btn_ok", no: null);

    public string currentusername { get; private set; } = "";

    /// <summary>The button for a new profile was pressed.</summary>
    public event Action? AddPressed;

    /// <summary>Lists the profiles and selects the last one.</summary>
    [Template("Title/profiles")]
    Profiles()
    {
        var names = Preferences.Text("players").Split(';');
        foreach (var name in names.Where(name => name != "")) userlists.Add(new UserItem(name, SelectUser));
        SelectUser(names[^1]);      // selects none if there is no player yet: the list is then [""]
        var addButton = Button("^menu_new", () => AddPressed?.Invoke(), "add");
        var userGroup = Row(16, userlists.Select(row => row.Object));
        userGroup.Add(addButton.Name("plusitem").At(0, 0, 260, UserItem.Height));
        this.Fill().WithChildren(
            userGroup.At(-400, 0, 0, UserItem.Height),
            savehurtWindow);
    }

    void SelectUser(string name)
    {
        currentusername = name;
        foreach (var row in userlists) row.SetSelected(row.un == name);
    }

    /// <summary>Says that the save can't be read.</summary>
    public void ShowSaveHurt() => savehurtWindow.Show();

    [Sample]
    static void Sample()
    {
        var before = Preferences.Text("players");
        Preferences.Set("players", "Ida;Wim");
        Windows.Open<Profiles>();
        Preferences.Set("players", before);
    }

    [Sample(":hurt")]
    static void Hurt() => Windows.Open<Profiles>().ShowSaveHurt();
}

/// <summary>The button of a profile.</summary>
sealed class UserItem : Component, IEnter, IExit
{
    internal const float Height = 64;
    const float HoverScale = 1.1f, HoverTime = 0.2f;

    readonly Panel img_avatar = new() { Radius = 12 };
    readonly Text txt_username = OneLine("", Body, align: TextAlign.Center);

    /// <summary>The player's name.</summary>
    public string un { get; }
    public bool isselected { get; private set; }

    public UserItem(string name, Action<string> select)
    {
        un = name;
        txt_username.Content = TextLayout.EscapeMarkup(name);
        Object.With(img_avatar).OnClick(() => select(name));
        this.Name("useritem-" + name).At(0, 0, 200, Height).WithChildren(
            txt_username.Fill(left: 12, right: 12));
    }

    public void SetSelected(bool on)
    {
        isselected = on;
        img_avatar.Color = on ? Raised : Ground;
        img_avatar.Border = on ? Accent : Line;
        txt_username.Color = on ? SkiaSharp.SKColors.White : Soft;
        ShowHover(false);
    }

    void ShowHover(bool over) => Object.ScaleTo(over ? HoverScale : 1, HoverTime).With(Eases.InOutQuad);

    public void PointerEnter()
    {
        if (!isselected) ShowHover(true);
    }

    public void PointerExit()
    {
        if (!isselected) ShowHover(false);
    }
}
