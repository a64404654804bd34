using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The title card before a chapter: types the date and the title, then waits for a press. Skipped if the player returns to a chapter.</summary>
public sealed class EventCanvas : Component
{
    const float LetterTime = 0.4f, BlackTime = 0.5f, WholeCardTime = 1;

    Text txt_date = null!, txt_title = null!;
    SceneObject continueHint = null!, caret = null!;
    Image wallpaper = null!;
    TvNoise noise = null!;
    Coroutine typing = null!;
    bool iscanclick;

    /// <summary>True if a press shows the whole card at once. False after a film that was seen to its end.</summary>
    internal bool CanSkipTyping { get; set; }

    protected override void Created()
    {
        if (playerdata.isstarttask) ShowHomeScene();
    }

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlaySoundsLoop(Sounds.NightAir);
        wallpaper.Source = "Desktop/" + Chapter.Current.Code;
        Run(Image.Prepare(Object));
        wallpaper.Object.FadeTo(1, 1.2f).After(BlackTime);
        noise.Object.FadeTo(0.35f, 1.2f).After(BlackTime);
        typing = Run(SetContent(Chapter.Current.Row.event_date, Chapter.Current.Row.event_title));
    }

    Routine SetContent(string str_date, string str_title)
    {
        PutCaret(txt_date, str_date);
        yield return 2;
        yield return Type(txt_date, str_date);
        PutCaret(txt_title, str_title);
        yield return Type(txt_title, str_title);
        ShowContinueHint();
    }

    /// <summary>Shows the whole card. It stays for a moment before a press leads on, because some players press several times.</summary>
    Routine ShowWhole()
    {
        typing.Stop();
        foreach (var (line, key) in new[] { (txt_date, Chapter.Current.Row.event_date), (txt_title, Chapter.Current.Row.event_title) })
        {
            line.Object.Get<TypewriterEffect>()!.Finish();
            (line.Content, line.VisibleCharacters) = (I18N.Say(key), int.MaxValue);
        }
        caret.Active = false;
        yield return WholeCardTime;
        ShowContinueHint();
    }

    void ShowContinueHint()
    {
        caret.Active = false;
        iscanclick = true;
        continueHint.Active = true;
        continueHint.FadeTo(1, 0.4f);
    }

    /// <summary>Puts the blinking caret where the first character will appear, so that the card is never still.</summary>
    void PutCaret(Text line, string key)
    {
        (line.Content, line.VisibleCharacters) = (I18N.Say(key), 0);
        line.Object.Add(caret);
        caret.Height = line.Style.Size;
        caret.Active = true;
    }

    void MoveCaret()
    {
        var line = caret.Parent!.Get<Text>()!;
        var place = line.Layout.RectsOf(Math.Min(line.VisibleCharacters, line.Layout.Plain.Length), 0, line.Object.Rect).First();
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
        else if (iscanclick) GoToLogin();
    }

    void GoToLogin()
    {
        iscanclick = false;
        continueHint.Active = false;
        gameManager.soundManager.Stop();
        if (!playerdata.getMask)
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
            txt_date = ChapterDate(size: Title), txt_title = ChapterTitle(size: 72),
            continueHint = Label("^prologue_start", Body, Ink, TextAlign.Center).Name("img_mouse").Pin(0.5f, 0).At(0, 96, 800, 40).Hide(),
        };
        card.continueHint.Alpha = 0;
        card.caret = new Panel { Color = Soft, TakesPointer = false }.Anchor(0.5f, 1).At(0, 0, 2, 0).Hide();      // anchored like the lines
        card.wallpaper.Object.Alpha = 0;
        SceneObject sky = Picture("Result/sky", Framing.Stretch).Fill();
        sky.AnchorMin = new(0, 0.5f);
        sky.Alpha = 0.7f;       // the upper part of the picture stays visible
        foreach (var line in new[] { card.txt_date, card.txt_title })
        {
            line.Style = line.Style with { Align = TextAlign.Center };
            line.Object.With(new TypewriterEffect { issound = true });
        }
        return card.Object.Fill().With(new Panel { Color = Ground }).WithChildren(
            card.wallpaper, sky, card.noise, card.txt_date.Pin(0.5f, 1).At(0, -64, 1600, 48), card.txt_title.Pin(0.5f, 1).At(0, -114, 1600, 110), card.continueHint);
    }
}

partial class Kit
{
    /// <summary>Labels for the title of a chapter and for its date and place, in the same style everywhere.</summary>
    public static Text ChapterTitle(string title = "", float size = 60) => Label(title, size, wrap: false).Serif();
    public static Text ChapterDate(string date = "", float size = Body) => OneLine(date, size, Lamp, TextAlign.TopLeft, font: "mono");
}
