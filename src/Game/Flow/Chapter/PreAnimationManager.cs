namespace Game;

/// <summary>Opens a chapter with its title card, and before it the film, unless the player has been on its desktop.</summary>
public sealed class PreAnimationManager : Component
{
    const float ClosingTime = 2, ClosingZoom = 1.5f;

    readonly SceneObject black = Block(SKColors.Black);
    SceneObject? filmScene;
    ClickPass? clickPass;
    bool isOver;

    [Template("Scene/homego"), Template("Scene/homecourse")]
    PreAnimationManager() => this.Fill();

    protected override void Created()
    {
        GameManager.EnsureLoaded().player.OpenLevel();      // unlocks the chapter in the list of chapters
        gameManager.saveManager.SavePlayerData();
        var wasOnDesktop = Chapter.Reached >= StoryPoint.FirstCall;
        if (wasOnDesktop) ShowCard();
        else if (Chapter.Current.OffersToUnderline) RedLineQuestion.Ask(Object, ShowFilmOrCard);
        else ShowFilmOrCard();
    }

    /// <summary>Plays the film of the chapter, which ends with the title card. Without a film, shows the card at once.</summary>
    void ShowFilmOrCard()
    {
        if (Chapter.Current.Film is { } film && Templates.Has(film.Template)) Run(PlayFilm(film));
        else ShowCard();
    }

    Routine PlayFilm(Film film)
    {
        filmScene = Templates.Create(film.Template, Object);
        clickPass = new ClickPass(SkipFilm);
        black.Alpha = 0;
        Object.Add(black.Fill(), clickPass);
        yield return film.Seconds;
        if (film.ZoomsAtEnd) yield return ZoomIn(filmScene!);
        yield return black.FadeTo(1, ClosingTime);
        End(isSkipped: false);
    }

    /// <summary>Lets the camera zoom in on what the film shows at its end.</summary>
    static Routine ZoomIn(SceneObject filmScene)
    {
        var places = filmScene.GetBelow<Scenery>().Where(place => place.Object.ActiveInTree).ToArray();
        foreach (var place in places)
        {
            yield return place.PrepareAndWait(ClosingZoom);     // renders the pictures large enough to stay sharp
            place.ZoomTo(ClosingZoom, ClosingTime).With(Eases.InOutQuad);
        }
    }

    /// <summary>Ends the film behind the curtain if the player skips it.</summary>
    void SkipFilm()
    {
        if (isOver) return;
        StopRoutines();
        gameManager.BehindCurtain(this, () => End(isSkipped: true));
    }

    void End(bool isSkipped)
    {
        if (isOver) return;
        isOver = true;
        gameManager.soundManager.Stop();
        filmScene?.Destroy();
        clickPass?.Object.Destroy();
        black.Destroy();
        ShowCard(canSkipTyping: isSkipped);     // a player who skips the film won't want to wait for the card, either
    }

    void ShowCard(bool canSkipTyping = true) => Templates.Create<EventCanvas>(Object).CanSkipTyping = canSkipTyping;
}
