using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The way to Public Calm, on the desk: there from the call that speaks of it until the game is won. One talk, one board: it is off meanwhile.</summary>
sealed class YulunEnterBtn : Component
{
    const float Waits = 2, Fades = 3;

    Button btnOpen = null!;

    static bool IsWanted => !playerdata.isYulunGameOver && Named("opinion call").All(playerdata.videotiplist.Contains);

    protected override void Frame()
    {
        var o = btnOpen.Object;
        btnOpen.Interactable = o.Alpha == 1 && Contest.Find<Opinion>() is null;
        if (o.Active == IsWanted) return;
        o.KillTweens();
        (o.Active, o.Alpha) = (IsWanted, 0);
        o.FadeTo(1, Fades).After(Waits);
        if (IsWanted) gameManager.homeScene!.notebook.Hide();     // it would lie over it
    }

    [Sample("Dialog/Yulun/yulunEnterBtn", Chapter = "110004", After = Waits + Fades + 1)]
    static void Sample() => playerdata.videotiplist.AddRange(Named("opinion call"));

    internal static YulunEnterBtn Look()
    {
        var place = new YulunEnterBtn();
        var words = Label("^yulun_enter", Title, Ink, TextAlign.Center, wrap: false).Serif();
        words.Style = words.Style with { Shadow = Ground };
        var sign = Group("sign", Ripples(108, Lamp), Picture("Image/event04/c4_shield").At(0, 0, 128, 128)).At(0, 24, 128, 128);
        sign.TakesPointer = false;
        place.btnOpen = new Button();
        place.btnOpen.Clicked += () => new Opinion().Begin();
        place.btnOpen.Object.With(new Area()).With(new ButtonScale()).Name("yulunEnterBtn").Fill().Holds(sign, words.Pin(0.5f, 0).At(0, 0, 240, 38)).Hide();
        return place.Pin(1, 0).At(-96, 24, 240, 176).Holds(place.btnOpen);
    }
}
