using Engine;
using static Game.Theme;

namespace Game;

partial class HB3Top
{
    /// <summary>Texts of the clock.</summary>
    public Text crtDate = null!, crtTime = null!, crtWeek = null!;

    internal static HB3Top Look()
    {
        var top = new HB3Top();
        top.crtWeek = Part(Soft);
        top.crtDate = Part(Soft);
        top.crtTime = Part(Ink, bold: true);
        var pause = IconButton("pause", gameManager.saveManager.ShowPausePanel, HomeScene.Bar - 8);
        pause.Object.With(new MenuSounds());
        var clock = Row(16, top.crtWeek, top.crtDate, top.crtTime, pause.Name("btn_pause")).FromRight(12, 0, HomeScene.Bar);
        new SceneObject("top").With(new Panel { Color = Ground.WithAlpha(225) }).With(top).WithChildren(clock, Rule().AlongBottom(height: 1));
        return top.AlongTop(height: HomeScene.Bar);

        static Text Part(SkiaSharp.SKColor color, bool bold = false)
        {
            var part = Label("", Small, color, bold: bold, wrap: false);
            part.Fit = Fit.Both;
            return part;
        }
    }
}
