using static Game.Crickle;

namespace Game;

// Some chats offer a screenshot, which is a clue.
partial class ChatRoom
{
    readonly Button screenshotButton;
    SceneObject? screenshot;

    /// <summary>The clue that the screenshot gives; "" if this chat offers none.</summary>
    string ScreenshotClue => friend.screen.Ids().FirstOrDefault("");

    Button MakeScreenshotButton()
    {
        var button = IconButton("picture", () => Run(TakeScreenshot()), brand: Page).Name("screenBtn");
        button.Refused += () => ReasonBubble.Show("^getitem");
        button.Object.Active = ScreenshotClue != "";
        return button.Tooltip("^chat_screen", Side.Left);
    }

    /// <summary>Enables the screenshot button, unless the player already has the clue.</summary>
    void EnableScreenshot() => screenshotButton.Interactable = ScreenshotClue != "" && !Clue.IsOwned(ScreenshotClue);

    /// <summary>Shows the screenshot after a flash, then puts it into the evidence box, even if another chat is open.</summary>
    Routine TakeScreenshot()
    {
        screenshotButton.Interactable = false;
        var clue = ScreenshotClue;
        // If the player leaves the chat or quits before the end of this method, the desktop gives the clue.
        Home.PendingConsequences.GiveWhenClosed(clue, this);
        var flash = Block(SKColors.White).Fill();
        var picture = Kit.Picture(StoryPicturePath(Clue.Row(clue)!.image)).At(0, 0, 640, 480);
        picture.Object.Scale = default;
        screenshot = Group("shot", picture, flash).Fill();
        this.WithChildren(screenshot);
        yield return 0.2f;
        flash.Object.Destroy();
        yield return 0.3f;
        yield return picture.Object.ScaleTo(1, 0.2f);
        yield return 2;
        yield return picture.Object.ScaleTo(0, 0.2f);
        screenshot.Destroy();
        Clue.Give([clue]);
    }

    protected override void Disabled()
    {
        screenshot?.Destroy();
        screenshot = null;
    }
}
