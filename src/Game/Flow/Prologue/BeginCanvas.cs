using static Game.LoginCanvas;
using static Game.Theme;

namespace Game;

/// <summary>The title: a lamp lights up in the dark city. Waits for a press and opens the menu.</summary>
public sealed class BeginCanvas : Component, IClick
{
    readonly NightCity city = new();
    readonly SceneObject logo = GameLogo.MakeLeftAligned(TextLeft);
    readonly SceneObject anywhereText = OneLine("^prologue_start", 26, Ink);
    readonly SceneObject tipButton;
    readonly DeleteWindow ageNotice = Confirm("^age_text", "^btn_ok", no: null);
    bool canOpenMenu;

    /// <summary>True if the prologue was skipped. Its music is cut off then, so the title starts its own.</summary>
    public bool isjump;

    [Template("Canvas/Canvas09"), Sample(After = 7)]
    BeginCanvas()
    {
        ageNotice.confirmCallback = ageNotice.Hide;
        tipButton = Button("^age_tip", ageNotice.Show);
        foreach (var part in new[] { logo, anywhereText, tipButton }) part.Alpha = 0;
        Object.Fill().With(new Area()).With(new MenuSounds()).WithChildren(
            city,
            MakeShade(),
            TextArea(logo, anywhereText.FromTopLeft(TextLeft, 424, 600, 40)),
            tipButton.Name("tipButton").FromBottomRight(40, 40, 72, 48),
            ageNotice);
    }

    protected override void Created()
    {
        if (gameManager.startAniManager is { } prologue) prologue.clickPass.Object.Destroy();
    }

    protected override void Started()
    {
        gameManager.txt_studio.Object.Active = true;
        tipButton.Active = gameManager.isShowAgeTip;
        // The prologue leads here within its own scene. A player who returns from a chapter comes to the scene "mainScene".
        var isReturning = Stage.Current.SceneName == "mainScene";
        var fadeTime = isReturning ? 0 : 2;
        tipButton.FadeTo(1, fadeTime).With(Eases.Linear);
        Run(Appear());
    }

    Routine Appear()
    {
        yield return 1;
        yield return Until(() => !gameManager.IsCurtainClosed);
        // Skipping the prologue has ended its music. In that case the music of the title starts after this sound.
        gameManager.soundManager.PlaySound(Sounds.Title, action: StartMusicIfPrologueSkipped);
        Run(city.LightLamp());
        yield return 0.6f;
        yield return logo.FadeTo(1, 1.6f);
        // The menu needs the tables.
        yield return Until(() => gameManager.dataManager.IsReady);
        canOpenMenu = true;
        yield return anywhereText.FadeTo(1, 0.38f).With(Eases.Linear);
        anywhereText.Oscillate(1, 0.45f, 1.4f, (o, alpha) => o.Alpha = alpha);
    }

    void StartMusicIfPrologueSkipped()
    {
        if (isjump && Alive) gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
    }

    protected override void Frame()
    {
        if (Stage.Current.Input.Keys.Count > 0 && !ageNotice.Object.Active) OpenMenuIfReady();
    }

    void IClick.Click(PointerEvent e) => OpenMenuIfReady();

    /// <summary>Opens the menu, unless the title is still appearing.</summary>
    void OpenMenuIfReady()
    {
        if (!canOpenMenu) return;
        canOpenMenu = false;
        gameManager.soundManager.PlaySound(MenuSounds.Click);
        anywhereText.KillTweens();
        anywhereText.FadeTo(0, 0.3f).With(Eases.Linear);
        tipButton.Active = false;
        gameManager.BehindCurtain(this, () =>
        {
            gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
            gameManager.txt_studio.Object.Active = false;       // only the title shows the studio's name
            Stage.Current.Load("home");
        });
    }
}
