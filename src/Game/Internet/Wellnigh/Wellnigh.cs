namespace Game;

/// <summary>Wellnigh, the company that makes the little lamp: the colours of its pages and of its own system.</summary>
static class Wellnigh
{
    public static readonly Palette Brand = new(Ground: new(0xFFFFF8EA), Sheet: new(0xFFFFFFFF), Line: new(0xFFF0DFBE),
        Ink: new(0xFF17424D), Soft: new(0xFF4E727B), Accent: new(0xFF23707F));
    public static readonly SKColor Amber = new(0xFFF5B84B);
}
