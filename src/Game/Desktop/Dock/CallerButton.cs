using static Game.Theme;

namespace Game;

/// <summary>
/// The usual caller's face at the lower end of the dock. A click opens
/// the transcripts of the unread remarks and calls, or of the last one.
/// </summary>
sealed class CallerButton : Component
{
    const float Size = ComputerButton.Size, CornerRadius = 8;

    readonly SceneObject button;
    readonly SceneObject picture = Block(Raised, CornerRadius);
    readonly SceneObject unreadBadge = Badge("");
    int callsAtLastFace;        // number of heard calls when the face was drawn

    internal CallerButton()
    {
        picture.ClipChildren(cornerRadius: CornerRadius);
        button = MakeButton().Hide();
        this.Name("foot").FromBottom(16, Size, Size).WithChildren(button);
    }

    /// <summary>Makes the button with the face, and with a mark for unread calls.</summary>
    SceneObject MakeButton()
    {
        var edge = new Panel { Color = Clear, Radius = CornerRadius, Border = Line, TakesPointer = false };
        var opener = new Button();
        opener.ShowLit(isLit => edge.Border = isLit ? Accent : Line);
        opener.Clicked += OpenTranscript;
        new Area().Name("caller").Fill().Object.With(opener).WithChildren(
            picture.Fill(),
            edge.Fill(),
            unreadBadge.Name("mark").FromTopRight(-5, -5, 12, 12));
        return opener.ExtendPointerArea(beside: (HomeScene.DockWidth - Size) / 2).Tooltip("^caller", Side.Right);
    }

    protected override void Frame()
    {
        var heardCalls = playerdata.heard.Count;
        button.Active = heardCalls > 0;
        unreadBadge.Active = playerdata.unread.Count > 0;
        if (heardCalls == callsAtLastFace) return;
        callsAtLastFace = heardCalls;
        DrawFace();     // each call may have brought the story to the point where the caller has another face
    }

    /// <summary>Draws the usual caller as she looks at this point of the story.</summary>
    void DrawFace()
    {
        var portrait = Portraits.For(VideoDialog.FaceOfUsualCaller());
        portrait.AutoPlay = false;
        picture.DestroyChildren();
        picture.Add(portrait.Fill(margin: -4));
    }

    /// <summary>Opens the transcripts of the unread remarks and calls, or of the last one if all are read.</summary>
    void OpenTranscript()
    {
        if (Home.DockIsLocked)
        {
            button.Pulse();
            return;
        }
        var hasUnread = playerdata.unread.Count > 0;
        string[] calls = hasUnread ? [.. playerdata.unread] : [playerdata.heard.Keys.Last()];
        CallTranscript.ShowCalls(calls);
    }
}
