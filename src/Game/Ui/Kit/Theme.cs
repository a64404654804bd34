namespace Game;

/// <summary>
/// Colours and sizes of the player's desktop and its windows. Sites of the fictional web have a <see cref="Palette"/> each.
/// </summary>
public static class Theme
{
    public static readonly SKColor Ground = new(0xFF0B1018);
    public static readonly SKColor Panel = new(0xFF131C28);
    public static readonly SKColor Raised = new(0xFF1B2736);
    public static readonly SKColor Line = new(0xFF26364A);
    public static readonly SKColor Ink = new(0xFFDCE6F0);
    public static readonly SKColor Soft = new(0xFF8FA3B8);
    public static readonly SKColor Accent = new(0xFF5BD1E6);
    public static readonly SKColor Warning = new(0xFFF2B84B);
    public static readonly SKColor Danger = new(0xFFE5484D);
    public static readonly SKColor Lamp = new(0xFFFFD48A);
    public static readonly SKColor Clear = SKColors.Transparent;

    public static readonly Palette Desk = new(Ground, Panel, Line, Ink, Soft, Accent) { Raised = Raised };

    public const float Small = 18, Body = 22, Title = 28, Head = 40;
    public const float Corner = 10, Grid = 8;
}
