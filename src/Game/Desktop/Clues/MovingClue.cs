using static Game.Theme;

namespace Game;

/// <summary>A clue that moves from a page to the evidence box: it flies, or the player carries it.</summary>
sealed class MovingClue : Component, IDrag, IEndDrag
{
    const float FlightTime = 0.5f, ArcHeight = 90;

    Action? onDropped;

    /// <summary>Lets the clue fly from its place on the page to the evidence box.</summary>
    public static void Fly(SceneObject look, Vector2 from)
    {
        if (Make(look, from) is not { } clue) return;       // there is no desktop
        // A place in the box, somewhat above its middle. Positions count from the middle of the screen.
        var halfScreen = Stage.Current.Root.Size / 2;
        var placeInBox = new Vector2(halfScreen.X - ItemBox.Breadth / 2, halfScreen.Y * 0.35f);
        clue.Object.ScaleTo(0.9f, FlightTime);
        Tween.Run(clue, FlightTime, MoveAlongArc).With(Eases.InOutQuad).Then(FadeOut);

        void FadeOut() => clue.Object.FadeTo(0, 0.12f).Then(clue.Object.Destroy);

        void MoveAlongArc(float share)
        {
            var height = ArcHeight * MathF.Sin(share * MathF.PI);
            clue.Object.WorldPosition = Vector2.Lerp(from, placeInBox, share) + new Vector2(0, height);
        }
    }

    /// <summary>Attaches the clue to the pointer. The evidence box slides in to receive it.</summary>
    /// <param name="dropped">Called when the player drops the clue in the box.</param>
    public static void Carry(SceneObject look, Action dropped)
    {
        if (Make(look, Stage.Current.Input.World) is not { } clue) return;      // there is no desktop
        clue.onDropped = dropped;
        Stage.Current.Input.TakeDrag(clue);
        Home.Evidence.SlideForCarriedClue(isCarried: true);
    }

    /// <summary>True while a clue is moving to the box.</summary>
    public static bool IsAnyMoving =>
        gameManager.homeScene?.WindowLayer.Children.Any(o => o.Alive && o.Get<MovingClue>() is not null) == true;

    /// <summary>Puts a clue in front of all windows; null if there is no desktop.</summary>
    static MovingClue? Make(SceneObject look, Vector2 at)
    {
        if (gameManager.homeScene is not { } home) return null;
        var clue = new MovingClue();
        clue.Name("MovingClue").WithChildren(look);
        clue.Object.Layer = ZOrder.Carried;
        clue.Object.TakesPointer = false;
        home.WindowLayer.Add(clue);
        clue.Object.WorldPosition = at;
        return clue;
    }

    /// <summary>Makes the slip of paper that stands for a phrase.</summary>
    public static SceneObject MakeSlip(string phrase)
    {
        var words = new Text(phrase) { Fit = Fit.Both, MaxWidth = 460, Style = new() { Size = Body, Color = Ink } };
        var paper = new Panel { Color = Raised, Radius = 8, Border = Danger, Shadow = 18 };
        var layout = new LayoutGroup { FitsAcross = true, Left = 18, Right = 18, Top = 10, Bottom = 10 };
        return new SceneObject("slip").With(paper).With(layout).WithChildren(words);
    }

    public void Drag(PointerEvent e) => Object.WorldPosition = e.World;

    /// <summary>Gives the player the clue if it is dropped in the evidence box. Anywhere else, it only disappears.</summary>
    public void EndDrag(PointerEvent e)
    {
        Object.Destroy();
        gameManager.homeScene?.Evidence.SlideForCarriedClue(isCarried: false);
        var isOverBox = Stage.Current.Input.HitTag(e.Pixel, "itembox") is not null;
        if (isOverBox && !e.IsCancelled) onDropped?.Invoke();
    }
}
