using Engine;
using SkiaSharp;
using static Game.Scenery;

namespace Game;

/// <summary>
/// The film of Public Calm: a newsreader reads four items and announces
/// something for all who can't sleep; then a woman reads a book by a lamp.
/// </summary>
public sealed class Event4Video : Component
{
    /// <summary>Numbers of the voice clips: the first and the last sentence of the news.</summary>
    const int FirstNewsClip = 44, LastNewsClip = 48;

    /// <summary>Seconds between two items, and seconds to turn a page.</summary>
    const float ItemPause = 0.5f, PageTime = 2;

    const float RoomZoom = 1.12f;

    SceneObject black = null!, night = null!, newsPage = null!, sun = null!, weather = null!, dusk = null!, personLight = null!, bookPage = null!, arm = null!;
    SceneObject[] bulbs = [], binLamps = [];
    Scenery studio = null!, street = null!, hall = null!, room = null!;
    Newsreader newsreader = null!;
    Event4NewsZimu captions = null!;

    protected override void Started()
    {
        gameManager.musicManager.PlayMusicLoop(Tracks.Windows, startsDucked: false);
        Run(Play());
    }

    Routine Play()
    {
        var filmEnd = Clock.Now + Chapter.Current.Film!.Seconds;
        // These places follow each other without a pause in which the next
        // could be rendered, so all are rendered before the film begins.
        foreach (var place in new[] { studio, street, hall }) yield return place.PrepareAndWait(1);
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

        (newsPage.Active, weather.Active) = (false, true);
        hall.CutTo(studio);
        sun.MoveTo(sun.X + 120, sun.Y - 300, 6).With(Eases.InOutQuad);
        sun.FadeTo(0, 2).After(3);
        dusk.FadeTo(0.82f, 6).With(Eases.InOutQuad);
        yield return ReadNews(3);

        gameManager.musicManager.PlayMusicLoop(Tracks.QuietHours, startsDucked: false);
        PlaySound("off");
        night.FadeTo(0.72f, 2);     // the lights go out before she has left
        yield return 2.5f;
        newsreader.Say(gameManager.soundManager.GetEventSound(LastNewsClip, Chapter.Current.Code));
        captions.Show(["^c4_news_last"], 4);
        yield return 5;
        yield return studio.FadeTo(room, black, 2, RoomZoom);
        yield return ReadBook(filmEnd);
    }

    /// <summary>
    /// The last page of the book is missing. The woman looks under the one before, reads it again, and looks once more.
    /// </summary>
    Routine ReadBook(double filmEnd)
    {
        PlaySound("page");
        Run(FlickerLamp());
        room.ZoomTo(RoomZoom, (float)(filmEnd - Clock.Now)).With(Eases.InOutQuad);
        yield return 1.5f;
        var readingTime = (float)(filmEnd - Clock.Now) / 2 - PageTime;
        for (var i = 0; i < 2; i++)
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
        var time = newsreader.Say(gameManager.soundManager.GetEventSound(FirstNewsClip + item, Chapter.Current.Code));
        captions.Show([$"^c4_news{2 * item + 1}", $"^c4_news{2 * item + 2}"], time);
        yield return time + ItemPause;
    }

    static void PlaySound(string sound) => gameManager.soundManager.PlaySound("film/" + sound);

    /// <summary>Makes a random lamp in the bin flicker now and then.</summary>
    Routine FlickerBinLamps()
    {
        while (true)
        {
            var lamp = binLamps[RandomSource.Shared.Next(binLamps.Length)];
            for (var times = RandomSource.Shared.Next(2, 4); times > 0; times--)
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

    /// <summary>Makes the old lamp flicker a little.</summary>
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
        yield return bookPage.ScaleTo(0.3f, 1.1f, 0.8f).With(Eases.InOutQuad);
        yield return 0.4f;
        arm.RotateTo(0, 0.8f).With(Eases.InOutQuad);
        bookPage.ScaleTo(1, 0.8f).With(Eases.InOutQuad);
    }

    /// <summary>Answers the question that is asked before this film.</summary>
    [Sample(Chapter = "110004", After = 10)]
    static void Sample()
    {
        Samples.StartChapter();
        Samples.Wait(0);
        Stage.Current.Scene.GetBelow<RedLineQuestion>().Single().Answer(underline: false);
    }

    [Template("Animation/event4video")]
    static SceneObject Look()
    {
        var film = new Event4Video { black = FillScreen(SKColors.Black), captions = new Event4NewsZimu() };
        film.studio = film.MakeStudio();
        film.street = film.MakeStreet();
        film.hall = film.MakeHall();
        film.room = film.MakeRoom();
        foreach (var place in new[] { film.street, film.hall, film.room }) place.Hide();
        return film.Fill().WithChildren(film.studio, film.street, film.hall, film.room, film.black, film.captions);
    }

    /// <summary>Makes the studio. A screen behind the newsreader shows a page of news, and later the weather.</summary>
    Scenery MakeStudio()
    {
        newsPage = Picture("Animation/event4_page*").Fill();        // "*" stands for the language
        newsPage.Y = 448;       // above the screen, into which it slides
        sun = Picture("Animation/event4_sun").At(120, 110, 130, 130);
        dusk = FillScreen(new(0xFF071224));     // darkens only the weather
        dusk.Alpha = 0;
        weather = Picture("Animation/event4_weather").Fill().Hide().WithChildren(sun, dusk);
        var screen = Group("screen", newsPage, weather).Anchor(0, 1).At(1580, -420, 808, 448);
        screen.ClipRadius = 0;
        newsreader = new Newsreader();
        night = FillScreen(new(0xFF03060C));        // darkens the whole studio
        night.Alpha = 0;
        return new(Piece("Animation/event4_studio"), screen, newsreader, Piece("Animation/event4_desk"), night);
    }

    Scenery MakeStreet()
    {
        binLamps = [.. new (int X, int Y)[] { (830, 566), (1230, 576), (1610, 582) }.Select(at => Piece("Canvas/deng2_on", at.X, at.Y, 400))];
        return new([Piece("Canvas/street"), Piece("Animation/event4_bins_back"), .. binLamps, Piece("Animation/event4_bins_front")]) { Pan = 0.35f };
    }

    /// <summary>Makes the hall in which a hand tries a switch, with a bulb for each city.</summary>
    Scenery MakeHall()
    {
        bulbs = [.. Enumerable.Range(0, 9).Select(i => Piece("Canvas/halo", 1090 + i * 47.5f, 350, 150))];
        foreach (var bulb in bulbs) bulb.Alpha = 0;
        return new([Piece("Animation/event4_switch"), Piece("Animation/event4_switch_arm").WithPivot(0.82f, 0.69f).Swing(0, 7, 1.1f), .. bulbs]);
    }

    /// <summary>Makes the room in which a woman reads a book.</summary>
    Scenery MakeRoom()
    {
        personLight = Piece("Canvas/deng1_on", 900, 675, 330);
        bookPage = Piece("Animation/event4_room_page").WithPivot(0, 0);
        arm = Piece("Animation/event4_room_arm").WithPivot(0.9f, 0.9f);
        return new(Piece("Animation/event4_room"), bookPage, arm, personLight);
    }
}
