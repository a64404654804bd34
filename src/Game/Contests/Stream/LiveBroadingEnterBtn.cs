using Engine;
using SkiaSharp;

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

    protected override void Open()
    {
        playerdata.livesqlbtncourse = true;
        gameManager.saveManager.SavePlayerData();
        LiveStream.OpenArchive();
    }

    protected override void Frame()
    {
        base.Frame();
        // The lesson darkens everything else and a clock runs, so it doesn't begin before the button can be clicked.
        var shouldTeach = btnOpen.Object.Active && btnOpen.Interactable && !playerdata.livesqlbtncourse;
        var isTeaching = darkness.Object.Active;
        if (shouldTeach == isTeaching) return;
        darkness.Object.Active = shouldTeach;
        btnOpen.Object.Layer = shouldTeach ? ZOrder.Bars : null;        // above the darkness
        if (shouldTeach) filmBars.ShowCourse();
        else filmBars.HideBlack();
    }
}
