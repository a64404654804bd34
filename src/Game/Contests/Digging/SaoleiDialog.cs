using Engine;

namespace Game;

/// <summary>
/// The open lamp. Numbers tell where the listening parts sit; all of them must be marked, and none touched, before its filament has burnt down.
/// Whoever touches one begins again at once.
/// </summary>
public sealed partial class SaoleiDialog : CustomDialog
{
    const int timecount = 300;
    const float Feels = 1, Looks = 2.2f, Rests = 7;

    SaoleiItem[] items = [];

    /// <summary>Parts that are not marked yet; marks that are left.</summary>
    int correctcount, leftcount;

    /// <summary>A click marks, too, for whoever has one button.</summary>
    bool marks;

    internal CountDown TimeLeft { get; } = CountDown.Make(Brand);

    internal bool iscanclick { get; private set; }

    /// <summary>Every part is found.</summary>
    internal bool IsClear { get; private set; }

    protected override void BeforeShowSize()
    {
        TimeLeft.SetTime(timecount);
        TimeLeft.Ticked += () => ShowTime(1);
        TimeLeft.callBak += () =>
        {
            warning.Say("^saolei11");
            ShowFail();
        };
    }

    protected override void AfterShowSize()
    {
        Lay();
        // Clicks on the parts that were seen through it may be under way.
        Delay(Feels, () => iscanclick = true);
    }

    /// <summary>A fresh lamp, and all the time.</summary>
    void Lay()
    {
        var inside = new LampInside();
        grid.DestroyChildren();
        items = [.. LampInside.Places.Select((_, place) => SaoleiItem.Make(this, place, inside.Level(place), place == inside.First))];
        grid.Holds(items.Select(item => item.Object));
        items[inside.First].Object.ToFront();       // its light falls on those around
        correctcount = leftcount = LampInside.Parts;
        ShowCount();
        warning.Say("");
        TimeLeft.SetTime(timecount);
        ShowTime(0.3f);
        TimeLeft.RestartTime();
    }

    // --- what the player does ----------------------------------------------------------------------------------

    internal void Click(int place)
    {
        if (items[place].isopen) OpenAround(place);
        else if (marks) Mark(place);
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
        var around = LampInside.Around[place];
        if (around.Count(i => items[i].isprotect) != items[place].level) { items[place].Object.Nod(); return; }
        foreach (var i in around) Open(i);
    }

    internal void Mark(int place)
    {
        var item = items[place];
        if (!iscanclick || item.isopen || !item.isprotect && leftcount == 0) return;
        item.Mark(!item.isprotect);
        var change = item.isprotect ? -1 : 1;
        leftcount += change;
        if (item.level < 0) correctcount += change;
        gameManager.soundManager.PlaySound("digging/mark");
        ShowCount();
        if (correctcount == 0) Clear();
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
        Run(Again());
    }

    /// <summary>The lamp's face shows for a moment, and then a fresh lamp lies there.</summary>
    Routine Again()
    {
        yield return Feels;
        yield return face.FadeTo(1, 0.25f);
        yield return Looks;
        Lay();
        yield return face.FadeTo(0, 0.4f);
        iscanclick = true;
    }

    void Clear()
    {
        Stop();
        IsClear = true;
        foreach (var item in items) item.Reveal();
        gameManager.soundManager.PlaySound(Sounds.BoardSolved);
        Run(GoOut());
    }

    Routine GoOut()
    {
        yield return Feels;
        dark.FadeTo(1, 1.2f);
        yield return 0.8f;
        yield return label.FadeTo(1, 0.4f);
        yield return Rests;
        Hide();
    }
}
