namespace Game;

/// <summary>The animated face of a speaker: a list of frames for each expression, and two interludes.</summary>
public sealed class SpriteAnimation : Component
{
    public const int Normal = 0, Speak = 1, Hate = 2, Angry = 3, Happy = 4, Contempt = 5, Abnormal = 6, Wake = 7;
    internal const int StateCount = 8;

    /// <summary>
    /// Gets the frames of an expression (0 to 7) for a mouth that is closed (""),
    /// "soft" or "loud". An expression without frames shows the normal face.
    /// </summary>
    public Func<int, string, IReadOnlyList<Sprite>> Frames = (_, _) => [];

    /// <summary>Moves the mouth in time with the voice.</summary>
    public Lips? Lips;

    /// <summary>Gets the frames of the glitch before the abnormal face.</summary>
    public Func<IReadOnlyList<Sprite>> abnormal_ani = () => [];

    /// <summary>Gets the frames of the restless sleep in which a face stops in the state <see cref="Wake"/>.</summary>
    public Func<IReadOnlyList<Sprite>> wake_ani = () => [];

    public required Image ImageSource;

    /// <summary>
    /// Images that fade into each other, one for each expression. Faces that have them keep
    /// an expression until the next line; all others return to the normal one after speaking.
    /// </summary>
    public Van? Expressions;
    public float FPS = 5;
    public bool AutoPlay = true, Loop = true;

    /// <summary>Pause between two loops, in tenths of a second.</summary>
    public int delay;

    public int state { get; private set; }
    public int mCurFrame { get; private set; }
    public bool IsPlaying { get; private set; }

    IReadOnlyList<Sprite> frames = [];
    string mouthShape = Lips.Closed;
    float mDelta;                   // seconds since the last frame
    int sleepFrameIndex;            // kept between two interludes, so that the sleep goes on where it stopped
    Coroutine? interlude;

    protected override void Created()
    {
        SelectFrames(state);
        SetSprite(0);
        IsPlaying = AutoPlay;
    }

    protected override void Frame()
    {
        if (!IsPlaying || frames.Count == 0) return;
        MoveMouth();
        mDelta += Clock.Delta;
        if (mDelta <= 1 / FPS) return;
        mDelta = 0;
        mCurFrame++;
        if (mCurFrame < frames.Count) SetSprite(mCurFrame);
        else LoopOrStop();
    }

    /// <summary>Shows the current frame with another mouth if the voice has become louder or softer.</summary>
    void MoveMouth()
    {
        var shape = Lips?.CurrentShape ?? mouthShape;
        if (shape == mouthShape) return;
        mouthShape = shape;
        SetSprite(mCurFrame);
    }

    /// <summary>Begins again after the last frame, with a pause if one is set; stops if the frames don't repeat.</summary>
    void LoopOrStop()
    {
        if (!Loop)
        {
            IsPlaying = false;
            mCurFrame = frames.Count - 1;
            return;
        }
        ShowFirstFrame();
        if (delay <= 0) return;
        Pause();
        var pauseSeconds = delay / 10f;     // the field counts tenths of a second
        Delay(pauseSeconds, Play);
    }

    void ShowFirstFrame()
    {
        mCurFrame = 0;
        SetSprite(mCurFrame);
    }

    /// <summary>Changes the expression. The abnormal one begins with a glitch.</summary>
    /// <param name="skipsGlitch">True shows the abnormal face at once.</param>
    public void SetState(int expression, bool skipsGlitch = false)
    {
        SelectFrames(expression);
        interlude?.Stop();
        var beginsWithGlitch = expression == Abnormal && !skipsGlitch;
        if (beginsWithGlitch) interlude = Run(GlitchThenPlay());
        else Play();
    }

    /// <summary>Chooses the frames of an expression. If the face has several images, fades to that of the expression.</summary>
    void SelectFrames(int expression)
    {
        state = expression;
        frames = Frames(expression, Lips.Closed);
        if (frames.Count == 0) frames = Frames(Normal, Lips.Closed);
        if (Expressions is null) return;
        var formerImage = ImageSource;
        ImageSource = Expressions.ShowExpression(expression);       // the image to which the face fades
        if (ImageSource != formerImage) ShowFirstFrame();       // the same image changes with the next frame
    }

    /// <summary>Shows the glitch, which pauses shortly before its end, and then plays the frames of the abnormal face.</summary>
    Routine GlitchThenPlay()
    {
        var glitch = abnormal_ani();
        for (var i = 0; i < glitch.Count; i++)
        {
            ImageSource.Sprite = glitch[i];
            var framesLeft = glitch.Count - 1 - i;
            yield return framesLeft switch { 2 => 1.3f, 1 => 0.05f, _ => 0.1f };
        }
        yield return 1.5f;
        Play();
    }

    /// <summary>Repeats the frames of the restless sleep until it is stopped. A face without them stays as it is.</summary>
    Routine ShowRestlessSleep()
    {
        var sleepFrames = wake_ani();       // named after the state Wake, in which a woken face falls asleep again
        if (sleepFrames.Count == 0) yield break;
        while (true)
        {
            ImageSource.Sprite = sleepFrames[sleepFrameIndex % sleepFrames.Count];
            yield return 0.2f;
            sleepFrameIndex++;
        }
    }

    /// <summary>Returns to the normal face after a line. One with <see cref="Expressions"/> only stops speaking.</summary>
    public void StopSpeaking()
    {
        if (Expressions is null || state == Speak) SetState(Normal);
    }

    /// <summary>Stops at the first frame, with a closed mouth. A face that was woken falls asleep again instead.</summary>
    public void Stop()
    {
        IsPlaying = false;
        if (state == Wake)
        {
            interlude?.Stop();
            interlude = Run(ShowRestlessSleep());
            return;
        }
        mouthShape = Lips.Closed;
        ShowFirstFrame();
    }

    public void Play() => IsPlaying = true;
    public void Pause() => IsPlaying = false;

    /// <summary>
    /// Shows a frame of the current expression, with the mouth as open as the voice
    /// needs. Some expressions have frames only for a closed mouth, which then stays closed.
    /// </summary>
    public void SetSprite(int idx)
    {
        var framesForMouth = Frames(state, mouthShape);
        var canMoveMouth = framesForMouth.Count == frames.Count;
        var usedFrames = canMoveMouth ? framesForMouth : frames;
        if (idx < usedFrames.Count) ImageSource.Sprite = usedFrames[idx];
    }
}
