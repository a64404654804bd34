using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Shows progress while the system opens a recording or compares it with a known voice.</summary>
sealed class VoiceLoadingDialog : Component
{
    const float FillTime = 3, ResultTime = 2;

    static readonly SKColor success = new(0xFF3E7D4F), failure = new(0xFFB23A30);

    CodeRun code = null!;
    Meter img_slider = null!;
    Text txt_loading = null!;

    internal static VoiceLoadingDialog Make()
    {
        var brand = Wellnigh.Brand;
        var dialog = new VoiceLoadingDialog { img_slider = Meter(14, brand, Wellnigh.Amber), txt_loading = Label("", 28, brand.Ink, TextAlign.Center, bold: true, wrap: false), code = CodeRun.Make(brand.Soft.WithAlpha(120), 5) };
        var card = new Panel { Color = brand.Sheet, Radius = 14, Shadow = 36 }.At(0, 0, 760, 340).WithChildren(
            dialog.txt_loading.At(0, 104, 700, 48),
            dialog.img_slider.At(0, 44, 600, 14),
            dialog.code.At(0, -78, 600, 130));
        return dialog.Name("voiceloadingdialog").Fill().Hide().WithChildren(new Panel { Color = brand.Ink.WithAlpha(110) }.Fill(), card);
    }

    internal void Open(Action then) => Show("^houtai33", showResult: () => { }, then);

    internal void Compare(bool isRight, Action then)
    {
        var result = isRight ? "^houtai52" : "^houtai53";
        Show("^houtai51", ShowResult, then, resultSeconds: isRight ? ResultTime : I18N.ReadingTime(result));

        void ShowResult()
        {
            txt_loading.SetText(result);
            txt_loading.Color = img_slider.Bar.Color = isRight ? success : failure;
        }
    }

    /// <param name="doing">Key of the text that is shown with the percentage.</param>
    /// <param name="showResult">Called when the bar is full.</param>
    /// <param name="then">Called when the dialog has closed, some seconds later.</param>
    void Show(string doing, Action showResult, Action then, float resultSeconds = ResultTime)
    {
        Object.Active = true;
        Object.ToFront();
        txt_loading.Color = Wellnigh.Brand.Ink;
        img_slider.Bar.Color = Wellnigh.Amber;
        var typing = Run(code.TypeListing(0.3f));
        Run(Loading());

        Routine Loading()
        {
            yield return Tween.Value(Object, 0, 1, FillTime, share =>
            {
                img_slider.Level = share;
                txt_loading.SetText(doing, ((int)(share * 100)).ToString());
            });
            typing.Stop();
            showResult();
            yield return resultSeconds;
            Object.Active = false;
            then();
        }
    }
}
