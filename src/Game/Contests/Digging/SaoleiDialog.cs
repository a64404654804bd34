namespace Game;

/// <summary>The open lamp. Numbers tell where the listening parts are; the player has to mark them all in time.</summary>
public sealed partial class SaoleiDialog : CustomDialog
{
    const int TotalSeconds = 300;
    const float ShortPause = 1, FaceSeconds = 2.2f, PlateSeconds = 7;

    SaoleiItem[] items = [];

    int partsUnmarked;
    int marksLeft;

    /// <summary>True if a click marks a square, for players without a right button.</summary>
    bool marksOnClick;

    internal CountDown TimeLeft { get; } = CountDown.Make(Brand);

    /// <summary>True while the player can open and mark squares.</summary>
    internal bool CanPlay { get; private set; }

    /// <summary>True once all parts are marked.</summary>
    internal bool IsClear { get; private set; }

    protected override void BeforeShowSize()
    {
        TimeLeft.SetTime(TotalSeconds);
        TimeLeft.Ticked += () => AnimateTimeLeft(seconds: 1);
        TimeLeft.TimeUp += HandleTimeUp;
    }

    void HandleTimeUp()
    {
        warning.SetText("^saolei11");
        LoseRound();
    }

    protected override void AfterShowSize()
    {
        StartRound();
        // Ignores late clicks that were meant for the scan before.
        Delay(ShortPause, () => CanPlay = true);
    }

    /// <summary>Starts a round with new parts and the full time.</summary>
    void StartRound()
    {
        FillGrid(new LampInside());
        partsUnmarked = LampInside.PartCount;
        marksLeft = LampInside.PartCount;
        ShowCount();
        warning.SetText("");
        TimeLeft.SetTime(TotalSeconds);
        AnimateTimeLeft(seconds: 0.3f);
        TimeLeft.RestartTime();
    }

    void FillGrid(LampInside inside)
    {
        grid.DestroyChildren();
        items = new SaoleiItem[LampInside.Squares.Length];
        foreach (var (place, (x, y)) in LampInside.Squares.Index())
        {
            var item = new SaoleiItem(this, place, inside.CountAround(place));
            items[place] = item;
            grid.Add(item.At(x * SaoleiItem.Size, -y * SaoleiItem.Size, SaoleiItem.Size, SaoleiItem.Size));
        }
        var first = items[inside.FirstSquare];
        first.Shine();
        first.Object.ToFront();       // its light also falls on the neighbours
    }

    // --- what the player does ----------------------------------------------------------------------------------

    internal void Click(int place)
    {
        if (items[place].IsOpen) OpenAround(place);
        else if (marksOnClick) Mark(place);
        else Open(place);
    }

    /// <summary>Opens a square. Listening parts may only be marked: opening one loses the round.</summary>
    void Open(int place)
    {
        var item = items[place];
        if (!CanPlay || item.IsOpen || item.IsMarked) return;
        item.Open();
        if (item.HasPart) LoseRound();
        else gameManager.soundManager.PlaySound("digging/open");
    }

    /// <summary>Opens the unmarked squares around a number, if the number of marks there is right.</summary>
    void OpenAround(int place)
    {
        var around = LampInside.Neighbours[place];
        var markCount = around.Count(i => items[i].IsMarked);
        if (markCount != items[place].PartsAround)
        {
            items[place].Object.Pulse();
            return;
        }
        foreach (var i in around) Open(i);      // leaves marked squares closed
    }

    /// <summary>Marks a square, or removes its mark.</summary>
    internal void Mark(int place)
    {
        var item = items[place];
        if (!CanPlay || item.IsOpen) return;
        if (!item.IsMarked && marksLeft == 0) return;
        item.Mark(!item.IsMarked);
        var change = item.IsMarked ? -1 : 1;
        marksLeft += change;
        if (item.HasPart) partsUnmarked += change;
        gameManager.soundManager.PlaySound("digging/mark");
        ShowCount();
        if (partsUnmarked == 0) Finish();
    }

    // --- the end -----------------------------------------------------------------------------------------------

    void Stop()
    {
        CanPlay = false;
        TimeLeft.PauseTime();
        glowingFilament.Object.KillTweens();
    }

    void LoseRound()
    {
        Stop();
        foreach (var item in items) item.Reveal();
        gameManager.soundManager.PlaySound("digging/felt");
        Run(RestartRound());
    }

    /// <summary>Shows the lamp's face for a moment, and starts a new round.</summary>
    Routine RestartRound()
    {
        yield return ShortPause;
        yield return face.FadeTo(1, 0.25f);
        yield return FaceSeconds;
        StartRound();
        yield return face.FadeTo(0, 0.4f);
        CanPlay = true;
    }

    void Finish()
    {
        Stop();
        IsClear = true;
        foreach (var item in items) item.Reveal();
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        Run(ShowNamePlate());
    }

    Routine ShowNamePlate()
    {
        yield return ShortPause;
        dark.FadeTo(1, 1.2f);
        yield return 0.8f;
        yield return namePlate.FadeTo(1, 0.4f);
        yield return PlateSeconds;
        Hide();
    }

    internal bool iscanclick => CanPlay;      // old name
}
