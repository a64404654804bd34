using Engine;
using static Game.Theme;
using static Game.TwoDrive;

namespace Game;

/// <summary>A file that can be downloaded, with its progress.</summary>
sealed class TwoDriveVanLoadList : Component
{
    const float Height = 74;
    const int Waiting = 0, Loading = 1, Loaded = 2;

    /// <summary>In seconds.</summary>
    public const float LoadTime = 1;

    Text percent = null!;
    Meter progress = null!;

    /// <summary>What is shown at the right, by state; see <see cref="ShowState"/>.</summary>
    SceneObject[] lookByState = null!;

    protected override void Started() => ShowState(TwoDriveVan1.IsDownloaded ? Loaded : Waiting);

    public void StartLoading()
    {
        ShowState(Loading);
        Tween.Value(Object, 0, 1, LoadTime, share =>
        {
            percent.SetText($"{(int)(share * 100)}%");
            progress.Level = share;
        }).With(Eases.Linear).Then(() => ShowState(Loaded));
    }

    /// <param name="state">0 not loaded, 1 loading, 2 loaded.</param>
    void ShowState(int state)
    {
        for (var i = 0; i < lookByState.Length; i++) lookByState[i].Active = i == state;
    }

    internal static TwoDriveVanLoadList Make(string name)
    {
        var file = new TwoDriveVanLoadList { percent = OneLine("0%", Small, Brand.Soft, TextAlign.Right) };
        file.progress = Meter(8, Brand);
        var waiting = Icon("download", 24, Brand.Soft).FromRight(16).Object;
        var loading = Group("loading",
            file.progress.FromRight(88, 150, 8),
            file.percent.FromRight(16, 64, 28)).Fill();
        var loaded = Icon("check", 26, Brand.Accent).FromRight(16).Object;
        file.lookByState = [waiting, loading, loaded];
        var face = new Panel { Color = Brand.Sheet };
        var button = new Button { Face = face, Colors = [Brand.Sheet, Brand.Ground, Brand.Line] };
        file.Name("file").At(0, 0, TableWidth, Height).Object.With(face).With(button);
        file.WithChildren(
            Icon("file", 24, Brand.Accent).FromLeft(16),
            OneLine(name, Body, Brand.Ink).FromLeft(56, 560, 36),
            Rule(Brand.Line).AlongBottom(height: 1)).WithChildren(file.lookByState);        // Started hides all but one
        return file;
    }
}
