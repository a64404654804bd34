using Engine;

namespace Game;

/// <summary>The corridor: four doors, each with a lamp above. The rooms are shown in its place.</summary>
sealed class TotalPanel : Component
{
    const float GreetingDelay = 3;

    static readonly (string Name, string Icon)[] doors = [("^houtai01", "people"), ("^houtai02", "mail"), ("^houtai03", "microphone"), ("^houtai04", "folder")];

    HoutaiPanel system = null!;

    /// <summary>Persons, letters, voices and development, in the order of their doors.</summary>
    internal SceneObject[] Rooms { get; private set; } = [];

    internal static TotalPanel Make(HoutaiPanel system)
    {
        var total = new TotalPanel { system = system };
        total.Rooms = [PersonPanel.Make(system, total), EmailPanel.Make(system, total), VoicePanel.Make(system, total), DevelopmentPanel.Make(system, total)];
        return total.Name("totalpanel").Fill().WithChildren(
            [Picture("Backstage/hall").At(0, 0, 3840, 1440), .. doors.Select((door, i) => BigItem.Make(door.Name, door.Icon, () => total.ShowPanel(i)).At((i - 1.5f) * BigItem.Spacing, -34))]);
    }

    protected override void Started()
    {
        playerdata.isenterhoutai = true;        // the player has entered the back door
        ref var wasGreeted = ref playerdata.isshowhoutaizimu0;
        if (!wasGreeted) system.ShowZimu(system.Content.First, GreetingDelay);
        wasGreeted = true;
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Shows the room with this index in <see cref="Rooms"/>.</summary>
    public void ShowPanel(int panelid) => system.Run(ShowOnly(Rooms[panelid]));

    /// <summary>Shows the corridor again.</summary>
    internal void ShowCorridor() => system.Run(ShowOnly(Object));

    Routine ShowOnly(SceneObject next)
    {
        yield return Image.Prepare(next);
        foreach (var place in Rooms.Append(Object)) place.Active = place == next;
    }
}

/// <summary>Makes a door with its name on the glass. A light goes on behind it while it is hovered.</summary>
static class BigItem
{
    internal const float Spacing = 360;

    internal static SceneObject Make(string name, string icon, Action open)
    {
        var ink = Wellnigh.Brand.Ink;
        var light = Block(SkiaSharp.SKColors.White.WithAlpha(150)).Fill();
        var halo = Picture("Canvas/halo").At(0, 352, 420, 420);
        var button = new Button();
        button.ShowState = state =>
        {
            var lit = state is ButtonState.Hovered or ButtonState.Pressed;
            light.Object.FadeTo(lit ? 1 : 0, 0.15f);
            halo.Object.FadeTo(lit ? 1 : 0, 0.15f);
        };
        button.Clicked += open;
        light.Object.Alpha = halo.Object.Alpha = 0;
        return new SceneObject("door").With(new Area()).With(button).With(new MenuSounds()).WithChildren(
            halo, Group("pane",
                light,
                Icon(icon, 72, ink).At(0, 46),
                Label(name, 26, ink, TextAlign.Center, bold: true).At(0, -48, 172, 72)).At(0, 88, 182, 294)).At(0, 0, 280, 572);
    }
}
