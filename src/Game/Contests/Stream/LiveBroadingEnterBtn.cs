using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// The button on the desktop that opens the hospital's archive during the last
/// question. The first time, everything else is dark and can't be clicked.
/// </summary>
sealed class LiveBroadingEnterBtn : EnterButton
{
    readonly Panel darkness = new() { Color = SKColors.Black.WithAlpha(150) };
    readonly ChatBak bars = Letterbox();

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
        if (shouldTeach) bars.ShowCourse(); else bars.HideBlack();      // HideBlack ends the lesson
    }

    /// <summary>Builds the button, with a blood sample as its picture.</summary>
    internal static LiveBroadingEnterBtn Look()
    {
        var button = new LiveBroadingEnterBtn();
        button.darkness.Object.Layer = ZOrder.Lesson;
        button.WithChildren(button.darkness.Name("livebroad_back").At(0, 0, 8000, 8000).Hide(), button.bars);
        var picture = new Panel { Color = DNADialog.Ward.Sheet, Radius = 56, TakesPointer = false }.WithChildren(Picture("Tools/Samples/blood").Fill(margin: 12));
        button.Build("^dna_open", "liveBroadingEnterBtn", picture.Object, 112);
        return button.FromBottomRight(252, BottomMargin, 220, 168);
    }
}
