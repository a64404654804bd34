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

    readonly Text percent = OneLine("0%", Small, Brand.Soft, TextAlign.Right);
    readonly Meter progress = Meter(8, Brand);

    /// <summary>What is shown at the right while the file is waiting, loading and loaded, in this order.</summary>
    readonly SceneObject[] lookByState;

    /// <param name="clicked">Called when the player clicks the file, loaded or not.</param>
    internal TwoDriveVanLoadList(string name, Action clicked)
    {
        var loading = Group("loading",
            progress.FromRight(88, 150, 8),
            percent.FromRight(16, 64, 28));
        lookByState =
        [
            Icon("download", 24, Brand.Soft).FromRight(16),     // waiting
            loading.Fill(),
            Icon("check", 26, Brand.Accent).FromRight(16),      // loaded
        ];
        var ground = new Panel { Color = Brand.Sheet };
        var button = new Button { Face = ground, Colors = [Brand.Sheet, Brand.Ground, Brand.Line] };
        button.Clicked += clicked;
        Object.With(ground).With(button);
        this.Name("file").At(0, 0, TableWidth, Height).WithChildren(
            Icon("file", 24, Brand.Accent).FromLeft(16),
            OneLine(name, Body, Brand.Ink).FromLeft(56, 560, 36),
            Rule(Brand.Line).AlongBottom(height: 1));
        this.WithChildren(lookByState);        // ShowState hides all but one
    }

    protected override void Started() => ShowState(TwoDriveVan1.IsDownloaded ? Loaded : Waiting);

    public void StartLoading()
    {
        ShowState(Loading);
        Tween.Value(Object, 0, 1, LoadTime, ShowProgress).With(Eases.Linear).Then(() => ShowState(Loaded));
    }

    void ShowProgress(float share)
    {
        percent.SetText($"{(int)(share * 100)}%");
        progress.Level = share;
    }

    /// <summary>Shows the look of a state and hides the others.</summary>
    /// <param name="state"><see cref="Waiting"/>, <see cref="Loading"/> or <see cref="Loaded"/>.</param>
    void ShowState(int state)
    {
        for (var i = 0; i < lookByState.Length; i++) lookByState[i].Active = i == state;
    }
}
