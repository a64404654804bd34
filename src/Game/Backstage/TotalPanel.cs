using static Game.Furniture;

namespace Game;

/// <summary>The corridor: four doors, each with a lamp above. The rooms are shown in its place.</summary>
sealed class TotalPanel : Component
{
    const float GreetingDelay = 3;

    readonly HoutaiPanel system;

    /// <summary>Persons, letters, voices and development, in the order of their doors.</summary>
    internal SceneObject[] Rooms { get; }

    internal TotalPanel(HoutaiPanel system)
    {
        this.system = system;
        Rooms =
        [
            new PersonPanel(system, ShowCorridor),
            new EmailPanel(system, ShowCorridor),
            new VoicePanel(system, ShowCorridor),
            new DevelopmentPanel(system, ShowCorridor),
        ];
        this.Name("totalpanel").WithChildren(
            Picture("Backstage/hall").At(0, 0, 3840, 1440),
            MakeDoor(0, "^houtai01", "people"),
            MakeDoor(1, "^houtai02", "mail"),
            MakeDoor(2, "^houtai03", "microphone"),
            MakeDoor(3, "^houtai04", "folder"));
    }

    /// <summary>Makes the door of a room and places it in the corridor.</summary>
    SceneObject MakeDoor(int room, string name, string icon)
    {
        var door = BigItem.Make(name, icon, () => ShowPanel(room));
        return door.At(OffsetInRow(room, Rooms.Length, BigItem.Spacing), -34, BigItem.Width, BigItem.Height);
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
    void ShowCorridor() => system.Run(ShowOnly(Object));

    Routine ShowOnly(SceneObject next)
    {
        yield return Image.Prepare(next);
        foreach (var place in Rooms.Append(Object)) place.Active = place == next;
    }
}

/// <summary>Makes a door with its name on the glass. A light goes on behind it while it is hovered.</summary>
static class BigItem
{
    internal const float Width = 280, Height = 572, Spacing = 360;

    internal static SceneObject Make(string name, string icon, Action open)
    {
        var light = Block(SkiaSharp.SKColors.White.WithAlpha(150));
        var halo = Picture("Canvas/halo");
        light.Object.Alpha = 0;
        halo.Object.Alpha = 0;

        var button = new Button();
        button.Clicked += open;
        button.ShowState = state =>
        {
            var isLit = state is ButtonState.Hovered or ButtonState.Pressed;
            var alpha = isLit ? 1 : 0;
            light.Object.FadeTo(alpha, 0.15f);
            halo.Object.FadeTo(alpha, 0.15f);
        };

        var label = Label(name, 26, Wellnigh.Brand.Ink, TextAlign.Center, bold: true);
        var pane = Group("pane",
            light.Fill(),
            Icon(icon, 72, Wellnigh.Brand.Ink).At(0, 46),
            label.At(0, -48, 172, 72));
        return new SceneObject("door").With(new Area()).With(button).With(new MenuSounds()).WithChildren(
            halo.At(0, 352, 420, 420),
            pane.At(0, 88, 182, 294));
    }
}
