using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A piece of evidence on a board: a slip that names it. A press lays the paper itself beside the question.</summary>
public sealed class ReasoningItem : Component, IClick, IEnter, IExit
{
    const float Breadth = 264, Height = 168, Near = 440, Far = 680;

    BoardClue clue = null!;
    ReasoningPanel reasoningPanel = null!;
    Text txt_content = null!;
    Pin pin = null!;
    Yarn? thread;
    float side, tilt, delay;

    /// <summary>False while the player has not found it.</summary>
    public bool iscanclick { get; private set; }

    internal static ReasoningItem Make(BoardClue clue, ReasoningPanel panel, int number, int count)
    {
        var item = new ReasoningItem { clue = clue, reasoningPanel = panel, iscanclick = gameManager.isbug || Clue.Owned(clue.Clue) };
        (item.side, item.delay) = (number % 2 == 0 ? -1 : 1, number * 0.12f);
        item.tilt = new[] { -2.2f, 1.6f, 1.2f, -1.4f, -1.1f, 2 }[number % 6];
        item.txt_content = Paper.Print(align: TextAlign.Center);
        item.pin = new Pin { Stuck = item.iscanclick };
        item.pin.Object.With(new LayoutIgnored());

        var sheet = item.iscanclick ? Paper.Sheet() : new Panel { Color = Ground.WithAlpha(120), Border = Lamp.WithAlpha(70), Radius = 3 };
        var name = Group("name", item.txt_content.Fill(12, 0, 12));
        if (item.iscanclick) name.With(Paper.Sheet(Paper.Strip, shadow: 4, radius: 1));
        item.txt_content.Fit = Fit.None;
        item.txt_content.Style = item.txt_content.Style with { LineSpacing = 0.92f };
        item.Name("clue" + clue.Clue).Object.With(sheet).Holds(
            item.iscanclick ? Miniature(clue) : Group("nothing"),
            item.iscanclick ? name.Pin(0.5f, 0).At(0, -14, Breadth + 8, 72) : name.Fill(),
            item.pin.Pin(0.5f, 1).At(0, -8));
        // Rows of the two columns; the left one begins.
        int row = number / 2, rows = item.side < 0 ? (count + 1) / 2 : count / 2;
        item.At(item.side * Near, 40 + ((rows - 1) / 2f - row) * 236, Breadth, Height);
        (item.Object.Alpha, item.Object.Rotation) = (0, item.tilt);
        item.Show();
        return item;
    }

    /// <summary>The paper itself, too small to read.</summary>
    static SceneObject Miniature(BoardClue clue)
    {
        if (clue.Source[0] is { Kind: ProofKind.Picture, Text: var path }) return Picture(path, Framing.Cover).Fill(10, 10, 10, 50).Object;
        var words = Paper.Print("", 11, Paper.Soft.WithAlpha(150));
        words.Say(() => string.Join("\n", clue.Source.Where(line => line.Kind is ProofKind.Text or ProofKind.Title && line.Text.StartsWith('^')).Take(4).Select(line => I18N.Say(line.Text))));
        var print = Group("miniature", words.Top(0, 18, 24, 18)).Fill(0, 0, 0, 44);
        print.Clip = 0;
        return print;
    }

    /// <summary>The thread that leads to the question.</summary>
    internal Yarn Tie(SceneObject knot) => thread = new Yarn { From = pin, To = knot, Bend = side * 14, Length = 0 };

    void Show(bool hint = false)
    {
        txt_content.Color = iscanclick ? Paper.Ink : hint ? Lamp : Lamp.WithAlpha(150);
        txt_content.Say(iscanclick ? clue.Label : hint ? clue.Hint : string.Join(' ', Enumerable.Repeat('?', 5 + clue.Clue[^1] % 5)));
    }

    // --- on the table ------------------------------------------------------------------------------------------

    /// <summary>It is dealt onto the table.</summary>
    public void Arrive()
    {
        var (x, y) = (Object.X, Object.Y);
        (Object.Position, Object.Rotation) = (new(x * 0.8f, y - 260), tilt * 5);
        Delay(delay, () =>
        {
            Paper.Play("paper");
            Object.FadeTo(1, 0.15f);
            Object.MoveTo(x, y, 0.35f);
            Object.RotateTo(tilt, 0.35f).Then(() => thread?.Pull(0.3f));
        });
    }

    /// <summary>Makes room for the question.</summary>
    public void StepAside() => Object.MoveXTo(side * Far, 1).With(Eases.InOutQuad);

    public void GetOut()
    {
        Object.FadeTo(0, 0.5f).After(delay);
        thread?.Object.FadeTo(0, 0.5f);
    }

    // --- the pointer -------------------------------------------------------------------------------------------

    public void PointerEnter()
    {
        Show(hint: true);
        if (!iscanclick) return;
        Object.ScaleTo(1.05f, 0.12f);
        Object.RotateTo(0, 0.12f);
    }

    public void PointerExit()
    {
        Show();
        Object.ScaleTo(1, 0.15f);
        Object.RotateTo(tilt, 0.15f);
    }

    public void Click(PointerEvent e)
    {
        if (iscanclick) ProofSheet.Lay(clue, side, reasoningPanel.showpanel);
        else Show(hint: true);
    }
}
