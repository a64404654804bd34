using static Game.Theme;

namespace Game;

/// <summary>The page "match": the player lays clouds on the talks that they explain, and each is checked at once.</summary>
sealed class ReasoningMatchStep : ReasoningStep
{
    const float Gap = 14;
    const int Columns = 2;

    readonly List<DialogItem> talks = [];
    readonly List<DragCloudItem> dragCloudItems = [];

    /// <summary>The cloud clicked first; clicking a talk lays it there.</summary>
    DragCloudItem? chosen;

    public override bool IsReady => dragCloudItems.TrueForAll(cloud => cloud.IsPlaced);
    public override bool IsRight => IsReady;
    protected override string Hint => "^board_match";

    /// <summary>Lays out the talks in two columns, each with room for a cloud, and below them the clouds.</summary>
    internal ReasoningMatchStep(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var talkWidth = (Breadth - (Columns - 1) * Gap) / Columns;
        var cloudWidth = talkWidth - 36;
        var cloudHeight = content.Pieces.Max(piece => DragCloudItem.HeightOf(piece, cloudWidth));
        var talkHeight = content.Talks.Max(talk => DialogItem.HeightAboveCloud(talk, talkWidth)) + cloudHeight;
        var talkRows = Grid.RowsFor(content.Talks.Length, Columns);
        var cloudRows = Grid.RowsFor(content.Pieces.Length, Columns);
        var cloudsTop = talkRows * (talkHeight + Gap) + 12;
        var height = cloudsTop + cloudRows * (cloudHeight + Gap);

        var talkPlaces = Grid.InField(height, top: 0, content.Talks.Length, Columns, new(talkWidth, talkHeight), Gap);
        for (var i = 0; i < content.Talks.Length; i++)
        {
            var talk = new DialogItem(content.Talks[i], i, cloudHeight, talkWidth);
            talk.Object.OnClick(() => PlaceChosenCloud(talk));
            talks.Add(talk.At(talkPlaces[i].X, talkPlaces[i].Y, talkWidth, talkHeight));
        }
        var cloudHomes = Grid.InField(height, cloudsTop, content.Pieces.Length, Columns, new(talkWidth, cloudHeight), Gap);
        for (var i = 0; i < content.Pieces.Length; i++)
        {
            var cloud = new DragCloudItem(content.Pieces[i], this, cloudHomes[i]);
            dragCloudItems.Add(cloud.At(cloudHomes[i].X, cloudHomes[i].Y, cloudWidth, cloudHeight - 6));
        }
        var field = MakeField(height).WithChildren(talks.Select(talk => talk.Object));
        LayOut(field.WithChildren(dragCloudItems.Select(cloud => cloud.Object)));
    }

    /// <summary>Lays a dropped cloud on the talk below it, or sends it home.</summary>
    public void Drop(DragCloudItem cloud)
    {
        var dropped = cloud.Object.ScreenRect;
        var below = talks.Find(talk => talk.Object.ScreenRect.Contains(dropped.MidX, dropped.MidY));
        PlaceCloud(cloud, below);
    }

    /// <summary>Chooses a cloud, or drops the choice if it is clicked again.</summary>
    public void Choose(DragCloudItem cloud)
    {
        chosen?.ShowChosen(false);
        chosen = chosen == cloud ? null : cloud;
        chosen?.ShowChosen(true);
        Paper.Play(chosen is null ? "paper" : "unpin");
    }

    void PlaceChosenCloud(DialogItem talk)
    {
        if (chosen is not null) PlaceCloud(chosen, talk);
    }

    /// <summary>Fixes the cloud on the talk if it explains it; otherwise sends the cloud home.</summary>
    /// <param name="talk">Null if the cloud was dropped beside the talks.</param>
    void PlaceCloud(DragCloudItem cloud, DialogItem? talk)
    {
        chosen?.ShowChosen(false);
        chosen = null;
        if (talk is null)
        {
            Paper.Play("paper");
            cloud.GlideHome();
            return;
        }
        var isExplained = talk.Number == cloud.Piece.Place;
        if (!isExplained)
        {
            talk.Red();
            sheet.ReportMistake();
            cloud.GlideHome();
            return;
        }
        cloud.StayAt(talk.CloudPosition);
        Paper.Play("pin");
        sheet.Refresh();
    }

    /// <summary>Does nothing: each wrong cloud has been reported when it was dropped.</summary>
    public override void ShowRed() { }

    public override Routine ShowRight()
    {
        foreach (var talk in talks) talk.ShowRight();
        yield return 0.8f;
    }
}

/// <summary>Two lines of a telephone talk, with a place for the cloud that explains it.</summary>
sealed class DialogItem : Component
{
    static readonly SKColor theirs = new(0xFFE4DAC4), own = new(0xFFD5E2E6);

    const float HeadHeight = 42, Edge = 12;

    readonly Panel paper = Paper.Sheet(Paper.Strip, shadow: 8);
    readonly SceneObject cloudPlace;

    /// <summary>Index of the talk on the page.</summary>
    public int Number { get; }

    /// <summary>Where a cloud lies that explains this talk.</summary>
    public Vector2 CloudPosition
    {
        get
        {
            // The Y of the cloud's place counts from the lower edge of the talk.
            var distanceBelowCenter = Object.Height / 2 - cloudPlace.Y - cloudPlace.Height / 2;
            return Object.Position - new Vector2(0, distanceBelowCenter);
        }
    }

    /// <summary>Height of the heading and both lines, above the place for the cloud.</summary>
    internal static float HeightAboveCloud(BoardTalk talk, float breadth) =>
        HeadHeight + BubbleHeight(talk.Said, breadth) + 4 + BubbleHeight(talk.Answer, breadth) + 18;

    static float BubbleHeight(string text, float breadth) => MathF.Max(36, HeightOf(text, 19, breadth - 4 * Edge, 1.3f) + 8);

    /// <summary>Builds the talk: who rings, both lines as speech bubbles, and below them the place for a cloud.</summary>
    internal DialogItem(BoardTalk talk, int number, float cloudHeight, float breadth)
    {
        Number = number;
        var outline = Block(Paper.Edge.WithAlpha(80), radius: cloudHeight / 2);
        outline.Border = Paper.Soft.WithAlpha(80);
        cloudPlace = outline.Name("blank").Object;
        var saidHeight = BubbleHeight(talk.Said, breadth);
        var answerHeight = BubbleHeight(talk.Answer, breadth);
        Object.With(paper);
        this.Name("talk").WithChildren(
            Icon("phone", 20, Paper.Blue).FromTopLeft(16, 13),
            OneLine(talk.Who, Small, Paper.Blue, bold: true).AlongTop(top: 8, height: 30, left: 44, right: 12),
            MakeBubble(talk.Said, theirs, side: 0).AlongTop(top: HeadHeight, height: saidHeight, sides: Edge),
            MakeBubble(talk.Answer, own, side: 1).AlongTop(top: HeadHeight + saidHeight + 4, height: answerHeight, sides: Edge),
            cloudPlace.AlongBottom(bottom: 8, height: cloudHeight - 6, sides: 18));

        SceneObject MakeBubble(string text, SKColor color, float side)
        {
            var words = Paper.Paragraph(text, 19);
            words.Fit = Fit.Both;
            words.MaxWidth = breadth - 4 * Edge;
            var layout = new LayoutGroup { FitsAcross = true, Left = Edge, Right = Edge, Top = 4, Bottom = 6 };
            var bubble = Block(color, 12).Name("bubble").Object.With(layout).WithChildren(words);
            return Group("said", bubble.Pin(side, 0.5f));
        }
    }

    /// <summary>Flashes the talk because a wrong cloud was laid on it.</summary>
    public void Red()
    {
        StopRoutines();
        Run(Paper.Flash(paper));
    }

    /// <summary>Removes the red border if the player left the board while the talk was flashing.</summary>
    protected override void Enabled() => Paper.ShowRed(paper, false);

    public void ShowRight() => paper.Border = Paper.Blue;
}

/// <summary>A cloud with the trick by which one of the talks keeps its caller on the line.</summary>
sealed class DragCloudItem : DragPiece, IClick
{
    const float Margin = 18, LineSpacing = 1;

    static readonly SKColor cloudColor = new(0xFFFFF3CF);

    readonly ReasoningMatchStep page;

    public BoardPiece Piece { get; }

    /// <summary>True when the cloud lies on its talk. It can't be moved any more.</summary>
    public bool IsPlaced { get; private set; }

    protected override bool AcceptsPointer => page.AcceptsInput && !IsPlaced;

    internal DragCloudItem(BoardPiece piece, ReasoningMatchStep page, Vector2 home)
    {
        Piece = piece;
        this.page = page;
        Home = home;
        Surface = new CloudPaper { Color = cloudColor, Shadow = 8 };
        Object.With(Surface);
        this.Name("cloud").WithChildren(Paper.Label(piece.Text, 20, spacing: LineSpacing).Fill(left: Margin, right: Margin));
    }

    /// <summary>Height that the cloud needs for its text, with a gap below it.</summary>
    internal static float HeightOf(BoardPiece piece, float breadth) =>
        MathF.Max(54, Kit.HeightOf(piece.Text, 20, breadth - 2 * Margin, LineSpacing) + 16);

    protected override void OnDropped() => page.Drop(this);

    public void Click(PointerEvent e)
    {
        if (AcceptsPointer) page.Choose(this);
    }

    /// <summary>Lifts the chosen cloud, or lets it down at its home.</summary>
    public void ShowChosen(bool on)
    {
        Surface.Border = on ? Paper.Blue : null;
        if (on) ShowLifted(); else GlideHome();
    }

    /// <summary>Fixes the cloud on the talk that it explains.</summary>
    public void StayAt(Vector2 place)
    {
        IsPlaced = true;
        Home = place;
        GlideHome();
    }
}
