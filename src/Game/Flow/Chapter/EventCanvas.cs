using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Stands before a chapter's desktop: types when and where it plays, and its title. A player who comes back goes straight on.</summary>
public sealed class EventCanvas : Component
{
    const float PerLetter = 0.4f;

    Text txt_date = null!, txt_title = null!;
    SceneObject img_mouse = null!;
    Image wallpaper = null!;
    bool iscanclick;

    protected override void Created()
    {
        GameManager.Ready().saveManager.SavePlayerData();
        if (playerdata.isstarttask) ShowHomeScene();
    }

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        ScreenFilters.Switch(ScreenFilters.TvNoise, true);
        wallpaper.Source = "Desktop/" + gameManager.player.GetEventId();
        var chapter = gameManager.dataManager.dic11[gameManager.player.GetEventId()];
        Run(SetContent(chapter.event_date, chapter.event_title));
    }

    protected override void Destroyed() => ScreenFilters.Switch(ScreenFilters.TvNoise, false);

    Routine SetContent(string str_date, string str_title)
    {
        yield return 2;
        yield return Type(txt_date, str_date);
        yield return Type(txt_title, str_title);
        iscanclick = true;
        img_mouse.Active = true;
        img_mouse.FadeTo(1, 0.4f);
    }

    static Routine Type(Text line, string key)
    {
        var words = I18N.instance.getValue(key);
        line.Object.Get<TypewriterEffect>()!.StartSlowEffect(words, PerLetter);
        yield return words.Length * PerLetter + 0.2f;
    }

    protected override void Frame()
    {
        if (!iscanclick || !Stage.Current.Input.AnyPress) return;
        iscanclick = false;
        Run(GoToLogin());
    }

    Routine GoToLogin()
    {
        ScreenFilters.Switch(ScreenFilters.TvNoise, false);
        img_mouse.Active = false;
        gameManager.soundManager.Stop();
        if (!playerdata.getMask)
        {
            playerdata.getMask = true;
            playerdata.startTime = long.Parse(gameManager.dataManager.dic11[gameManager.player.GetEventId()].date);
        }
        gameManager.ShowFloatBox("black");
        yield return 0.5f;
        ShowHomeScene();
    }

    void ShowHomeScene()
    {
        Templates.Create("Desktop/homeScene", Object.Parent);
        Object.Active = false;
    }

    [Template("Scene/homego"), Template("Scene/homecourse")]
    static SceneObject Look()
    {
        var card = new EventCanvas
        {
            wallpaper = Picture("", Framing.Cover).Fill(),
            txt_date = new Text { Style = new() { Font = "mono", Size = Title, Color = Lamp, Align = TextAlign.Center, Wrap = false } },
            txt_title = new Text { Style = new() { Size = 72, Color = Ink, Align = TextAlign.Center, Wrap = false } },
            img_mouse = Label("^prologue_start", Body, Soft, TextAlign.Center).Name("img_mouse").Pin(0.5f, 0).At(0, 96, 800, 40).Hide(),
        };
        card.img_mouse.Alpha = 0;
        card.wallpaper.Object.Alpha = 0.22f;
        foreach (var line in new[] { card.txt_date, card.txt_title }) line.Object.With(new TypewriterEffect { issound = true });
        return Group("chapter", card.Object.Fill().With(new Panel { Color = Ground }).Holds(
            card.wallpaper, card.txt_date.At(0, 72, 1600, 48), card.txt_title.At(0, -16, 1600, 110), card.img_mouse)).Fill();
    }
}
