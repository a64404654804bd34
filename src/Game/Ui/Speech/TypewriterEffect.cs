using Engine;

namespace Game;

/// <summary>
/// Types the text on its object character by character, or deletes it from the
/// end. Lines are wrapped for the whole text, so no word jumps to the next line.
/// </summary>
public sealed class TypewriterEffect : Component
{
    const float MostSecondsForTwo = 0.2f;
    const int Typing = 1, Deleting = -1, Idle = 0;     // values of direction: characters that a step adds

    Text myText = null!;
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

    protected override void Created() => myText = Object.Get<Text>()!;

    /// <summary>Types the content; <paramref name="precontent"/> before it is shown at once.</summary>
    public void StartEffect(string content, string precontent = "") => Start(content, SecondsPerCharacter, precontent);

    /// <summary>Types the content like <see cref="StartEffect"/>, without the limit of 0.2.</summary>
    /// <param name="secondsForTwo">Seconds for each two characters.</param>
    public void StartSlowEffect(string content, float secondsForTwo, string precontent = "") =>
        Start(content, secondsForTwo / 2, precontent);

    void Start(string content, float secondsPerCharacter, string precontent)
    {
        myText.Content = precontent + content;
        length = myText.Layout.Plain.Length;
        shown = Math.Min(precontent.Length, length);
        myText.VisibleCharacters = shown;
        stepSeconds = secondsPerCharacter;
        timer = 0;
        direction = Typing;
    }

    /// <summary>Deletes the text from its end, unless it is still being typed.</summary>
    public void StartDeleteEffect()
    {
        if (isActive) return;
        length = myText.Layout.Plain.Length;
        shown = length;
        stepSeconds = SecondsPerCharacter;
        timer = 0;
        direction = Deleting;       // from now on, Frame deletes characters
    }

    /// <summary>Shows the rest at once.</summary>
    public void Finish()
    {
        if (!isActive) return;
        direction = Idle;
        myText.VisibleCharacters = int.MaxValue;
        if (issound) Delay(0.3f, () => PlaySound(ReturnSound));
        Typed?.Invoke();
    }

    /// <summary>Stops typing and clears the text.</summary>
    public void Stop()
    {
        direction = Idle;
        myText.Content = "";
        myText.VisibleCharacters = int.MaxValue;
    }

    protected override void Frame()
    {
        if (direction == Idle) return;
        const int mostSteps = 2;        // a slow frame doesn't show a whole word at once
        timer += Clock.Delta;
        for (var step = 0; step < mostSteps && IsStepDue; step++)
        {
            timer = Math.Max(0, timer - stepSeconds);
            shown += direction;
            myText.VisibleCharacters = shown;
            var isAudible = issound && step == 0;
            if (isAudible) PlayKeySound();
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
