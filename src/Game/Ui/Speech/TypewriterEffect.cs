namespace Game;

/// <summary>
/// Types the text on its object character by character, or deletes it from the
/// end. Lines are wrapped for the whole text, so no word jumps to the next line.
/// </summary>
public sealed class TypewriterEffect : Component
{
    const float MostSecondsForTwo = 0.2f;
    const int Typing = 1, Deleting = -1, Idle = 0;     // values of direction: characters that a step adds

    Text text = null!;
    float timer, stepSeconds;
    int shown, length, direction;

    /// <summary>Despite its name: seconds for each two characters, at most 0.2.</summary>
    public float charsPerSecond { get; init; } = MostSecondsForTwo;

    /// <summary>The same pace as seconds for each character, at most 0.1.</summary>
    public float SecondsPerCharacter
    {
        get => Math.Min(charsPerSecond, MostSecondsForTwo) / 2;
        init => charsPerSecond = 2 * value;
    }

    /// <summary>True if typing is audible.</summary>
    public bool issound { get; set; }

    public bool isActive => direction == Typing;

    /// <summary>Raised when the whole text is shown.</summary>
    public event Action? Typed;

    protected override void Created() => text = Object.Get<Text>()!;

    /// <summary>Types the content; <paramref name="precontent"/> before it is shown at once.</summary>
    public void StartEffect(string content, string precontent = "") => Start(content, SecondsPerCharacter, precontent);

    /// <summary>Types the content like <see cref="StartEffect"/>, without the limit of 0.2.</summary>
    /// <param name="secondsForTwo">Seconds for each two characters.</param>
    public void StartSlowEffect(string content, float secondsForTwo, string precontent = "") =>
        Start(content, secondsForTwo / 2, precontent);

    void Start(string content, float secondsPerCharacter, string precontent)
    {
        text.Content = precontent + content;
        length = text.Layout.Plain.Length;
        shown = Math.Min(precontent.Length, length);
        text.VisibleCharacters = shown;
        Begin(Typing, secondsPerCharacter);
    }

    /// <summary>Deletes the text from its end, character by character, unless it is still being typed.</summary>
    public void StartDeleteEffect()
    {
        if (isActive) return;
        length = text.Layout.Plain.Length;
        shown = length;
        Begin(Deleting, SecondsPerCharacter);
    }

    /// <summary>Lets <see cref="Frame"/> type or delete a character in this interval.</summary>
    void Begin(int direction, float stepSeconds)
    {
        this.direction = direction;
        this.stepSeconds = stepSeconds;
        timer = 0;
    }

    /// <summary>Shows the rest of the text at once. Also called when the last character was typed.</summary>
    public void Finish()
    {
        if (!isActive) return;
        direction = Idle;
        text.VisibleCharacters = int.MaxValue;
        if (issound) Delay(0.3f, () => PlaySound(ReturnSound));
        Typed?.Invoke();
    }

    /// <summary>Stops typing and clears the text.</summary>
    public void Stop()
    {
        direction = Idle;
        text.Content = "";
        text.VisibleCharacters = int.MaxValue;
    }

    /// <summary>Types or deletes the characters that are due, at most two: a slow frame shows no whole word at once.</summary>
    protected override void Frame()
    {
        if (direction == Idle) return;
        timer += Clock.Delta;
        const int mostSteps = 2;
        for (var step = 0; step < mostSteps && IsStepDue; step++)
        {
            timer = Math.Max(0, timer - stepSeconds);
            shown += direction;     // 1 while typing, -1 while deleting
            text.VisibleCharacters = shown;
            if (issound && step == 0) PlayKeySound();
            if (shown >= length && direction == Typing) Finish();
            else if (shown <= 0) Stop();
        }
    }

    bool IsStepDue
    {
        get
        {
            const float roundingError = 1e-4f;
            return direction != Idle && timer >= stepSeconds - roundingError;
        }
    }

    // Sounds 0 to 4 are keys of a typewriter, sound 5 is its carriage return.
    const int ReturnSound = 5;
    internal static void PlayKeySound() => PlaySound(RandomSource.Shared.Next(ReturnSound));
    static void PlaySound(int clip) => gameManager.soundManager.PlaySound($"typing/{clip}");
}
