namespace Game;

/// <summary>The picture analysis. A dropped picture develops slowly; then the player clicks what looks odd.</summary>
public sealed partial class ScanDialog : CustomDialog, INoteTarget
{
    SearchedPicture? shownPicture;
    Coroutine? analysis;

    /// <summary>Index of the detail at the chosen place; -1 if there is none.</summary>
    int chosenDetail = -1;
    bool IsDetailChosen => chosenDetail >= 0;

    /// <summary>True while the player can choose a place.</summary>
    bool canChoose;

    bool isHumming;

    // --- a picture comes in ------------------------------------------------------------------------------------

    string INoteTarget.RefusalReason(ClueRow clue) => Clue.IsPicture(clue) ? "" : "^analy_nopicture";
    void INoteTarget.Drop(ClueRow clue) => StartScan(clue.ID.ToString());
    void INoteTarget.SetEnter() => HighlightTray(true);
    void INoteTarget.SetExit() => HighlightTray(false);

    /// <summary>Shows the last picture again if one of its details hasn't been taken yet.</summary>
    protected override void AfterShowSize()
    {
        var lastPicture = SearchedPicture.LastUnfinished;
        if (emptyTray.Active && lastPicture is not null) analysis = Run(Develop(lastPicture));
    }

    /// <summary>Analyses the picture of a clue.</summary>
    public void StartScan(string id)
    {
        HighlightTray(false);
        SetFront();
        StopAnalysis();
        analysis = Run(Develop(Clue.Row(id)!.image));
    }

    /// <summary>Develops the picture, unless details were found in it before, and lets the player choose a place.</summary>
    Routine Develop(string image)
    {
        ShowPicture(image);
        shownPicture!.ShowFound();
        var wasDeveloped = shownPicture.HasFoundAny;
        if (!wasDeveloped) yield return RunMeter("^analy_sharing");
        if (shownPicture.Places.Length > 0) AllowChoice("^analy_choose", isGood: true);
        else ShowOutcome("^analy_nothing", isGood: false);
    }

    /// <summary>Plays the meter: three random steps, then a jump to 100 percent.</summary>
    Routine RunMeter(string words)
    {
        const float secondsPerPercent = 0.11f;
        Hum(true);
        ShowMeter(words);
        var total = 0;
        for (var i = 0; i < 3; i++)
        {
            var step = RandomSource.Shared.Next(15, 30);
            total += step;
            accuracyUI.FreshAcc(total);
            yield return secondsPerPercent * step;
        }
        accuracyUI.FreshAcc(100);
        yield return 1f;
        Hum(false);
    }

    void Hum(bool on)
    {
        if (isHumming == on) return;
        isHumming = on;
        if (on) gameManager.soundManager.PlayBackgroundLoop(Sounds.PictureIsAnalysed);
        else gameManager.soundManager.StopLoop();
    }

    // --- a place is chosen -------------------------------------------------------------------------------------

    /// <summary>Asks whether to look closer at the place that was clicked.</summary>
    void ShowClick(Vector2 pixel)
    {
        HideNoResult();
        if (questionPanel.Active) No();        // a click elsewhere answers no, which allows a new choice
        if (!canChoose) return;
        canChoose = false;
        chosenDetail = shownPicture!.PlaceAt(pixel);
        Ask(pixel);
    }

    void No()
    {
        canChoose = true;
        HideAsk();
    }

    void Yes()
    {
        HideAsk();
        // Saved now, so that closing the window meanwhile loses nothing.
        if (IsDetailChosen) shownPicture!.SaveFound(chosenDetail);
        analysis = Run(LookCloser());
    }

    Routine LookCloser()
    {
        ShowLoupe(true);
        yield return RunMeter("^analy_going");
        ShowLoupe(false);
        if (IsDetailChosen) shownPicture!.Show(chosenDetail);
        else ShowNoResult();
        AllowChoice(IsDetailChosen ? "^analy_success" : "^analy_faile", isGood: IsDetailChosen);
    }

    /// <summary>Shows the outcome, and lets the player click a place.</summary>
    void AllowChoice(string words, bool isGood)
    {
        ShowOutcome(words, isGood);
        canChoose = true;
    }

    // --- the picture goes --------------------------------------------------------------------------------------

    /// <summary>Takes out the picture, so that another can be dropped.</summary>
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
        canChoose = false;
    }
}
