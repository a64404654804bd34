namespace Game;

/// <summary>A news report: a picture with a headline, a voice clip, and its subtitles.</summary>
public sealed class BeginingNewsWindow : Component
{
    public const float Width = 1016, Height = 560;
    const float HeadlineHeight = 76;
    const int SubtitleCount = 3;

    readonly int voiceNumber;
    readonly SceneObject scanLine = Block(Theme.Accent.WithAlpha(70));

    /// <summary>Keys of the subtitles.</summary>
    internal string[] Subtitles { get; }
    public string[] zimus => Subtitles;

    /// <param name="number">Number of the voice clip.</param>
    /// <param name="subtitleKey">Start of the subtitles' keys, which are numbered from 01.</param>
    public BeginingNewsWindow(int number, string headline, string subtitleKey, params SceneObject[] picture)
    {
        voiceNumber = number;
        Subtitles = [.. Enumerable.Range(1, SubtitleCount).Select(i => $"{subtitleKey}{i:00}")];
        var title = OneLine(headline, 34, SKColors.White, font: "serif");
        Object.ClipChildren();
        Object.Scale = new(1, 0);       // flat, until Open unfolds the window
        Object.With(Block(SKColors.Black)).WithChildren(picture).WithChildren(
            Block(SKColors.Black.WithAlpha(190)).AlongBottom(height: HeadlineHeight),
            title.AlongBottom(height: HeadlineHeight, left: 32),
            scanLine.At(0, Height / 2, Width, 2));
    }

    public void Open()
    {
        Object.Active = true;
        Object.ScaleTo(1, 0.1f).With(Eases.InCubic);
        gameManager.soundManager.Speak(VoiceClip);
        scanLine.MoveYTo(-Height / 2, 5).With(Eases.Linear);
    }

    public void Close() => Object.ScaleTo(0, 0.1f);

    AudioClip? VoiceClip
    {
        get
        {
            var language = I18N.IsChinese ? "cn" : "en";
            return Resources.Sound($"Sound/opening_{language}/{voiceNumber}");
        }
    }
}
