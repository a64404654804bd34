namespace Game;

/// <summary>
/// The film of the ending in which the player stays on the line. While Van speaks, all other windows close and the
/// picture distorts; then the saves seem to be erased. Nothing is really changed, and the next desktop is built anew.
/// </summary>
sealed class BadEndVan : Component, ICueListener, IKey
{
    const float ClosingTime = 7, AdvanceInterval = 5, MinSavesTime = 3;

    readonly Glitch glitch = new() { Strength = 0 };
    readonly SceneObject largeFace = MakeLargeFace();
    bool hasChosenToStay, wasKeyPressed;

    /// <summary>True if the player clicks or has pressed a key. AnyPress leaves out the keys that this film takes.</summary>
    bool WantsToGoOn => wasKeyPressed || Stage.Current.Input.AnyPress;

    [Sample(Chapter = "110005", After = 15)]
    static void Sample()
    {
        foreach (var name in new[] { "Wren", "阿留", "Lisa" }) gameManager.saveManager.CreateNewSave(name);
        BadEndDosVan.OpenCall(BadEndDosVan.Yes);
    }

    [Template(WindowName.BadEnd)]
    BadEndVan()
    {
        glitch.Object.Layer = ZOrder.Boards;        // above the whole desk, below the call
        largeFace.Alpha = 0;
        this.Fill().WithChildren(
            glitch.Fill(),
            largeFace.Fill().Hide());
    }

    /// <summary>Makes Van's face so large that it fills the screen.</summary>
    static SceneObject MakeLargeFace()
    {
        SKColor air = new(0xFF13242D), glow = new(0xFF2A5560), light = new(0xFFD8F6FF);
        // Each disc covers the middle of the one before, so that rings remain.
        SceneObject[] rings = [Disc(air, 2030), Disc(glow, 1700), Disc(light, 1550), Disc(glow, 1350), Disc(air, 1220)];
        var background = new Panel { Color = Theme.Ground };
        return Group("figure", [background.Fill(), .. rings, Eye(-182), Eye(182)]);

        Panel Disc(SKColor color, float size) => Block(color, size / 2).At(0, 0, size, size);
        Panel Eye(float x) => Block(light, 44).At(x, 0, 88, 370);
    }

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.VanTalks, DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Windows.Find<VideoDialog>()?.FadeBackdrop();
        Tween.Value(Object, 0, 0.75f, ClosingTime, strength => glitch.Strength = strength);
        Run(CloseAllWindows());
        Run(AdvanceCall());
    }

    /// <summary>Closes everything on the desktop, one thing after the other, but not the call in which Van speaks.</summary>
    Routine CloseAllWindows()
    {
        var frontWindowsFirst = Windows.All.Reverse();
        var windowsToClose = frontWindowsFirst.Where(window => window != Object && window.Get<VideoDialog>() is null);
        SceneObject dock = Home.Dock, topBar = Home.TopBar;
        SceneObject[] all = [.. windowsToClose, Home.newsPanel, Home.QuestionPanel, Home.logPanel, dock, topBar];
        foreach (var panel in all)
        {
            panel.ScaleTo(0, 0.2f);
            gameManager.soundManager.PlaySound(Sounds.WindowCloses);
            yield return ClosingTime / all.Length;
        }
    }

    /// <summary>Advances the call every few seconds, in case the player doesn't click.</summary>
    Routine AdvanceCall()
    {
        while (!hasChosenToStay)
        {
            yield return AdvanceInterval;
            if (!hasChosenToStay) Windows.Find<VideoDialog>()?.ClickZimu();     // as if the player had clicked
        }
    }

    void ICueListener.OnCue(Cue cue, int number)
    {
        if (cue != Cue.Stay) return;
        hasChosenToStay = true;
        Run(ShowSavesErased());
    }

    /// <summary>Covers the screen with Van's face, shows how the saves seem to be erased, and opens the ending.</summary>
    Routine ShowSavesErased()
    {
        // The large face is still invisible, but covers the whole screen and takes all clicks from now on.
        Object.Layer = ZOrder.Result;
        largeFace.Active = true;
        yield return 3;
        yield return largeFace.FadeTo(1, 1);
        glitch.Object.Active = false;
        var saves = Templates.Create<BadEndSavePanel>(Object);
        var openedAt = Clock.Now;
        yield return 1;
        wasKeyPressed = false;      // an earlier press was meant for the call
        yield return Until(() => saves.IsOver || WantsToGoOn);
        // Even a player who is still clicking through the call sees the saves for a moment.
        yield return Until(() => Clock.Now - openedAt > MinSavesTime);
        yield return saves.Object.FadeTo(0, 0.5f);
        yield return 1.5f;
        gameManager.BehindCurtain(this, () => Stage.Current.Load("badend"));
    }

    /// <summary>Blocks all keys but Escape, which opens the menu, once the player has chosen to stay.</summary>
    bool IKey.Takes(Key key) => hasChosenToStay && key != Key.Escape;
    void IKey.KeyDown(Key key) => wasKeyPressed = true;
}
