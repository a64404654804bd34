using static Game.Theme;

namespace Game;

partial class LiveBroadcastingDialog2
{
    /// <summary>Size at which ORZ's room is drawn.</summary>
    const float RoomWidth = 1280, RoomHeight = 720;

    const float Margin = 24, Gap = 16, SubtitleHeight = 190, ButtonsHeight = 168;

    /// <summary>Width of the small stage: a share of the screen, within limits.</summary>
    const float ColumnShare = 0.28f, MinColumnWidth = 400, MaxColumnWidth = 540;

    /// <summary>ORZ's place when he is alone, and when a caller's window is beside him.</summary>
    const float AloneX = -90, WithCallerX = -250;

    /// <summary>Darkens the desktop around the large stage.</summary>
    readonly SceneObject darkness = new Panel { Color = new(0xE605070D) };

    /// <summary>The frame with ORZ's room, or with the dark picture in its place.</summary>
    readonly SceneObject picture;

    /// <summary>ORZ's room, with him, his callers and the viewers' comments. It is hidden until he goes on air.</summary>
    readonly SceneObject studio;

    // The layers of the studio that are scaled to the picture; the comments between them aren't.
    readonly SceneObject room = Group("view");
    readonly SceneObject people = Group("people");
    readonly SceneObject callers = Group("callers");

    readonly SpriteAnimation orz = Portraits.For("ORZ");
    readonly SpriteAnimation van = Portraits.For("Van");
    readonly SceneObject callWindow;
    readonly SceneObject vanWindow;

    /// <summary>The dark picture that is shown while ORZ isn't on air.</summary>
    readonly SceneObject breakScreen;
    readonly Text breakText = Label("^live_break", Title, Ink, TextAlign.Center).Serif();

    readonly SceneObject fanPanel;
    readonly SceneObject fanMessages = new SceneObject("fanscontent").With(new LayoutGroup { Spacing = 10 });
    readonly ScrollView fanScroll;

    readonly SceneObject subtitles;
    readonly Text speakerName = OneLine("", Body, Lamp, TextAlign.Center, bold: true);
    readonly Text subtitle = Label("", 38, SKColors.White, TextAlign.Top).Name("subtitle");

    internal LiveBroadTimePanel TimePanel { get; } = new();

    /// <summary>1 while the stage is large, 0 while it is small.</summary>
    float zoom = 1;

    [Sample(Chapter = "110005", After = 3)]
    static void OffAir() => new LiveStream().Begin();

    [Template("Livebroadcasting/LiveBroadcastingDialog")]
    LiveBroadcastingDialog2()
    {
        callWindow = MakeCallerWindow("callpanel",
            Ripples(140).At(0, 26),
            Block(Accent.Mix(Ground, 0.4f), radius: 70).At(0, 26, 140, 140),
            Icon("phone", 60, SKColors.White).At(0, 26));
        vanWindow = MakeCallerWindow("vanpanel", van.At(0, 26, 330, 330));
        comments = new(LaneHeight, FindLanes);
        studio = MakeStudio();
        breakScreen = MakeBreakScreen();
        picture = MakePicture();
        fanScroll = Scroll(fanMessages, bar: false);
        fanPanel = Group("fanspanel", fanScroll.Fill());
        subtitles = Group("subtitles",
            speakerName.AlongTop(height: 32),
            subtitle.AlongTop(top: 36, height: 120));

        Object.With(new ShowWhenReady());
        // PlaceParts gives all others their places.
        this.WithChildren(
            darkness.Fill(),
            picture,
            TimePanel,
            fanPanel,
            subtitles);
    }

    // --- parts -------------------------------------------------------------------------------------------------

    SceneObject MakePicture()
    {
        const float cornerRadius = 14, borderWidth = 1;
        var contents = Group("picture",
            studio.Fill().Hide(),
            breakScreen.Fill());
        contents.ClipRadius = cornerRadius - borderWidth;
        return Card(Ground, cornerRadius, shadow: 28).Name("content").WithChildren(contents.Fill(margin: borderWidth));
    }

    SceneObject MakeStudio()
    {
        room.WithChildren(
            Picture("Stream/room").Fill(),
            Picture("Stream/lights").Fill());
        people.WithChildren(
            orz.Pin(0.5f, 0).At(AloneX, 58, 560, 560),
            Picture("Stream/desk").Fill());
        callers.WithChildren(
            callWindow.At(440, 50, 360, 430),
            vanWindow.At(440, 50, 360, 430));
        return Group("leftpanel",
            room.At(0, 0, RoomWidth, RoomHeight),
            people.At(0, 0, RoomWidth, RoomHeight),
            comments.Fill(top: FirstLaneY),
            callers.At(0, 0, RoomWidth, RoomHeight),
            MakeLiveTag().FromTopLeft(14, 12));
    }

    SceneObject MakeBreakScreen() => Group("overpanel",
        Picture("Stream/room", Framing.Cover).Fill(),
        Block(new(0xA00A0A14)).Fill(),
        breakText.AlongBottom(bottom: 16, height: 90, sides: 20));

    /// <summary>Makes a window in the picture for a caller.</summary>
    static SceneObject MakeCallerWindow(string name, params SceneObject[] face)
    {
        var caption = OneLine("^live_caller", Title, Ink, TextAlign.Center);
        var frame = new Panel { Color = new(0xFF070B14), Border = Accent.WithAlpha(130), Radius = 18, Shadow = 30 };
        frame.Object.Alpha = 0;
        return frame.Name(name).Hide().WithChildren([.. face, caption.AlongBottom(height: 64)]);
    }

    /// <summary>Makes the tag that says that the show is live, and how many people watch.</summary>
    SceneObject MakeLiveTag()
    {
        var light = Block(Danger, radius: 5);
        var name = OneLine("^live_title", Small, SKColors.White, bold: true);
        name.Fit = Fit.Both;
        viewers.Fit = Fit.Both;
        ShowViewers(viewerCount);
        var row = new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f,
            Spacing = 10, Left = 12, Right = 14, Top = 5, Bottom = 5,
        };
        return Block(Ground.WithAlpha(200), radius: 16).Object.With(row).WithChildren(
            light.At(0, 0, 10, 10),
            name,
            viewers);
    }

    // --- places ------------------------------------------------------------------------------------------------

    /// <summary>
    /// Places all parts for the current zoom. The large stage is in the middle, with the subtitles below and the fan's messages
    /// at its right. The small one is a column at the right edge of the desktop, beside the evidence box if that is open.
    /// </summary>
    void PlaceParts()
    {
        var screen = Stage.Current.Root.Size;
        Object.Size = screen;
        Object.WorldPosition = default;
        darkness.Alpha = zoom;
        darkness.Active = zoom > 0;

        var (small, clock, messages) = FindColumn(screen);
        var large = FindLargePlace(screen);
        PlacePicture(Interpolate(small, large));
        SetPlace(TimePanel, clock);
        TimePanel.Object.Alpha = 1 - zoom;
        SetPlace(fanPanel, Interpolate(messages, FindMessagesPlace(large)));
        // The subtitles stay in place: they are only shown while the stage is large.
        SetPlace(subtitles, SKRect.Create(large.Left, large.Bottom + Gap, large.Width, SubtitleHeight - Gap));
    }

    /// <summary>Returns the places of the small stage's parts, which lie below each other at the right edge.</summary>
    (SKRect Picture, SKRect Clock, SKRect Messages) FindColumn(Vector2 screen)
    {
        var width = Math.Clamp(screen.X * ColumnShare, MinColumnWidth, MaxColumnWidth);
        var left = screen.X - evidenceWidth - Margin - width;
        var small = SKRect.Create(left, HomeScene.BarHeight + Margin, width, width * RoomHeight / RoomWidth);
        var clock = SKRect.Create(left, small.Bottom + Gap, width, LiveBroadTimePanel.Height);
        var messagesHeight = screen.Y - clock.Bottom - 2 * Gap - EnterButton.BottomMargin - ButtonsHeight;
        var messages = SKRect.Create(left, clock.Bottom + Gap, width, messagesHeight);
        return (small, clock, messages);
    }

    /// <summary>Returns the place of the large picture: as large as possible between the bar and the subtitles.</summary>
    static SKRect FindLargePlace(Vector2 screen)
    {
        var space = new Vector2(screen.X - 2 * Margin, screen.Y - HomeScene.BarHeight - SubtitleHeight);
        var width = Math.Min(space.X, space.Y * RoomWidth / RoomHeight);
        var height = width * RoomHeight / RoomWidth;
        return SKRect.Create((screen.X - width) / 2, HomeScene.BarHeight + (space.Y - height) / 2, width, height);
    }

    /// <summary>Returns the place of the fan's messages on the large stage, at its right edge.</summary>
    static SKRect FindMessagesPlace(SKRect stage)
    {
        const float width = 416, spaceAbove = 70, spaceBelow = 100;
        return SKRect.Create(
            stage.Right - (width + Margin), stage.Top + spaceAbove,
            width, stage.Height - (spaceAbove + spaceBelow));
    }

    void PlacePicture(SKRect place)
    {
        SetPlace(picture, place);
        var scale = new Vector2(place.Width / RoomWidth);
        room.Scale = scale;
        people.Scale = scale;
        callers.Scale = scale;
    }

    /// <summary>Returns the rectangle between that of the small and that of the large stage, for the current zoom.</summary>
    SKRect Interpolate(SKRect small, SKRect large)
    {
        return new(
            At(small.Left, large.Left),
            At(small.Top, large.Top),
            At(small.Right, large.Right),
            At(small.Bottom, large.Bottom));

        float At(float from, float to) => from + (to - from) * zoom;
    }

    static void SetPlace(SceneObject o, SKRect place) => o.FromTopLeft(place.Left, place.Top, place.Width, place.Height);
}
