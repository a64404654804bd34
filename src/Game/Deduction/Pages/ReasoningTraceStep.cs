namespace Game;

/// <summary>
/// The page "trace": the player clicks arrows in the order of the events. Each adds a strip of
/// a picture that covers the shield below. A wrong one makes the shield throw off all strips.
/// </summary>
sealed class ReasoningTraceStep : ReasoningStep
{
    const float PictureWidth = 480, Gap = 14, SectionGap = 24;
    const int Columns = 3;

    readonly List<ArrowItem> arrowItems = [];
    readonly SceneObject picture, shield, glow = Picture("Board/light");

    /// <summary>Id of the arrow to click next, which is also the number of those clicked in the right order.</summary>
    int nextArrow;

    public override bool IsReady => nextArrow == arrowItems.Count;
    public override bool IsRight => IsReady;
    protected override string ActionWord => "clicked";
    public override string Progress => DescribeAllTogether(arrowItems.Count);
    protected override string Hint => "^board_trace";

    /// <summary>Lays out the picture, at first with only the shield, and the arrows below it.</summary>
    internal ReasoningTraceStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var (shieldPath, finishedPath) = ("Image/" + content.Overlay[0], "Image/" + content.Overlay[1]);
        var finished = Picture(finishedPath).Sprite;
        var pictureHeight = finished is null ? 0 : PictureWidth * finished.Height / finished.Width;     // 0 without a file
        var arrowCount = content.Pieces.Length;
        var rows = Grid.RowsFor(arrowCount, Columns);
        var arrowSize = new Vector2((Breadth - (Columns - 1) * Gap) / Columns, 104);
        var height = pictureHeight + SectionGap + rows * (arrowSize.Y + Gap);
        var shieldSize = pictureHeight * 0.96f;
        var glowSize = pictureHeight * 1.5f;

        shield = Picture(shieldPath);
        glow.Alpha = 0;
        glow.TakesPointer = false;
        picture = Group("picture",
            Paper.EmptyPlace().Fill(),
            shield.At(0, 0, shieldSize, shieldSize),
            glow.At(0, 0, glowSize, glowSize));
        var field = MakeField(height).WithChildren(
            picture.At(0, (height - pictureHeight) / 2, PictureWidth, pictureHeight));

        var homes = Grid.InField(height, top: pictureHeight + SectionGap, arrowCount, Columns, arrowSize, Gap);
        for (var i = 0; i < arrowCount; i++)
        {
            var piece = content.Pieces[i];
            var strip = MakeStrip(finishedPath, piece.Place, arrowCount, pictureHeight);
            picture.Add(strip);
            var arrow = new ArrowItem(piece, strip, homes[i], floatDelay: i * 0.17f, this);
            arrowItems.Add(arrow);
            field.Add(arrow.At(homes[i].X, homes[i].Y, arrowSize.X, arrowSize.Y));
        }
        LayOut(field);
    }

    /// <summary>Makes one strip of the picture, at its own place.</summary>
    static SceneObject MakeStrip(string path, int number, int count, float pictureHeight)
    {
        var stripHeight = pictureHeight / count;
        var heightAbove = number * stripHeight;     // of the strips above this one
        // The whole picture, moved up so that only this strip of it remains visible.
        var part = Group("part", Picture(path, Framing.Stretch).FromTop(-heightAbove, PictureWidth, pictureHeight));
        part.ClipChildren();
        var paper = new Panel { Color = Paper.Strip, Shadow = 7, TakesPointer = false };
        var strip = paper.Name("strip").WithChildren(part.Fill()).Object;
        strip.Alpha = 0;
        var centerY = pictureHeight / 2 - (number + 0.5f) * stripHeight;
        return strip.At(0, centerY, PictureWidth, stripHeight);
    }

    /// <summary>Takes an arrow that has reached the picture. Returns false and sends all back if it isn't the next one.</summary>
    public bool TryTakeNext(ArrowItem arrow)
    {
        if (arrow.id != nextArrow)
        {
            sheet.ReportMistake();
            ShowRed();      // sends all arrows back
            return false;
        }
        nextArrow++;
        Paper.Play("pin");
        sheet.Refresh();
        return true;
    }

    public override void ShowRed()
    {
        nextArrow = 0;
        foreach (var arrow in arrowItems) arrow.Resetpos();
        ShowMistake(Shake);
    }

    Routine Shake()
    {
        glow.FadeTo(1, 0.2f);
        yield return glow.ScaleTo(1.1f, 0.2f);
        glow.FadeTo(0, 0.2f);
        glow.ScaleTo(0.6f, 0.2f);
        yield return shield.Shake();
    }

    /// <summary>Enlarges the finished picture.</summary>
    public override Routine ShowRight()
    {
        Paper.Play("paper");
        picture.MoveYTo(0, 0.5f).With(Eases.InOutQuad);
        yield return picture.ScaleTo(1.4f, 0.5f).With(Eases.InOutQuad);
        yield return 0.4f;
    }
}

/// <summary>A paper arrow with an event of the story. A click sends it to the picture.</summary>
sealed class ArrowItem : Component, IClick, IBeginDrag, IEnter, IExit
{
    const float FloatHeight = 7;

    readonly ReasoningTraceStep page;
    readonly ArrowPaper paper = new() { Shadow = 12 };
    readonly SceneObject strip;       // the arrow's strip of the picture, hidden at first
    readonly Vector2 home;
    readonly float stripY, floatDelay;
    bool isUsed;

    /// <summary>Index of the event in the right order.</summary>
    public int id { get; }

    /// <param name="floatDelay">Seconds until the arrow begins to float, so that not all move together.</param>
    internal ArrowItem(BoardPiece piece, SceneObject strip, Vector2 home, float floatDelay, ReasoningTraceStep page)
    {
        id = piece.Place;
        this.page = page;
        this.strip = strip;
        this.home = home;
        this.floatDelay = floatDelay;
        stripY = strip.Y;
        var text = Paper.Label(piece.Text, 20, spacing: 1.05f);
        Object.With(paper);
        this.Name("arrow").WithChildren(text.Fill(left: 20, top: ArrowPaper.Tip - 6, right: 20, bottom: 4));
    }

    protected override void Started() => Float();

    /// <summary>Moves up and down a little, to show that the arrow can be clicked.</summary>
    void Float()
    {
        var rising = Tween.Value(Object, 0, FloatHeight, 0.5f, up => Object.Y = home.Y + up).With(Eases.InOutQuad);
        rising.After(floatDelay).Loop(backAndForth: true);
    }

    /// <summary>A drag towards the picture counts as a click.</summary>
    public void BeginDrag(PointerEvent e) => Click(e);

    public void Click(PointerEvent e)
    {
        if (isUsed || !page.AcceptsInput) return;
        isUsed = true;
        Object.KillTweens();
        Object.ToFront();
        Paper.Play("unpin");
        var picture = strip.Parent!;
        Object.MoveTo(0, picture.Y, 0.2f).Then(Land);
    }

    /// <summary>Uncovers the arrow's strip of the picture, if this arrow is the next one.</summary>
    void Land()
    {
        if (!page.TryTakeNext(this)) return;        // the page has sent all arrows back
        Object.Active = false;
        strip.Y = stripY - 60;
        strip.MoveYTo(stripY, 0.2f);
        strip.FadeTo(1, 0.2f);
    }

    /// <summary>Puts the arrow back and hides its strip.</summary>
    public void Resetpos()
    {
        Object.KillTweens();
        strip.KillTweens();
        isUsed = false;
        Object.Active = true;
        Object.Position = home;
        strip.FadeTo(0, 0.2f);
        Float();
    }

    public void PointerEnter() => paper.Border = Paper.Blue;
    public void PointerExit() => paper.Border = Paper.Edge;
}
