using static Game.Theme;

namespace Game;

/// <summary>An earlier form of the live show: the player picks one of two wishes and types answers until one is right.</summary>
sealed class LiveBroadcastingDialog : CustomDialog
{
    const float PictureWidth = 840, StageScale = PictureWidth / 1280, PictureHeight = 720 * StageScale;
    const float Margin = 20, LaneHeight = 34, WishSeconds = 1200;
    const int LaneCount = 5;

    // States of ORZ's portrait.
    const int Idle = 0, Speaking = 1, Flustered = 2, Happy = 4;

    const int NoWish = -1;
    const int AchievementSeconds = 600;

    static readonly Vector2 largeSize = new(1340, TitleBarHeight + PictureHeight + 140);
    static readonly Vector2 smallSize = new(PictureWidth + 42, TitleBarHeight + PictureHeight + 380);

    readonly Show show = WindowFile.Read<Show>(Resources.Root, "110005");
    readonly SpriteAnimation portrait = Portraits.For("ORZ");
    readonly Danmu comments = new(LaneHeight, () => Enumerable.Range(0, LaneCount));
    readonly SceneObject wishLayer = Group("leftpanel");
    readonly Text subtitle = Label("", Title, Ink, TextAlign.Center);
    readonly Meter wishClock = Meter(8, color: Lamp);

    // The chat beside the picture, or below it in the small window.
    readonly SceneObject chatRows = new SceneObject("rightcontent")
        .With(new LayoutGroup { Stretches = true, Spacing = 10, Right = 14, Bottom = 14 });
    readonly ScrollView chatView;
    readonly InputField answerField = TextField(I18N.Say("^live_type"), maxLength: 40);
    readonly Button sendButton;
    readonly SceneObject chat;

    /// <summary>What the player has sent since the last question; null until then.</summary>
    string? answerSent;
    bool isSmall;

    /// <summary>The wish that the player has picked and the show goes on with, or <see cref="NoWish"/>.</summary>
    static int PickedWishId { get => playerdata.livebroadingcurrenthopeid; set => playerdata.livebroadingcurrenthopeid = value; }

    static List<int> RemainingWishIds { get => playerdata.leftshowspecials; set => playerdata.leftshowspecials = value; }

    /// <summary>The wishes that haven't been offered yet, without the last one.</summary>
    internal Wish[] RemainingWishes => [.. show.Wishes[..^1].Where(wish => RemainingWishIds.Contains(wish.Id))];

    Wish LastWish => show.Wishes[^1];

    /// <summary>True while Van's question is asked and not answered yet.</summary>
    internal bool IsLastWishOpen => !isover && PickedWishId == LastWish.Id;

    /// <summary>True once the last wish is fulfilled.</summary>
    public bool isover { get; private set; }

    [Template("Livebroadcasting/oldDialog"), Sample(Chapter = "110005", After = 9)]
    LiveBroadcastingDialog()
    {
        width = largeSize.X;
        height = largeSize.Y;
        sendButton = MainButton("^lure_send", Reply, "sent");
        answerField.Submitted += Reply;
        chatView = Scroll(chatRows);
        chat = Group("chat",
            chatView.Fill(bottom: 72),
            answerField.InFrame().AlongBottom(height: 56, right: 170),
            sendButton.Name("btn_send").FromBottomRight(0, 0, 158, 56));
        PlaceChat();
        Window(this, "^live_title", icon: "microphone", content:
        [
            MakePicture().FromTopLeft(Margin, Margin, PictureWidth, PictureHeight),
            wishClock.FromTopLeft(Margin, PictureHeight + 32, PictureWidth, 8),
            subtitle.Name("subtitle").FromTopLeft(Margin, PictureHeight + 48, PictureWidth, 72),
            chat,
        ]);
        TitleBar.Add(IconButton("minimise", ToggleSize, 38).Name("btn_min").FromRight(50));
    }

    /// <summary>Makes the picture of the show, with the comments and the wishes over it.</summary>
    SceneObject MakePicture()
    {
        var stage = Group("view",
            Picture("Stream/room").Fill(),
            Picture("Stream/lights").Fill(),
            portrait.FromBottom(58, 560, 560),
            Picture("Stream/desk").Fill());
        stage.Scale = new(StageScale);
        var picture = Group("picture",
            stage.At(0, 0, 1280, 720),
            comments.AlongTop(top: 16, height: LaneHeight * LaneCount),
            wishLayer.Fill());
        picture.ClipChildren(cornerRadius: Corner);
        return picture;
    }

    SceneObject TitleBar => bk.Children[0];

    /// <summary>Places the chat beside the picture, or below it in the small window.</summary>
    void PlaceChat()
    {
        if (isSmall) chat.AlongBottom(bottom: Margin, height: 230, sides: Margin);
        else chat.Fill(left: PictureWidth + 44, top: Margin, right: Margin, bottom: 24);
    }

    void ToggleSize()
    {
        const float resizeTime = 0.3f, smallScale = 0.6f;
        isSmall = !isSmall;
        var size = isSmall ? smallSize : largeSize;
        width = size.X;
        height = size.Y;
        PlaceChat();
        Object.Size = size;
        bk.Size = size;     // the frame
        TitleBar.Width = width;
        Object.ScaleTo(isSmall ? smallScale : 1, resizeTime);
        var place = isSmall ? new(-404, 0) : DefaultPosition;
        Object.MoveTo(place.X, place.Y, resizeTime);
        chatView.ScrollToEnd();
    }

    protected override void AfterShowSize()
    {
        Object.With(new Takeover { Music = Tracks.OnAir, DelaysCalls = true, PausesClocks = true });
        EnableInput(false);
        Repeat(first: 1, every: 2, () => LaunchComment(show.Comments["between"]));
        Run(Play());
    }

    // --- the show ----------------------------------------------------------------------------------------------

    /// <summary>Runs the show from where the player left it: the greeting, then one wish after the other.</summary>
    Routine Play()
    {
        var wasOverBefore = playerdata.hopelist.Contains(LastWish.Id);
        if (wasOverBefore)
        {
            GoOffAir();
            yield break;
        }
        var wasGreeted = playerdata.livebroadingstep != 0;
        if (wasGreeted) ShowGreeting();
        else yield return GreetAndBegin();

        Wish? playedWish = null;
        while (playedWish != LastWish)
        {
            if (PickedWishId == NoWish) yield return LetPlayerPickWish();
            playedWish = show.Wish(PickedWishId);
            yield return PlayWish(playedWish);
            PickedWishId = NoWish;
            // The show is over, even if the player quits now.
            if (playedWish == LastWish) playerdata.hopelist.Add(LastWish.Id);
            Save();
        }
        var showSeconds = playerdata.livebroadtotaltime;
        if (showSeconds <= AchievementSeconds) gameManager.UnlockAchievements(AchievementName.WishesInTime);
        yield return Say(show.Scenes["answer"].Lines);      // the caller answers and says good night
        GoOffAir();
    }

    void ShowGreeting()
    {
        foreach (var line in show.Chat.Hello) AddGreeting(line);
    }

    Routine GreetAndBegin()
    {
        // Only the greeting: the rest is about the rules of the newer show.
        yield return Say(show.Scenes["call"].Lines[..2]);
        foreach (var line in show.Chat.Hello)
        {
            AddGreeting(line);
            yield return 3;
        }
        playerdata.livebroadingstep = 1;
        PickedWishId = NoWish;
        RemainingWishIds = [.. show.Wishes[..^1].Select(wish => wish.Id)];
        Save();
    }

    void GoOffAir()
    {
        isover = true;
        subtitle.SetText("^live_over");
        portrait.Object.Active = false;
    }

    /// <summary>Sends the letter that follows the show, unless it came before.</summary>
    protected override void Closing()
    {
        if (!isover) return;
        var afterShow = Consequences.For(StoryEvent.Won, $"{ContestKind.Stream}");
        Consequences.Do(afterShow.Where(IsNewLetter));

        static bool IsNewLetter(Consequence result) =>
            result.Kind == ConsequenceKind.Mail && playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(result.Value) != true;
    }

    static void Save() => gameManager.saveManager.SavePlayerData();

    void AddGreeting(ChatLine line) => AddRow(line.IsMine ? "" : "ORZ", () => I18N.Say(line.Text, playerdata.nickname));

    /// <summary>
    /// Offers two wishes and waits until the player picks one; neither is offered again. When fewer than
    /// two remain, Van's is offered instead. The clue of the picked wish goes into the evidence box.
    /// </summary>
    Routine LetPlayerPickWish()
    {
        var remaining = RemainingWishes;
        var isLast = remaining.Length < 2;      // a single one is dropped
        if (isLast) yield return Say(show.Scenes["question"].Lines);
        Wish[] offered = isLast ? [LastWish] : PickNeighbours();
        const float firstY = -50, rowDistance = 115;
        for (var i = 0; i < offered.Length; i++)
            wishLayer.Add(new SpecialDanmu(offered[i], PickWish).At(0, firstY - i * rowDistance, PictureWidth - 80, 100));
        yield return Until(() => PickedWishId != NoWish);
        RemainingWishIds.RemoveAll(id => Array.Exists(offered, wish => wish.Id == id));
        wishLayer.DestroyChildren();
        Save();
        Clue.Give([show.Wish(PickedWishId).Clue]);

        // Two wishes that follow each other in the list, from a random one on.
        Wish[] PickNeighbours()
        {
            var first = RandomSource.Shared.Next(remaining.Length - 1);
            return remaining[first..(first + 2)];
        }
    }

    /// <summary>Asks the question of the wish, and reads out the player's answers until one is right.</summary>
    Routine PlayWish(Wish wish)
    {
        AddRow(wish.Person, () => LiveBroadcastingDialog2.Question(wish));
        wishClock.Level = 1;
        // Only for show: the player can still answer when the clock is empty.
        wishClock.AnimateTo(0, WishSeconds).With(Eases.Linear);
        var isRight = false;
        while (!isRight)
        {
            EnableInput(true);
            answerSent = null;
            yield return Until(() => answerSent is not null);
            EnableInput(false);
            var answer = answerSent!;
            isRight = I18N.instance.Matches(Clue.Row(wish.RightAnswer)!.message, answer);
            var reaction = isRight ? wish.Fan.Right : wish.Fan.Wrong;
            yield return Speak(() => I18N.Say(wish.Reading, I18N.EscapeInput(answer)), isRight ? Happy : Flustered);
            for (var i = 0; i < LaneCount; i++) LaunchComment([new(reaction, IsBurst: true)]);
            AddRow(wish.Person, () => I18N.Say(reaction));
            yield return 2;
        }
        wishClock.AnimateTo(0, 0.3f);
    }

    static void PickWish(Wish wish) => PickedWishId = wish.Id;

    void Reply()
    {
        var words = answerField.Text.Trim();
        if (words == "" || !sendButton.Interactable) return;
        answerField.Text = "";
        AddRow("", () => I18N.EscapeInput(words));
        answerSent = words;
    }

    void EnableInput(bool on)
    {
        sendButton.Interactable = on;
        answerField.ReadOnly = !on;
        if (on) answerField.Focus();
    }

    // --- what is said and written ------------------------------------------------------------------------------

    Routine Say(ShowLine[] lines)
    {
        foreach (var line in lines) yield return Speak(() => I18N.Say(line.Text), line.ByHost ? Speaking : Flustered);
    }

    Routine Speak(Func<string> words, int mood)
    {
        subtitle.SetText(words);
        subtitle.Type(2);
        portrait.SetState(mood);
        yield return 3;
        portrait.SetState(Idle);
        subtitle.SetText("");
    }

    void LaunchComment(ViewerComment[] choices)
    {
        const float pixelsPerSecond = 126;
        var comment = choices[RandomSource.Shared.Next(choices.Length)];
        var words = OneLine(comment.Text, Body, SKColors.White);
        words.Style = words.Style with { Shadow = new(0xE0000000) };
        words.Fit = Fit.Both;
        comments.Launch(words, distance => distance / pixelsPerSecond);
    }

    /// <param name="person">The writer; empty for the player.</param>
    void AddRow(string person, Func<string> words)
    {
        var said = Paragraph("", Body, person == "" ? Accent : Ink);
        said.SetText(words);
        var row = new SceneObject("row")
            .With(new LayoutGroup { Stretches = true, Left = 14, Right = 14, Top = 8, Bottom = 10 })
            .With(new Panel { Color = Raised, Radius = Corner })
            .WithChildren(said);
        chatRows.Add(row);
        Stage.Current.Arrange();
        chatView.ScrollToEnd();
    }

    // --- samples -----------------------------------------------------------------------------------------------

    [Sample(":answered", Chapter = "110005", After = 8)]
    static void Answered()
    {
        var window = Windows.Open<LiveBroadcastingDialog>();
        Samples.Wait(24);       // until the wishes are offered
        PickWish(window.wishLayer.GetBelow<SpecialDanmu>().First().Wish);
        Samples.Wait(1);
        window.answerField.Text = "Goodbye";
        window.Reply();
    }

    [Sample(":small", Chapter = "110005", After = 1)]
    static void Smaller()
    {
        Answered();
        Samples.Wait(2);
        Windows.Find<LiveBroadcastingDialog>()!.ToggleSize();
    }
}

/// <summary>A wish on the picture. A press asks the player whether to pick it.</summary>
sealed class SpecialDanmu : Component
{
    readonly Panel background = new() { Color = Ground.WithAlpha(225), Border = Line, Radius = 20 };
    readonly SceneObject answers;

    public Wish Wish { get; }

    public SpecialDanmu(Wish wish, Action<Wish> chosen)
    {
        Wish = wish;
        var refuseButton = IconButton("close", () => ShowAnswers(false), 52);
        answers = Row(10,
            refuseButton.Name("btn_no"),
            MainButton("^live_this", () => chosen(wish)).Name("btn_ok").At(0, 0, 130, 52));
        Object.With(background).OnClick(Open);
        this.Name("specialdanmu").WithChildren(
            Label(wish.Question, Body, Ink).Fill(left: 24, right: 230),
            answers.FromRight(20, 0, 52).Hide());
        Object.Alpha = 0;       // fades in when it starts
    }

    protected override void Started() => Object.FadeTo(1, 0.5f);

    void Open()
    {
        foreach (var other in Object.Parent!.GetBelow<SpecialDanmu>()) other.ShowAnswers(other == this);
    }

    void ShowAnswers(bool on)
    {
        answers.Active = on;
        background.Border = on ? Lamp : Line;
    }
}
