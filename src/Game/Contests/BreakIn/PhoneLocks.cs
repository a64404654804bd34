using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>
/// The lock of an application that asks for a code of digits, with the
/// owner's hint above. The digits can also be typed on the keyboard.
/// </summary>
sealed class CodePad : Component, IKey
{
    const float KeySize = 84, Gap = 14;
    const int Erase = -1;

    readonly string code;
    readonly Action opened;
    readonly Text[] digits;
    readonly SceneObject cells = Group("cells");
    readonly Text warning = OneLine("^invade_phone0204", Body, Alarm, TextAlign.Center);
    string typed = "";
    bool isWrong;

    internal CodePad(string code, string hint, Action opened)
    {
        this.code = code;
        this.opened = opened;
        digits = new Text[code.Length];
        AddCells();
        this.WithChildren(
            MakeHint(hint),
            cells.FromTop(88),
            warning.AlongTop(top: 126, height: 30, sides: 30).Hide(),
            MakeKeys().FromTop(210));
    }

    static SceneObject MakeHint(string hint)
    {
        // A picture needs more room, so it covers the application's icon.
        if (PhonePasswordDialog.IsPicture(hint))
            return PhonePasswordDialog.HintPicture(hint).AlongTop(top: -100, height: 146, sides: 30);
        return Label(hint, Body, SKColors.White, TextAlign.Center).AlongTop(top: 8, height: 40, sides: 30);
    }

    /// <summary>Adds the boxes in which the typed digits appear.</summary>
    void AddCells()
    {
        const float width = 48, distance = width + Gap;
        var firstX = -(digits.Length - 1) * distance / 2;
        for (var i = 0; i < digits.Length; i++)
        {
            digits[i] = OneLine("", 34, SKColors.White, TextAlign.Center, bold: true, font: "mono");
            var box = Block(SKColors.White.WithAlpha(24), radius: 10).WithChildren(digits[i].Fill());
            cells.Add(box.At(firstX + i * distance, 0, width, 60));
        }
    }

    /// <summary>Makes rows of three keys: the digits 1 to 9, then back, 0 and enter.</summary>
    SceneObject MakeKeys()
    {
        var keys = new Button[12];
        for (var i = 0; i < 9; i++) keys[i] = MakeDigitKey(i + 1);
        keys[9] = MakeKey(Icon("back", 30, SKColors.White), () => InputPw(Erase)).Name("back");
        keys[10] = MakeDigitKey(0);
        keys[11] = MakeKey(Icon("check", 30, Brand.Accent), Submit).Name("btnSubmit");

        var pad = Group("keys");
        for (var i = 0; i < keys.Length; i++)
        {
            var (row, column) = (i / 3, i % 3 - 1);
            pad.Add(keys[i].At(column * (KeySize + Gap), -row * (KeySize + Gap), KeySize, KeySize));
        }
        return pad;
    }

    Button MakeDigitKey(int digit)
    {
        var label = OneLine(digit.ToString(), 32, SKColors.White, TextAlign.Center);
        return MakeKey(label.Fill(), () => InputPw(digit)).Name("key" + digit);
    }

    static Button MakeKey(SceneObject sign, Action action)
    {
        var face = new Panel { Radius = KeySize / 2 };
        SKColor idle = SKColors.White.WithAlpha(30), hovered = SKColors.White.WithAlpha(70);
        SKColor pressed = SKColors.White.WithAlpha(110), disabled = SKColors.White.WithAlpha(15);
        var key = new Button { Face = face, Colors = [idle, hovered, pressed, disabled] };
        key.Clicked += action;
        face.Object.With(key).WithChildren(sign);
        return key;
    }

    /// <summary>Adds a digit; -1 removes the last one. After a wrong code a new digit starts over.</summary>
    public void InputPw(int digit)
    {
        if (isWrong && digit != Erase) typed = "";
        isWrong = false;
        warning.Object.Active = false;
        if (digit == Erase) typed = typed.Length > 0 ? typed[..^1] : "";
        else if (typed.Length < code.Length) typed += digit;
        else cells.Pulse();
        for (var i = 0; i < digits.Length; i++) digits[i].Content = i < typed.Length ? typed[i].ToString() : "";
        PlaySound("symbol");
    }

    void Submit()
    {
        if (typed == code)
        {
            opened();
            return;
        }
        if (typed == "")
        {
            cells.Pulse();
            return;
        }
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        isWrong = true;
        warning.Object.Active = true;
        Run(cells.Shake());
    }

    bool IKey.Takes(Key key) => key is >= Key.D0 and <= Key.D9 or Key.Backspace or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Enter) Submit();
        else InputPw(key == Key.Backspace ? Erase : key - Key.D0);
    }
}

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
    string drawn = "";      // like the pattern
    Vector2 lastPointer;
    bool isShowingError;

    internal FingercodeDialog(string pattern, string hint, Action opened)
    {
        this.pattern = pattern;
        this.opened = opened;
        ShowInstruction();
        Object.With(new Area());        // takes the pointer between the dots, too
        this.WithChildren(
            Label(hint, Body, SKColors.White, TextAlign.Center).AlongTop(top: 8, height: 40, sides: 30),
            instruction.AlongTop(top: 52, height: 30, sides: 30),
            line.At(0, 0, 3 * DotDistance, 3 * DotDistance));
        AddDots();
    }

    /// <summary>Adds three rows of three dots.</summary>
    void AddDots()
    {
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
        // Between two events a quick pointer may have passed dots, so points on the way are checked, too.
        var steps = (int)(Vector2.Distance(lastPointer, pointer) / HitRadius) + 1;
        for (var i = 1; i <= steps; i++) JoinDotAt(Vector2.Lerp(lastPointer, pointer, (float)i / steps));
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

    /// <summary>Positions of the dots in the drawn pattern.</summary>
    IEnumerable<Vector2> JoinedPositions => drawn.Select(digit => DotOf(digit).Object.Position);

    /// <summary>Adds the dot at this position to the pattern, unless it is already in it.</summary>
    void JoinDotAt(Vector2 position)
    {
        var index = Array.FindIndex(dots, dot => Vector2.Distance(dot.Object.Position, position) < HitRadius);
        if (isShowingError || index < 0) return;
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

/// <summary>
/// The lock of an application that asks questions about the owner. After the last
/// answer it only says whether all were right; if not, the questions start over.
/// </summary>
sealed class InvadeQADialog : Component
{
    const int NoAnswer = -1;

    readonly PhoneQuestion[] questions;
    readonly int[] chosen;      // index of the answer to each question
    readonly Action opened;
    readonly SceneObject box = Group("questions");
    int current;

    bool IsLast => current == questions.Length - 1;

    internal InvadeQADialog(PhoneQuestion[] questions, Action opened)
    {
        this.questions = questions;
        this.opened = opened;
        chosen = new int[questions.Length];
        this.WithChildren(box.Fill());
        StartOver();
    }

    void StartOver(bool afterMistake = false)
    {
        Array.Fill(chosen, NoAnswer);
        current = 0;
        ShowQuestion(afterMistake);
    }

    /// <param name="afterMistake">True to say that an answer was wrong, in place of the question's number.</param>
    void ShowQuestion(bool afterMistake = false)
    {
        box.DestroyChildren();
        var question = questions[current];
        var nextButton = MainButton(IsLast ? "^btn_submit" : "^invade_phone0436", ContinueOrSubmit, brand: Brand);
        nextButton.DisabledReason("^phone_noanswer");
        nextButton.Interactable = chosen[current] != NoAnswer;
        var backButton = IconButton("back", ShowPrevious, 52, SKColors.White);
        backButton.Object.Active = current > 0;
        box.WithChildren(
            MakeStatus(afterMistake).AlongTop(height: 40, sides: 20),
            Label(question.Text, Title, SKColors.White, TextAlign.Center).AlongTop(top: 40, height: 90, sides: 30),
            MakeAnswers(question, nextButton).AlongTop(top: 150, height: 0, sides: 40),
            backButton.Name("btnBack").FromBottomLeft(40, 50),
            nextButton.Name("btnNext").FromBottomRight(40, 50, 230, 56));
    }

    Panel MakeStatus(bool afterMistake)
    {
        var words = OneLine("", Small, afterMistake ? Alarm : Brand.Soft, TextAlign.Center);
        if (afterMistake) words.SetText("^invade_phone0451");
        else words.SetText(() => $"{I18N.Say("^invade_phone0450")}({current + 1}/{questions.Length})");
        return new Panel { Color = Ground.WithAlpha(190), Radius = 8 }.WithChildren(words.Fill());
    }

    SceneObject MakeAnswers(PhoneQuestion question, Button nextButton)
    {
        var answers = Column(14);
        var group = new ToggleGroup();
        foreach (var (i, text) in question.Answers.Index())
        {
            var answer = Choice(text, group, on: chosen[current] == i, () =>
            {
                chosen[current] = i;
                nextButton.Interactable = true;
            });
            answers.Add(answer.At(0, 0, 0, 58));
        }
        return answers;
    }

    void ContinueOrSubmit()
    {
        if (!IsLast)
        {
            current++;
            ShowQuestion();
            return;
        }
        var isAllRight = questions.Select(question => question.Right).SequenceEqual(chosen);
        if (isAllRight)
        {
            opened();
            return;
        }
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        StartOver(afterMistake: true);
        Run(box.Shake());
    }

    void ShowPrevious()
    {
        current--;
        ShowQuestion();
    }
}

static class Shaking
{
    /// <summary>Shakes the object sideways to say no.</summary>
    public static Routine Shake(this SceneObject o)
    {
        var restX = o.X;
        for (var i = 0; i < 6; i++)
        {
            var offset = i % 2 == 0 ? 12 : -12;
            yield return o.MoveXTo(restX + offset, 0.04f);
        }
        yield return o.MoveXTo(restX, 0.04f);
    }
}
