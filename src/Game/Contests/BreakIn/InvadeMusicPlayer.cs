using static Game.Theme;

namespace Game;

/// <summary>Plays the song of the telephone's owner, also while the player opens other applications.</summary>
sealed class InvadeMusicPlayer : Component
{
    internal static readonly Palette Colors = new(
        Ground: new(0xFF2A1626), Sheet: new(0xFF38203A), Line: new(0xFF5B3A5C),
        Ink: new(0xFFFBEFF6), Soft: new(0xFFCBA9C2), Accent: new(0xFFF08FBF));

    readonly Playback song;
    readonly Record record = new() { Color = Colors.Accent };
    readonly Meter progress = Meter(8, Colors);
    readonly Text time = OneLine("", Small, Colors.Soft, TextAlign.Center, font: "mono");
    readonly Image playIcon;

    internal InvadeMusicPlayer(Playback song)
    {
        this.song = song;
        var playButton = IconButton("play", song.PlayOrPause, 84, Colors.Ink, Colors);
        playIcon = playButton.IconImage();
        SeekArea.Over(progress, song.PlayFrom);     // a click on the bar plays from there
        this.WithChildren(
            record.At(0, 96, 290, 290),
            progress.At(0, -112, 330, 8),
            time.At(0, -144, 330, 30),
            playButton.Name("btnPlay").At(0, -216));
    }

    protected override void Frame()
    {
        playIcon.Source = song.IsPlaying ? "Icon/pause" : "Icon/play";
        if (song.IsPlaying) record.Object.Rotation -= 40 * Clock.Delta;
        progress.Level = song.Position / song.Length;
        time.Content = $"{Playback.FormatTime(song.Position)} / {Playback.FormatTime(song.Length)}";
    }

    /// <summary>A record with grooves and a label. Its reflections and a printed line show that it turns.</summary>
    sealed class Record : Graphic
    {
        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            var radius = rect.Width / 2;
            Brush.Color = new SKColor(0xFF140A14).Fade(alpha);
            canvas.DrawCircle(rect.MidX, rect.MidY, radius, Brush);
            DrawGrooves(canvas, rect, radius, alpha);
            DrawLabel(canvas, rect, radius, alpha);
        }

        void DrawGrooves(SKCanvas canvas, SKRect rect, float radius, float alpha)
        {
            Brush.Style = SKPaintStyle.Stroke;
            Brush.StrokeWidth = 1;
            Brush.Color = SKColors.White.WithAlpha(22).Fade(alpha);
            const float distance = 9;
            for (var groove = radius * 0.42f; groove < radius - 6; groove += distance)
                canvas.DrawCircle(rect.MidX, rect.MidY, groove, Brush);
            DrawReflections(canvas, rect, radius, alpha);
            Brush.Style = SKPaintStyle.Fill;
        }

        /// <summary>Draws two reflections of light, on opposite sides.</summary>
        static void DrawReflections(SKCanvas canvas, SKRect rect, float radius, float alpha)
        {
            const float startAngle = 20, length = 46;       // in degrees
            Brush.StrokeWidth = 18;
            Brush.Color = SKColors.White.WithAlpha(16).Fade(alpha);
            var middle = SKRect.Inflate(rect, -radius * 0.3f, -radius * 0.3f);
            canvas.DrawArc(middle, startAngle, length, useCenter: false, Brush);
            canvas.DrawArc(middle, startAngle + 180, length, useCenter: false, Brush);
        }

        void DrawLabel(SKCanvas canvas, SKRect rect, float radius, float alpha)
        {
            Brush.Color = Color.Fade(alpha);
            canvas.DrawCircle(rect.MidX, rect.MidY, radius * 0.34f, Brush);
            Brush.Color = Colors.Ground.Fade(alpha);
            canvas.DrawCircle(rect.MidX, rect.MidY, 7, Brush);       // the hole
            canvas.DrawRoundRect(rect.MidX - 34, rect.MidY + 22, 68, 4, 2, 2, Brush);       // a printed line
        }
    }
}
