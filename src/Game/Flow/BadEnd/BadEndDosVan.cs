using Data;
using Engine;
using static Game.HackerDialog;

namespace Game;

/// <summary>Van's own console: it types what it knows, and asks for a yes or a no. Then it notes the answer, while the talk goes on beside it.</summary>
sealed class BadEndDosVan : Component, IKey
{
    const float Wide = 600, Size = 24, Row = 44, Edge = 32, Beat = 1, AnswerBeat = 2, Reading = 1.5f, Rest = 5, Blink = 0.1f;
    const int Questions = 3, Answers = 3;

    static readonly Palette Brand = new(Glass, Glass, Wire, Bright, Dim, Bright);

    readonly Text[] codeRunObj = [.. Enumerable.Range(0, Questions + Answers).Select(_ => Words("", Size, Bright, font: "mono"))];
    readonly SceneObject cursor = Block(Bright).Pin(0, 1).At(0, 0, 12, Size);
    Button btnY = null!, btnN = null!;
    Action<int> answered = null!;
    bool canInput;
    int at;         // the line that is being typed

    /// <summary>The player has said yes or no.</summary>
    public bool IsAnswered { get; private set; }

    /// <summary>And has had time to read what it makes of that.</summary>
    public bool IsNoted { get; private set; }

    [Sample("Dialog/badend/badenddosVan", Chapter = "110005", After = 8)]
    static void Sample() => Ask(null);

    [Sample("Dialog/badend/badenddosVan:no", Chapter = "110005", After = 17)]
    static void No() => Ask(1);

    /// <summary>Opens the call in which it asks, shortly before; somebody may answer.</summary>
    internal static void Ask(int? answer)
    {
        var talk = gameManager.dataManager.dic39.Keys.Select(Talks.Find).First(talk => talk?.Lines.Any(line => line.Console) == true)!;
        var call = VideoDialog.Open(talk with { Lines = talk.Lines[^1..] }, "talk", gameManager.homeScene!.middle);
        call.Delay(4, call.ClickZimu);
        if (answer is { } chosen) call.Delay(9, () => call.Object.GetBelow<BadEndDosVan>().Single().Answer(chosen));
    }

    /// <param name="replies">Yes, and no.</param>
    public static BadEndDosVan Make(TalkReply[] replies, Action<int> answered)
    {
        var console = new BadEndDosVan { answered = answered };
        console.btnY = Button(replies[0].Text, () => console.Answer(0), brand: Brand);
        console.btnN = Button(replies[1].Text, () => console.Answer(1), brand: Brand);
        foreach (var (line, i) in console.codeRunObj.Select((line, i) => (line, i))) line.Top(Row, Edge, Edge + Down(i), 6);     // on a small screen the letters are larger
        var tall = 2 * Edge + Down(Questions + Answers);
        console.Object.With(new Panel { Color = Glass, Border = Wire, BorderWidth = 2, Radius = 12, Shadow = 24 }).Holds(console.codeRunObj.Select(line => line.Object)).Holds(console.cursor,
            console.btnY.Pin(0, 1).At(Edge, -Edge - Questions * Row - 12, 120, 52), console.btnN.Pin(0, 1).At(Edge + 136, -Edge - Questions * Row - 12, 120, 52));
        (console.btnY.Object.Active, console.btnN.Object.Active) = (false, false);
        return console.At(0, 0, Wide, tall);
    }

    /// <summary>How far below the first line. The buttons stand between questions and answer.</summary>
    static float Down(int line) => line * Row + (line < Questions ? 0 : 52 + 24);

    protected override void Created()
    {
        Object.Scale = default;
        Object.ScaleTo(1, 0.2f);
        Run(Question());
    }

    /// <summary>Its cursor stands behind what is typed, and as long as a key can answer.</summary>
    protected override void Frame()
    {
        var line = codeRunObj[at];
        var typed = line.Layout.Plain[..Math.Min(line.Shown, line.Layout.Plain.Length)];
        cursor.Active = canInput || typed.Length < line.Layout.Plain.Length;
        cursor.Position = new(Edge + TextLayout.Advance(typed, line.Style) + 6, -Edge - Down(at) - (Row - Size) / 2);
        cursor.Alpha = (int)(Clock.Now / Blink) % 2 == 0 ? 1 : 0.3f;
    }

    Routine Question()
    {
        for (var i = 0; i < Questions; i++)
        {
            Write(i, $"^badend_ask{i}", Beat);
            yield return Beat;
        }
        btnY.Object.Active = btnN.Object.Active = canInput = true;
    }

    void Write(int line, string key, float seconds)
    {
        at = line;
        codeRunObj[line].Say(key);
        codeRunObj[line].Type(seconds);
    }

    void Answer(int chosen)
    {
        if (!canInput) return;
        canInput = false;
        IsAnswered = true;
        (chosen == 0 ? btnN : btnY).Object.Active = false;
        (chosen == 0 ? btnY : btnN).Interactable = false;
        Run(Note(chosen == 0 ? "yes" : "no"));
        answered(chosen);
    }

    Routine Note(string answer)
    {
        for (var i = 0; i < Answers; i++)
        {
            Write(Questions + i, $"^badend_{answer}{i}", AnswerBeat - 0.5f);
            yield return AnswerBeat;
        }
        yield return Reading;
        IsNoted = true;
        yield return Rest;
        yield return Object.ScaleTo(0, 0.2f);
        Object.Destroy();
    }

    /// <summary>Whoever is used to going on by the space bar has said neither yes nor no.</summary>
    bool IKey.Takes(Key key) => !IsAnswered && key != Key.Escape;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Y) Answer(0);
        else if (key == Key.N) Answer(1);
    }
}
