using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The lock of an application that asks for a pattern: a line across some of nine dots, in the right order.</summary>
sealed class FingercodeDialog : Component, IBeginDrag, IDrag, IEndDrag
{
    const float DotDistance = 116, HitRadius = 44;

    static readonly SKColor idleColor = SKColors.White.WithAlpha(130);

    readonly string pattern;        // the dots as digits, such as "3214789"
    readonly Action opened;
    readonly Panel[] dots = new Panel[9];
    readonly Polyline line = new() { Width = 8, Color = Brand.Accent };
    readonly Text instruction = OneLine("", Body, Brand.Soft, TextAlign.Center);
    string drawn = "";      // the joined dots, as digits in their order
    Vector2 lastPointer;
    bool isShowingError;

    internal FingercodeDialog(string pattern, string hint, Action opened)
    {
        this.pattern = pattern;
        this.opened = opened;
        ShowInstruction();
        var hintText = Label(hint, Body, SKColors.White, TextAlign.Center);
        Object.With(new Area());        // takes the pointer between the dots, too
        this.WithChildren(
            hintText.AlongTop(top: 8, height: 40, sides: 30),
            instruction.AlongTop(top: 52, height: 30, sides: 30),
            line.At(0, 0, 3 * DotDistance, 3 * DotDistance));
        for (var i = 0; i < dots.Length; i++)
        {
            var (row, column) = (i / 3, i % 3);
            dots[i] = Block(idleColor, radius: 14).Name("dot" + (i + 1));
            this.WithChildren(dots[i].At((column - 1) * DotDistance, (1 - row) * DotDistance, 22, 22));
        }
    }

    void ShowInstruction()
    {
        instruction.SetText("^invadephone16");
        instruction.Color = Brand.Soft;
    }

    void IBeginDrag.BeginDrag(PointerEvent e)
    {
        if (!isShowingError) ShowInstruction();
        lastPointer = Object.FromScreen(e.Pixel);
        JoinDotAt(lastPointer);
    }

    void IDrag.Drag(PointerEvent e)
    {
        if (drawn == "" || isShowingError) return;       // a line can begin only on a dot
        var pointer = Object.FromScreen(e.Pixel);
        JoinDotsBetween(lastPointer, pointer);
        lastPointer = pointer;
        line.Points = [.. JoinedPositions, pointer];
    }

    void IEndDrag.EndDrag(PointerEvent e)
    {
        if (drawn == "" || isShowingError) return;
        if (e.IsCancelled)
        {
            Clear();
            return;
        }
        line.Points = [.. JoinedPositions];     // without the end that followed the pointer
        if (drawn == pattern) opened(); else Run(ShowError());
    }

    /// <summary>The dot that this digit, from 1 to 9, stands for in a pattern.</summary>
    Panel DotOf(char digit) => dots[digit - '1'];

    IEnumerable<Vector2> JoinedPositions => drawn.Select(digit => DotOf(digit).Object.Position);

    /// <summary>Joins the dots that a quick pointer has passed between two events, by checking points on its way.</summary>
    void JoinDotsBetween(Vector2 start, Vector2 end)
    {
        var stepCount = (int)(Vector2.Distance(start, end) / HitRadius) + 1;        // so that no step is longer than the radius
        for (var step = 1; step <= stepCount; step++)
        {
            var share = (float)step / stepCount;
            JoinDotAt(Vector2.Lerp(start, end, share));
        }
    }

    /// <summary>Adds the dot at this position to the pattern, unless it is already in it.</summary>
    void JoinDotAt(Vector2 position)
    {
        if (isShowingError) return;
        var index = Array.FindIndex(dots, dot => Vector2.Distance(dot.Object.Position, position) < HitRadius);
        if (index < 0) return;
        var digit = (char)('1' + index);
        if (drawn.Contains(digit)) return;
        drawn += digit;
        var dot = dots[index];
        dot.Color = Brand.Accent;
        dot.Object.Scale = new(1.5f);
        dot.Object.ScaleTo(1.2f, 0.15f);
        PlaySound("symbol");
    }

    Routine ShowError()
    {
        isShowingError = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        instruction.SetText("^invadephone17");
        instruction.Color = Alarm;
        line.Color = Alarm;
        foreach (var digit in drawn) DotOf(digit).Color = Alarm;
        yield return instruction.Object.Shake();
        yield return 0.3f;
        Clear();
        isShowingError = false;
        this.AfterNextPress(ShowInstruction);
    }

    void Clear()
    {
        foreach (var dot in dots)
        {
            dot.Color = idleColor;
            dot.Object.Scale = Vector2.One;
        }
        line.Points = [];
        line.Color = Brand.Accent;
        drawn = "";
    }
}
