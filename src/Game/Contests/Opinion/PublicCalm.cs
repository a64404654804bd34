namespace Game;

/// <summary>What the parts of the opinion game have in common.</summary>
static class PublicCalm
{
    internal static readonly Palette Brand = new(
        Ground: new(0xFFE3F0EC), Sheet: new(0xFFFAFDFB), Line: new(0xFFCDDFDB),
        Ink: new(0xFF1F474D), Soft: new(0xFF557579), Accent: new(0xFF2B7C80));

    internal static readonly SKColor Calm = new(0xFF7FE3C6), Upset = new(0xFFFF7A68);

    /// <summary>Colours of a lit lamp, and of the land and the sea by night.</summary>
    internal static readonly SKColor Lamp = new(0xFFFFD27A), Night = new(0xFF17342F), Sea = new(0xFF0B1D26);

    static readonly string[] groupIcons = ["comment", "people", "heart", "question", "lamp", "star"];

    internal static string GroupName(int group) => "^yulun_group" + group;

    /// <param name="group">Number of a troll group.</param>
    internal static Image GroupIcon(int group, float size, SKColor color) => Icon(groupIcons[group], size, color);

    /// <summary>Makes a note with the icon of a troll group, and texts beside it.</summary>
    internal static Panel GroupNote(int group, params SceneObject[] texts) =>
        Block(Brand.Ground, radius: 17).WithChildren([GroupIcon(group, 20, Brand.Accent).FromLeft(12), .. texts]);

    /// <summary>Makes a large round button for the only action that is possible now. Keys press it, too.</summary>
    internal static Button PillButton(string text, Action action, string icon)
    {
        var button = MainButton(text, action, icon, Brand).PressedByKeys();
        (button.Face as Panel)!.Radius = 34;
        return button;
    }

    /// <summary>Makes a button with a question mark, which shows an explanation again.</summary>
    internal static Button HelpButton(string question, Action clicked) =>
        IconButton("question", clicked, 36, Brand.Accent, Brand).Tooltip(question);

    internal static void PlayOnly(int sound)
    {
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(sound);
    }
}
