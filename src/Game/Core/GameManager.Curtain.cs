namespace Game;

// The curtain that covers the change from one scene to the next.
partial class GameManager
{
    /// <summary>Seconds that the curtain takes to close.</summary>
    public const float CurtainTime = 0.5f;

    readonly Panel curtain = MakeCurtain();
    Coroutine? curtainRoutine;

    static Panel MakeCurtain()
    {
        var curtain = new Panel { Color = SKColors.Black }.Name("floatBox");
        curtain.Object.With(new KeyBlocker());
        curtain.Object.Alpha = 0;
        return curtain;
    }

    /// <summary>Blocks all keys while the curtain closes, so that no second choice interferes with the change of scene.</summary>
    sealed class KeyBlocker : Component, IKey
    {
        bool IKey.Takes(Key key) => Object is { TakesPointer: true, Alpha: < 1 };
    }

    /// <summary>True while the curtain covers the scene completely.</summary>
    public bool IsCurtainClosed => curtain.Object is { Active: true, Alpha: 1 };

    /// <summary>
    /// Closes the black curtain and then runs the action, such as a change
    /// of scene; not if <paramref name="by"/> has been destroyed meanwhile.
    /// </summary>
    public void BehindCurtain(Component by, Action change)
    {
        CloseCurtain();
        by.Delay(CurtainTime, change);
    }

    /// <summary>
    /// Closes the black curtain between scenes, and opens it again. Each takes half a second, and it stays closed for at least
    /// half a second, until the pictures behind it are ready. To change something behind it, use <see cref="BehindCurtain"/>.
    /// </summary>
    /// <param name="isDuringFilm">True during a film, which can be skipped at any moment. Otherwise
    /// the curtain blocks clicks, cancels a drag and takes the keyboard from text fields.</param>
    public void CloseCurtain(bool isDuringFilm = false) => CloseAndOpenCurtain(SKColors.Black, isDuringFilm);

    /// <summary>The same as <see cref="CloseCurtain(bool)"/>, but the curtain is white unless the color is "black".</summary>
    public void ShowFloatBox(string color) => CloseAndOpenCurtain(color == "black" ? SKColors.Black : SKColors.White);

    /// <summary>Closes the curtain and opens it again, from the beginning if it moves already.</summary>
    void CloseAndOpenCurtain(SKColor color, bool isDuringFilm = false)
    {
        curtainRoutine?.Stop();
        curtainRoutine = Run(MoveCurtain(color, isDuringFilm));
        if (isDuringFilm) return;       // nothing is dragged or typed in a film
        CancelDrag();
        Stage.Current.Input.SetFocus(null);
    }

    /// <summary>Closes the curtain, waits until the pictures of the new scene behind it are ready, and opens it.</summary>
    Routine MoveCurtain(SKColor color, bool isDuringFilm)
    {
        const float timeForChange = 0.25f, minPause = 0.25f;
        curtain.Color = color;
        var cover = curtain.Object;
        cover.KillTweens();
        cover.Active = true;
        cover.TakesPointer = !isDuringFilm;
        cover.FadeTo(1, CurtainTime).With(Eases.Linear);
        yield return CurtainTime + timeForChange;       // the caller changes the scene when the curtain has closed

        // Loads the new scene's pictures, which would otherwise load one by one when the curtain opens.
        var loadingPictures = Run(Image.Prepare(Stage.Current.Scene));
        yield return minPause;
        // Releases the previous scene. That stops the game for a few frames, so not in a film.
        if (!isDuringFilm) Memory.ReleaseUnused();
        yield return loadingPictures;

        cover.TakesPointer = false;
        yield return cover.FadeTo(0, CurtainTime).With(Eases.Linear);
        cover.Active = false;
    }
}
