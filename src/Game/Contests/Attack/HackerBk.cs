using static Game.Theme;

namespace Game;

/// <summary>Effects of the attack behind its windows: cold tiles, red light, noise, cracks, and useless windows.</summary>
sealed class HackerBk : Component
{
    const int MaxWindows = 12;        // at once; the oldest closes for a new one
    const float SwellSeconds = 1.2f;

    readonly EdgeGlow redLight = new() { Color = Danger };
    readonly TvNoise noise = new();
    readonly Panel dark = new() { Color = new(0xFF05080D), TakesPointer = false };
    readonly SceneObject windows = Group("windows");
    readonly Cracks cracks = new();
    CopiedDesk? copiedDesk;
    LastLights? city;
    Coroutine? crash;

    /// <summary>True once the glass is broken and the screen is black.</summary>
    public bool IsBroken { get; private set; }

    [Sample("Hacker/img_bk", Chapter = "110003")]
    static void Copied()
    {
        var bk = Windows.Open<HackerBk>();
        bk.Run(bk.FreezeDesk());
        while (bk.copiedDesk is null) Samples.Wait(0);
        Stage.Current.Draw(always: true);       // the copy takes its screenshot when it is first drawn
        bk.ShowCopied(share: 0.4f);
    }

    [Sample("Hacker/img_bk:crash", Chapter = "110003", After = 14)]
    static void Crashed() => OpenDark().OpenUselessWindows();

    /// <summary>Shows Van's call in front of the city, when half of the city's windows are dark.</summary>
    [Sample("Hacker/img_bk:city", Chapter = "110003", After = 8)]
    static void Explained()
    {
        var bk = OpenDark();
        bk.ShowCity();
        VideoDialog.Open(Attack.Explanation(), name: "explained", Home.WindowLayer);
        bk.Delay(5, () => bk.PutOut(0.5f));
    }

    /// <summary>Opens the black screen that lies behind the terminal and its clock.</summary>
    internal static HackerBk OpenDark()
    {
        var bk = Windows.Open<HackerBk>();
        bk.Darken();
        return bk;
    }

    [Template("Hacker/img_bk")]
    HackerBk()
    {
        dark.Object.Alpha = 0;
        redLight.Object.Alpha = 0;
        Object.Layer = ZOrder.Attack;
        Object.With(new Area());        // blocks clicks on the desktop
        this.Fill().WithChildren(
            redLight.Fill(),
            noise.Fill().Hide(),
            dark.Fill(),
            windows.Fill(),
            cracks.Fill());
    }

    /// <summary>Stops the alarm, whether the attack was won, lost or left.</summary>
    protected override void Destroyed() => gameManager.soundManager.StopLoop();

    /// <summary>Freezes the desktop behind a screenshot of it.</summary>
    public Routine FreezeDesk()
    {
        if (Home.LetterNotice is { IsShown: true } letter)     // a notice of a new letter would stay in the picture
        {
            letter.HideMail();
            yield return 0.5f;
        }
        var allocation = CopiedDesk.AllocateScreenshot();
        yield return allocation;        // waits for the other thread
        copiedDesk = new(memory: allocation.Result);
        Object.Add(copiedDesk.Fill());
        copiedDesk.Object.ToBack();
        // Waits for two frames: by then the copy has been drawn for the first time, and has taken its screenshot.
        yield return null;
        yield return null;
        yield return copiedDesk.Ready;      // waits until the screenshot is coloured, too
    }

    /// <summary>Shows which part of the desktop is copied, from 0 to 1.</summary>
    public void ShowCopied(float share) => copiedDesk!.Share = share;

    /// <summary>Starts the alarm: a bell rings, and red light swells twice. Then the bell gets softer.</summary>
    public Routine SoundAlarm()
    {
        copiedDesk?.MergeTiles();       // red light in front of hundreds of tiles would be slow to draw
        gameManager.soundManager.PlayHackerSoundLoop(HackerSounds.Alarm);
        yield return redLight.Object.FadeTo(1, SwellSeconds / 2).With(Eases.InOutQuad);
        yield return redLight.Object.FadeTo(0.4f, SwellSeconds / 2).With(Eases.InOutQuad);
        noise.Object.Active = true;
        yield return redLight.Object.FadeTo(1, SwellSeconds).With(Eases.InOutQuad);
        noise.Object.Active = false;
        gameManager.soundManager.LowerLoop();
    }

    /// <summary>Covers the desktop in black at once, and removes the other effects.</summary>
    public void Darken()
    {
        copiedDesk?.Object.Destroy();
        city?.Object.Destroy();
        redLight.Object.Active = false;
        noise.Object.Active = false;
        dark.Object.Alpha = 1;
    }

    /// <summary>Shows the city with its lit windows in place of the desktop.</summary>
    public void ShowCity()
    {
        city = new();
        Object.Add(city.Fill());
        city.Object.Index = dark.Object.Index + 1;      // in front of the black, behind the cracks
    }

    /// <summary>Switches off windows of the city, until this part of them is dark, from 0 to 1.</summary>
    public void PutOut(float share) => city?.PutOut(share);

    // --- windows that open by themselves -----------------------------------------------------------------------

    /// <summary>Opens useless windows at random intervals until <see cref="CloseUselessWindows"/>.</summary>
    public void OpenUselessWindows()
    {
        crash?.Stop();
        crash = Run(KeepOpeningWindows());
    }

    Routine KeepOpeningWindows()
    {
        while (true)
        {
            OpenUselessWindow();
            yield return 0.2f + 1.8f * RandomSource.Shared.NextSingle();
        }
    }

    void OpenUselessWindow()
    {
        var surplus = windows.Children.SkipLast(MaxWindows - 1).ToArray();      // the oldest, if there is no room for a new one
        foreach (var window in surplus) window.Get<UnUsefulWindow>()!.HideWindow();
        var type = RandomSource.Shared.Next(1, 4);
        Templates.Create($"Dialog/Hacker/usefulwindow{type}", windows);
    }

    void StopOpeningWindows() => crash?.Stop();

    /// <summary>Stops opening windows, and closes all of them.</summary>
    public void CloseUselessWindows()
    {
        StopOpeningWindows();
        foreach (var window in windows.Children.ToArray()) window.Get<UnUsefulWindow>()!.HideWindow();
    }

    // --- the end of the desktop --------------------------------------------------------------------------------

    /// <summary>Cracks the glass with three blows and turns the screen black.</summary>
    public void Break() => Run(Breaking());

    Routine Breaking()
    {
        for (var blow = 0; blow < 3; blow++)
        {
            gameManager.soundManager.PlaySound("hacker/crack");
            cracks.Hit(blow);
            yield return ShowGlitch(seconds: 0.4f);
            yield return 1;
        }
        gameManager.soundManager.PlayHackerSound(HackerSounds.Crash);
        CloseUselessWindows();
        cracks.Object.Active = false;
        city!.Object.Destroy();
        yield return ShowSpark();
        IsBroken = true;
    }

    /// <summary>Fades out a bright point in the middle, as an old screen does when it is switched off.</summary>
    Routine ShowSpark()
    {
        var spark = Block(new(0xFFD8F6FF), radius: 7).At(0, 56, 14, 14).Object;
        Object.Add(spark);
        spark.ScaleTo(0.2f, 2);
        yield return spark.FadeTo(0, 2).With(Eases.InCubic);
        spark.Destroy();
    }

    /// <summary>Shows that time is up: the picture is disturbed twice, then the screen stays black.</summary>
    public Routine GoDark()
    {
        StopOpeningWindows();
        Object.ToFront();       // covers the terminal, which no longer responds either
        yield return 0.3f;
        foreach (var seconds in new[] { 0.3f, 1 })
        {
            yield return ShowGlitch(seconds);
            yield return 0.3f;
        }
        gameManager.soundManager.PlayHackerSound(HackerSounds.Crash);
        windows.DestroyChildren();
        dark.Object.Alpha = 1;
    }

    Routine ShowGlitch(float seconds)
    {
        var glitch = new Glitch { IsTinted = false }.Fill();
        Object.Add(glitch);
        yield return seconds;
        glitch.Object.Destroy();
    }

    // Old names.
    public void Crash() => OpenUselessWindows();
    public void AddNewUsefulwindow() => OpenUselessWindow();
    public void DestroyAllLast() => CloseUselessWindows();
}
