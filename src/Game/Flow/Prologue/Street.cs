using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>A street at night: three people pass, each alone, and the posters change behind them.</summary>
public sealed class Street : PrologueCanvas
{
    const int Last = 5;      // appearance with which it is over

    StreetPerson[] person = [];
    SceneObject[] newAds = [];
    SceneObject txt_zimu = null!;

    protected override void Started()
    {
        Run(Walk());
        foreach (var ad in newAds) ad.FadeTo(1, 2.2f).After(4).With(Eases.Linear);
        Say(txt_zimu, 1, 5);
    }

    Routine Walk()
    {
        for (var time = 1; ; time++)
        {
            person[(time - 1) % person.Length].Show(time);
            if (time == Last) GoOn("Canvas03");
            yield return time == 1 ? 0.8f : 2;
        }
    }

    [Template("Canvas/Canvas02")]
    static SceneObject Look()
    {
        static SceneObject Poster(string name, float x) => Piece("Canvas/" + name, x, 560, 250).Name("img_" + name);
        static SceneObject Post(float x) => new Panel { Color = new(0xFF0B1018), TakesPointer = false }.Pin(0, 1).At(x - 62, -740, 124, 150);
        var street = new Street
        {
            person = [new(1, 980, 1.1f), new(2, 1560, 1), new(3, 1240, 0.9f)],
            newAds = [Poster("ad1_2*", 690), Poster("ad2_2*", 1870)],
            txt_zimu = Words("^prologue_street"),
        };
        foreach (var ad in street.newAds) ad.Alpha = 0;
        return street.Fill().Holds(new Scenery(
            [Piece("Canvas/street"), Post(690), Post(1870), Poster("ad1_1*", 690), Poster("ad2_1*", 1870), .. street.newAds, .. street.person.Reverse().Select(p => p.Object)]), street.txt_zimu);
    }
}

/// <summary>Somebody who walks through the picture: comes out of the dark, and goes back into it.</summary>
public sealed class StreetPerson : Component
{
    const float Visible = 0.95f, Stay = 1, Fade = 1.06f;

    public StreetPerson(int number, float x, float size)
    {
        var figure = Piece($"Canvas/person{number}", x, 1010 - 380 * size, 360 * size);
        figure.Alpha = 0;
        figure.With(this);
    }

    /// <param name="time">The first one is there from the beginning.</param>
    public void Show(int time)
    {
        Object.KillTweens();
        if (time == 1) Object.Alpha = Visible;
        else Object.FadeTo(Visible, Fade).With(Eases.Linear);
        var stays = time == 1 ? Stay : Fade + Stay;
        Object.FadeTo(0, Fade).After(stays).With(Eases.Linear);
        Object.MoveXTo(Object.X - 90, stays + Fade).With(Eases.Linear);
    }
}
