using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Picture analysis. A picture dropped here comes out slowly; then the player points at what looks odd, and the machine looks closer.
/// </summary>
public sealed partial class ScanDialog : CustomDialog, ITakesNotes
{
    SearchedPicture? scancontent;
    Running? analysis;

    /// <summary>The place that the player points at, -1 for one where nothing is.</summary>
    int currentpointpos = -1;

    /// <summary>A place may be chosen.</summary>
    bool iscanclick;

    bool isHumming;

    // --- a picture comes in ------------------------------------------------------------------------------------

    string ITakesNotes.WhyNot(ClueRow clue) => clue.form is 3 or 4 ? "" : "^analy_nopicture";
    void ITakesNotes.Drop(ClueRow clue) => StartScan(clue.ID.ToString());
    void ITakesNotes.SetEnter() => Light(true);
    void ITakesNotes.SetExit() => Light(false);

    /// <summary>What was found last and still lies there to be taken lies there again.</summary>
    protected override void AfterShowSize()
    {
        if (dragPanel.Active && SearchedPicture.LastUnfinished is { } picture) analysis = Run(Develop(picture));
    }

    /// <summary>Analyses the picture of a clue.</summary>
    public void StartScan(string id)
    {
        Light(false);
        SetFront();
        StopAnalysis();
        analysis = Run(Develop(Clue.Row(id)!.image));
    }

    Routine Develop(string image)
    {
        ShowPicture(image);
        if (!scancontent!.ShowFound()) yield return RunMeter("^analy_sharing");
        if (scancontent.Places.Length > 0) AllowChoice("^analy_choose"); else ShowOutcome("^analy_nothing", isGood: false);
    }

    /// <summary>The meter climbs in three steps, then jumps to the end.</summary>
    Routine RunMeter(string words)
    {
        Hum(true);
        ShowMeter(words);
        for (int i = 0, total = 0; i < 3; i++)
        {
            var step = Random.Shared.Next(15, 30);
            accuracyUI.FreshAcc(total += step);
            yield return 0.11f * step;
        }
        accuracyUI.FreshAcc(100);
        yield return 1f;
        Hum(false);
    }

    void Hum(bool on)
    {
        if (isHumming == on) return;
        isHumming = on;
        if (on) gameManager.soundManager.PlaySoundsLoop(Sounds.PictureIsAnalysed); else gameManager.soundManager.StopLoop();
    }

    // --- a place is chosen -------------------------------------------------------------------------------------

    /// <summary>The player points at the picture, and is asked.</summary>
    void ShowClick(Vector2 pixel)
    {
        HideNoResult();
        if (clickPanel.Active) No();        // then it was meant to be here
        if (!iscanclick) return;
        iscanclick = false;
        currentpointpos = scancontent!.PlaceAt(pixel);
        Ask(pixel);
    }

    void No()
    {
        iscanclick = true;
        HideAsk();
    }

    void Yes()
    {
        HideAsk();
        if (currentpointpos >= 0) scancontent!.SaveFound(currentpointpos);       // whoever closes the window meanwhile finds it there
        analysis = Run(LookCloser());
    }

    Routine LookCloser()
    {
        ShowLoupe(true);
        yield return RunMeter("^analy_going");
        ShowLoupe(false);
        if (currentpointpos >= 0) scancontent!.Show(currentpointpos);
        else ShowNoResult();
        AllowChoice(currentpointpos >= 0 ? "^analy_success" : "^analy_faile");
    }

    void AllowChoice(string words)
    {
        ShowOutcome(words, isGood: words != "^analy_faile");
        iscanclick = true;
    }

    // --- the picture goes --------------------------------------------------------------------------------------

    /// <summary>Takes the picture out; another can be dropped.</summary>
    public void ClosePic()
    {
        StopAnalysis();
        ShowEmptyTray();
    }

    protected override void Destroyed() => StopAnalysis();

    void StopAnalysis()
    {
        Hum(false);
        analysis?.Stop();
        iscanclick = false;
    }
}
