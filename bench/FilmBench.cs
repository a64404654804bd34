using Engine;
using Game;

static class FilmBench
{
    /// <summary>Measures the frame times of all films, from beginning to end.</summary>
    public static void Measure(Host host)
    {
        Play(host, "the prologue", "start", 72);
        Play(host, "the opening news", "opening", 32);
        Play(host, "the film after 110004", "endvideo", 73);
        PlayChapterFilm(host, "110001", 30);
        PlayChapterFilm(host, "110002", 36);
        PlayChapterFilm(host, "110003", 25);
        PlayChapterFilm(host, "110004", 70);
        PlayChapterFilm(host, "110005", 21);
    }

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
        Timing.ReportNext(stage, name, seconds);
        stage.End();
    }
}
