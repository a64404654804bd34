using static Game.Wellnigh;

namespace Game;

/// <summary>Shows progress while the system opens a recording or compares it with a known voice.</summary>
sealed class VoiceLoadingDialog : Component
{
    const float FillTime = 3, ResultTime = 2;

    readonly Text status = OneLine("", 28, Brand.Ink, TextAlign.Center, bold: true);
    readonly Meter progress = Meter(14, Brand, Amber);
    readonly CodeRun code = new(Brand.Soft.WithAlpha(120), maxLines: 5);

    internal VoiceLoadingDialog()
    {
        var shade = new Panel { Color = Brand.Ink.WithAlpha(110) };
        var card = new Panel { Color = Brand.Sheet, Radius = 14, Shadow = 36 }.WithChildren(
            status.At(0, 104, 700, 48),
            progress.At(0, 44, 600, 14),
            code.At(0, -78, 600, 130));
        this.Name("voiceloadingdialog").WithChildren(
            shade.Fill(),
            card.At(0, 0, 760, 340));
    }

    /// <summary>Shows how a recording is opened.</summary>
    internal void Open(Action closed) => Show(PlayOpening(closed));

    /// <summary>Shows how a recording is compared with a known voice.</summary>
    internal void Compare(bool isRight, Action closed) => Show(PlayComparison(isRight, closed));

    void Show(Routine routine)
    {
        Object.Active = true;
        Object.ToFront();
        Run(routine);
    }

    Routine PlayOpening(Action closed)
    {
        yield return FillBar("^houtai33");
        yield return ResultTime;
        Object.Active = false;
        closed();
    }

    Routine PlayComparison(bool isRight, Action closed)
    {
        var result = isRight ? "^houtai52" : "^houtai53";
        var resultColor = isRight ? VoiceLock.AcceptedColor : VoiceLock.RefusedColor;
        yield return FillBar("^houtai51");
        status.SetText(result);
        status.Color = resultColor;
        progress.Bar.Color = resultColor;
        yield return isRight ? ResultTime : I18N.ReadingTime(result);
        Object.Active = false;
        closed();
    }

    /// <summary>Fills the bar while the terminal types code.</summary>
    /// <param name="doing">Key of the text that is shown with the percentage.</param>
    Routine FillBar(string doing)
    {
        status.Color = Brand.Ink;
        progress.Bar.Color = Amber;
        var typing = Run(code.TypeListing(0.3f));
        yield return Tween.Value(Object, 0, 1, FillTime, ShowProgress);
        typing.Stop();

        void ShowProgress(float share)
        {
            var percent = (int)(share * 100);
            progress.Level = share;
            status.SetText(doing, percent.ToString());
        }
    }
}
