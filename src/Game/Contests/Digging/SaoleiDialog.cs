using Engine;

namespace Game;

/// <summary>
/// The open lamp. Numbers tell where the listening parts sit; all of them must be marked, and none touched, before its filament has burnt down.
/// Whoever touches one begins again at once.
/// </summary>
public sealed partial class SaoleiDialog : CustomDialog
{
    const int TotalSeconds = 300;
    const float ShortPause = 1, FaceSeconds = 2.2f, PlateSeconds = 7;

    SaoleiItem[] items = [];

    /// <summary>Parts that are not marked yet; marks that are left.</summary>
    int partsUnmarked, marksLeft;

    /// <summary>A click marks, too, for whoever has one button.</summary>
    bool marksOnClick;

    internal CountDown TimeLeft { get; } = CountDown.Make(Brand);

    internal bool iscanclick { get; private set; }

    /// <summary>Every part is found.</summary>
    internal bool IsClear { get; private set; }

    protected override void BeforeShowSize()
    {
        TimeLeft.SetTime(TotalSeconds);
        TimeLeft.Ticked += () => ShowTime(1);
        TimeLeft.callBak += () =>
        {
            warning.Say("^saolei11");
            ShowFail();
        };
    }

    protected override void AfterShowSize()
    {
        StartRound();
        // Clicks on the parts that were seen through it may be under way.
        Delay(ShortPause, () => iscanclick = true);
    }

    /// <summary>A fresh lamp, and all the time.</summary>
    void StartRound()
    {
        var inside = new LampInside();
        grid.DestroyChildren();
        items = [.. LampInside.Squares.Select((_, place) => SaoleiItem.Make(this, place, inside.CountAround(place), place == inside.FirstSquare))];
        grid.Holds(items.Select(item => item.Object));
        items[inside.FirstSquare].Object.ToFront();       // its light falls on those around
        partsUnmarked = marksLeft = LampInside.PartCount;
        ShowCount();
        warning.Say("");
        TimeLeft.SetTime(TotalSeconds);
        ShowTime(0.3f);
        TimeLeft.RestartTime();
    }

    // --- what the player does ----------------------------------------------------------------------------------

    internal void Click(int place)
    {
        if (items[place].isopen) OpenAround(place);
        else if (marksOnClick) Mark(place);
        else Open(place);
    }

    void Open(int place)
    {
        var item = items[place];
        if (!iscanclick || item.isopen || item.isprotect) return;
        item.Open();
        if (item.level < 0) ShowFail(); else gameManager.soundManager.PlaySound("digging/open");
    }

    /// <summary>A number around which enough is marked opens the others.</summary>
    void OpenAround(int place)
    {
        var around = LampInside.Neighbours[place];
        if (around.Count(i => items[i].isprotect) != items[place].level) { items[place].Object.Nod(); return; }
        foreach (var i in around) Open(i);
    }

    internal void Mark(int place)
    {
        var item = items[place];
        if (!iscanclick || item.isopen || !item.isprotect && marksLeft == 0) return;
        item.Mark(!item.isprotect);
        var change = item.isprotect ? -1 : 1;
        marksLeft += change;
        if (item.level < 0) partsUnmarked += change;
        gameManager.soundManager.PlaySound("digging/mark");
        ShowCount();
        if (partsUnmarked == 0) Finish();
    }

    // --- how it ends -------------------------------------------------------------------------------------------

    void Stop()
    {
        iscanclick = false;
        TimeLeft.PauseTime();
        img_red.Object.KillTweens();
    }

    void ShowFail()
    {
        Stop();
        foreach (var item in items) item.Reveal();
        gameManager.soundManager.PlaySound("digging/felt");
        Run(RestartRound());
    }

    /// <summary>The lamp's face shows for a moment, and then a fresh lamp lies there.</summary>
    Routine RestartRound()
    {
        yield return ShortPause;
        yield return face.FadeTo(1, 0.25f);
        yield return FaceSeconds;
        StartRound();
        yield return face.FadeTo(0, 0.4f);
        iscanclick = true;
    }

    void Finish()
    {
        Stop();
        IsClear = true;
        foreach (var item in items) item.Reveal();
        gameManager.soundManager.PlaySound(Sounds.BoardSolved);
        Run(ShowNamePlate());
    }

    Routine ShowNamePlate()
    {
        yield return ShortPause;
        dark.FadeTo(1, 1.2f);
        yield return 0.8f;
        yield return label.FadeTo(1, 0.4f);
        yield return PlateSeconds;
        Hide();
    }
}
