namespace Game;

/// <summary>The button that opens the hospital's archive. The first time, everything else is dark and can't be clicked.</summary>
sealed class LiveBroadingEnterBtn : EnterButton
{
    // Shown the first time, around the button.
    readonly Panel darkness = new() { Color = SKColors.Black.WithAlpha(150) };
    readonly ChatBak filmBars = Letterbox();

    internal LiveBroadingEnterBtn()
    {
        const float size = 112;
        const float darknessSize = 8000;        // covers any screen, although its middle is at the button
        darkness.Object.Layer = ZOrder.Lesson;
        this.WithChildren(
            darkness.Name("livebroad_back").At(0, 0, darknessSize, darknessSize).Hide(),
            filmBars);
        var archiveColor = DNADialog.Ward.Sheet;
        var picture = new Panel { Color = archiveColor, Radius = size / 2, TakesPointer = false };
        picture.WithChildren(Picture("Tools/Samples/blood").Fill(margin: 12));
        Build("^dna_open", "liveBroadingEnterBtn", picture, size);
        this.FromBottomRight(252, BottomMargin, 220, 168);
    }

    protected override bool ShouldShow => LiveStream.NeedsArchive;

    static bool WasUsed { get => playerdata.livesqlbtncourse; set => playerdata.livesqlbtncourse = value; }

    protected override void Open()
    {
        WasUsed = true;
        gameManager.saveManager.SavePlayerData();
        LiveStream.OpenArchive();
    }

    /// <summary>Darkens everything except the button, from when it can be clicked until the player has used it.</summary>
    protected override void Frame()
    {
        base.Frame();
        var canClick = btnOpen.Object.Active && btnOpen.Interactable;
        var shouldDarken = canClick && !WasUsed;
        if (darkness.Object.Active == shouldDarken) return;
        darkness.Object.Active = shouldDarken;
        btnOpen.Object.Layer = shouldDarken ? ZOrder.Bars : null;       // above the darkness
        if (shouldDarken) filmBars.ShowCourse();        // slides the black bars in
        else filmBars.HideBlack();      // slides them out
    }
}
