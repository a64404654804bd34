using static Game.HackerDialog;

namespace Game;

/// <summary>Van's console beside a call: types a question, waits for yes or no, and types its reply.</summary>
sealed class BadEndDosVan : Component, IKey
{
    const float ConsoleWidth = 600, FontSize = 24, RowHeight = 44, Padding = 32;
    const float ButtonWidth = 120, ButtonHeight = 52, ButtonGap = 12;
    const float ReadTime = 1.5f, CloseDelay = 5, BlinkTime = 0.1f;

    /// <summary>Seconds for each line of the question and of the reply; the lines of the reply include a pause.</summary>
    const float QuestionTime = 1, AnswerTime = 2, AnswerPause = 0.5f;
    const int QuestionLines = 3, AnswerLines = 3;

    /// <summary>Indices of the two answers.</summary>
    internal const int Yes = 0, No = 1;

    static readonly Palette ConsoleColors = new(Glass, Glass, Wire, Bright, Dim, Bright);

    readonly Text[] lines = [.. Enumerable.Range(0, QuestionLines + AnswerLines).Select(_ => MakeLine())];
    readonly SceneObject cursor = Block(Bright);
    readonly Button yesButton, noButton;
    readonly Action<int> onAnswered;
    bool canInput;
    int typedLine;

    public bool IsAnswered { get; private set; }

    /// <summary>True once the console has typed its reply and the player has had time to read it.</summary>
    public bool HasShownAnswer { get; private set; }

    [Sample("Dialog/badend/badenddosVan", Chapter = "110005", After = 8)]
    static void Sample() => OpenCall(answer: null);

    [Sample("Dialog/badend/badenddosVan:no", Chapter = "110005", After = 17)]
    static void Declined() => OpenCall(No);

    /// <summary>Opens the call shortly before the question, for samples, and chooses the answer if one is given.</summary>
    internal static void OpenCall(int? answer)
    {
        var talks = Tables.Calls.Keys.Select(Talks.Find).OfType<Talk>();
        var talkWithConsole = talks.First(talk => talk.Lines.Any(line => line.UsesConsole));
        var lastLine = talkWithConsole.Lines[^1..];
        var call = VideoDialog.Open(talkWithConsole with { Lines = lastLine }, "talk", Home.WindowLayer);
        const float questionDelay = 4, answerDelay = 9;     // the console needs some seconds to type its question
        call.Delay(questionDelay, call.ClickZimu);      // goes on to the question
        if (answer is { } chosen) call.Delay(answerDelay, () => FindConsole().Answer(chosen));

        BadEndDosVan FindConsole() => call.Object.GetBelow<BadEndDosVan>().Single();
    }

    /// <param name="replies">The texts for yes and no.</param>
    public BadEndDosVan(TalkReply[] replies, Action<int> onAnswered)
    {
        this.onAnswered = onAnswered;
        yesButton = Button(replies[Yes].Text, () => Answer(Yes), brand: ConsoleColors);
        noButton = Button(replies[No].Text, () => Answer(No), brand: ConsoleColors);
        var questionBottom = Padding + TopOf(QuestionLines - 1) + RowHeight;
        var buttonsTop = questionBottom + ButtonGap;
        Object.With(new Panel { Color = Glass, Border = Wire, BorderWidth = 2, Radius = 12, Shadow = 24 });
        const float rightPadding = 6;       // narrow, because the text is larger on small screens and needs the width
        foreach (var (i, line) in lines.Index())
            Object.Add(line.AlongTop(top: Padding + TopOf(i), height: RowHeight, left: Padding, right: rightPadding));
        this.WithChildren(
            cursor.FromTopLeft(0, 0, 12, FontSize),
            yesButton.FromTopLeft(Padding, buttonsTop, ButtonWidth, ButtonHeight).Hide(),
            noButton.FromTopLeft(Padding + ButtonWidth + 16, buttonsTop, ButtonWidth, ButtonHeight).Hide());
        this.At(0, 0, ConsoleWidth, 2 * Padding + TopOf(QuestionLines + AnswerLines));
    }

    static Text MakeLine() => OneLine("", FontSize, Bright, font: "mono");

    /// <summary>Distance of a line from the first one. Between question and reply is a gap for the buttons.</summary>
    static float TopOf(int line)
    {
        var isInReply = line >= QuestionLines;
        return line * RowHeight + (isInReply ? ButtonHeight + 2 * ButtonGap : 0);
    }

    protected override void Created()
    {
        Object.Scale = default;
        Object.ScaleTo(1, 0.2f);
        Run(TypeQuestion());
    }

    /// <summary>Places the cursor behind the typed text. It shows while text is typed and while an answer is awaited.</summary>
    protected override void Frame()
    {
        var line = lines[typedLine];
        var text = line.Layout.Plain;
        var visibleText = text[..Math.Min(line.VisibleCharacters, text.Length)];
        var isTyping = visibleText.Length < text.Length;
        cursor.Active = canInput || isTyping;
        var left = Padding + TextLayout.MeasureWidth(visibleText, line.Style) + 6;
        var top = Padding + TopOf(typedLine) + (RowHeight - FontSize) / 2;      // centred in its row
        cursor.Position = new(left, -top);
        var isBright = (int)(Clock.Now / BlinkTime) % 2 == 0;
        cursor.Alpha = isBright ? 1 : 0.3f;
    }

    Routine TypeQuestion()
    {
        for (var i = 0; i < QuestionLines; i++)
        {
            TypeLine(i, $"^badend_ask{i}", QuestionTime);
            yield return QuestionTime;
        }
        yesButton.Object.Active = true;
        noButton.Object.Active = true;
        canInput = true;
    }

    void TypeLine(int line, string key, float seconds)
    {
        typedLine = line;
        lines[line].SetText(key);
        lines[line].Type(seconds);
    }

    void Answer(int chosen)
    {
        if (!canInput) return;
        canInput = false;
        IsAnswered = true;
        var (pressed, other) = chosen == Yes ? (yesButton, noButton) : (noButton, yesButton);
        other.Object.Active = false;
        pressed.Interactable = false;
        Run(TypeAnswer(chosen == Yes ? "yes" : "no"));
        onAnswered(chosen);
    }

    /// <param name="answer">Part of the reply's text keys: "yes" or "no".</param>
    Routine TypeAnswer(string answer)
    {
        for (var i = 0; i < AnswerLines; i++)
        {
            TypeLine(QuestionLines + i, $"^badend_{answer}{i}", AnswerTime - AnswerPause);
            yield return AnswerTime;
        }
        yield return ReadTime;
        HasShownAnswer = true;
        yield return CloseDelay;
        yield return Object.ScaleTo(0, 0.2f);
        Object.Destroy();
    }

    /// <summary>Blocks all keys but Escape until the question is answered: space and return would advance the call.</summary>
    bool IKey.Takes(Key key) => !IsAnswered && key != Key.Escape;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Y) Answer(Yes);
        else if (key == Key.N) Answer(No);
    }
}
