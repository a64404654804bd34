using static Game.Theme;

namespace Game;

/// <summary>The profiles of all players, whose names are in the preference "players", and a button for a new one.</summary>
sealed class Profiles : Component
{
    readonly List<UserItem> rows = [];
    readonly DeleteWindow damagedNotice = Confirm("^error_save_damaged", "^btn_ok", no: null);

    public string currentusername { get; private set; } = "";

    /// <summary>The button for a new profile was pressed.</summary>
    public event Action? AddPressed;

    /// <summary>Lists the profiles and selects the last one.</summary>
    [Template("Title/profiles")]
    Profiles()
    {
        var names = Preferences.Text("players").Split(';');
        foreach (var name in names.Where(name => name != "")) rows.Add(new UserItem(name, SelectUser));
        SelectUser(names[^1]);      // selects none if there is no player yet: the list is then [""]
        var addButton = Button("^menu_new", () => AddPressed?.Invoke(), "add");
        var buttonRow = Row(16, rows.Select(row => row.Object));
        buttonRow.Add(addButton.Name("plusitem").At(0, 0, 260, UserItem.Height));
        this.Fill().WithChildren(
            buttonRow.At(-400, 0, 0, UserItem.Height),
            damagedNotice);
    }

    void SelectUser(string name)
    {
        currentusername = name;
        foreach (var row in rows) row.SetSelected(row.un == name);
    }

    /// <summary>Says that the save can't be read.</summary>
    public void ShowSaveHurt() => damagedNotice.Show();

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

    readonly Panel background = new() { Radius = 12 };
    readonly Text nameLabel = OneLine("", Body, align: TextAlign.Center);

    /// <summary>The player's name.</summary>
    public string un { get; }
    public bool isselected { get; private set; }

    public UserItem(string name, Action<string> select)
    {
        un = name;
        nameLabel.Content = TextLayout.EscapeMarkup(name);
        Object.With(background).OnClick(() => select(name));
        this.Name("useritem-" + name).At(0, 0, 200, Height).WithChildren(
            nameLabel.Fill(left: 12, right: 12));
    }

    public void SetSelected(bool on)
    {
        isselected = on;
        background.Color = on ? Raised : Ground;
        background.Border = on ? Accent : Line;
        nameLabel.Color = on ? SkiaSharp.SKColors.White : Soft;
        ShowHover(false);
    }

    /// <summary>Enlarges the button under the pointer, unless it is selected.</summary>
    void ShowHover(bool over) =>
        Object.ScaleTo(over && !isselected ? HoverScale : 1, HoverTime).With(Eases.InOutQuad);

    public void PointerEnter() => ShowHover(true);
    public void PointerExit() => ShowHover(false);
}
