using static Game.Scenery;

namespace Game;

/// <summary>The film of Public Calm: a newsreader reads four items; then a woman reads a book by a lamp.</summary>
public sealed class Event4Video : Component
{
    /// <summary>Numbers of the voice clips: the first and the last sentence of the news.</summary>
    const int FirstNewsClip = 44, LastNewsClip = 48;

    /// <summary>Seconds between two items, and seconds to turn a page.</summary>
    const float ItemPause = 0.5f, PageTime = 2;

    const float RoomZoom = 1.12f;

    readonly SceneObject black = FillScreen(SKColors.Black);
    readonly Event4NewsZimu captions = new();

    // The studio. On a screen behind the newsreader is a page of news, and later the weather.
    readonly Newsreader newsreader = new();
    readonly SceneObject newsPage = Picture("Animation/event4_page*");      // "*" stands for the language
    readonly SceneObject weather = Picture("Animation/event4_weather"), sun = Picture("Animation/event4_sun");
    readonly SceneObject dusk = Block(new(0xFF071224));     // darkens only the weather
    readonly SceneObject night = FillScreen(new(0xFF03060C));       // darkens the whole studio
    readonly Scenery studio;

    // The street, where lamps lie in a bin.
    readonly SceneObject[] binLamps = [MakeBinLamp(830, 566), MakeBinLamp(1230, 576), MakeBinLamp(1610, 582)];
    readonly Scenery street;

    // The hall in which a hand tries a switch, with a bulb for each city.
    readonly SceneObject[] bulbs = [.. Enumerable.Range(0, 9).Select(i => Piece("Canvas/halo", 1090 + i * 47.5f, 350, 150))];
    readonly Scenery hall;

    // The room in which the woman reads.
    readonly SceneObject personLight = Piece("Canvas/deng1_on", 900, 675, 330);
    readonly SceneObject bookPage = Piece("Animation/event4_room_page").WithPivot(0, 0);
    readonly SceneObject arm = Piece("Animation/event4_room_arm").WithPivot(0.9f, 0.9f);
    readonly Scenery room;

    /// <summary>Answers the question that is asked before this film.</summary>
    [Sample(Chapter = "110004", After = 10)]
    static void Sample()
    {
        Samples.StartChapter();
        Samples.Wait(0);
        Stage.Current.Scene.GetBelow<RedLineQuestion>().Single().Answer(underline: false);
    }

    [Template("Animation/event4video")]
    Event4Video()
    {
        studio = MakeStudio();
        SceneObject binBack = Piece("Animation/event4_bins_back"), binFront = Piece("Animation/event4_bins_front");
        street = new([Piece("Canvas/street"), binBack, .. binLamps, binFront]) { Pan = 0.35f };
        hall = MakeHall();
        room = new(Piece("Animation/event4_room"), bookPage, arm, personLight);
        this.Fill().WithChildren(studio, street.Hide(), hall.Hide(), room.Hide(), black, captions);
    }

    /// <summary>Makes the studio. On its screen, <see cref="ShowNews"/> shows a page of news and later the weather.</summary>
    Scenery MakeStudio()
    {
        const float screenWidth = 808, screenHeight = 448;
        dusk.Alpha = 0;
        night.Alpha = 0;
        weather.Fill().WithChildren(
            sun.At(120, 110, 130, 130),
            dusk.Fill());
        var screen = Group("screen",
            newsPage.Fill(top: -screenHeight, bottom: screenHeight),        // above the screen, into which it slides
            weather.Hide());
        screen.ClipChildren();
        return new(
            Piece("Animation/event4_studio"),
            screen.InDrawing(1580, 420, screenWidth, screenHeight),
            newsreader,
            Piece("Animation/event4_desk"),
            night);
    }

    static SceneObject MakeBinLamp(float x, float y) => Piece("Canvas/deng2_on", x, y, 400);

    /// <summary>Makes the hall with a row of bulbs, and a hand that tries their switch again and again.</summary>
    Scenery MakeHall()
    {
        var handOnSwitch = Piece("Animation/event4_switch_arm").WithPivot(0.82f, 0.69f).Swing(0, 7, 1.1f);
        foreach (var bulb in bulbs) bulb.Alpha = 0;
        return new([Piece("Animation/event4_switch"), handOnSwitch, .. bulbs]);
    }

    protected override void Started()
    {
        gameManager.musicManager.PlayMusicLoop(Tracks.Windows, startsDucked: false);
        Run(Play());
    }

    Routine Play()
    {
        var filmEnd = Clock.Now + Chapter.Current.Film!.Seconds;
        // All are rendered before the film begins, because these places follow each other without a pause.
        foreach (var place in new[] { studio, street, hall }) yield return place.PrepareAndWait(zoom: 1);
        yield return ShowNews();
        yield return ShowGoodNight();
        yield return studio.FadeToPlace(room, black, time: 2, RoomZoom);
        yield return ReadBook(filmEnd);
    }

    /// <summary>Shows the four items of the news, the last of which is the weather.</summary>
    Routine ShowNews()
    {
        black.FadeTo(0, 2);
        PlaySound("news");
        newsPage.MoveYTo(0, 3).With(Eases.OutCirc);
        yield return 2;
        yield return ReadNews(0);

        studio.CutTo(street);
        PlaySound("bins");
        Run(FlickerBinLamps());
        yield return ReadNews(1);

        street.CutTo(hall);
        PlaySound("switches");
        Run(TryBulbs());
        yield return ReadNews(2);

        newsPage.Active = false;
        weather.Active = true;
        hall.CutTo(studio);
        sun.MoveTo(sun.X + 120, sun.Y - 300, 6).With(Eases.InOutQuad);
        sun.FadeTo(0, 2).After(3);
        dusk.FadeTo(0.82f, 6).With(Eases.InOutQuad);
        yield return ReadNews(3);
    }

    /// <summary>Turns off the lights in the studio. The newsreader says a last sentence.</summary>
    Routine ShowGoodNight()
    {
        gameManager.musicManager.PlayMusicLoop(Tracks.QuietHours, startsDucked: false);
        PlaySound("off");
        night.FadeTo(0.72f, 2);     // the lights go out before she has left
        yield return 2.5f;
        newsreader.Say(FindVoice(LastNewsClip));
        captions.Show(["^c4_news_last"], 4);
        yield return 5;
    }

    /// <summary>The last page of the book is missing: the woman looks under the one before, and reads it again.</summary>
    Routine ReadBook(double filmEnd)
    {
        const int readings = 2;
        PlaySound("page");
        Run(FlickerLamp());
        room.ZoomTo(RoomZoom, (float)(filmEnd - Clock.Now)).With(Eases.InOutQuad);
        yield return 1.5f;
        var timeLeft = (float)(filmEnd - Clock.Now);
        var timePerRound = timeLeft / readings;     // in each round she reads the page, then lifts it
        var readingTime = timePerRound - PageTime;
        for (var i = 0; i < readings; i++)
        {
            captions.Show(["^c4_book1", "^c4_book2", "^c4_book3"], readingTime);
            yield return readingTime;
            PlaySound("page");
            Run(LiftPage());
            yield return PageTime;
        }
    }

    /// <summary>Reads an item of the news, which has two subtitles.</summary>
    Routine ReadNews(int item)
    {
        var time = newsreader.Say(FindVoice(FirstNewsClip + item));
        captions.Show([$"^c4_news{2 * item + 1}", $"^c4_news{2 * item + 2}"], time);
        yield return time + ItemPause;
    }

    static AudioClip? FindVoice(int clip) => gameManager.soundManager.GetEventSound(clip, Chapter.Current.Code);

    static void PlaySound(string sound) => gameManager.soundManager.PlaySound("film/" + sound);

    /// <summary>Makes a random lamp in the bin flicker now and then.</summary>
    Routine FlickerBinLamps()
    {
        while (true)
        {
            var lamp = binLamps[RandomSource.Shared.Next(binLamps.Length)];
            var flickers = RandomSource.Shared.Next(2, 4);
            for (var i = 0; i < flickers; i++)
            {
                yield return lamp.FadeTo(0.55f, 0.05f);
                yield return lamp.FadeTo(1, 0.05f);
            }
            yield return RandomSource.Shared.Next(1, 4) * 0.4f;
        }
    }

    /// <summary>Lights nine bulbs one after the other, one for each city. None stays on.</summary>
    Routine TryBulbs()
    {
        yield return 0.6f;
        foreach (var bulb in bulbs)
        {
            bulb.FadeTo(1, 0.15f);
            bulb.FadeTo(0, 0.9f).After(0.4f);
            yield return 0.4f;
        }
    }

    Routine FlickerLamp()
    {
        while (true)
        {
            yield return personLight.FadeTo(0.9f, 1.4f).With(Eases.InOutQuad);
            yield return personLight.FadeTo(1, 1.1f).With(Eases.InOutQuad);
        }
    }

    /// <summary>Lifts the page of the book, and her arm with it.</summary>
    Routine LiftPage()
    {
        arm.RotateTo(-2.5f, 0.8f).With(Eases.InOutQuad);
        yield return bookPage.ScaleTo(x: 0.3f, y: 1.1f, time: 0.8f).With(Eases.InOutQuad);      // a lifted page looks narrow
        yield return 0.4f;
        arm.RotateTo(0, 0.8f).With(Eases.InOutQuad);
        bookPage.ScaleTo(scale: 1, time: 0.8f).With(Eases.InOutQuad);
    }
}
