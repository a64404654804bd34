using static Game.Intrusion;

namespace Game;

/// <summary>
/// The wiring puzzle behind a lamp. A click starts a spark, which runs along its wire and stops only at a bar. If it meets
/// another spark or a shut gate, the puzzle starts over. The puzzle is solved when every spark has reached its lamp.
/// </summary>
sealed class ZhadanDialog : Component
{
    public const float CellSize = 60;
    const float BoardWidth = Circuit.Across * CellSize, BoardHeight = Circuit.Down * CellSize, BoardMargin = 12;

    readonly ZhadanInvade window;
    readonly Text message;

    /// <summary>The hand that shows in the first puzzles where to click.</summary>
    readonly SceneObject? clickHint;

    /// <summary>Number of sparks that haven't reached their lamps.</summary>
    int lampsLeft;

    /// <summary>True once the puzzle is failed or solved: clicks are ignored.</summary>
    internal bool IsOver { get; private set; }

    internal ZhadanGroup[] wires { get; }

    /// <summary>True while the puzzle is neither solved nor failed, and no spark waits for a click.</summary>
    internal bool IsDeciding => !IsOver && Array.TrueForAll(wires, wire => !wire.CanStart);

    internal ZhadanDialog(ZhadanInvade window, Circuit circuit)
    {
        this.window = window;
        message = Label(circuit.Explanation, Theme.Title, Brand.Ink, TextAlign.Center);
        wires = [.. circuit.Wires.Select((wire, i) => new ZhadanGroup(this, wire, i))];
        lampsLeft = wires.Length;
        ConnectPairs();

        var board = MakeBoard();
        var wireWithHand = Array.FindIndex(circuit.Wires, wire => wire.ShowsHand);
        if (wireWithHand >= 0)
        {
            clickHint = MakeHand(wires[wireWithHand].Spark.Object.Position);
            board.WithChildren(clickHint);
        }
        this.Fill().WithChildren(
            ServerLook.Puzzle(message, board).Fill(),
            Button("^btn_retry", PlayAgain, "reload", Brand).Name("playAgain").FromBottom(30, 220, 52));
    }

    /// <summary>Tells the wires with the same icon of each other: their sparks start together.</summary>
    void ConnectPairs()
    {
        foreach (var wire in wires.Where(wire => wire.PairIcon != ""))
            wire.Partner = Array.Find(wires, other => other != wire && other.PairIcon == wire.PairIcon);
    }

    /// <summary>Makes the board: gates and lamps lie above all wires, which cross each other, and the sparks on top.</summary>
    Panel MakeBoard() =>
        ServerLook.Board(BoardWidth + 2 * BoardMargin, BoardHeight + 2 * BoardMargin).WithChildren(
        [
            .. wires.Select(wire => wire.Object),
            .. wires.SelectMany(wire => wire.Parts),
            .. wires.Select(wire => wire.Spark.Object),
        ]);

    /// <summary>Makes a hand that moves towards the spark at this place and back, again and again.</summary>
    static SceneObject MakeHand(Vector2 at)
    {
        var hand = Picture("Tools/Servers/hand").Name("hand").At(at.X + 18, at.Y - 40, 56, 63).Object;
        hand.MoveTo(at.X + 12, at.Y - 30, 0.5f).With(Eases.InOutQuad).Loop(backAndForth: true);
        return hand;
    }

    internal static Vector2 CellCenter(int x, int y) =>
        new((x + 0.5f) * CellSize - BoardWidth / 2, BoardHeight / 2 - (y + 0.5f) * CellSize);

    /// <summary>Starts the spark of this wire, and its partner if it has one. Each start switches all gates.</summary>
    internal void Start(ZhadanGroup wire)
    {
        if (IsOver || !wire.CanStart) return;
        clickHint?.Destroy();
        gameManager.soundManager.PlaySound("invade/symbol");
        wire.StartSpark();
        if (wire.Partner is { CanStart: true } partner) partner.StartSpark();
        foreach (var each in wires) each.SwitchGates();
    }

    /// <summary>Called when a spark has reached its lamp.</summary>
    internal void FinishSpark()
    {
        if (IsOver) return;
        var arrivedBefore = wires.Length - lampsLeft;
        gameManager.soundManager.PlaySound($"film/lamp{arrivedBefore}");       // each lamp sounds a little higher
        lampsLeft--;
        if (lampsLeft > 0) return;
        IsOver = true;
        window.FinishCircuit();
    }

    /// <summary>Shows which sparks have collided, and starts the puzzle over.</summary>
    internal void Fail(params ZhadanLeader[] sparks)
    {
        if (IsOver) return;
        IsOver = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        message.SetText("^zhadan_label12");
        message.Color = Alarm;
        foreach (var spark in sparks) spark.ShowFailed();
        Delay(0.8f, window.Restart);
    }

    /// <summary>Starts the puzzle over because the player wants to.</summary>
    void PlayAgain()
    {
        if (IsOver) return;
        IsOver = true;
        window.Restart();
    }

    // Old names.
    internal bool isGameOver => IsOver;
    internal void MoveEnd() => FinishSpark();
}
