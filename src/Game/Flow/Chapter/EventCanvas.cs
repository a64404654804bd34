using static Game.Theme;

namespace Game;

/// <summary>The title card before a chapter, which stays until a press. Skipped if the player returns to a chapter.</summary>
public sealed class EventCanvas : Component
{
    const float LetterTime = 0.4f, BlackTime = 0.5f, WholeCardTime = 1;

    readonly Image wallpaper = Picture("", Framing.Cover);
    readonly TvNoise noise = new();
    readonly Text dateLine = ChapterDate(size: Title), titleLine = ChapterTitle(size: 72);
    readonly SceneObject caret = new Panel { Color = Soft, TakesPointer = false };      // added to the line that is being typed
    readonly SceneObject continueHint = Label("^prologue_start", Body, Ink, TextAlign.Center);
    Coroutine? typing;
    bool canContinue;

    /// <summary>True if a press shows the whole card at once. False after a film that was seen to its end.</summary>
    internal bool CanSkipTyping { get; set; }

    [Sample(After = 16)]
    static void Sample() => Samples.StartChapter(isFilmSeen: true);

    [Template("Canvas/event")]
    EventCanvas()
    {
        LetType(dateLine);
        LetType(titleLine);
        caret.Anchor(0.5f, 1).At(0, 0, 2, 0).Hide();
        wallpaper.Object.Alpha = 0;
        Object.Fill().With(new Panel { Color = Ground }).WithChildren(
            wallpaper.Fill(),
            MakeNightSky(),
            noise.Fill(),
            dateLine.FromTop(64, 1600, 48),
            titleLine.FromTop(114, 1600, 110),
            continueHint.Name("img_mouse").FromBottom(96, 800, 40).Hide());
    }

    static void LetType(Text line)
    {
        line.Style = line.Style with { Align = TextAlign.Center };
        line.Object.With(new TypewriterEffect { issound = true });
    }

    /// <summary>Makes a sky that darkens the upper half of the wallpaper behind the words.</summary>
    static SceneObject MakeNightSky()
    {
        SceneObject sky = Picture("Result/sky", Framing.Stretch).Fill();
        sky.AnchorMin = new(0, 0.5f);
        sky.Alpha = 0.7f;
        return sky;
    }

    protected override void Created()
    {
        if (Chapter.HasTask) ShowHomeScene();       // the player returns to a case, without the card
    }

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlayBackgroundLoop(Sounds.NightAir);
        wallpaper.Source = "Desktop/" + Chapter.Current.Code;
        Run(Image.Prepare(Object));
        wallpaper.Object.FadeTo(1, 1.2f).After(BlackTime);
        noise.Object.FadeTo(0.35f, 1.2f).After(BlackTime);
        typing = Run(TypeCard());
    }

    // --- typing ------------------------------------------------------------------------------------------------

    Routine TypeCard()
    {
        var chapter = Chapter.Current.Row;
        PrepareLine(dateLine, chapter.event_date);
        yield return 2;
        yield return Type(dateLine, chapter.event_date);
        PrepareLine(titleLine, chapter.event_title);
        yield return Type(titleLine, chapter.event_title);
        ShowContinueHint();
    }

    /// <summary>Lays out a line that will be typed, still invisible, with a blinking caret where it will begin.</summary>
    void PrepareLine(Text line, string key)
    {
        line.Content = I18N.Say(key);
        line.VisibleCharacters = 0;
        line.Object.Add(caret);
        caret.Height = line.Style.Size;
        caret.Active = true;
    }

    static Routine Type(Text line, string key)
    {
        var words = I18N.Say(key);
        line.Object.Get<TypewriterEffect>()!.StartSlowEffect(words, LetterTime);
        var typingTime = words.Length * LetterTime;
        yield return typingTime + 0.2f;
    }

    void MoveCaret()
    {
        var line = caret.Parent!.Get<Text>()!;
        var place = line.Layout.CaretRect(line.VisibleCharacters, line.Object.Rect);
        caret.Position = new(place.Left + 6, -place.MidY);
        var isVisible = Clock.Now % 1 < 0.5;      // for half of each second
        caret.Alpha = isVisible ? 1 : 0;
    }

    /// <summary>Shows the whole card, for a moment at least, because some players press several times.</summary>
    Routine ShowWhole()
    {
        typing?.Stop();
        ShowWholeLine(dateLine, Chapter.Current.Row.event_date);
        ShowWholeLine(titleLine, Chapter.Current.Row.event_title);
        caret.Active = false;
        yield return WholeCardTime;
        ShowContinueHint();
    }

    static void ShowWholeLine(Text line, string key)
    {
        line.Object.Get<TypewriterEffect>()!.Finish();
        line.Content = I18N.Say(key);
        line.VisibleCharacters = int.MaxValue;
    }

    void ShowContinueHint()
    {
        caret.Active = false;
        canContinue = true;
        continueHint.Active = true;
        continueHint.FadeIn(0.4f);
    }

    // --- going on ----------------------------------------------------------------------------------------------

    protected override void Frame()
    {
        if (caret.Active) MoveCaret();
        if (!Stage.Current.Input.AnyPress) return;
        var isTyping = caret.Active;
        if (isTyping && CanSkipTyping) Run(ShowWhole());
        else if (canContinue) GoToDesktop();
    }

    void GoToDesktop()
    {
        canContinue = false;
        continueHint.Active = false;
        gameManager.soundManager.Stop();
        Chapter.EnterDesktop();
        gameManager.BehindCurtain(this, ShowHomeScene);
    }

    void ShowHomeScene()
    {
        gameManager.soundManager.StopLoop();
        Templates.Create("Desktop/homeScene", Object.Parent);
        Object.Active = false;
    }
}

partial class Kit
{
    /// <summary>Labels for the title of a chapter and for its date and place, in the same style everywhere.</summary>
    public static Text ChapterTitle(string title = "", float size = 60) => OneLine(title, size, font: "serif");
    public static Text ChapterDate(string date = "", float size = Body) =>
        OneLine(date, size, Lamp, TextAlign.TopLeft, font: "mono");
}
