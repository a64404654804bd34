using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class VideoDialog
{
    /// <summary>Height of the dark band above the picture.</summary>
    const float TopBand = 88;

    /// <summary>Height of the dark band below the picture, which shows the subtitles.</summary>
    const float BottomBand = 200;

    /// <summary>The middle between the two bands, counted upwards from the middle of the desktop.</summary>
    const float MiddleBetweenBands = (BottomBand - TopBand) / 2;

    /// <summary>How far a hidden band lies beyond the edge of the screen.</summary>
    const float HiddenBand = 200;

    const float PictureWidth = 1080, PictureHeight = 680;

    /// <summary>How far the picture rises while the call opens.</summary>
    const float RiseOfPicture = 32;

    // Size of the picture if it is in a corner.
    const float CornerWidth = 560, CornerHeight = 400;

    /// <summary>Space above the caller's head.</summary>
    const float HeadRoom = 40;

    const float ReplyWidth = 760, ReplyWidthBesideVan = 560;

    /// <summary>Space between the picture and the replies.</summary>
    const float ReplyMargin = 24;

    /// <summary>Radius of Van's face with its glow. The face is in the middle of the desktop.</summary>
    const float VanRadius = 300;

    /// <summary>Left edge of replies on the right of Van's face, from the middle of the desktop.</summary>
    const float LeftEdgeBesideVan = VanRadius + ReplyMargin;

    /// <summary>A position of the camera: the part of the picture that fills the frame.</summary>
    readonly record struct Shot(float Zoom, float CenterX, float CenterY);

    // The whole picture, a closer shot for a quiet line, and the lantern.
    static readonly Shot far = new(1, 0, 0), quiet = new(1.32f, 0, 20), lantern = new(1.85f, -130, 60);

    /// <summary>Width of a photograph that the caller holds up, on the left of the picture.</summary>
    const float PhotographWidth = 520;

    /// <summary>How far the caller's face moves aside for a photograph.</summary>
    const float FaceShift = 215;

    readonly SceneObject backdrop, topBand, bottomBand;
    readonly SceneObject callerView;        // the caller's picture, or a small card with a picture and the text
    readonly Panel frame = Card(Ground, 16, shadow: 28);        // of the callerView
    readonly Image roomPicture;
    readonly SceneObject nameTag;
    readonly SceneObject camera = Group("view");        // moves over the room and the face
    readonly SceneObject placeOfFace = Group("face");
    readonly Dictionary<string, SceneObject> photographs = [];      // those that the caller holds up, by path
    readonly Text subtitle;
    readonly SceneObject continueHint, skipButton = Group("pass");
    readonly SelectGroup selectGroup = Replies();
    bool isSmallCard;           // without bands, and with the text beside the picture
    SpriteAnimation face = null!;       // changes with the speaker
    FreeCorner corner;          // only for a call in a corner

    /// <summary>A call with a file of its own. The one about a failure also has to know at what the player has failed.</summary>
    [Sample(EachFileOf = typeof(Talk), After = 5)]
    static void Sample(string name)
    {
        var isAboutFailure = name == Talks.OnFailure;
        Consequences.Do(isAboutFailure ? "comment chat" : $"talk {name}");
    }

    /// <summary>A call from the table, in a corner beside its subject.</summary>
    [Sample("Talk/aside", After = 5)]
    static void SampleInCorner()
    {
        playerdata.videotiplist.Clear();
        Home.ShowVideoTip(Samples.Call().ID.ToString());
    }

    /// <param name="name">Name of the call's window.</param>
    VideoDialog(Talk talk, string name, Consequence? pendingCall)
    {
        this.talk = talk;
        this.pendingCall = pendingCall;
        var firstLine = Remark.FirstLineOf(talk);       // an interrupted remark can go on as a call
        linesAhead = [.. talk.Lines[firstLine..]];
        transcript = [.. talk.Lines[..firstLine].Select(line => line.Text)];

        backdrop = MakeBackdrop();
        roomPicture = Room(talk);
        nameTag = MakeNameTag();
        continueHint = MakeContinueHint();
        if (talk.IsInCorner) FindCorner();
        if (isSmallCard)
        {
            subtitle = Paragraph().Name("subtitle");
            callerView = MakeSmallCard();
            // A card has no bands, but other methods move them.
            topBand = Group("none");
            bottomBand = Group("none");
        }
        else
        {
            subtitle = Label("", 40, SKColors.White, TextAlign.Center).Name("subtitle");
            callerView = MakePicture();
            topBand = MakeBand().AlongTop(height: TopBand);
            bottomBand = MakeSubtitleBand().AlongBottom(height: BottomBand);
        }
        if (talk.IsInCorner) callerView.Pin(corner.Side.X, corner.Side.Y).At(corner.Offset.X, corner.Offset.Y);
        else callerView.At(0, MiddleBetweenBands);
        ShowFace(Speaker(talk));
        HideUntilShow();

        Object.Layer = ZOrder.Call;
        this.Name(name).Fill().WithChildren(backdrop, callerView, topBand, bottomBand, selectGroup);
    }

    /// <summary>
    /// Finds a free corner for the caller's picture. If the picture would cover text even
    /// there, or the subtitles would cover a text field, a small card is shown instead.
    /// </summary>
    void FindCorner()
    {
        corner = FreeCorner.Find(CornerWidth, CornerHeight, takenAtBottom: BottomBand);
        var bandHidesField = AllowsWork && IsFieldBehindBand;
        isSmallCard = corner.HidesText || bandHidesField;
        if (isSmallCard) corner = FreeCorner.Find(Remark.Width, Remark.Height);
    }

    /// <summary>Places all parts where the animation of <see cref="Show"/> begins.</summary>
    void HideUntilShow()
    {
        continueHint.Active = false;
        skipButton.Active = false;
        // The picture comes from a little below, at nearly full size, because drawings are rendered again for each size.
        callerView.Y -= RiseOfPicture;
        callerView.Scale = new(0.985f);
        callerView.Alpha = 0;
        topBand.Y = HiddenBand;
        bottomBand.Y = -HiddenBand;
    }

    /// <summary>
    /// Makes the shade over the desktop, which takes all clicks unless the player
    /// can work during the call. If the call is in a corner, the top bar stays free.
    /// </summary>
    SceneObject MakeBackdrop()
    {
        var shade = new Panel { Color = Ground.WithAlpha(BackdropOpacity) };
        shade.Object.Alpha = 0;     // until Show fades it in
        shade.Object.TakesPointer = !AllowsWork;
        return shade.Fill(top: talk.IsInCorner ? HomeScene.BarHeight : 0);
    }

    byte BackdropOpacity
    {
        get
        {
            const byte clear = 0, dark = 200, opaque = 255;
            if (talk.KeepsDeskLit) return clear;
            // Van's face has no picture behind it: an open letter on the desktop would shine through.
            return talk.Speaker == "Van" ? opaque : dark;
        }
    }

    /// <summary>True if the lower band would cover a text field in front.</summary>
    static bool IsFieldBehindBand
    {
        get
        {
            var bandTop = (Stage.Current.Root.Height - BottomBand) * Stage.Current.Zoom;        // in pixels
            var inputs = Windows.Front?.Object.GetBelow<InputField>() ?? [];
            return inputs.Any(input => input.Object.ActiveInTree && input.Object.ScreenRect.Bottom > bandTop);
        }
    }

    /// <summary>Makes a large picture of the caller, with the photographs that the caller will hold up.</summary>
    SceneObject MakePicture()
    {
        var width = talk.IsInCorner ? CornerWidth : PictureWidth;
        var height = talk.IsInCorner ? CornerHeight : PictureHeight;
        camera.WithChildren(
            roomPicture.Fill(),
            PlaceFace(placeOfFace, height));
        var picture = Group("picture", camera.Fill(), nameTag.FromTopLeft(20, 20));
        picture.ClipChildren(cornerRadius: 15);
        var photographPaths = talk.AllLines().Select(line => line.Picture).Where(path => path != "").Distinct();
        foreach (var path in photographPaths) photographs[path] = MakePhotograph(path);
        return frame.At(0, 0, width, height).WithChildren(picture.Fill(margin: 1)).WithChildren(photographs.Values);
    }

    /// <summary>Makes a card with a small picture and the text beside it.</summary>
    SceneObject MakeSmallCard()
    {
        SceneObject card = frame.At(0, 0, Remark.Width, Remark.Height);
        Remark.LayOutCard(card, roomPicture, placeOfFace, Caller(talk), subtitle);
        return card.WithChildren(continueHint.FromBottomRight(14, 8, 0, 28));
    }

    static Panel MakeBand() => new() { Color = new(0xFF05080D) };

    /// <summary>Makes the lower band, with the subtitles and the button that skips what the player knows.</summary>
    Panel MakeSubtitleBand()
    {
        skipButton.Add(QuietButton("^call_known", SkipKnown, "forward").Fill());
        return MakeBand().WithChildren(
            subtitle.Fill(left: 200, top: 18, right: 200, bottom: 48),
            continueHint.FromBottom(14, 0, 28),
            skipButton.FromBottomRight(24, 12, 260, 48));
    }

    static SceneObject MakeContinueHint()
    {
        var label = OneLine("^call_continue", Small, Soft);
        label.Fit = Fit.Both;
        return Row(8, label, Icon("chevron-right", 18, Accent));
    }

    /// <summary>The caller's name in the corner of the picture.</summary>
    SceneObject MakeNameTag()
    {
        var dot = Block(Accent, radius: 5);
        var name = OneLine(Caller(talk), Small, Ink);
        name.Fit = Fit.Both;
        var tag = Block(Ground.WithAlpha(190), radius: 18);
        tag.Object.With(new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f, Spacing = 10, Left = 14, Right = 16, Top = 7, Bottom = 7,
        });
        return tag.WithChildren(
            dot.At(0, 0, 10, 10),
            name);
    }

    /// <summary>Makes a hidden photograph, which hangs a little over the left edge of the caller's picture.</summary>
    static SceneObject MakePhotograph(string path)
    {
        const float overhang = 30, leftEdge = -PictureWidth / 2 - overhang, centerX = leftEdge + PhotographWidth / 2;
        var picture = Picture(path, Framing.Cover);
        var height = picture.Sprite is { } sprite ? PhotographWidth * sprite.Height / sprite.Width : PhotographWidth;
        var photograph = Snapshot(picture, tilt: -3, border: 12);
        photograph.At(centerX, -10, PhotographWidth, height).Hide();
        photograph.Alpha = 0;
        return photograph;
    }

    // --- what other scenes need of a call ----------------------------------------------------------------------

    /// <summary>The room behind the caller. A call that names none has the usual room of the chapter.</summary>
    internal static Image Room(Talk talk)
    {
        var path = talk.Room == "" ? Chapter.Current.CallRoom : talk.Room;
        return Picture(path, Framing.Cover);
    }

    /// <summary>An empty object with the place and size of a call's picture, for scenes that continue a call.</summary>
    internal static SceneObject PictureArea() => Group("page").At(0, MiddleBetweenBands, PictureWidth, PictureHeight);

    /// <summary>Places a speaker's square face on the lower edge of a picture, with some space above the head.</summary>
    internal static SceneObject PlaceFace(SceneObject face, float pictureHeight = PictureHeight)
    {
        var faceSize = pictureHeight - HeadRoom;
        return face.FromBottom(0, faceSize, faceSize);
    }

    /// <summary>Name of the speaker's face. The usual caller has the drawn face "Rir" until the story reveals her own.</summary>
    internal static string Speaker(Talk talk)
    {
        if (talk.Speaker != "") return talk.Speaker;
        var revealingCalls = FindIds(RowName.TrueFace);     // the calls in which she shows it
        var isRevealed = revealingCalls.Contains(talk.Id) || revealingCalls.Any(playerdata.videotiplist.Contains);
        return isRevealed ? "Vididu" : "Rir";
    }

    /// <summary>Name of the caller, or the text key of the name.</summary>
    internal static string Caller(Talk talk)
    {
        if (talk.Caller != "") return talk.Caller;
        return talk.Speaker == "Van" ? "V.A.N." : VideoTip.Caller;
    }

    // --- the picture -------------------------------------------------------------------------------------------

    /// <summary>True while Van speaks.</summary>
    bool ShowsVan => !roomPicture.Visible;

    /// <summary>Shows the face with this name instead of the one before.</summary>
    void ShowFace(string who)
    {
        placeOfFace.DestroyChildren();
        face = Portraits.For(who);
        placeOfFace.Add(face.Fill());
        var isVan = who == "Van";
        roomPicture.Visible = !isVan;       // Van's face has no room and no frame, only a glow
        frame.Visible = !isVan;
        if (isVan) nameTag.FromTop(0);        // above his face; it stays there, because nobody speaks after him
    }

    /// <summary>Frames the picture for a line: the caller alone, closer if the line is quiet, or beside a photograph.</summary>
    void ComposePicture(TalkLine said)
    {
        if (talk.IsInCorner) return;
        ShowPhotograph(said.Picture);
        var showsPhotograph = photographs.ContainsKey(said.Picture);
        var faceX = showsPhotograph ? FaceShift : 0;
        var shot = showsPhotograph ? far : ShotFor(said);
        placeOfFace.MoveXTo(faceX, 0.3f);
        Run(CutTo(shot));
    }

    /// <summary>Shows the photograph with this path, and hides all others; "" hides all.</summary>
    void ShowPhotograph(string shownPath)
    {
        foreach (var (path, photograph) in photographs)
        {
            photograph.KillTweens();
            if (path == shownPath)
            {
                photograph.Active = true;
                photograph.FadeTo(1, 0.25f);
            }
            else if (photograph.Active) photograph.FadeTo(0, 0.2f).Then(() => photograph.Active = false);
        }
    }

    /// <summary>Chooses the shot for a line without a photograph.</summary>
    Shot ShotFor(TalkLine said)
    {
        if (ShowsVan) return far;
        if (said.Shows == TalkLine.Lantern) return lantern;
        var isQuiet = said.Shows == TalkLine.Near || said.Face == SpriteAnimation.Normal;
        return isQuiet ? quiet : far;
    }

    /// <summary>Cuts to another shot, once the pictures are ready in that size.</summary>
    Routine CutTo(Shot shot)
    {
        if (camera.Scale.X != shot.Zoom) yield return Image.Prepare(camera, shot.Zoom);
        camera.Scale = new(shot.Zoom);
        // The picture moves in the opposite direction of the camera.
        camera.Position = new Vector2(-shot.CenterX, -shot.CenterY) * shot.Zoom;
    }

    /// <summary>Moves the picture to another corner if it covers something by now, but not before the first line.</summary>
    void MoveToFreeCorner()
    {
        var hasBegun = line is not null;
        if (!hasBegun || !FreeCorner.IsTimeToSearch) return;
        var formerCenter = corner.Center;
        var (width, height) = (callerView.Width, callerView.Height);
        var bandHeight = isSmallCard ? 0 : BottomBand;
        corner = FreeCorner.Find(width, height, takenAtBottom: bandHeight, near: formerCenter, except: Object);
        if (corner.Center == formerCenter) return;
        var distance = corner.Center - formerCenter;
        var target = callerView.Position + distance;
        callerView.MoveTo(target.X, target.Y, 0.2f);
    }

    // --- replies -----------------------------------------------------------------------------------------------

    /// <summary>Offers the possible replies to the current line; in Van's console if the line asks there.</summary>
    void OfferReplies(TalkReply[] replies)
    {
        continueHint.Active = false;
        if (line!.UsesConsole)
        {
            OfferInConsole(replies);
            return;
        }
        if (ShowsVan) PlaceRepliesBesideVan();
        else PlaceRepliesAtLowerEdge();
        selectGroup.SetSelect([.. replies.Select(reply => reply.Text)], ChooseReply);
    }

    /// <summary>Places the replies on the right of Van's face, which is so bright that it would shine through them.</summary>
    void PlaceRepliesBesideVan()
    {
        var freeWidth = Object.Width / 2 - LeftEdgeBesideVan - ReplyMargin;       // up to the right edge of the desktop
        var faceMiddle = MiddleBetweenBands - HeadRoom / 2;       // the face fills the picture, except for HeadRoom above it
        selectGroup.Object.Width = Math.Min(ReplyWidthBesideVan, freeWidth);
        selectGroup.Object.Pivot = new(0, 0.5f);        // the position is that of the left edge
        selectGroup.Anchor(0.5f, 0.5f).At(LeftEdgeBesideVan, faceMiddle);
    }

    /// <summary>Places the replies on the lower edge of the picture.</summary>
    void PlaceRepliesAtLowerEdge()
    {
        var middleOfPicture = Object.Height / 2 + MiddleBetweenBands;       // from the bottom of the desktop
        var bottomOfPicture = middleOfPicture - PictureHeight / 2;
        selectGroup.Object.Width = ReplyWidth;
        selectGroup.FromBottom(bottomOfPicture + ReplyMargin);
    }

    /// <summary>Opens Van's console beside his face, for a question that the player answers with Y or N.</summary>
    void OfferInConsole(TalkReply[] replies)
    {
        homeScene.Input.SetFocus(null);       // the console handles the keys itself
        console = new BadEndDosVan(replies, ChooseReply);
        Object.Add(console);
        console.Object.Position = new(LeftEdgeBesideVan + console.Object.Width / 2, MiddleBetweenBands);
    }

    // --- opening and closing -----------------------------------------------------------------------------------

    /// <summary>Fades the call in, and lets the two bands slide in from the edges of the screen.</summary>
    void Show()
    {
        backdrop.FadeTo(1, 0.2f);
        callerView.ScaleTo(1, 0.2f);
        callerView.MoveTo(callerView.X, callerView.Y + RiseOfPicture, 0.2f);
        callerView.With(new ShowWhenReady(fadeTime: 0.2f));
        if (!talk.IsInCorner) topBand.MoveYTo(0, 0.3f).After(0.2f);
        bottomBand.MoveYTo(0, 0.3f).After(0.2f);
    }

    /// <summary>Makes the backdrop transparent, so that the desktop or a film can be seen behind the call.</summary>
    internal void FadeBackdrop() => backdrop.FadeTo(alpha: 0.4f, time: 1);

    /// <summary>Lets the bands slide out and the picture shrink, and then closes the call.</summary>
    Routine Hide()
    {
        topBand.MoveYTo(HiddenBand, 0.3f);
        yield return bottomBand.MoveYTo(-HiddenBand, 0.3f);
        backdrop.FadeTo(0, 0.2f);
        callerView.ScaleTo(0, 0.2f);
        const float lowerRightX = 999, lowerRightY = -288;      // where the picture disappears while it shrinks
        if (!talk.IsInCorner) callerView.MoveTo(lowerRightX, lowerRightY, 0.2f);
        yield return callerView.FadeTo(0, 0.2f);
        Close();
    }
}
