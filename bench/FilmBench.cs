using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the films and endings, from beginning to end.</summary>
static class FilmBench
{
    /// <summary>Measures the frame times of all films, from beginning to end.</summary>
    public static void MeasureFilms(Host host)
    {
        Play(host, "the prologue", "start", seconds: 72);
        Play(host, "the opening news", "opening", seconds: 32);
        Play(host, "the film after 110004", "endvideo", seconds: 73);
        PlayChapterFilm(host, "110001", seconds: 30);
        PlayChapterFilm(host, "110002", seconds: 36);
        PlayChapterFilm(host, "110003", seconds: 25);
        PlayChapterFilm(host, "110004", seconds: 70);
        PlayChapterFilm(host, "110005", seconds: 21);
    }

    /// <summary>Plays the film before a chapter. It begins when the chapter's desktop is loaded.</summary>
    static void PlayChapterFilm(Host host, string chapter, double seconds) =>
        Play(host, "the film of " + chapter, "homego", seconds, chapter);

    static void Play(Host host, string name, string scene, double seconds, string? chapter = null)
    {
        var stage = new Stage(host);
        GameManager.EnsureLoaded();
        if (chapter is not null) Chapter.GoTo(chapter);
        stage.Load(scene);
        stage.Step();
        // A chapter asks first whether clues are underlined.
        foreach (var question in stage.Scene.GetBelow<RedLineQuestion>().ToArray()) question.Answer(underline: false);
        ReportNext(stage, name, seconds);
        stage.End();
    }

    /// <summary>Measures the frame times of the epilogue, the credits and the café.</summary>
    public static void MeasureEpilogue(Host host)
    {
        PlayFromDesktop(host, "the epilogue", seconds: 58, () => Consequences.Do("film Dialog/jiewei/jiewei"));
        PlayFromDesktop(host, "the credits", seconds: 100, () => Windows.Open("Dialog/endPanel"));
        PlayFromDesktop(host, "the café", seconds: 60, () => Stage.Current.Load("caidan"));
    }

    static void PlayFromDesktop(Host host, string name, double seconds, Action begin)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        begin();
        Run(stage, seconds: 1.2);        // the pictures are rendered behind the dark screen
        ReportNext(stage, name, seconds);
        stage.End();
    }

    /// <summary>Measures the frame times of the bad ending, while Van closes the desktop and the screen breaks up.</summary>
    public static void MeasureBadEnd(Host host)
    {
        var stage = new Stage(host);
        GameManager.EnsureLoaded();
        Samples.Find("Dialog/badend/badendvan")!.Open();
        Run(stage, seconds: 9);
        ReportNext(stage, "everything closes", seconds: 28);
        stage.End();
    }
}
