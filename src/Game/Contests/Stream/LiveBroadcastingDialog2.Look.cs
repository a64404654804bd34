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

    /// <summary>No comment crosses the neon sign with ORZ's name. These and the next limits are shares of the picture's height.</summary>
    const float SignTop = 0.21f, SignFoot = 0.33f;

    /// <summary>No comment crosses ORZ's face and the lamp beside it.</summary>
    const float Brows = 0.44f, Chin = 0.71f;

    /// <summary>No comment crosses the window of a caller.</summary>
    const float CallerTop = 0.13f, CallerFoot = 0.73f;

    /// <summary>Height of ORZ's chest, over which comments run if no other lane is free, as in the small picture.</summary>
    const float Chest = 0.8f;

    /// <summary>ORZ's place when he is alone, and when a caller's window is beside him.</summary>
    const float AloneX = -90, WithCallerX = -250;

    SceneObject back = null!, content = null!, view = null!, people = null!, callers = null!, leftpanel = null!, overpanel = null!, fanspanel = null!, fanscontent = null!, vanpanel = null!, callpanel = null!, subtitles = null!;
    ScrollView fansScrollRect = null!;
    SpriteAnimation img_man = null!, img_van = null!;
    Danmu comments = null!;
    Text subtitle = null!, txt_who = null!, txt_viewers = null!, txt_over = null!;
    internal LiveBroadTimePanel liveBroadTimePanel = null!;

    /// <summary>1 while the stage is large, 0 while it is small.</summary>
    float zoom = 1;

    [Template("Livebroadcasting/LiveBroadcastingDialog")]
    static SceneObject Look()
    {
        var stage = new LiveBroadcastingDialog2 { back = new Panel { Color = new(0xE605070D) }.Fill() };
        stage.img_man = Portraits.For("ORZ");
        stage.img_van = Portraits.For("Van");

        // The parts of the room have one common scale.
        stage.vanpanel = CallerWindow("vanpanel", stage.img_van.At(0, 26, 330, 330));
        stage.callpanel = CallerWindow("callpanel",
            Ripples(140).At(0, 26),
            Block(Accent.Mix(Ground, 0.4f), 70).At(0, 26, 140, 140),
            Icon("phone", 60, SKColors.White).At(0, 26));
        stage.view = Group("view", Picture("Stream/room").Fill(), Picture("Stream/lights").Fill()).At(0, 0, RoomWidth, RoomHeight);
        stage.people = Group("people", stage.img_man.Pin(0.5f, 0).At(AloneX, 58, 560, 560), Picture("Stream/desk").Fill()).At(0, 0, RoomWidth, RoomHeight);
        stage.callers = Group("callers", stage.callpanel, stage.vanpanel).At(0, 0, RoomWidth, RoomHeight);

        stage.comments = new(LaneHeight, stage.FindLanes);
        stage.leftpanel = Group("leftpanel", stage.view, stage.people, stage.comments.Fill(0, FirstLaneY), stage.callers, stage.LiveTag()).Fill();
        stage.txt_over = Label("^live_break", Title, Ink, TextAlign.Center).Serif();
        stage.overpanel = Group("overpanel", Picture("Stream/room", Framing.Cover).Fill(), Block(new(0xA00A0A14)).Fill(), stage.txt_over.Bottom(90, 20, 16, 20)).Fill();
        stage.leftpanel.Active = false;
        stage.content = Card(Ground, 14, shadow: 28).Name("content").WithChildren(Group("picture", stage.leftpanel, stage.overpanel).Fill(1, 1, 1, 1));
        stage.content.Find("picture")!.Clip = 13;

        stage.fanscontent = new SceneObject("fanscontent").With(new LayoutGroup { Spacing = 10 });
        stage.fansScrollRect = Scroll(stage.fanscontent, bar: false);
        stage.fanspanel = Group("fanspanel", stage.fansScrollRect.Fill());

        stage.txt_who = Label("", Body, Lamp, TextAlign.Center, bold: true, wrap: false);
        stage.subtitle = Label("", 38, SKColors.White, TextAlign.Top);
        stage.subtitle.Object.Name = "subtitle";
        stage.subtitles = Group("subtitles", stage.txt_who.Top(32), stage.subtitle.Top(120, top: 36));

        stage.liveBroadTimePanel = LiveBroadTimePanel.Make();
        return stage.WithChildren(stage.back, stage.content, stage.liveBroadTimePanel, stage.fanspanel, stage.subtitles).Object.With(new FadeInWhenReady(0));
    }

    /// <summary>Lanes in which comments can run now, in the order in which they are used. If there is none, the lane over ORZ's chest.</summary>
    IEnumerable<int> FindLanes()
    {
        var lanes = pgroup.Concat(Enumerable.Range(pgroup.Length, pgroup.Length));
        var chestLane = (int)((Chest * content.Height - FirstLaneY) / LaneHeight);
        return lanes.Where(IsLaneFree).DefaultIfEmpty(chestLane);
    }

    /// <summary>True if comments in this lane cover nothing important and aren't hidden by the desk.</summary>
    bool IsLaneFree(int lane)
    {
        var top = (FirstLaneY + lane * LaneHeight) / content.Height;
        var foot = (FirstLaneY + (lane + 1) * LaneHeight) / content.Height;
        var hasCaller = callpanel.Active || vanpanel.Active;
        var missesCaller = !hasCaller || Misses(CallerTop, CallerFoot);
        return foot < DeskEdge && Misses(SignTop, SignFoot) && Misses(Brows, Chin) && missesCaller;

        bool Misses(float from, float to) => foot < from || top > to;
    }

    /// <summary>Makes a window in the picture for a caller.</summary>
    static SceneObject CallerWindow(string name, params SceneObject[] content)
    {
        var window = new Panel { Color = new(0xFF070B14), Border = Accent.WithAlpha(130), Radius = 18, Shadow = 30 }.Name(name)
            .WithChildren([.. content, Label("^live_caller", Title, Ink, TextAlign.Center, wrap: false).Bottom(64)]).Object.At(440, 50, 360, 430).Hide();
        window.Alpha = 0;
        return window;
    }

    /// <summary>Makes the tag that says that the show is live, and how many people watch.</summary>
    SceneObject LiveTag()
    {
        txt_viewers = Label("", Small, Ink, wrap: false);
        ShowViewers(viewerCount);
        var name = Label("^live_title", Small, SKColors.White, bold: true, wrap: false);
        name.Fit = txt_viewers.Fit = Fit.Both;
        return Block(Ground.WithAlpha(200), 16).Pin(0, 1).At(14, -12).WithChildren(Block(Danger, 5).At(0, 0, 10, 10), name, txt_viewers).Object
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
    /// Places all parts for the current zoom. The large stage is in the middle, with the subtitles below and the fan's messages at its right. The small
    /// one is a column at the right edge of the desktop, beside the evidence box if that is open.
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
        SetPlace(fanspanel, Interpolate(belowClock, inPicture));
        SetPlace(subtitles, SKRect.Create(large.Left, large.Bottom + Gap, large.Width, SubtitleHeight - Gap));
    }

    SKRect Interpolate(SKRect small, SKRect large)
    {
        float At(float from, float to) => from + (to - from) * zoom;
        return new(At(small.Left, large.Left), At(small.Top, large.Top), At(small.Right, large.Right), At(small.Bottom, large.Bottom));
    }

    static void SetPlace(SceneObject o, SKRect place) => o.Pin(0, 1).At(place.Left, -place.Top, place.Width, place.Height);
}
