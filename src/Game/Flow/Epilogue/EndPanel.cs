using Engine;
using SkiaSharp;
using static Game.Scenery;

namespace Game;

/// <summary>The credits, over the lake of that night, as long as the song is sung. What the player has found out follows.</summary>
public sealed class EndPanel : Component, IKey
{
    const int Rows = 15;
    const float Fading = 0.5f;

    readonly SceneObject bk = Group("bk"), black = Cover(SKColors.Black);
    readonly Text txt_lyrics = Label("", 34, Theme.Lamp, TextAlign.Center, wrap: false).Serif();
    readonly AudioClip? song = Resources.Sound($"Music/{Tracks.ThemeSong}");
    SceneObject[] zimu = [];
    float heard;
    int sung = -1;
    bool jumped;

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.ThemeSong, HoldsCalls = true, StopsClocks = true, LocksDock = true });
        Object.Add(ClickPass.Over(JumpTo));
        Run(ShowZimu());
    }

    /// <summary>Nothing behind it answers.</summary>
    bool IKey.KeyDown(Key key) => true;

    Routine ShowZimu()
    {
        black.FadeTo(0, 2);
        Tween.Value(Object, 1, 0, song?.Length ?? 0, share => bk.Y = -share * 0.6f * Object.Height).With(Eases.InOutQuad);
        yield return 2;
        foreach (var row in zimu)
        {
            yield return 1;
            yield return row.FadeTo(1, Fading);
            yield return 4;
            if (row != zimu[^1]) yield return row.FadeTo(0, Fading);
        }
    }

    /// <summary>The song leads: its words stand while they are sung, and where it ends, the credits do.</summary>
    protected override void Frame()
    {
        var music = gameManager.musicManager.audiosource;
        if (music.Clip is null || music.Clip != song) return;
        if (music.Position < heard || music.Position > song.Length - Fading) JumpTo();
        heard = music.Position;
        if (ThemeSong.LineAt(heard) is var line && line == sung) return;
        sung = line;
        Run(ShowOneLyrics(ThemeSong.Words(line)));
    }

    Routine ShowOneLyrics(string key)
    {
        yield return txt_lyrics.Object.FadeTo(0, Fading / 2);
        txt_lyrics.Say(key);
        txt_lyrics.Object.FadeTo(1, Fading / 2);
    }

    void JumpTo()
    {
        if (jumped) return;
        jumped = true;
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () =>
        {
            Object.Destroy();
            Consequences.Do("result");
        });
    }

    [Template("Dialog/endPanel"), Sample(Chapter = "110005", After = 20)]
    static SceneObject Look()
    {
        var credits = new EndPanel();
        SceneObject stars = Picture("Result/sky", Framing.Stretch).Fill();
        (stars.AnchorMin, stars.AnchorMax) = (new(0, 1), new(1, 2));        // more of the night, where the view begins
        credits.bk.Fill().Holds(new LitCity(Chapter.Current.Code) { Between = 22 }, stars);
        credits.zimu = [.. Enumerable.Range(1, Rows).Select(Row)];
        credits.txt_lyrics.Object.Alpha = 0;
        credits.Object.Layer = Above.Result;
        return credits.Object.Fill().With(new Panel { Color = Theme.Ground }).Holds(credits.bk, Group("zimuObj", credits.zimu).Fill(),
            new Panel { Color = SKColors.Black, TakesPointer = false }.Bottom(Bar), credits.txt_lyrics.Pin(0.5f, 0).At(0, (Bar - 56) / 2, 1300, 56), credits.black);
    }

    /// <summary>What somebody did stands in a small line, and below it who. The first row is the title, the last speaks to whoever is still there.</summary>
    static SceneObject Row(int number)
    {
        var lines = number == 1 ? [] : I18N.Say($"^credits{number:00}", playerdata.nickname).Split('\n');
        var words = Label(string.Join('\n', lines.Select((line, i) => i % 2 == 0 && lines.Length > 1 ? $"<size=24><color=#f2b84b>{line}</color></size>" : line)), 40, align: TextAlign.Center).Serif();
        var label = number == 1 ? GameLogo.Middle() : words.Object;
        label.Name("label").Pin(0.5f, 1).At(0, -90, 1400, 260);
        label.Alpha = 0;
        return label;
    }
}
