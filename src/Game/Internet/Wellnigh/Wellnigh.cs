using SkiaSharp;

namespace Game;

/// <summary>Wellnigh, the company behind the little lamp: round, warm, and sure of itself, on its pages and behind its doors.</summary>
static class Wellnigh
{
    public static readonly Palette Brand = new(Ground: new(0xFFFFF8EA), Sheet: new(0xFFFFFFFF), Line: new(0xFFF0DFBE), Ink: new(0xFF17424D), Soft: new(0xFF4E727B), Accent: new(0xFF23707F));
    public static readonly SKColor Amber = new(0xFFF5B84B);
}
