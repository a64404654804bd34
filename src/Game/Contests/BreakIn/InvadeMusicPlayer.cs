using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// Plays the song of the telephone's owner. The game's own music pauses,
/// and the song continues while the player opens other applications.
/// </summary>
sealed class InvadeMusicPlayer : Component
{
    static readonly Palette look = new(Ground: new(0xFF2A1626), Sheet: new(0xFF38203A), Line: new(0xFF5B3A5C), Ink: new(0xFFFBEFF6), Soft: new(0xFFCBA9C2), Accent: new(0xFFF08FBF));

    Playback song = null!;
    SceneObject record = null!;
    Meter progress = null!;
    Text time = null!;
    Image playIcon = null!;

    internal static SceneObject Make(InvadePhoneDialog phone, PhoneApp app)
    {
        var player = new InvadeMusicPlayer { song = phone.SongOf(app) };
        player.progress = Meter(8, look);
        player.time = OneLine("", Small, look.Soft, TextAlign.Center, font: "mono");
        player.record = new Record { Color = look.Accent }.At(0, 96, 290, 290);
        var btnPlay = IconButton("play", player.song.PlayOrPause, 84, look.Ink, look).Name("btnPlay");
        player.playIcon = btnPlay.Object.GetBelow<Image>().First();
        return PhonePage.Frame(look, app.Name, phone.ShowHome, player.Fill().WithChildren(
            player.record,
            SeekArea.Over(player.progress.At(0, -112, 330, 8), player.song.PlayFrom),
            player.time.At(0, -144, 330, 30),
            btnPlay.At(0, -216)));
    }

    protected override void Frame()
    {
        playIcon.Source = song.IsPlaying ? "Icon/pause" : "Icon/play";
        if (song.IsPlaying) record.Rotation -= 40 * Clock.Delta;
        progress.Level = song.Position / song.Length;
        time.Content = $"{Playback.FormatTime(song.Position)} / {Playback.FormatTime(song.Length)}";
    }

    /// <summary>A turning record with grooves and a label.</summary>
    sealed class Record : Graphic
    {
        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            var radius = rect.Width / 2;
            Brush.Color = new SKColor(0xFF140A14).Fade(alpha);
            canvas.DrawCircle(rect.MidX, rect.MidY, radius, Brush);
            // Grooves, and two reflections of light across them.
            Brush.Style = SKPaintStyle.Stroke;
            (Brush.StrokeWidth, Brush.Color) = (1, SKColors.White.WithAlpha(22).Fade(alpha));
            for (var r = radius * 0.42f; r < radius - 6; r += 9) canvas.DrawCircle(rect.MidX, rect.MidY, r, Brush);
            (Brush.StrokeWidth, Brush.Color) = (18, SKColors.White.WithAlpha(16).Fade(alpha));
            canvas.DrawArc(SKRect.Inflate(rect, -radius * 0.3f, -radius * 0.3f), 20, 46, false, Brush);
            canvas.DrawArc(SKRect.Inflate(rect, -radius * 0.3f, -radius * 0.3f), 200, 46, false, Brush);
            // The label with its hole and a printed line, which shows that the record turns.
            Brush.Style = SKPaintStyle.Fill;
            Brush.Color = Color.Fade(alpha);
            canvas.DrawCircle(rect.MidX, rect.MidY, radius * 0.34f, Brush);
            Brush.Color = look.Ground.Fade(alpha);
            canvas.DrawCircle(rect.MidX, rect.MidY, 7, Brush);
            canvas.DrawRoundRect(rect.MidX - 34, rect.MidY + 22, 68, 4, 2, 2, Brush);
        }
    }
}
