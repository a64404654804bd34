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

    /// <summary>How far the picture rises while the call opens.</summary>
    const float RiseOfPicture = 32;

    // Size of a picture in a corner.
    const float CornerWidth = 560, CornerHeight = 400;

    const float ReplyWidth = 760, ReplyWidthBesideVan = 560;

    /// <summary>Space between the picture and the replies.</summary>
    const float ReplyMargin = 24;

    /// <summary>Radius of Van's face with its glow. The face is in the middle of the desktop.</summary>
    const float VanRadius = 300;

    /// <summary>Left edge of replies on the right of Van's face, from the middle of the desktop.</summary>
    const float LeftEdgeBesideVan = VanRadius + ReplyMargin;

    readonly CallPicture picture;
    readonly Text subtitle;
    readonly SceneObject backdrop;
    readonly SceneObject topBand = Group("topBand"), bottomBand = Group("bottomBand");
    readonly SceneObject continueHint = MakeContinueHint(), skipButton = Group("pass");
    readonly SelectGroup selectGroup = Replies();
    readonly bool isSmallCard;      // the subtitles are beside the picture, and the bands are empty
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
        playerdata.PlayedCalls.Clear();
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
        picture = new CallPicture(talk);
        // A call is a picture between two bands, or one in a corner with the lower band, or a small card in a corner.
        if (talk.IsInCorner) corner = FindCorner(out isSmallCard);
        subtitle = isSmallCard ? Paragraph() : Label("", 40, SKColors.White, TextAlign.Center);
        subtitle.Object.Name = "subtitle";
        if (isSmallCard) LayOutAsCard();
        else LayOutWithBands();
        if (talk.IsInCorner) picture.Pin(corner.Side.X, corner.Side.Y).At(corner.Offset.X, corner.Offset.Y);
        else picture.At(0, MiddleBetweenBands);
        picture.ShowFace(Speaker(talk));
        HideUntilShow();

        Object.Layer = ZOrder.Call;
        this.Name(name).Fill().WithChildren(backdrop, picture, topBand, bottomBand, selectGroup);
    }

    /// <summary>Finds a free corner for the picture and the subtitles, or else one for a small card with both.</summary>
    /// <param name="isSmallCard">True if the picture would cover text even there, or the subtitles a text field.</param>
    FreeCorner FindCorner(out bool isSmallCard)
    {
        var cornerForPicture = FreeCorner.Find(CornerWidth, CornerHeight, takenAtBottom: BottomBand);
        var bandHidesField = CanPlayerWork && IsFieldBehindBand;
        isSmallCard = cornerForPicture.HidesText || bandHidesField;
        return isSmallCard ? FreeCorner.Find(Remark.Width, Remark.Height) : cornerForPicture;
    }

    /// <summary>Moves the picture to another corner if it covers something by now.</summary>
    void MoveToFreeCorner()
    {
        var card = picture.Object;
        var formerCenter = corner.Center;
        var bandHeight = isSmallCard ? 0 : BottomBand;
        corner = FreeCorner.Find(card.Width, card.Height, takenAtBottom: bandHeight, near: formerCenter, except: Object);
        if (corner.Center == formerCenter) return;
        var target = card.Position + (corner.Center - formerCenter);
        card.MoveTo(target.X, target.Y, 0.2f);
    }

    /// <summary>Arranges the call as a small card: a picture with the subtitles beside it.</summary>
    void LayOutAsCard()
    {
        picture.LayOutAsCard(subtitle);
        picture.WithChildren(continueHint.FromBottomRight(14, 8, 0, 28));
    }

    /// <summary>
    /// Arranges the call as a large picture between two dark bands. The lower
    /// one has the subtitles, and the button that skips what the player knows.
    /// </summary>
    void LayOutWithBands()
    {
        if (talk.IsInCorner) picture.LayOut(CornerWidth, CornerHeight);
        else picture.LayOut(CallPicture.FullWidth, CallPicture.FullHeight);
        skipButton.Add(QuietButton("^call_known", SkipKnown, "forward").Fill());
        topBand.With(MakeBand()).AlongTop(height: TopBand);
        bottomBand.With(MakeBand()).AlongBottom(height: BottomBand).WithChildren(
            subtitle.Fill(left: 200, top: 18, right: 200, bottom: 48),
            continueHint.FromBottom(14, 0, 28),
            skipButton.FromBottomRight(24, 12, 260, 48));
    }

    static Panel MakeBand() => new() { Color = new(0xFF05080D) };

    /// <summary>Places all parts where the animation of <see cref="Show"/> begins.</summary>
    void HideUntilShow()
    {
        continueHint.Active = false;
        skipButton.Active = false;
        // The picture rises and grows only a little: for a much smaller size, its drawings would have to be rendered again.
        picture.Object.Y -= RiseOfPicture;
        picture.Object.Scale = new(0.985f);
        picture.Object.Alpha = 0;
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
        shade.Object.TakesPointer = !CanPlayerWork;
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

    static SceneObject MakeContinueHint()
    {
        var label = OneLine("^call_continue", Small, Soft);
        label.Fit = Fit.Both;
        return Row(8, label, Icon("chevron-right", 18, Accent));
    }

    // --- what other scenes need of a call ----------------------------------------------------------------------

    /// <summary>The room behind the caller. A call that names none has the usual room of the chapter.</summary>
    internal static Image Room(Talk talk)
    {
        var path = talk.Room == "" ? Chapter.Current.CallRoom : talk.Room;
        return Picture(path, Framing.Cover);
    }

    /// <summary>An empty object with the place and size of a call's picture, for scenes that continue a call.</summary>
    internal static SceneObject PictureArea() =>
        Group("page").At(0, MiddleBetweenBands, CallPicture.FullWidth, CallPicture.FullHeight);

    /// <summary>Name of the speaker's face.</summary>
    internal static string Speaker(Talk talk) => talk.Speaker != "" ? talk.Speaker : FaceOfUsualCaller(talk.Id);

    /// <summary>Name of the usual caller's face. She wears the drawn face "Rir" until the story reveals her own.</summary>
    /// <param name="currentCall">Id of the call in which she is seen; "" for none.</param>
    internal static string FaceOfUsualCaller(string currentCall = "")
    {
        var revealingCalls = FindIds(RowName.TrueFace);     // the calls in which she shows it
        var isRevealed = revealingCalls.Contains(currentCall) || revealingCalls.Any(playerdata.PlayedCalls.Contains);
        return isRevealed ? "Vididu" : "Rir";
    }

    /// <summary>Name of the caller, or the text key of the name.</summary>
    internal static string Caller(Talk talk)
    {
        if (talk.Caller != "") return talk.Caller;
        return talk.Speaker == "Van" ? "V.A.N." : VideoTip.Caller;
    }

    // --- replies -----------------------------------------------------------------------------------------------

    /// <summary>Offers the replies to the current line; in Van's console if the line asks there.</summary>
    void OfferReplies()
    {
        continueHint.Active = false;
        if (line!.UsesConsole)
        {
            OfferInConsole();
            return;
        }
        if (picture.ShowsVan) PlaceRepliesBesideVan();
        else PlaceRepliesAtLowerEdge();
        selectGroup.SetSelect([.. OpenReplies.Select(reply => reply.Text)], ChooseReply);
    }

    /// <summary>Places the replies on the right of Van's face, which is so bright that it would shine through them.</summary>
    void PlaceRepliesBesideVan()
    {
        var freeWidth = Object.Width / 2 - LeftEdgeBesideVan - ReplyMargin;       // up to the right edge of the desktop
        // The face stands on the lower edge of the picture, with HeadRoom above it, so its middle is lower than the picture's.
        var middleOfFace = MiddleBetweenBands - CallPicture.HeadRoom / 2;
        selectGroup.Object.Width = Math.Min(ReplyWidthBesideVan, freeWidth);
        selectGroup.Object.Pivot = new(0, 0.5f);        // the position is that of the left edge
        selectGroup.Anchor(0.5f, 0.5f).At(LeftEdgeBesideVan, middleOfFace);
    }

    /// <summary>Places the replies on the lower edge of the picture.</summary>
    void PlaceRepliesAtLowerEdge()
    {
        const float bottomOfPicture = MiddleBetweenBands - CallPicture.FullHeight / 2;       // from the middle of the desktop
        selectGroup.Object.Width = ReplyWidth;
        selectGroup.Object.Pivot = new(0.5f, 0);        // the position is that of the lower edge
        selectGroup.Anchor(0.5f, 0.5f).At(0, bottomOfPicture + ReplyMargin);
    }

    /// <summary>Opens Van's console beside his face, for a question that the player answers with Y or N.</summary>
    void OfferInConsole()
    {
        homeScene.Input.SetFocus(null);       // the console handles the keys itself
        console = new BadEndDosVan(OpenReplies, ChooseReply);
        Object.Add(console);
        console.Object.Position = new(LeftEdgeBesideVan + console.Object.Width / 2, MiddleBetweenBands);
    }

    // --- opening and closing -----------------------------------------------------------------------------------

    /// <summary>Fades the call in, and slides in the bands from the screen's edges; in a corner only the lower one.</summary>
    void Show()
    {
        backdrop.FadeTo(1, 0.2f);
        picture.Object.ScaleTo(1, 0.2f);
        picture.Object.MoveTo(picture.Object.X, picture.Object.Y + RiseOfPicture, 0.2f);
        picture.Object.With(new ShowWhenReady(fadeTime: 0.2f));        // fades the picture in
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
        picture.Object.ScaleTo(0, 0.2f);
        const float lowerRightX = 999, lowerRightY = -288;      // where the picture disappears while it shrinks
        if (!talk.IsInCorner) picture.Object.MoveTo(lowerRightX, lowerRightY, 0.2f);
        yield return picture.Object.FadeTo(0, 0.2f);
        Close();
    }
}
