using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// An earlier form of the live show, all in one window: the player picks one of two
/// wishes and types answers until one is right. Quitting doesn't lose the progress.
/// </summary>
sealed class LiveBroadcastingDialog : CustomDialog
{
    const float Breadth = 840, Scale = Breadth / 1280, Height = 720 * Scale, LaneHeight = 34, WishSeconds = 1200, ResizeTime = 0.3f, SmallScale = 0.6f;
    const int Idle = 0, Speaking = 1, Flustered = 2, Happy = 4;     // states of ORZ's portrait
    const int NoWish = -1;
    const int AchievementSeconds = 600;

    readonly Show show = WindowFile.Read<Show>(Resources.Root, "110005");
    readonly SpriteAnimation img_man = Portraits.For("ORZ");
    readonly Danmu comments;
    readonly SceneObject wishLayer = Group("leftpanel"), chatRows = new SceneObject("rightcontent").With(new LayoutGroup { Stretches = true, Spacing = 10, Right = 14, Bottom = 14 });
    readonly Text subtitle = Label("", Title, Ink, TextAlign.Center).Name("subtitle");
    readonly Meter wishClock = Meter(8, color: Lamp);
    readonly InputField inputField = TextField(I18N.Say("^live_type"), 40);
    readonly Button btn_send;
    readonly SceneObject chat = Group("chat");
    ScrollView rightscroll = null!;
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

    LiveBroadcastingDialog()
    {
        comments = new(LaneHeight, () => Enumerable.Range(0, 5));
        btn_send = MainButton("^lure_send", Reply, "sent").Name("btn_send");
        inputField.Submitted += Reply;
    }

    [Sample(Chapter = "110005", After = 9)]
    static void Sample() => Windows.Open<LiveBroadcastingDialog>();

    [Sample(":answered", Chapter = "110005", After = 8)]
    static void Answered()
    {
        Sample();
        Samples.Wait(24);       // until the wishes are offered
        var window = Windows.Find<LiveBroadcastingDialog>()!;
        PickWish(window.wishLayer.GetBelow<SpecialDanmu>().First().Wish);
        Samples.Wait(1);
        window.inputField.Text = "Goodbye";
        window.Reply();
    }

    [Sample(":small", Chapter = "110005", After = 1)]
    static void Smaller()
    {
        Answered();
        Samples.Wait(2);
        Windows.Find<LiveBroadcastingDialog>()!.ToggleSize();
    }

    [Template("Livebroadcasting/oldDialog")]
    static SceneObject Look()
    {
        var window = new LiveBroadcastingDialog { width = 1340, height = TitleBarHeight + Height + 140 };
        var stage = Group("view",
            Picture("Stream/room").Fill(),
            Picture("Stream/lights").Fill(),
            window.img_man.FromBottom(58, 560, 560),
            Picture("Stream/desk").Fill()).At(0, 0, 1280, 720);
        stage.Scale = new(Scale);
        var picture = Group("picture",
            stage,
            window.comments.AlongTop(top: 16, height: LaneHeight * 5),
            window.wishLayer.Fill()).FromTopLeft(20, 20, Breadth, Height);
        picture.ClipChildren(cornerRadius: Corner);
        window.rightscroll = Scroll(window.chatRows);
        window.chat.WithChildren(
            window.rightscroll.Fill(bottom: 72),
            window.inputField.InFrame().AlongBottom(height: 56, right: 170),
            window.btn_send.FromBottomRight(0, 0, 158, 56));
        var look = Window(window, "^live_title", icon: "microphone", content: [
            picture,
            window.wishClock.FromTopLeft(20, Height + 32, Breadth, 8),
            window.subtitle.FromTopLeft(20, Height + 48, Breadth, 72),
            window.chat.Fill(left: Breadth + 44, top: 20, right: 20, bottom: 24)]);
        window.bar.Add(IconButton("minimise", window.ToggleSize, 38).Name("btn_min").FromRight(50));
        return look;
    }

    SceneObject bar => bk.Children[0];

    /// <summary>Switches between the large and the small window. In the small one the chat is below the picture.</summary>
    void ToggleSize()
    {
        isSmall = !isSmall;
        (width, height) = isSmall ? (Breadth + 42, TitleBarHeight + Height + 380) : (1340, TitleBarHeight + Height + 140);
        if (isSmall)
            chat.AlongBottom(bottom: 20, height: 230, sides: 20); else
                chat.Fill(left: Breadth + 44, top: 20, right: 20, bottom: 24);
        Object.Size = bk.Size = new(width, height);
        bar.Width = width;
        Object.ScaleTo(isSmall ? SmallScale : 1, ResizeTime);
        var place = isSmall ? new(-404, 0) : DefaultPosition;
        Object.MoveTo(place.X, place.Y, ResizeTime);
        rightscroll.ScrollToEnd();
    }

    protected override void AfterShowSize()
    {
        Object.With(new Takeover { Music = Tracks.OnAir, DelaysCalls = true, PausesClocks = true });
        EnableInput(false);
        Repeat(first: 1, every: 2, () => LaunchComment(show.Comments["between"]));
        Run(Play());
    }

    // --- the show ----------------------------------------------------------------------------------------------

    Routine Play()
    {
        var wasOverBefore = playerdata.hopelist.Contains(LastWish.Id);
        if (wasOverBefore)
        {
            GoOffAir();
            yield break;
        }
        var wasGreeted = playerdata.livebroadingstep != 0;
        if (!wasGreeted) yield return GreetAndBegin();
        else foreach (var line in show.Chat.Hello) AddGreeting(line);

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
        if (playerdata.livebroadtotaltime <= AchievementSeconds) gameManager.UnlockAchievements(AchievementName.WishesInTime);
        yield return Say(show.Scenes["answer"].Lines);      // the caller answers and says good night
        GoOffAir();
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
        img_man.Object.Active = false;
    }

    /// <summary>Sends the letter that follows the show, unless it came before.</summary>
    protected override void Closing()
    {
        if (isover) Consequences.Do(Consequences.For(StoryEvent.Won, $"{ContestKind.Stream}").Where(IsNewLetter));

        static bool IsNewLetter(Consequence follows) =>
            follows.Kind == ConsequenceKind.Mail && playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(follows.Value) != true;
    }

    static void Save() => gameManager.saveManager.SavePlayerData();

    /// <summary>Adds a line of the greeting between ORZ and the player.</summary>
    void AddGreeting(ChatLine line) => AddRow(line.IsMine ? "" : "ORZ", () => I18N.Say(line.Text, playerdata.nickname));

    /// <summary>
    /// Offers two wishes and waits until the player picks one; neither is offered again. When fewer than
    /// two remain, Van's is offered instead. The clue of the picked wish goes into the evidence box.
    /// </summary>
    Routine LetPlayerPickWish()
    {
        const float firstY = -50, rowDistance = 115;
        var remaining = RemainingWishes;
        var isLast = remaining.Length < 2;      // a single one is dropped
        if (isLast) yield return Say(show.Scenes["question"].Lines);
        Wish[] offered = isLast ? [LastWish] : PickNeighbours();
        for (var i = 0; i < offered.Length; i++)
            wishLayer.Add(new SpecialDanmu(offered[i], PickWish).At(0, firstY - i * rowDistance, Breadth - 80, 100));
        yield return Until(() => PickedWishId != NoWish);
        RemainingWishIds.RemoveAll(id => Array.Exists(offered, wish => wish.Id == id));
        wishLayer.DestroyChildren();
        Save();
        Clue.Give([show.Wish(PickedWishId).Clue], highlight: false);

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
        wishClock.AnimateTo(0, WishSeconds).With(Eases.Linear);     // only for show: the player can still answer when it is empty
        var isright = false;
        while (!isright)
        {
            EnableInput(true);
            answerSent = null;
            yield return Until(() => answerSent is not null);
            EnableInput(false);
            var answer = answerSent!;
            isright = I18N.instance.Matches(Clue.Row(wish.RightAnswer)!.message, answer);
            var reaction = isright ? wish.Fan.Right : wish.Fan.Wrong;
            yield return Speak(() => I18N.Say(wish.Reading, I18N.EscapeInput(answer)), isright ? Happy : Flustered);
            for (var i = 0; i < 5; i++) LaunchComment([new(reaction, IsBurst: true)]);
            AddRow(wish.Person, () => I18N.Say(reaction));
            yield return 2;
        }
        wishClock.AnimateTo(0, 0.3f);
    }

    static void PickWish(Wish wish) => PickedWishId = wish.Id;

    void Reply()
    {
        var words = inputField.Text.Trim();
        if (words == "" || !btn_send.Interactable) return;
        inputField.Text = "";
        AddRow("", () => I18N.EscapeInput(words));
        answerSent = words;
    }

    void EnableInput(bool on)
    {
        btn_send.Interactable = on;
        inputField.ReadOnly = !on;
        if (on) inputField.Focus();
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
        img_man.SetState(mood);
        yield return 3;
        img_man.SetState(Idle);
        subtitle.SetText("");
    }

    void LaunchComment(ViewerComment[] choices)
    {
        var words = Label(choices[RandomSource.Shared.Next(choices.Length)].Text, Body, SKColors.White, wrap: false);
        words.Style = words.Style with { Shadow = new(0xE0000000) };
        words.Fit = Fit.Both;
        const float pixelsPerSecond = 126;
        this.comments.Launch(words, distance => distance / pixelsPerSecond);
    }

    /// <param name="person">The writer; empty for the player.</param>
    void AddRow(string person, Func<string> words)
    {
        var said = Paragraph("", Body, person == "" ? Accent : Ink);
        said.SetText(words);
        chatRows.Add(new SceneObject("row").With(new LayoutGroup { Stretches = true, Left = 14, Right = 14, Top = 8, Bottom = 10 }).With(new Panel { Color = Raised, Radius = Corner }).WithChildren(said));
        Stage.Current.Arrange();
        rightscroll.ScrollToEnd();
    }
}

/// <summary>A wish on the picture. A press asks the player whether to pick it.</summary>
sealed class SpecialDanmu : Component
{
    readonly Panel img_bk = new() { Color = Ground.WithAlpha(225), Border = Line, Radius = 20 };
    readonly SceneObject answers;

    public Wish Wish { get; }

    public SpecialDanmu(Wish wish, Action<Wish> chosen)
    {
        Wish = wish;
        answers = Row(10,
            IconButton("close", () => ShowAnswers(false), 52).Name("btn_no"),
            MainButton("^live_this", () => chosen(wish)).Name("btn_ok").At(0, 0, 130, 52)).Hide();
        this.Name("specialdanmu").Object.With(img_bk).OnClick(Open).WithChildren(
            Label(wish.Question, Body, Ink).Fill(left: 24, right: 230),
            answers.FromRight(20, 0, 52));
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
        img_bk.Border = on ? Lamp : Line;
    }
}
