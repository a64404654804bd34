using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The caller's face at the foot of the dock. A click opens the unread remarks and calls, or the last one.</summary>
sealed class CallerButton : Component
{
    const float Size = ComputerButton.Size, Round = 8;

    readonly SceneObject picture = Block(Raised, Round).Fill(), mark = Badge("").Name("mark").Pin(1, 1).At(5, 5, 12, 12);
    SceneObject face = null!;
    int calls;

    internal static SceneObject Look()
    {
        var caller = new CallerButton();
        var edge = new Panel { Color = Clear, Radius = Round, Border = Line, TakesPointer = false };
        var button = new Button { Look = state => edge.Border = state is ButtonState.Over or ButtonState.Pressed ? Accent : Line };
        button.Clicked += caller.Read;
        caller.picture.Clip = Round;
        caller.face = new Area().Object.With(button).Name("caller").Fill().Holds(caller.picture, edge.Fill(), caller.mark).Hide();
        button.Reaches((HomeScene.Dock - Size) / 2).Hint("^caller", Side.Right);
        return new SceneObject("foot").With(caller).Holds(caller.face).Pin(0.5f, 0).At(0, 16, Size, Size);
    }

    protected override void Frame()
    {
        if (calls != playerdata.heard.Count) Draw();
        mark.Active = playerdata.unread.Count > 0;
    }

    /// <summary>Updates the portrait: towards the end of the story she has another face.</summary>
    void Draw()
    {
        calls = playerdata.heard.Count;
        face.Active = calls > 0;
        var portrait = Portraits.Of(VideoDialog.Speaker(new("", [])));
        portrait.AutoPlay = false;
        picture.DestroyChildren();
        picture.Add(portrait.Fill(-4, -4, -4, -4));
    }

    void Read()
    {
        if (gameManager.homeScene!.DockIsLocked) { face.Nod(); return; }
        HeardCall.Read(playerdata.unread is { Count: > 0 } missed ? [.. missed] : [playerdata.heard.Keys.Last()]);
    }
}
