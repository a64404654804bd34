using static Game.Theme;

namespace Game;

/// <summary>Shows effects that no screen uses. A press restarts those that end by themselves.</summary>
static class SpareEffects
{
    const float Width = 360, Height = 240, Gap = 24;

    [Template("kit-spare-effects"), Sample(After = 2.6f)]
    static SceneObject Look()
    {
        var sheet = Card().WithChildren(
            SpreadingRing(0),
            FlyingIcons(1),
            FlyingCard(2),
            CutPicture(3),
            ChangingTitle(4),
            ZoomingPicture(5));
        return Group("pieces", sheet.At(0, 0, 3 * Width + 4 * Gap, 2 * Height + 3 * Gap)).Fill();
    }

    /// <summary>One of six cells in two rows.</summary>
    static SceneObject Cell(int place, params SceneObject[] content)
    {
        var (row, column) = (place / 3, place % 3);
        var x = (column - 1) * (Width + Gap);
        var y = (0.5f - row) * (Height + Gap);
        var cell = Card(Raised).Name("effect" + place).At(x, y, Width, Height).WithChildren(content);
        cell.Object.ClipChildren(cornerRadius: Corner);
        return cell;
    }

    static SceneObject BeginAndRestartOnClick(SceneObject cell, Action begin)
    {
        cell.OnClick(begin);
        begin();
        return cell;
    }

    static SceneObject SpreadingRing(int place)
    {
        var cell = Cell(place, Icon("lamp", 48, Lamp));
        return BeginAndRestartOnClick(cell, AddRing);

        void AddRing()
        {
            var outline = new Panel { Color = Clear, Border = Lamp, BorderWidth = 2, Radius = 30, TakesPointer = false };
            var ring = new ImgRip();
            ring.Object.With(outline);
            cell.Add(ring.At(0, 0, 60, 60));
        }
    }

    static SceneObject FlyingIcons(int place)
    {
        var source = new EffectSpawn { effectGos = [() => Icon("mail", 28, Soft), () => Icon("note", 28, Accent)] };
        return Cell(place, source.At(Width / 2 + 20, -60));
    }

    /// <summary>A card flies past four dots.</summary>
    static SceneObject FlyingCard(int place)
    {
        Vector2[] way = [new(-130, -70), new(-60, 60), new(60, 40), new(130, -50)];
        SceneObject[] dots = [.. way.Select(at => Block(Line, 4).Name("place").At(at.X, at.Y, 8, 8))];
        var deck = Group("deck", dots);
        return BeginAndRestartOnClick(Cell(place, deck), AddCard);

        void AddCard()
        {
            var card = new CardSpawn { points = dots }.WithChildren(Card(Accent).Fill());
            deck.Add(card.At(way[0].X, way[0].Y, 44, 62));
        }
    }

    /// <summary>A line moves up and down over a picture, which is visible only below it.</summary>
    static SceneObject CutPicture(int place)
    {
        var edge = Block(Lamp).At(0, -Height / 2, Width, 2);
        edge.Object.MoveYTo(Height / 2, 4).With(Eases.InOutQuad).Loop(backAndForth: true);
        var picture = new SizeClipController
        {
            clipObjTrans = edge,
            Picture = Sprite.Load("Desktop/110001"),
            normalStatus = NormalStatus.down,
        };
        return Cell(place, picture.Fill(), edge);
    }

    static SceneObject ChangingTitle(int place)
    {
        var title = OneLine("^game_title", Title, Accent, TextAlign.Center, bold: true, font: "mono");
        var letters = new UpdateText();
        title.Object.With(letters);
        var cell = Cell(place, title.Fill(left: 16, right: 16));
        return BeginAndRestartOnClick(cell, () => letters.Change(I18N.Say("^game_title")));
    }

    static SceneObject ZoomingPicture(int place)
    {
        var camera = new CameraMove();
        camera.Object.OnClick(camera.ToggleZoom);
        camera.WithChildren(Picture("Desktop/110000", Framing.Cover).Fill());
        return Cell(place, camera.Fill());
    }
}

/// <summary>Grows and fades once, then is destroyed.</summary>
sealed class ImgRip : Component
{
    const float SpreadTime = 5;

    public float setSize = 4;

    protected override void Started()
    {
        Object.ScaleTo(setSize, SpreadTime);
        Object.FadeTo(0, SpreadTime).Then(Object.Destroy);
    }
}

/// <summary>Sends out a random object every two seconds, each time at another angle.</summary>
sealed class EffectSpawn : Component
{
    const float Interval = 2;

    /// <summary>Each makes one kind of the objects that are sent out.</summary>
    public required Func<SceneObject>[] effectGos { get; init; }

    protected override void Started() => Repeat(Interval, Interval, () =>
    {
        var degrees = RandomSource.Shared.Next(45);
        var makeEffect = RandomSource.Shared.GetItems(effectGos, 1)[0];
        var effect = makeEffect().With(new EffectMove());
        Object.Parent!.Add(effect);
        effect.Position = Object.Position;
        effect.Rotation = degrees;
    });
}

/// <summary>Moves to the left, as seen from its own rotation, and drifts up or down at random.</summary>
sealed class EffectMove : Component
{
    const float LifeSeconds = 10, DirectionSeconds = 1;

    public float moveSpeed = 60;

    float secondsSinceTurn;
    int drift;      // -1 down, 0 none, 1 up

    protected override void Started() => Delay(LifeSeconds, Object.Destroy);

    protected override void Frame()
    {
        var step = new Vector2(-1, drift / 5f) * moveSpeed * Clock.Delta;
        Object.Position += Vector2.Transform(step, Matrix3x2.CreateRotation(float.DegreesToRadians(Object.Rotation)));
        secondsSinceTurn += Clock.Delta;
        if (secondsSinceTurn < DirectionSeconds) return;
        secondsSinceTurn = 0;
        drift = RandomSource.Shared.Next(-1, 2);
    }
}

/// <summary>A card that flies along a curve through some points, and disappears after a while.</summary>
sealed class CardSpawn : Component
{
    const float FlyTime = 1.2f, LifeSeconds = 15;

    public required SceneObject[] points { get; init; }

    protected override void Started()
    {
        Object.PathTo([.. points.Select(point => point.Position)], FlyTime);
        Delay(LifeSeconds, Object.Destroy);
    }
}

enum NormalStatus { up, left, down, right }

/// <summary>Draws a picture only on one side of an object that moves across it.</summary>
sealed class SizeClipController : Graphic
{
    Vector2 clipPos;
    float clipRotation;

    public required SceneObject clipObjTrans { get; init; }
    public required Sprite? Picture { get; init; }

    /// <summary>The side of the moving object on which the picture is visible.</summary>
    public NormalStatus normalStatus { get; init; }

    protected override void Frame()
    {
        Set(ref clipPos, clipObjTrans.WorldPosition - Object.WorldPosition);
        Set(ref clipRotation, clipObjTrans.Rotation + 90 * (int)normalStatus);
    }

    /// <summary>Draws the picture, but only on one side of the moving object.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var beyondEdge = rect.Width + rect.Height;
        canvas.Save();
        var upright = canvas.TotalMatrix;
        canvas.Translate(rect.MidX + clipPos.X, rect.MidY - clipPos.Y);
        canvas.RotateDegrees(-clipRotation);
        // Only what is above the moving object stays visible, as seen from its rotation.
        canvas.ClipRect(new(-beyondEdge, -beyondEdge, beyondEdge, 0), antialias: true);
        canvas.SetMatrix(upright);       // the clip stays rotated, the picture is upright
        var isStillRendered = Picture?.Draw(canvas, rect, SKColors.White, alpha) == false;
        if (isStillRendered) Repaint();
        canvas.Restore();
    }
}

/// <summary>Replaces the text beside it by random letters, which turn into the new text one after the other.</summary>
sealed class UpdateText : Component
{
    const float StepTime = 0.05f, RandomSeconds = 0.7f;

    public string old = "ABDJKSKFJLSDJIUOEU";
    string RandomLetters => old;

    string target = "";
    int settledCount;

    public void Change(string text)
    {
        target = text;
        settledCount = -(int)(RandomSeconds / StepTime);        // negative: all letters stay random for some steps
        StopTimers();
        Repeat(first: 0.01f, every: StepTime, Refresh);
    }

    void Refresh()
    {
        Object.Get<Text>()!.Content = string.Concat(target.Select(LetterAt));
        settledCount++;
        if (settledCount > target.Length) StopTimers();

        char LetterAt(char letter, int i)
        {
            var isSettled = i <= settledCount || letter == ' ';
            return isSettled ? letter : RandomLetters[RandomSource.Shared.Next(RandomLetters.Length)];
        }
    }
}

/// <summary>Zooms in on its content, and out again, unless the preference "cameramove" is 0.</summary>
sealed class CameraMove : Component
{
    const float NearScale = 1.3f, ScaleTime = 0.8f;

    /// <summary>Despite its name: zooms in.</summary>
    public void NoteMoveTransform() => Scale(1, NearScale);

    /// <summary>Despite its name: zooms out.</summary>
    public void NoteEmpty() => Scale(NearScale, 1);

    internal void ToggleZoom()
    {
        var isNear = Object.Scale.X > 1;
        if (isNear) NoteEmpty();
        else NoteMoveTransform();
    }

    void Scale(float from, float to)
    {
        if (Preferences.Int("cameramove", 1) != 1) return;
        Object.KillTweens();
        Object.Scale = new(from);
        Object.ScaleTo(to, ScaleTime);
    }
}
