using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// The title card before a chapter: types the date and the title, then
/// waits for a press. Skipped if the player returns to a chapter.
/// </summary>
public sealed class EventCanvas : Component
{
    const float LetterTime = 0.4f, BlackTime = 0.5f, WholeCardTime = 1;

    Text dateLine = null!, titleLine = null!;
    SceneObject continueHint = null!, caret = null!;
    Image wallpaper = null!;
    TvNoise noise = null!;
    Coroutine typing = null!;
    bool canContinue;

    /// <summary>True if a press shows the whole card at once. False after a film that was seen to its end.</summary>
    internal bool CanSkipTyping { get; set; }

    protected override void Created()
    {
        if (playerdata.isstarttask) ShowHomeScene();
    }

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlayBackgroundLoop(Sounds.NightAir);
        wallpaper.Source = "Desktop/" + Chapter.Current.Code;
        Run(Image.Prepare(Object));
        wallpaper.Object.FadeTo(1, 1.2f).After(BlackTime);
        noise.Object.FadeTo(0.35f, 1.2f).After(BlackTime);
        typing = Run(TypeCard(Chapter.Current.Row.event_date, Chapter.Current.Row.event_title));
    }

    Routine TypeCard(string date, string title)
    {
        PrepareLine(dateLine, date);
        yield return 2;
        yield return Type(dateLine, date);
        PrepareLine(titleLine, title);
        yield return Type(titleLine, title);
        ShowContinueHint();
    }

    /// <summary>
    /// Shows the whole card. It stays for a moment before a press leads on, because some players press several times.
    /// </summary>
    Routine ShowWhole()
    {
        typing.Stop();
        foreach (var (line, key) in new[] { (dateLine, Chapter.Current.Row.event_date), (titleLine, Chapter.Current.Row.event_title) })
        {
            line.Object.Get<TypewriterEffect>()!.Finish();
            line.Content = I18N.Say(key);
            line.VisibleCharacters = int.MaxValue;
        }
        caret.Active = false;
        yield return WholeCardTime;
        ShowContinueHint();
    }

    void ShowContinueHint()
    {
        caret.Active = false;
        canContinue = true;
        continueHint.Active = true;
        continueHint.FadeTo(1, 0.4f);
    }

    /// <summary>
    /// Lays out a line that will be typed, still invisible, and shows a blinking caret where its first character will appear.
    /// </summary>
    void PrepareLine(Text line, string key)
    {
        line.Content = I18N.Say(key);
        line.VisibleCharacters = 0;
        line.Object.Add(caret);
        caret.Height = line.Style.Size;
        caret.Active = true;
    }

    void MoveCaret()
    {
        var line = caret.Parent!.Get<Text>()!;
        var place = line.Layout.CaretRect(line.VisibleCharacters, line.Object.Rect);
        caret.Position = new(place.Left + 6, -place.MidY);
        caret.Alpha = Clock.Now % 1 < 0.5 ? 1 : 0;
    }

    static Routine Type(Text line, string key)
    {
        var words = I18N.Say(key);
        line.Object.Get<TypewriterEffect>()!.StartSlowEffect(words, LetterTime);
        yield return words.Length * LetterTime + 0.2f;
    }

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
        var wasOnDesktop = playerdata.getMask;
        if (!wasOnDesktop)
        {
            playerdata.getMask = true;
            playerdata.startTime = Chapter.Current.Date;
        }
        gameManager.BehindCurtain(this, ShowHomeScene);
    }

    void ShowHomeScene()
    {
        gameManager.soundManager.StopLoop();
        Templates.Create("Desktop/homeScene", Object.Parent);
        Object.Active = false;
    }

    [Sample(After = 16)]
    static void Sample() => Samples.StartChapter(isFilmSeen: true);

    [Template("Canvas/event")]
    static SceneObject Look()
    {
        var card = new EventCanvas
        {
            wallpaper = Picture("", Framing.Cover).Fill(), noise = new TvNoise().Fill(),
            dateLine = ChapterDate(size: Title), titleLine = ChapterTitle(size: 72),
            continueHint = Label("^prologue_start", Body, Ink, TextAlign.Center).Name("img_mouse").FromBottom(96, 800, 40).Hide(),
        };
        card.continueHint.Alpha = 0;
        // PrepareLine adds it to the line that is typed next.
        card.caret = new Panel { Color = Soft, TakesPointer = false }.Anchor(0.5f, 1).At(0, 0, 2, 0).Hide();
        card.wallpaper.Object.Alpha = 0;
        // Darkens the upper half of the wallpaper behind the words.
        SceneObject nightSky = Picture("Result/sky", Framing.Stretch).Fill();
        nightSky.AnchorMin = new(0, 0.5f);
        nightSky.Alpha = 0.7f;
        foreach (var line in new[] { card.dateLine, card.titleLine })
        {
            line.Style = line.Style with { Align = TextAlign.Center };
            line.Object.With(new TypewriterEffect { issound = true });
        }
        return card.Object.Fill().With(new Panel { Color = Ground }).WithChildren(
            card.wallpaper,
            nightSky,
            card.noise,
            card.dateLine.FromTop(64, 1600, 48),
            card.titleLine.FromTop(114, 1600, 110),
            card.continueHint);
    }
}

partial class Kit
{
    /// <summary>Labels for the title of a chapter and for its date and place, in the same style everywhere.</summary>
    public static Text ChapterTitle(string title = "", float size = 60) => Label(title, size, wrap: false).Serif();
    public static Text ChapterDate(string date = "", float size = Body) =>
        OneLine(date, size, Lamp, TextAlign.TopLeft, font: "mono");
}
