/*
 * Builds a keypad lock and compares what the player enters with a code given to the constructor.
 * On-screen keys and the keyboard both end in EnterDigit or Submit, so the two ways of typing
 * follow the same rules. EnterDigit changes the typed string and has ShowTyped redraw the boxes
 * from it. Submit compares that string with the code, then either calls the callback from the
 * constructor or shows the warning and sets a flag that the next EnterDigit reads and clears.
 */
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The lock that asks for a code of digits, with the owner's hint above. The keyboard works, too.</summary>
sealed class CodePad : Component, IKey
{
    const float KeySize = 84, Gap = 14;
    /// <summary>
    /// Lies outside 0 to 9, so that EnterDigit can take it in place of a digit.
    /// </summary>
    const int Erase = -1;

    readonly string code;
    readonly Action opened;
    readonly Text[] digits;
    readonly SceneObject cells = Group("cells");
    readonly Text warning = OneLine("^invade_phone0204", Body, Alarm, TextAlign.Center);
    /// <summary>
    /// Never longer than the code, because EnterDigit appends only while there is room.
    /// </summary>
    string typed = "";
    bool isWrong;

    internal CodePad(string code, string hint, Action opened)
    {
        this.code = code;
        this.opened = opened;
        digits = new Text[code.Length];
        // Needs the digits array, whose length sets the number of boxes.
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
        // Centres the row on x = 0: four digits with a distance of 62 start at -93, and the others
        // follow at -31, 31 and 93.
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
        const float distance = KeySize + Gap;
        var eraseKey = MakeKey(Icon("back", 30, SKColors.White), () => EnterDigit(Erase)).Name("back");
        var enterKey = MakeKey(Icon("check", 30, Brand.Accent), Submit).Name("btnSubmit");
        // The order decides the places in the grid, so 0 has to stay at index 10 to be in the
        // middle of the last row.
        Button[] keys = [.. Enumerable.Range(1, 9).Select(MakeDigitKey), eraseKey, MakeDigitKey(0), enterKey];

        var pad = Group("keys");
        for (var i = 0; i < keys.Length; i++)
        {
            // Index 10, the 0 key, gives row 3 and column 1, thus x = 0 and y = -3 * 98 = -294.
            var (row, column) = (i / 3, i % 3);
            pad.Add(keys[i].At((column - 1) * distance, -row * distance, KeySize, KeySize));
        }
        return pad;
    }

    Button MakeDigitKey(int digit)
    {
        var label = OneLine(digit.ToString(), 32, SKColors.White, TextAlign.Center);
        return MakeKey(label.Fill(), () => EnterDigit(digit)).Name("key" + digit);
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
    public void EnterDigit(int digit)
    {
        // Erasing keeps the rest of a wrong code, so that the player can correct its end.
        if (isWrong && digit != Erase) typed = "";
        isWrong = false;
        warning.Object.Active = false;
        // The range ..^1 would throw on an empty string, hence the check.
        if (digit == Erase) typed = typed == "" ? "" : typed[..^1];
        else if (typed.Length < code.Length) typed += digit;
        else cells.Pulse();     // no room for another digit
        ShowTyped();
        PlaySound("symbol");
    }

    void ShowTyped()
    {
        // Goes through all boxes, not just the last, so that erased digits disappear too.
        for (var i = 0; i < digits.Length; i++)
        {
            var isFilled = i < typed.Length;
            digits[i].Content = isFilled ? typed[i].ToString() : "";
        }
    }

    void Submit()
    {
        // An incomplete code counts as wrong like any other, while an empty one only pulses the
        // boxes, without the warning.
        if (typed == code) opened();
        else if (typed == "") cells.Pulse();
        else
        {
            gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
            isWrong = true;
            warning.Object.Active = true;
            Run(cells.Shake());
        }
    }

    /// <summary>
    /// KeyDown relies on this choice: its last branch treats whatever is neither Enter nor
    /// Backspace as a digit, so D7 becomes 7.
    /// </summary>
    bool IKey.Takes(Key key) => key is >= Key.D0 and <= Key.D9 or Key.Backspace or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Enter) Submit();
        else if (key == Key.Backspace) EnterDigit(Erase);
        else EnterDigit(key - Key.D0);
    }

    public void InputPw(int digit) => EnterDigit(digit);      // old name
}
