using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The usual caller's face at the lower end of the dock. A click opens
/// the transcripts of the unread remarks and calls, or of the last one.
/// </summary>
sealed class CallerButton : Component
{
    const float Size = ComputerButton.Size, CornerRadius = 8;

    readonly SceneObject picture = Block(Raised, CornerRadius).Fill(), unreadBadge = Badge("").Name("mark").FromTopRight(-5, -5, 12, 12);
    SceneObject face = null!;
    int shownCalls;         // number of heard calls when the face was drawn

    internal static SceneObject Look()
    {
        var caller = new CallerButton();
        var edge = new Panel { Color = Clear, Radius = CornerRadius, Border = Line, TakesPointer = false };
        var button = new Button { ShowState = state => edge.Border = state is ButtonState.Hovered or ButtonState.Pressed ? Accent : Line };
        button.Clicked += caller.OpenTranscript;
        caller.picture.ClipRadius = CornerRadius;
        caller.face = new Area().Object.With(button).Name("caller").Fill().WithChildren(caller.picture, edge.Fill(), caller.unreadBadge).Hide();
        button.ExtendPointerArea((HomeScene.Dock - Size) / 2).Tooltip("^caller", Side.Right);
        return new SceneObject("foot").With(caller).WithChildren(caller.face).FromBottom(16, Size, Size);
    }

    protected override void Frame()
    {
        if (shownCalls != playerdata.heard.Count) DrawFace();
        unreadBadge.Active = playerdata.unread.Count > 0;
    }

    /// <summary>Updates the portrait of the usual caller: towards the end of the story she has another face.</summary>
    void DrawFace()
    {
        shownCalls = playerdata.heard.Count;
        face.Active = shownCalls > 0;
        var callWithoutSpeaker = new Data.Talk("", []);
        var usualCaller = VideoDialog.Speaker(callWithoutSpeaker);
        var portrait = Portraits.For(usualCaller);
        portrait.AutoPlay = false;
        picture.DestroyChildren();
        picture.Add(portrait.Fill(margin: -4));
    }

    void OpenTranscript()
    {
        if (Home.DockIsLocked) { face.Pulse(); return; }
        CallTranscript.ShowCalls(playerdata.unread is { Count: > 0 } missed ? [.. missed] : [playerdata.heard.Keys.Last()]);
    }
}
