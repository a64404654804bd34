using System.Numerics;
using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>
/// The wiring puzzle behind a lamp. A click starts a spark, which runs along its wire and stops only at a bar. If it meets
/// another spark or a shut gate, the puzzle starts over. The puzzle is solved when every spark has reached its lamp.
/// </summary>
sealed class ZhadanDialog : Component
{
    public const float CellSize = 60;
    const float BoardWidth = Circuit.Across * CellSize, BoardHeight = Circuit.Down * CellSize;

    ZhadanInvade window = null!;
    Text message = null!;
    SceneObject? clickHint;

    /// <summary>Number of sparks that haven't reached their lamps.</summary>
    int lampsLeft;

    /// <summary>True once the puzzle is failed or solved: clicks are ignored.</summary>
    internal bool isGameOver { get; private set; }

    internal ZhadanGroup[] wires { get; private set; } = [];

    /// <summary>True while the puzzle is neither solved nor failed, and no spark waits for a click.</summary>
    internal bool IsDeciding => !isGameOver && Array.TrueForAll(wires, wire => !wire.isCanClick);

    public static ZhadanDialog Make(ZhadanInvade window, Circuit circuit)
    {
        var dialog = new ZhadanDialog { window = window, message = Label(circuit.Explanation, Theme.Title, Brand.Ink, TextAlign.Center) };
        dialog.wires = [.. circuit.Wires.Select((wire, i) => ZhadanGroup.Make(dialog, wire, i))];
        dialog.lampsLeft = dialog.wires.Length;
        foreach (var wire in dialog.wires.Where(wire => wire.PairIcon != ""))
            wire.sameTeam = dialog.wires.First(other => other != wire && other.PairIcon == wire.PairIcon);

        // Wires cross each other, so all gates and lamps come above all wires, and the sparks above everything.
        var board = ServerLook.Board(BoardWidth + 24, BoardHeight + 24).WithChildren(
            [.. dialog.wires.Select(wire => wire.Object), .. dialog.wires.SelectMany(wire => wire.Parts), .. dialog.wires.Select(wire => wire.leader.Object)]);
        // In the first puzzles a hand shows where to click.
        var first = Array.FindIndex(circuit.Wires, wire => wire.ShowsHand);
        if (first >= 0)
        {
            dialog.clickHint = MakeHand(dialog.wires[first].leader.Object.Position);
            board.WithChildren(dialog.clickHint);
        }
        var restart = Button("^btn_retry", dialog.PlayAgain, "reload", Brand).Name("playAgain");
        return dialog.Fill().WithChildren(
            ServerLook.Puzzle(dialog.message, board).Fill(),
            restart.FromBottom(30, 220, 52));
    }

    /// <summary>The center of a square of the board.</summary>
    internal static Vector2 CellCenter(int x, int y) =>
        new((x + 0.5f) * CellSize - BoardWidth / 2, BoardHeight / 2 - (y + 0.5f) * CellSize);

    static SceneObject MakeHand(Vector2 at)
    {
        var hand = Picture("Tools/Servers/hand").Name("hand").At(at.X + 18, at.Y - 40, 56, 63).Object;
        hand.MoveTo(at.X + 12, at.Y - 30, 0.5f).With(Eases.InOutQuad).Loop(backAndForth: true);
        return hand;
    }

    /// <summary>Starts the spark of this wire, and its partner if it has one. Each start switches all gates.</summary>
    internal void Start(ZhadanGroup wire)
    {
        if (isGameOver || !wire.isCanClick) return;
        clickHint?.Destroy();
        gameManager.soundManager.PlaySound("invade/symbol");
        wire.StartSpark();
        if (wire.sameTeam is { isCanClick: true } partner) partner.StartSpark();
        foreach (var each in wires) each.SwitchGates();
    }

    /// <summary>Called when a spark has reached its lamp.</summary>
    internal void MoveEnd()
    {
        if (isGameOver) return;
        gameManager.soundManager.PlaySound($"film/lamp{wires.Length - lampsLeft}");       // each lamp sounds a little higher
        lampsLeft--;
        if (lampsLeft > 0) return;
        isGameOver = true;
        window.FinishCircuit();
    }

    /// <summary>Shows which sparks have collided, and starts the puzzle over.</summary>
    internal void Fail(params ZhadanLeader[] sparks)
    {
        if (isGameOver) return;
        isGameOver = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        message.SetText("^zhadan_label12");
        message.Color = Alarm;
        Run(Failing());

        Routine Failing()
        {
            foreach (var spark in sparks) spark.ShowFailed();
            yield return 0.8f;
            window.Restart();
        }
    }

    /// <summary>Starts the puzzle over because the player wants to.</summary>
    void PlayAgain()
    {
        if (isGameOver) return;
        isGameOver = true;
        window.Restart();
    }
}
