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

    string code = "", typed = "";
    Action opened = null!;
    Panel[] digitBoxes = [];
    Text[] digits = [];
    SceneObject cells = null!;
    Text warningTip = null!;
    bool isWrong;

    internal static CodePad Make(string code, string hint, Action opened)
    {
        var pad = new CodePad { code = code, opened = opened, warningTip = OneLine("^invade_phone0204", Body, Alarm, TextAlign.Center).Hide() };
        pad.digits = [.. code.Select(_ => OneLine("", 34, SKColors.White, TextAlign.Center, bold: true, font: "mono"))];
        pad.digitBoxes = [.. pad.digits.Select(digit => Block(SKColors.White.WithAlpha(24), 10).WithChildren(digit.Fill()))];
        const float boxWidth = 48, boxDistance = boxWidth + Gap;
        var firstBoxX = -(code.Length - 1) * boxDistance / 2;
        pad.cells = Group("cells", pad.digitBoxes.Select((box, i) => box.At(firstBoxX + i * boxDistance, 0, boxWidth, 60).Object));
        // Rows of three keys: the digits 1 to 9, then back, 0 and enter.
        var keys = Group("keys");
        for (var i = 0; i < 12; i++)
        {
            var digit = i == 10 ? 0 : i + 1;
            var key = i switch
            {
                9 => PadKey("", () => pad.InputPw(Erase), "back").Name("back"),
                11 => PadKey("", pad.Submit, "check").Name("btnSubmit"),
                _ => PadKey(digit.ToString(), () => pad.InputPw(digit)).Name("key" + digit),
            };
            var (row, column) = (i / 3, i % 3 - 1);
            keys.Add(key.At(column * (KeySize + Gap), -row * (KeySize + Gap), KeySize, KeySize));
        }
        // A picture needs more room, so it covers the application's icon.
        SceneObject shownHint = PhonePasswordDialog.IsPicture(hint) ? PhonePasswordDialog.HintPicture(hint).AlongTop(top: -100, height: 146, sides: 30)
            : Label(hint, Body, SKColors.White, TextAlign.Center).AlongTop(top: 8, height: 40, sides: 30);
        return pad.WithChildren(
            shownHint,
            pad.cells.FromTop(88),
            pad.warningTip.AlongTop(top: 126, height: 30, sides: 30),
            keys.FromTop(210));
    }

    static Button PadKey(string digit, Action action, string icon = "")
    {
        var face = new Panel { Radius = KeySize / 2 };
        SKColor idle = SKColors.White.WithAlpha(30), hovered = SKColors.White.WithAlpha(70), pressed = SKColors.White.WithAlpha(110), disabled = SKColors.White.WithAlpha(15);
        var key = new Button { Face = face, Colors = [idle, hovered, pressed, disabled] };
        key.Clicked += action;
        face.Object.With(key);
        if (icon == "") face.WithChildren(OneLine(digit, 32, SKColors.White, TextAlign.Center).Fill());
        else face.WithChildren(Icon(icon, 30, icon == "check" ? Brand.Accent : SKColors.White));
        return key;
    }

    /// <summary>Adds a digit; -1 removes the last one. After a wrong code a new digit starts over.</summary>
    public void InputPw(int digit)
    {
        if (isWrong && digit != Erase) typed = "";
        isWrong = warningTip.Object.Active = false;
        if (digit == Erase) typed = typed.Length > 0 ? typed[..^1] : "";
        else if (typed.Length < code.Length) typed += digit;
        else cells.Pulse();
        for (var i = 0; i < digits.Length; i++) digits[i].Content = i < typed.Length ? typed[i].ToString() : "";
        PlaySound("symbol");
    }

    void Submit()
    {
        if (typed == code) opened();
        else if (typed == "") cells.Pulse();
        else
        {
            gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
            isWrong = warningTip.Object.Active = true;
            Run(cells.Shake());
        }
    }

    bool IKey.Takes(Key key) => key is >= Engine.Key.D0 and <= Engine.Key.D9 or Engine.Key.Backspace or Engine.Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Engine.Key.Enter) Submit();
        else InputPw(key == Engine.Key.Backspace ? Erase : key - Engine.Key.D0);
    }
}

/// <summary>The lock of an application that asks for a pattern: a line across some of nine dots, in the right order.</summary>
sealed class FingercodeDialog : Component, IBeginDrag, IDrag, IEndDrag
{
    const float DotDistance = 116, HitRadius = 44;

    static readonly SKColor idleColor = SKColors.White.WithAlpha(130);

    string pattern = "", drawn = "";        // the dots as digits, such as "3214789"
    Action opened = null!;
    Panel[] dots = [];
    Polyline line = null!;
    Text txt_tip = null!;
    Vector2 lastPointer;
    bool isShowingError;

    internal static FingercodeDialog Make(string pattern, string hint, Action opened)
    {
        var pad = new FingercodeDialog { pattern = pattern, opened = opened, txt_tip = OneLine("^invadephone16", Body, Brand.Soft, TextAlign.Center) };
        pad.dots = [.. Enumerable.Range(0, 9).Select(i => Block(idleColor, 14).Name("dot" + (i + 1)).At((i % 3 - 1) * DotDistance, (1 - i / 3) * DotDistance, 22, 22))];
        pad.line = new Polyline { Width = 8, Color = Brand.Accent };
        pad.Object.With(new Area());        // takes the pointer between the dots, too
        return pad.WithChildren([
            Label(hint, Body, SKColors.White, TextAlign.Center).AlongTop(top: 8, height: 40, sides: 30), pad.txt_tip.AlongTop(top: 52, height: 30, sides: 30),
            pad.line.At(0, 0, 3 * DotDistance, 3 * DotDistance), .. pad.dots.Select(dot => dot.Object)]);
    }

    void IBeginDrag.BeginDrag(PointerEvent e)
    {
        if (!isShowingError) ShowPrompt();
        lastPointer = Object.FromScreen(e.Pixel);
        JoinDotAt(lastPointer);
    }

    void ShowPrompt()
    {
        txt_tip.SetText("^invadephone16");
        txt_tip.Color = Brand.Soft;
    }

    void IDrag.Drag(PointerEvent e)
    {
        var at = Object.FromScreen(e.Pixel);
        if (drawn == "" || isShowingError) return;       // a line can begin only on a dot
        // Between two events a quick pointer may have passed dots, so points on the way are checked, too.
        var steps = (int)(Vector2.Distance(lastPointer, at) / HitRadius) + 1;
        for (var i = 1; i <= steps; i++) JoinDotAt(Vector2.Lerp(lastPointer, at, (float)i / steps));
        lastPointer = at;
        line.Points = [.. JoinedPositions, at];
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
    void JoinDotAt(Vector2 at)
    {
        var index = Array.FindIndex(dots, dot => Vector2.Distance(dot.Object.Position, at) < HitRadius);
        if (isShowingError || index < 0) return;
        var digit = (char)('1' + index);
        if (drawn.Contains(digit)) return;
        drawn += digit;
        dots[index].Color = Brand.Accent;
        dots[index].Object.Scale = new(1.5f);
        dots[index].Object.ScaleTo(1.2f, 0.15f);
        PlaySound("symbol");
    }

    Routine ShowError()
    {
        isShowingError = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        txt_tip.SetText("^invadephone17");
        line.Color = txt_tip.Color = Alarm;
        foreach (var digit in drawn) DotOf(digit).Color = Alarm;
        yield return txt_tip.Object.Shake();
        yield return 0.3f;
        Clear();
        isShowingError = false;
        this.AfterNextPress(ShowPrompt);
    }

    void Clear()
    {
        foreach (var dot in dots) (dot.Color, dot.Object.Scale) = (idleColor, Vector2.One);
        (line.Points, line.Color) = ([], Brand.Accent);
        drawn = "";
    }
}

/// <summary>
/// The lock of an application that asks questions about the owner. After the last
/// answer it only says whether all were right; if not, the questions start over.
/// </summary>
sealed class InvadeQADialog : Component
{
    PhoneQuestion[] questions = [];
    int[] chosen = [];      // index of the answer to each question; -1 without one
    Action opened = null!;
    SceneObject box = null!;
    int current;

    internal static InvadeQADialog Make(PhoneQuestion[] questions, Action opened)
    {
        var asked = new InvadeQADialog { questions = questions, chosen = [.. questions.Select(_ => -1)], opened = opened, box = Group("questions").Fill() };
        asked.WithChildren(asked.box);
        asked.Show();
        return asked;
    }

    void Show(bool wrong = false)
    {
        box.DestroyChildren();
        var question = questions[current];
        var btnNext = MainButton(IsLast ? "^btn_submit" : "^invade_phone0436", ContinueOrSubmit, brand: Brand).DisabledReason("^phone_noanswer").Name("btnNext");
        var btnBack = IconButton("back", ShowPrevious, 52, SKColors.White).Name("btnBack");
        btnNext.Interactable = chosen[current] >= 0;
        btnBack.Object.Active = current > 0;
        var group = new ToggleGroup();
        var tip = OneLine("", Small, wrong ? Alarm : Brand.Soft, TextAlign.Center);
        if (wrong)
            tip.SetText("^invade_phone0451"); else
                tip.SetText(() => $"{I18N.Say("^invade_phone0450")}({current + 1}/{questions.Length})");
        var answers = Column(14, question.Answers.Select((answer, i) => Choice(answer, group, chosen[current] == i, () =>
        {
            chosen[current] = i;
            btnNext.Interactable = true;
        }).At(0, 0, 0, 58).Object));
        box.WithChildren(
            new Panel { Color = Ground.WithAlpha(190), Radius = 8 }.AlongTop(height: 40, sides: 20).WithChildren(tip.Fill()),
            Label(question.Text, Title, SKColors.White, TextAlign.Center).AlongTop(top: 40, height: 90, sides: 30),
            answers.AlongTop(top: 150, height: 0, sides: 40),
            btnBack.FromBottomLeft(40, 50),
            btnNext.FromBottomRight(40, 50, 230, 56));
    }

    bool IsLast => current == questions.Length - 1;

    void ContinueOrSubmit()
    {
        if (!IsLast)
        {
            current++;
            Show();
            return;
        }
        var isAllRight = questions.Select(question => question.Right).SequenceEqual(chosen);
        if (isAllRight)
        {
            opened();
            return;
        }
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        Array.Fill(chosen, -1);
        current = 0;
        Show(wrong: true);
        Run(box.Shake());
    }

    void ShowPrevious()
    {
        current--;
        Show();
    }
}

static class Shaking
{
    /// <summary>Shakes the object sideways to say no.</summary>
    public static Routine Shake(this SceneObject o)
    {
        var restX = o.X;
        for (var i = 0; i < 6; i++) yield return o.MoveXTo(restX + (i % 2 == 0 ? 12 : -12), 0.04f);
        yield return o.MoveXTo(restX, 0.04f);
    }
}
