using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>A code of digits, with the hint that its owner left for himself. Keys work, too.</summary>
sealed class CodePad : Component, IKey
{
    const float Key = 84, Gap = 14;

    string pwkey = "", typed = "";
    Action opened = null!;
    Panel[] inputList = [];
    Text[] digits = [];
    SceneObject cells = null!;
    Text warningTip = null!;
    bool isWrong;

    internal static CodePad Make(string code, string hint, Action opened)
    {
        var pad = new CodePad { pwkey = code, opened = opened, warningTip = Words("^invade_phone0204", Body, Alarm, TextAlign.Center).Hide() };
        pad.digits = [.. code.Select(_ => Words("", 34, SKColors.White, TextAlign.Center, bold: true, font: "mono"))];
        pad.inputList = [.. pad.digits.Select(digit => Block(SKColors.White.WithAlpha(24), 10).Holds(digit.Fill()))];
        var breadth = code.Length * 62 - 14f;
        pad.cells = Group("cells", pad.inputList.Select((cell, i) => cell.At(i * 62 - breadth / 2 + 24, 0, 48, 60).Object));
        var keys = Group("keys");
        for (var i = 0; i < 12; i++)
        {
            var digit = i == 10 ? 0 : i + 1;
            var key = i switch
            {
                9 => PadKey("", () => pad.InputPw(-1), "back"),
                11 => PadKey("", pad.Submit, "check"),
                _ => PadKey(digit.ToString(), () => pad.InputPw(digit)),
            };
            keys.Add(key.Name(i == 11 ? "btnSubmit" : i == 9 ? "back" : "key" + digit).At((i % 3 - 1) * (Key + Gap), -(i / 3) * (Key + Gap), Key, Key));
        }
        return pad.Holds(
            // A picture needs the place of the application's sign, too.
            PhonePasswordDialog.IsPicture(hint) ? PhonePasswordDialog.HintPicture(hint).Top(146, 30, -100, 30) : Label(hint, Body, SKColors.White, TextAlign.Center).Top(40, 30, 8, 30), pad.cells.Pin(0.5f, 1).At(0, -88),
            pad.warningTip.Top(30, 30, 126, 30), keys.Pin(0.5f, 1).At(0, -210));
    }

    static Button PadKey(string digit, Action action, string icon = "")
    {
        var face = new Panel { Radius = Key / 2 };
        var key = new Button { Face = face, Colors = [
            SKColors.White.WithAlpha(30), SKColors.White.WithAlpha(70), SKColors.White.WithAlpha(110),
            SKColors.White.WithAlpha(15)] };
        key.Clicked += action;
        face.Object.With(key).Add(icon == "" ? Words(digit, 32, SKColors.White, TextAlign.Center).Fill() : Icon(icon, 30, icon == "check" ? Brand.Accent : SKColors.White));
        return key;
    }

    /// <summary>A digit, or -1 to take the last one back. After a wrong code the next digit begins anew.</summary>
    public void InputPw(int digit)
    {
        if (isWrong && digit >= 0) typed = "";
        isWrong = warningTip.Object.Active = false;
        if (digit < 0) typed = typed.Length > 0 ? typed[..^1] : "";
        else if (typed.Length < pwkey.Length) typed += digit;
        else cells.Nod();
        for (var i = 0; i < digits.Length; i++) digits[i].Content = i < typed.Length ? typed[i].ToString() : "";
        Sound("symbol");
    }

    void Submit()
    {
        if (typed == pwkey) { opened(); return; }
        if (typed == "") { cells.Nod(); return; }
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        isWrong = warningTip.Object.Active = true;
        Run(cells.Shake());
    }

    bool IKey.Takes(Key key) => key is >= Engine.Key.D0 and <= Engine.Key.D9 or Engine.Key.Backspace or Engine.Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Engine.Key.Enter) Submit();
        else InputPw(key == Engine.Key.Backspace ? -1 : key - Engine.Key.D0);
    }
}

/// <summary>A pattern that is drawn over nine dots in one go. The order counts.</summary>
sealed class FingercodeDialog : Component, IBeginDrag, IDrag, IEndDrag
{
    const float Apart = 116, Reach = 44;

    static readonly SKColor idle = SKColors.White.WithAlpha(130);

    string password = "", currentpw = "";
    Action opened = null!;
    Panel[] fingercodeitems = [];
    Polyline line = null!;
    Text txt_tip = null!;
    Vector2 last;       // where the finger was
    bool rests;

    internal static FingercodeDialog Make(string pattern, string hint, Action opened)
    {
        var pad = new FingercodeDialog { password = pattern, opened = opened, txt_tip = Words("^invadephone16", Body, Brand.Soft, TextAlign.Center) };
        pad.fingercodeitems = [.. Enumerable.Range(0, 9).Select(i => Block(idle, 14).Name("dot" + (i + 1)).At((i % 3 - 1) * Apart, (1 - i / 3) * Apart, 22, 22))];
        pad.line = new Polyline { Width = 8, Color = Brand.Accent };
        pad.Object.With(new Area());
        return pad.Holds([
            Label(hint, Body, SKColors.White, TextAlign.Center).Top(40, 30, 8, 30), pad.txt_tip.Top(30, 30, 52, 30),
            pad.line.At(0, 0, 3 * Apart, 3 * Apart), .. pad.fingercodeitems.Select(dot => dot.Object)]);
    }

    void IBeginDrag.BeginDrag(PointerEvent e)
    {
        if (!rests) Ask();
        Join(last = Object.FromScreen(e.Pixel));
    }

    void Ask()
    {
        StopTimers(Ask);
        txt_tip.Say("^invadephone16");
        txt_tip.Color = Brand.Soft;
    }

    void IDrag.Drag(PointerEvent e)
    {
        var at = Object.FromScreen(e.Pixel);
        if (currentpw == "" || rests) return;       // a line begins on a dot
        // A quick finger is told of only here and there.
        var steps = (int)(Vector2.Distance(last, at) / Reach) + 1;
        for (var i = 1; i <= steps; i++) Join(Vector2.Lerp(last, at, (float)i / steps));
        last = at;
        line.Points = [.. Joined, at];
    }

    void IEndDrag.EndDrag(PointerEvent e)
    {
        if (currentpw == "" || rests) return;
        if (e.IsTaken) { Clear(); return; }
        line.Points = [.. Joined];
        if (currentpw == password) opened(); else Run(Wrong());
    }

    IEnumerable<Vector2> Joined => currentpw.Select(dot => fingercodeitems[dot - '1'].Object.Position);

    /// <summary>The dot under the finger belongs to the line from now on.</summary>
    void Join(Vector2 at)
    {
        var dot = Array.FindIndex(fingercodeitems, dot => Vector2.Distance(dot.Object.Position, at) < Reach);
        if (rests || dot < 0 || currentpw.Contains((char)('1' + dot))) return;
        currentpw += dot + 1;
        fingercodeitems[dot].Color = Brand.Accent;
        fingercodeitems[dot].Object.Scale = new(1.5f);
        fingercodeitems[dot].Object.ScaleTo(1.2f, 0.15f);
        Sound("symbol");
    }

    Routine Wrong()
    {
        rests = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        txt_tip.Say("^invadephone17");
        line.Color = txt_tip.Color = Alarm;
        foreach (var dot in currentpw) fingercodeitems[dot - '1'].Color = Alarm;
        yield return txt_tip.Object.Shake();
        yield return 0.3f;
        Clear();
        rests = false;
        this.WhenGoneOn(Ask);
    }

    void Clear()
    {
        foreach (var dot in fingercodeitems) (dot.Color, dot.Object.Scale) = (idle, Vector2.One);
        (line.Points, line.Color, currentpw) = ([], Brand.Accent, "");
    }
}

/// <summary>Questions that only the owner can answer, one after the other. A wrong answer shows only at the end, and not which it was: all are asked again.</summary>
sealed class InvadeQADialog : Component
{
    PhoneQuestion[] queList = [];
    int[] chosen = [];
    Action opened = null!;
    SceneObject tipBox = null!;
    int crtQue;

    internal static InvadeQADialog Make(PhoneQuestion[] questions, Action opened)
    {
        var asked = new InvadeQADialog { queList = questions, chosen = [.. questions.Select(_ => -1)], opened = opened, tipBox = Group("questions").Fill() };
        asked.Holds(asked.tipBox);
        asked.Show();
        return asked;
    }

    void Show(bool wrong = false)
    {
        tipBox.DestroyChildren();
        var question = queList[crtQue];
        var btnNext = MainButton(IsLast ? "^btn_submit" : "^invade_phone0436", NextQue, brand: Brand).Why("^phone_noanswer").Name("btnNext");
        var btnLast = IconButton("back", LastQue, 52, SKColors.White).Name("btnLast");
        btnNext.Interactable = chosen[crtQue] >= 0;
        btnLast.Object.Active = crtQue > 0;
        var group = new ToggleGroup();
        var tip = Words("", Small, wrong ? Alarm : Brand.Soft, TextAlign.Center);
        tip.Say(() => I18N.Say(wrong ? "^invade_phone0451" : "^invade_phone0450") + (wrong ? "" : $"({crtQue + 1}/{queList.Length})"));
        tipBox.Holds(new Panel { Color = Ground.WithAlpha(190), Radius = 8 }.Top(40, 20, 0, 20).Holds(tip.Fill()), Label(question.Text, Title, SKColors.White, TextAlign.Center).Top(90, 30, 40, 30),
            Column(14, question.Answers.Select((answer, i) => Choice(answer, group, chosen[crtQue] == i, () =>
            {
                chosen[crtQue] = i;
                btnNext.Interactable = true;
            }).At(0, 0, 0, 58).Object)).Top(0, 40, 150, 40), btnLast.Pin(0, 0).At(40, 50), btnNext.Pin(1, 0).At(-40, 50, 230, 56));
    }

    bool IsLast => crtQue == queList.Length - 1;

    void NextQue()
    {
        if (!IsLast) { crtQue++; Show(); return; }
        if (queList.Select(question => question.Right).SequenceEqual(chosen)) { opened(); return; }
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        Array.Fill(chosen, -1);
        crtQue = 0;
        Show(wrong: true);
        Run(tipBox.Shake());
    }

    void LastQue() { crtQue--; Show(); }
}

static class Shaking
{
    /// <summary>Shakes its head.</summary>
    public static Routine Shake(this SceneObject o)
    {
        var rest = o.X;
        for (var i = 0; i < 6; i++) yield return o.MoveXTo(rest + (i % 2 == 0 ? 12 : -12), 0.04f);
        yield return o.MoveXTo(rest, 0.04f);
    }
}
