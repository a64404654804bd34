namespace Game;

// Where the panel lies: behind the windows, in front of them, or beside the open evidence box.
partial class LastGoalDialog
{
    /// <summary>Height that stays free above the panel beside the evidence box, for the close button of a window.</summary>
    const float CloseButtonSpace = 100;

    /// <summary>True while the panel is in front of the windows.</summary>
    bool isRaised;

    /// <summary>True while the panel is to the left of the open evidence box, which covers its usual place.</summary>
    bool isBeside;

    /// <summary>Keeps the panel raised until the player presses something else.</summary>
    Coroutine? raising;

    /// <summary>Brings the panel, which has a new button, in front of the windows until the player presses elsewhere.</summary>
    internal void RaiseUntilPress()
    {
        SetRaised(false);
        raising = Run(StayRaised());
    }
    public void SetFront() => RaiseUntilPress();

    /// <summary>
    /// Raises the panel once it has slid in, if something covers it. It stays raised until the
    /// player has had time to read its new button, and then presses something outside the panel.
    /// </summary>
    Routine StayRaised()
    {
        yield return Until(CanRise);
        if (!IsCovered) yield break;        // the player sees the new button anyway
        var isEnteringCode = Windows.Front is CodeDialog;
        if (isEnteringCode || WouldCoverControls) yield break;
        isRaised = true;
        // The new button hands in the case or opens a board. The label for a board isn't longer.
        yield return I18N.ReadingTime(Chapter.Current.HandInLabel);
        yield return Until(() => IsPressedElsewhere && !Home.IsTakenOver);
        isRaised = false;
    }

    /// <summary>True if the player presses something outside the panel.</summary>
    bool IsPressedElsewhere => Stage.Current.Input.WentDown && !content.HasPointer();

    /// <summary>True if the panel has slid in, and neither a takeover (such as a call) nor the evidence box is open.</summary>
    bool CanRise()
    {
        if (gameManager.homeScene is not { } home) return false;
        var isSlidIn = content.X == 0;
        return isSlidIn && !home.IsTakenOver && !IsUnderEvidenceBox;
    }

    /// <summary>Moves the panel to the left of the open evidence box, which covers its usual place, or back.</summary>
    internal void ToggleBeside(ItemBox box)
    {
        isBeside = !isBeside;
        if (isBeside) Run(StayBeside(box));
    }

    /// <summary>
    /// Keeps the panel to the left of the evidence box until it is called back, the box
    /// closes, a window covers the panel, or the player presses something outside of both.
    /// </summary>
    Routine StayBeside(ItemBox box)
    {
        // Positions count from the upper right corner of the screen.
        Object.MoveTo(-Margin - ItemBox.Breadth, -Margin - CloseButtonSpace, SlideTime / 2);
        yield return Until(MustMoveBack);
        isBeside = false;
        Object.MoveTo(-Margin, -Margin, SlideTime / 2);

        bool MustMoveBack()
        {
            var isCalledBack = !isBeside;       // by the button that has moved it here, or by an advice
            var isPressedOutside = IsPressedElsewhere && !box.HasPointer;
            var isBehindWindow = Windows.AnyInFrontOf(box, content.ScreenRect);
            return isCalledBack || isPressedOutside || !box.IsOpen || isBehindWindow;
        }
    }

    /// <summary>Returns the panel to its place behind the windows, so that it doesn't cover what an advice opens.</summary>
    void MoveBack()
    {
        isBeside = false;
        SetRaised(false);
    }

    /// <summary>True if the evidence box covers the usual place of the panel.</summary>
    static bool IsUnderEvidenceBox => Home.Evidence.VisibleWidth > 0;

    /// <summary>True if the player can't see a change in the panel.</summary>
    internal bool IsCovered
    {
        get
        {
            if (isBeside) return false;
            var isUnderWindow = !isRaised && Windows.AnyAt(content.ScreenRect);
            return IsUnderEvidenceBox || isUnderWindow;
        }
    }

    /// <summary>True if the panel would cover a clock or a window's close button.</summary>
    internal bool WouldCoverControls
    {
        get
        {
            var clocks = Home.Object.GetBelow<CountDown>().Select(clock => clock.Object);
            var closeButtons = Windows.All.Select(window => window.Get<CustomDialog>()?.btn_close?.Object).OfType<SceneObject>();
            return clocks.Concat(closeButtons).Any(IsUnderPanel);

            bool IsUnderPanel(SceneObject part) => part.ActiveInTree && part.ScreenRect.IntersectsWith(content.ScreenRect);
        }
    }

    /// <summary>Puts the panel in front of the windows, or back behind them.</summary>
    internal void SetRaised(bool raised)
    {
        raising?.Stop();
        isRaised = raised;
    }

    /// <summary>Keeps a raised panel in front of the windows, except while the evidence box is in its place.</summary>
    protected override void Frame()
    {
        var isInFront = isBeside || (isRaised && !IsUnderEvidenceBox);
        content.Layer = isInFront ? ZOrder.Goals : null;
    }
}
