using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A news report: a picture with a headline, a voice clip, and its subtitles.</summary>
public sealed class BeginingNewsWindow : Component
{
    public const float Width = 1016, Height = 560;

    readonly int voiceNumber;
    readonly SceneObject scanLine;

    /// <summary>Keys of the subtitles.</summary>
    public string[] zimus { get; }

    /// <param name="number">Number of the voice clip.</param>
    /// <param name="lines">Start of the subtitles' keys, which are numbered from 01.</param>
    public BeginingNewsWindow(int number, string headline, string lines, params SceneObject[] picture)
    {
        voiceNumber = number;
        zimus = [.. Enumerable.Range(1, 3).Select(i => $"{lines}{i:00}")];
        var title = Label(headline, 34, SKColors.White, wrap: false).Serif();
        scanLine = new Panel { Color = Theme.Accent.WithAlpha(70), TakesPointer = false }.At(0, Height / 2, Width, 2).Object;
        Object.With(new Panel { Color = SKColors.Black, TakesPointer = false }).At(0, 20, Width, Height).WithChildren(
            [.. picture, new Panel { Color = SKColors.Black.WithAlpha(190), TakesPointer = false }.AlongBottom(height: 76), title.AlongBottom(height: 76, left: 32), scanLine]);
        Object.ClipRadius = 0;
        Object.Scale = new(1, 0);
        Object.Hide();
    }

    public void Open()
    {
        Object.Active = true;
        Object.ScaleTo(1, 0.1f).With(Eases.InCubic);
        gameManager.soundManager.PlayAudioClip(VoiceClip);
        scanLine.MoveYTo(-Height / 2, 5).With(Eases.Linear);
    }

    public void Close() => Object.ScaleTo(0, 0.1f);

    AudioClip? VoiceClip => Resources.Sound($"Sound/opening_{(I18N.IsChinese ? "cn" : "en")}/{voiceNumber}");
}
