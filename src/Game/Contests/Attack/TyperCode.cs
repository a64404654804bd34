using static Game.HackerDialog;

namespace Game;

/// <summary>A line of the terminal, typed by a person or printed by the machine. The methods return how long it takes.</summary>
sealed class TyperCode : Component
{
    const float StartDelay = 0.5f, SecondsPerCharacter = 0.1f, MachineSecondsPerCharacter = 0.04f, SecondsPerEnding = 0.1f;

    readonly Text text = Kit.Paragraph("", CharacterSize, Bright, font: "mono");
    readonly TypewriterEffect typing = new() { issound = true, SecondsPerCharacter = SecondsPerCharacter };
    readonly Panel cursor = new() { Color = Bright, TakesPointer = false };

    public TyperCode() => text.Object.With(typing).With(this).WithChildren(cursor.Hide());

    /// <summary>Types a command slowly, with a cursor and the sound of keys.</summary>
    /// <param name="nameKey">Text key of the person's name, shown before the command; "" for the player's own machine.</param>
    /// <returns>Seconds until the command is typed.</returns>
    public float TypeCommand(string nameKey, string codeKey)
    {
        var prompt = I18N.Say(nameKey) + "> ";
        var code = I18N.Say(codeKey);
        text.Content = prompt + code;
        text.VisibleCharacters = prompt.Length;
        cursor.Object.Active = true;
        Delay(StartDelay, () => typing.StartEffect(code, prompt));
        typing.Typed += () => cursor.Object.Active = false;
        return code.Length * SecondsPerCharacter + StartDelay;
    }

    /// <summary>Prints an answer of the machine, then shows one ending after the other behind it, up to the final one.</summary>
    /// <param name="endings">The endings themselves, not their text keys.</param>
    /// <returns>Seconds until the final ending is shown.</returns>
    public float PrintAnswer(string textKey, string[] endings)
    {
        var words = I18N.Say(textKey);
        var printSeconds = words.Length * MachineSecondsPerCharacter;
        var endingSeconds = endings.Length * SecondsPerEnding;
        text.Color = Dim;
        text.Content = words;
        text.Type(printSeconds).Then(ShowEndings);
        return printSeconds + endingSeconds;

        void ShowEndings() => Tween.Value(Object, 0, endings.Length - 1, endingSeconds, ShowEnding).With(Eases.Linear);
        void ShowEnding(float index) => text.Content = words + endings[(int)index];
    }

    public Tween Spin(int turns, float seconds)
    {
        const string backslash = "\\\u2060";        // the invisible joiner keeps it from being markup
        text.Color = Dim;
        return Tween.Value(Object, 0, turns, seconds, ShowTurn).With(Eases.Linear);

        void ShowTurn(float turn)
        {
            var isOdd = (int)turn % 2 == 1;
            text.Content = isOdd ? backslash : "/";
        }
    }

    /// <summary>Counts up to 100 per cent.</summary>
    /// <param name="counted">Called in each frame with the part that is counted, from 0 to 1.</param>
    public Tween Count(string words, float seconds, Action<float> counted)
    {
        return Tween.Value(Object, 0, 1, seconds, ShowShare).With(Eases.Linear);

        void ShowShare(float share)
        {
            var percent = (int)(100 * share + 0.001f);        // the addition makes up for rounding errors
            text.Content = $"{I18N.Say(words)}{percent}%";
            counted(share);
        }
    }

    public void Say(string words) => text.SetText(words);

    /// <summary>Places the cursor after the last visible character, and lets it blink.</summary>
    protected override void Frame()
    {
        if (!cursor.Object.Active) return;
        var caret = text.Layout.CaretRect(text.VisibleCharacters, text.Object.Rect);
        cursor.At(caret.Left + 8, -caret.MidY, 11, CharacterSize);
        var isOn = Clock.Now % 0.8 < 0.4;
        cursor.Object.Alpha = isOn ? 1 : 0.15f;
    }

    // Old names.
    public float Init(string nameKey, string codeKey) => TypeCommand(nameKey, codeKey);
    public float Init2(string textKey, string[] endings) => PrintAnswer(textKey, endings);
}
