using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class VideoDialog
{
    /// <summary>Height of the bands that close the picture above and below. The lower one holds the words.</summary>
    const float Above = 88, Below = 200;

    /// <summary>The picture of a call, the small one of a call aside, and the room above the head in it.</summary>
    const float Wide = 1080, High = 680, AsideWidth = 560, AsideHeight = 400, OverHead = 40;

    /// <summary>From the middle of Van's face to the end of its light.</summary>
    const float Ring = 300;

    /// <summary>How near the camera is for a quiet word, and for the lantern; which point of the picture it then has in its middle.</summary>
    static readonly (float Zoom, float X, float Y) far = (1, 0, 0), quiet = (1.32f, 0, 20), lantern = (1.85f, -130, 60);

    /// <summary>What she holds up stands left of her, and she gives way.</summary>
    const float Shown = 520, Yields = 215;

    Text txt_zimu2 = null!;
    SceneObject goesOn = null!, screen = null!, img_top = null!, img_bottom = null!, ground = null!, view = null!;
    readonly SceneObject pass = Group("pass");
    Dictionary<string, SceneObject> shown = [];
    SelectGroup selectGroup = null!;
    Vector2 place;
    FreeCorner corner;
    SpriteAnimation vididu = null!;
    SceneObject tag = null!;
    Image room = null!;
    Panel frame = null!;

    [Sample(Each = typeof(Talk), After = 5)]
    static void Sample(string name) => Consequences.Do(name == Talks.OnFailure ? new Consequence(Outcome.Comment, "chat") : new(Outcome.Talk, name));

    /// <summary>A call from the table, beside what it speaks of.</summary>
    [Sample("Talk/aside", After = 5)]
    static void Beside()
    {
        playerdata.videotiplist.Clear();
        gameManager.homeScene!.ShowVideoTip(Samples.Call().ID.ToString());
    }

    static VideoDialog Look(Talk talk)
    {
        var call = new VideoDialog { talk = talk };
        // Takes every click where the desk is dark, but for those on the bar: from there the menu opens, as it does by key.
        // Van has no picture of its own: a letter that lies open must not be read through its face.
        call.ground = new Panel { Color = Ground.WithAlpha((byte)(talk.Bright ? 0 : talk.Speaker == "Van" ? 255 : 200)) }.Fill(top: talk.Aside ? HomeScene.Bar : 0);
        (call.ground.Alpha, call.ground.TakesPointer) = (0, !call.IsDeskLit);

        call.room = Room(talk);
        call.tag = call.Tag();
        call.frame = Card(Ground, 16, shadow: 28);
        var hint = Label("^call_continue", Small, Soft, wrap: false);
        hint.Fit = Fit.Both;
        call.goesOn = Row(8, hint, Icon("chevron-right", 18, Accent));
        if (talk.Aside) call.corner = FreeCorner.For(AsideWidth, AsideHeight, Below);
        if (call.corner.Hidden >= 1 || call.IsDeskLit && HidesField) call.DrawCard(); else call.DrawPicture();
        call.goesOn.Active = call.pass.Active = false;
        call.txt_zimu2.Object.Name = "subtitle";
        if (talk.Aside) call.screen.Pin(call.corner.Side.X, call.corner.Side.Y);
        call.ShowFace(Speaker(talk));
        call.place = talk.Aside ? call.corner.Place : new(0, (Below - Above) / 2);
        // It comes at nearly its full size: drawings are made anew for every size.
        (call.screen.Position, call.screen.Scale, call.screen.Alpha) = (call.place - new Vector2(0, 32), new(0.985f), 0);
        (call.img_top.Y, call.img_bottom.Y) = (200, -200);

        call.selectGroup = Replies();
        call.Object.Layer = Game.Above.Call;
        return call.Fill().Holds(call.ground, call.screen, call.img_top, call.img_bottom, call.selectGroup);
    }

    /// <summary>The band below would lie on what the player types in.</summary>
    static bool HidesField => Windows.Front?.Object.GetBelow<InputField>().Any(input => input.Object.ActiveInTree && input.Object.ScreenRect.Bottom > (Stage.Current.Root.Height - Below) * Stage.Current.Zoom) == true;

    /// <summary>The picture, and its words on the band below.</summary>
    void DrawPicture()
    {
        var (width, height) = talk.Aside ? (AsideWidth, AsideHeight) : (Wide, High);
        var picture = Group("picture", view = Group("view", room.Fill(), PlaceFace(Group("face"), height)).Fill(), tag).Fill(1, 1, 1, 1);
        picture.Clip = 15;
        shown = talk.Spoken().Select(line => line.Picture).Where(picture => picture != "").Distinct().ToDictionary(picture => picture, HeldUp);
        screen = frame.At(0, 0, width, height).Holds(picture).Holds(shown.Values);
        txt_zimu2 = Label("", 40, SKColors.White, TextAlign.Center);
        img_top = Band().Top(Above);
        pass.Add(QuietButton("^call_known", PassKnown, "forward").Fill());
        img_bottom = Band().Bottom(Below).Holds(txt_zimu2.Fill(200, 18, 200, 48), goesOn.Pin(0.5f, 0).At(0, 14, 0, 28), pass.Pin(1, 0).At(-24, 12, 260, 48));
    }

    /// <summary>It would lie on what it speaks of: small, and without the bands.</summary>
    void DrawCard()
    {
        txt_zimu2 = Paragraph();
        screen = frame.At(0, 0, Remark.Width, Remark.Height);
        Remark.Card(screen, room, Group("face"), Caller(talk), txt_zimu2);
        screen.Add(goesOn.Pin(1, 0).At(-14, 8, 0, 28));
        (img_top, img_bottom) = (Group("none"), Group("none"));
        corner = FreeCorner.For(Remark.Width, Remark.Height);
    }

    void StepAside()
    {
        var (size, before) = (screen.Size, corner.Middle);
        corner = FreeCorner.For(size.X, size.Y, size.Y == AsideHeight ? Below : 0, before, Object);
        if (corner.Middle == before) return;
        place += corner.Middle - before;
        screen.MoveTo(place.X, place.Y, 0.2f);
    }

    internal static Image Room(Talk talk) => Picture(talk.Room == "" ? Chapter.Current.CallRoom : talk.Room, Framing.Cover);

    /// <summary>Where the picture of a call is: what goes on after its end can begin there.</summary>
    internal static SceneObject Page() => Group("page").At(0, (Below - Above) / 2, Wide, High);

    internal static SceneObject PlaceFace(SceneObject face, float height = High) => face.Pin(0.5f, 0).At(0, 0, height - OverHead, height - OverHead);

    /// <summary>
    /// Replies stand on the lower edge of the picture, or on the band when that is in its corner. Van is a ring that would shine from behind them:
    /// there they stand beside it.
    /// </summary>
    void Ask(TalkReply[] replies)
    {
        goesOn.Active = false;
        if (line!.Console)
        {
            homeScene.eventsystem.SetFocus(null);       // it hears Y and N itself
            Object.Add(console = BadEndDosVan.Make(replies, ClickSelect));
            console.Object.Position = new(Ring + 24 + console.Object.Width / 2, place.Y);
            return;
        }
        var beside = !room.Visible && !talk.Aside;
        selectGroup.Object.Width = beside ? Math.Min(560, Object.Width / 2 - Ring - 2 * 24) : 760;
        selectGroup.SetSelect([.. replies.Select(reply => reply.Text)], ClickSelect);
        var edge = talk.Aside ? Below - Object.Height / 2 : place.Y - screen.Height / 2;
        selectGroup.Object.Position = beside
            ? new(Ring + 24 + selectGroup.Object.Width / 2, place.Y + (selectGroup.Object.Height - OverHead) / 2)
            : new(0, edge + 24 + selectGroup.Object.Height);
    }

    static Panel Band() => new() { Color = new(0xFF05080D) };

    /// <summary>The night's caller has drawn herself; towards the end she shows her own face.</summary>
    internal static string Speaker(Talk talk) => talk.Speaker != "" ? talk.Speaker : Named(RowName.TrueFace).Any(call => call == talk.Id || playerdata.videotiplist.Contains(call)) ? "Vididu" : "Rir";

    /// <summary>Key of the name that belongs to the face.</summary>
    internal static string Caller(Talk talk) => talk.Caller != "" ? talk.Caller : talk.Speaker == "Van" ? "V.A.N." : VideoTip.Caller;

    void ShowFace(string who)
    {
        var place = screen.Find("face")!;
        place.DestroyChildren();
        vididu = Portraits.Of(who);
        place.Add(vididu.Fill());
        // Van calls from nowhere: there is a light, and no room around it.
        room.Visible = frame.Visible = who != "Van";
        if (!room.Visible) tag.Pin(0.5f, 1).At(0, 0);
    }

    static SceneObject HeldUp(string name)
    {
        var picture = Picture(name, Framing.Cover);
        var tall = picture.Sprite is { } sprite ? Shown * sprite.Height / sprite.Width : Shown;
        var photograph = Snapshot(picture, -3, 12).At(-Wide / 2 + Shown / 2 - 30, -10, Shown, tall).Hide();
        photograph.Alpha = 0;
        return photograph;
    }

    /// <summary>Every line has its picture: she alone, nearer for a quiet word, or beside what she speaks of.</summary>
    void Compose(TalkLine said)
    {
        if (talk.Aside) return;
        foreach (var (name, photograph) in shown)
        {
            photograph.KillTweens();
            if (name == said.Shows)
            {
                photograph.Active = true;
                photograph.FadeTo(1, 0.25f);
            }
            else if (photograph.Active) photograph.FadeTo(0, 0.2f).Then(() => photograph.Active = false);
        }
        var isShowing = shown.ContainsKey(said.Shows);
        screen.Find("face")!.MoveXTo(isShowing ? Yields : 0, 0.3f);
        var (zoom, x, y) = !room.Visible || isShowing ? far : said.Shows == TalkLine.Lantern ? lantern : said.Shows == TalkLine.Near || said.Face == SpriteAnimation.Normal ? quiet : far;
        Run(Cut(zoom, new Vector2(-x, -y) * zoom));
    }

    /// <summary>The camera is elsewhere, as soon as all is there in that size.</summary>
    Routine Cut(float zoom, Vector2 to)
    {
        if (view.Scale.X != zoom) yield return Image.Prepare(view, zoom);
        (view.Scale, view.Position) = (new(zoom), to);
    }

    /// <summary>Who speaks, in the corner of the picture.</summary>
    SceneObject Tag()
    {
        var name = Label(Caller(talk), Small, Ink, wrap: false);
        name.Fit = Fit.Both;
        var tag = Block(Ground.WithAlpha(190), 18);
        tag.Object.With(new LayoutGroup { Flow = Flow.Right, Hugs = true, Spacing = 10, Left = 14, Right = 16, Top = 7, Bottom = 7, Across = 0.5f });
        return tag.Pin(0, 1).At(20, -20).Holds(Block(Accent, 5).At(0, 0, 10, 10), name);
    }

    void Show()
    {
        ground.FadeTo(1, 0.2f);
        screen.ScaleTo(1, 0.2f);
        screen.MoveTo(place.X, place.Y, 0.2f);
        screen.With(new Appearing(0.2f));
        if (!talk.Aside) img_top.MoveYTo(0, 0.3f).After(0.2f);
        img_bottom.MoveYTo(0, 0.3f).After(0.2f);
    }

    /// <summary>What happens on the desk behind the call can be seen.</summary>
    internal void Uncover() => ground.FadeTo(0.4f, 1);

    Routine Hide()
    {
        img_top.MoveYTo(200, 0.3f);
        yield return img_bottom.MoveYTo(-200, 0.3f);
        ground.FadeTo(0, 0.2f);
        screen.ScaleTo(0, 0.2f);
        if (!talk.Aside) screen.MoveTo(999, -288, 0.2f);
        yield return screen.FadeTo(0, 0.2f);
        HideVideoDialog();
    }
}
