namespace Game;

/// <summary>
/// A small lamp in the lower right corner, above everything else. It appears
/// after the attack, as a sign that the player is being listened to.
/// </summary>
sealed class TinyLamp : Component
{
    const string ListensKey = "^saolei_listens";
    const float ReplyTime = 2.5f;

    bool isFadingOut;

    /// <summary>Makes the lamp of the desktop. It is there as long as the player is being listened to.</summary>
    internal TinyLamp()
    {
        var lamp = Make().With(this).OnClick(Answer);
        lamp.Layer = ZOrder.Goals;
        this.Tooltip(ListensKey, Side.Left);
    }

    /// <summary>Makes a lamp that is only a picture.</summary>
    public static SceneObject Make()
    {
        var lamp = Group("tinylamp",
            Picture("Canvas/halo").At(0, 0, 190, 190),
            Picture("Desktop/lampkin").At(0, 0, 30, 37));
        lamp.Layer = ZOrder.Call + 1;
        return lamp.FromBottomRight(28, 26, 30, 37);
    }

    /// <summary>
    /// Triggers what the story's rules say for a click on the lamp.
    /// Without a rule, or during a contest, the lamp answers politely.
    /// </summary>
    void Answer()
    {
        var follows = Contest.IsDeskFree ? Consequences.For(StoryEvent.Lamp) : [];
        if (follows.Length > 0) Consequences.Do(follows);
        else ShowReply();
    }

    /// <summary>Shows a greeting in the tooltip for a moment.</summary>
    void ShowReply()
    {
        var tooltip = Object.Find("hint")!;
        var words = tooltip.GetBelow<Text>().First();
        words.SetText("^saolei_greets");
        tooltip.Active = true;
        tooltip.Alpha = 1;
        StopTimers();
        Delay(ReplyTime, () =>
        {
            tooltip.Active = false;
            words.SetText(ListensKey);
        });
    }

    protected override void Started()
    {
        if (!Chapter.Current.IsWiretapped) Object.Destroy();
    }

    /// <summary>Fades out when the listener has gone.</summary>
    protected override void Frame()
    {
        if (isFadingOut || Chapter.Current.IsWiretapped) return;
        isFadingOut = true;
        Object.FadeTo(0, 2).Then(Object.Destroy);
    }
}
