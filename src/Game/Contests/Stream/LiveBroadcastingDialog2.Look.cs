using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class LiveBroadcastingDialog2
{
    /// <summary>Size at which ORZ's room is drawn.</summary>
    const float RoomWidth = 1280, RoomHeight = 720;

    const float Margin = 24, Gap = 16, LaneHeight = 30, ColumnShare = 0.28f, MinColumnWidth = 400, MaxColumnWidth = 540, SubtitleHeight = 190, ButtonsHeight = 168;

    /// <summary>Comments run below the tag at the top and above the edge of ORZ's desk.</summary>
    const float FirstLaneY = 52, DeskEdge = 0.86f;

    /// <summary>
    /// No comment crosses the neon sign with ORZ's name. These and the next limits are shares of the picture's height.
    /// </summary>
    const float SignTop = 0.21f, SignFoot = 0.33f;

    /// <summary>No comment crosses ORZ's face and the lamp beside it.</summary>
    const float Brows = 0.44f, Chin = 0.71f;

    /// <summary>
    /// Upper and lower edge of a caller's window, as shares of the picture's height from the top. No comment crosses it.
    /// </summary>
    const float CallerTop = 0.13f, CallerFoot = 0.73f;

    /// <summary>Height of ORZ's chest, over which comments run if no other lane is free, as in the small picture.</summary>
    const float Chest = 0.8f;

    /// <summary>ORZ's place when he is alone, and when a caller's window is beside him.</summary>
    const float AloneX = -90, WithCallerX = -250;

    SceneObject back = null!, content = null!, view = null!, people = null!, callers = null!, studio = null!, breakScreen = null!, fanPanel = null!, fanMessages = null!, vanWindow = null!, callWindow = null!, subtitles = null!;
    ScrollView fanScroll = null!;
    SpriteAnimation orz = null!, van = null!;
    Danmu comments = null!;
    Text subtitle = null!, speakerName = null!, viewerText = null!, breakText = null!;
    internal LiveBroadTimePanel liveBroadTimePanel = null!;

    /// <summary>1 while the stage is large, 0 while it is small.</summary>
    float zoom = 1;

    [Template("Livebroadcasting/LiveBroadcastingDialog")]
    static SceneObject Look()
    {
        var stage = new LiveBroadcastingDialog2 { back = new Panel { Color = new(0xE605070D) }.Fill() };
        stage.MakeStudio();
        stage.MakeBreakScreen();
        stage.content = Card(Ground, 14, shadow: 28).Name("content").WithChildren(Group("picture", stage.studio, stage.breakScreen).Fill(margin: 1));
        stage.content.Find("picture")!.ClipRadius = 13;
        stage.MakeFanPanel();
        stage.MakeSubtitles();
        stage.liveBroadTimePanel = LiveBroadTimePanel.Make();
        return stage.WithChildren(stage.back, stage.content, stage.liveBroadTimePanel, stage.fanPanel, stage.subtitles).Object.With(new ShowWhenReady());
    }

    /// <summary>Makes ORZ's room, with him, his callers and the viewers' comments. It is hidden until he goes on air.</summary>
    void MakeStudio()
    {
        orz = Portraits.For("ORZ");
        van = Portraits.For("Van");
        vanWindow = CallerWindow("vanpanel", van.At(0, 26, 330, 330));
        callWindow = CallerWindow("callpanel",
            Ripples(140).At(0, 26),
            Block(Accent.Mix(Ground, 0.4f), 70).At(0, 26, 140, 140),
            Icon("phone", 60, SKColors.White).At(0, 26));

        // PlaceParts gives these three one common scale.
        view = Group("view",
            Picture("Stream/room").Fill(),
            Picture("Stream/lights").Fill()).At(0, 0, RoomWidth, RoomHeight);
        people = Group("people",
            orz.Pin(0.5f, 0).At(AloneX, 58, 560, 560),
            Picture("Stream/desk").Fill()).At(0, 0, RoomWidth, RoomHeight);
        callers = Group("callers", callWindow, vanWindow).At(0, 0, RoomWidth, RoomHeight);

        comments = new(LaneHeight, FindLanes);
        studio = Group("leftpanel",
            view,
            people,
            comments.Fill(top: FirstLaneY),
            callers,
            LiveTag()).Fill().Hide();
    }

    /// <summary>Makes the dark picture that is shown while ORZ isn't on air.</summary>
    void MakeBreakScreen()
    {
        breakText = Label("^live_break", Title, Ink, TextAlign.Center).Serif();
        breakScreen = Group("overpanel",
            Picture("Stream/room", Framing.Cover).Fill(),
            Block(new(0xA00A0A14)).Fill(),
            breakText.AlongBottom(bottom: 16, height: 90, sides: 20)).Fill();
    }

    void MakeFanPanel()
    {
        fanMessages = new SceneObject("fanscontent").With(new LayoutGroup { Spacing = 10 });
        fanScroll = Scroll(fanMessages, bar: false);
        fanPanel = Group("fanspanel", fanScroll.Fill());
    }

    void MakeSubtitles()
    {
        speakerName = Label("", Body, Lamp, TextAlign.Center, bold: true, wrap: false);
        subtitle = Label("", 38, SKColors.White, TextAlign.Top);
        subtitle.Object.Name = "subtitle";
        subtitles = Group("subtitles",
            speakerName.AlongTop(height: 32),
            subtitle.AlongTop(top: 36, height: 120));
    }

    /// <summary>
    /// Lanes in which comments can run now, in the order in which they are used. If there is none, the lane over ORZ's chest.
    /// </summary>
    IEnumerable<int> FindLanes()
    {
        var lanes = laneOrder.Concat(Enumerable.Range(laneOrder.Length, laneOrder.Length));
        var chestLane = (int)((Chest * content.Height - FirstLaneY) / LaneHeight);
        return lanes.Where(IsLaneFree).DefaultIfEmpty(chestLane);
    }

    /// <summary>True if comments in this lane cover nothing important and aren't hidden by the desk.</summary>
    bool IsLaneFree(int lane)
    {
        var top = (FirstLaneY + lane * LaneHeight) / content.Height;
        var foot = (FirstLaneY + (lane + 1) * LaneHeight) / content.Height;
        var hasCaller = callWindow.Active || vanWindow.Active;
        var missesCaller = !hasCaller || Misses(CallerTop, CallerFoot);
        return foot < DeskEdge && Misses(SignTop, SignFoot) && Misses(Brows, Chin) && missesCaller;

        bool Misses(float from, float to) => foot < from || top > to;
    }

    /// <summary>Makes a window in the picture for a caller.</summary>
    static SceneObject CallerWindow(string name, params SceneObject[] content)
    {
        var window = new Panel { Color = new(0xFF070B14), Border = Accent.WithAlpha(130), Radius = 18, Shadow = 30 }.Name(name)
            .WithChildren([.. content, Label("^live_caller", Title, Ink, TextAlign.Center, wrap: false).AlongBottom(height: 64)]).Object.At(440, 50, 360, 430).Hide();
        window.Alpha = 0;
        return window;
    }

    /// <summary>Makes the tag that says that the show is live, and how many people watch.</summary>
    SceneObject LiveTag()
    {
        viewerText = Label("", Small, Ink, wrap: false);
        ShowViewers(viewerCount);
        var name = Label("^live_title", Small, SKColors.White, bold: true, wrap: false);
        name.Fit = viewerText.Fit = Fit.Both;
        return Block(Ground.WithAlpha(200), 16).FromTopLeft(14, 12).WithChildren(Block(Danger, 5).At(0, 0, 10, 10), name, viewerText).Object
            .With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = 10, Left = 12, Right = 14, Top = 5, Bottom = 5, CrossAlign = 0.5f });
    }

    /// <summary>Makes a comment, with a shadow that keeps it readable on any background.</summary>
    static SceneObject MakeComment(string key)
    {
        var words = Label(key, Body, SKColors.White, wrap: false);
        words.Style = words.Style with { Shadow = new(0xE0000000) };
        words.Fit = Fit.Both;
        words.Object.TakesPointer = false;
        return words.Name("livebroadcastzimu");
    }

    /// <summary>
    /// Places all parts for the current zoom. The large stage is in the middle, with the subtitles below and the fan's messages
    /// at its right. The small one is a column at the right edge of the desktop, beside the evidence box if that is open.
    /// </summary>
    void PlaceParts()
    {
        Object.Size = Stage.Current.Root.Size;
        Object.WorldPosition = default;
        var screen = Stage.Current.Root.Size;
        var columnWidth = Math.Clamp(screen.X * ColumnShare, MinColumnWidth, MaxColumnWidth);
        var largeSpace = new Vector2(screen.X - 2 * Margin, screen.Y - HomeScene.Bar - SubtitleHeight);
        var largeWidth = Math.Min(largeSpace.X, largeSpace.Y * RoomWidth / RoomHeight);
        var largeHeight = largeWidth * RoomHeight / RoomWidth;
        var large = SKRect.Create((screen.X - largeWidth) / 2, HomeScene.Bar + (largeSpace.Y - largeHeight) / 2, largeWidth, largeHeight);
        var small = SKRect.Create(screen.X - evidenceWidth - Margin - columnWidth, HomeScene.Bar + Margin, columnWidth, columnWidth * RoomHeight / RoomWidth);

        var picture = Interpolate(small, large);
        SetPlace(content, picture);
        view.Scale = people.Scale = callers.Scale = new(picture.Width / RoomWidth);
        back.Alpha = zoom;
        back.Active = zoom > 0;

        var clock = SKRect.Create(small.Left, small.Bottom + Gap, columnWidth, LiveBroadTimePanel.Height);
        SetPlace(liveBroadTimePanel, clock);
        liveBroadTimePanel.Object.Alpha = 1 - zoom;
        // The fan's messages move with the stage, too.
        var belowClock = SKRect.Create(small.Left, clock.Bottom + Gap, columnWidth, screen.Y - clock.Bottom - 2 * Gap - EnterButton.BottomMargin - ButtonsHeight);
        var inPicture = SKRect.Create(large.Right - 440, large.Top + 70, 416, large.Height - 170);
        SetPlace(fanPanel, Interpolate(belowClock, inPicture));
        // The subtitles stay in place: they are only shown while the stage is large.
        SetPlace(subtitles, SKRect.Create(large.Left, large.Bottom + Gap, large.Width, SubtitleHeight - Gap));
    }

    SKRect Interpolate(SKRect small, SKRect large)
    {
        float At(float from, float to) => from + (to - from) * zoom;
        return new(At(small.Left, large.Left), At(small.Top, large.Top), At(small.Right, large.Right), At(small.Bottom, large.Bottom));
    }

    static void SetPlace(SceneObject o, SKRect place) => o.FromTopLeft(place.Left, place.Top, place.Width, place.Height);
}
