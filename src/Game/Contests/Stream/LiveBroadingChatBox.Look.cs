using static Game.Theme;

namespace Game;

partial class LiveBroadingChatBox
{
    const float HeaderHeight = 92, FooterHeight = 156, QuestionHeight = 56, Margin = 28;

    /// <summary>The colours of a dressing room at night.</summary>
    internal static readonly Palette Brand = new(
        Ground: new(0xFF1B1A26), Sheet: new(0xFF2E2C40), Line: new(0xFF454259),
        Ink: new(0xFFF4ECE0), Soft: new(0xFFB3A9BE), Accent: new(0xFFFFC46B));

    static readonly SKColor ownColor = new(0xFF6B3F35);

    internal const string StreamerAvatar = "sean";

    readonly Panel onAirLight = new() { Radius = 5, TakesPointer = false };
    readonly Text status = OneLine("", Small, Brand.Soft);

    readonly SceneObject lines = new SceneObject("lines").With(new LayoutGroup { Stretches = true, Right = 18 });
    readonly ScrollView scroll;
    readonly Conversation conversation;

    /// <summary>Below the lines: the question and the answer field, or the reply that the player can pick.</summary>
    readonly SceneObject composer;
    readonly Text question = Label("", Small, Brand.Accent, TextAlign.Left);
    readonly DragInputField answerField = DropField("^orz_answer", brand: Brand);
    readonly Button sendButton;
    readonly SelectGroup replies = Replies(Brand);

    /// <summary>The black bars around the explanation of highlighted words, which comes with the first wish.</summary>
    ChatBak? filmBars;

    [Template("Livebroadcasting/livebroadingchatDialog")]
    LiveBroadingChatBox()
    {
        width = 800;
        height = 820;
        scroll = Scroll(lines, brand: Brand);
        sendButton = MainButton("^orz_send", SendAnswer, "sent", Brand).DisabledReason("^orz_noanswer", Side.Below);
        answerField.Filled += _ => ShowSend();
        composer = MakeComposer();
        Window(this, "^orz_chat", icon: "comment", color: Brand.Ground, content:
        [
            scroll,     // placed by PlaceLines
            MakeHeader().AlongTop(height: HeaderHeight),
            composer.AlongBottom(height: FooterHeight),
            replies.Anchor(0.5f, 0),
        ]);
        conversation = Conversation.AddTo(this, Skip);
        PlaceLines(FooterHeight);
        CloseField();
        this.At(-240, 0);
    }

    SceneObject MakeHeader()
    {
        const float avatarSize = 56, textX = Margin + avatarSize + 16;
        var upButton = IconButton("arrow-up", () => scroll.ScrollTo(offset: 0, time: 1), brand: Brand);
        return Block(Brand.Sheet).WithChildren(
            Avatar(StreamerAvatar, radius: avatarSize / 2).FromLeft(Margin, avatarSize, avatarSize),
            OneLine("ORZ", Title, Brand.Ink, bold: true).Pin(0, 0.5f).At(textX, 13, 300, 36),
            onAirLight.Pin(0, 0.5f).At(textX, -17, 10, 10),
            status.Pin(0, 0.5f).At(textX + 18, -17, 360, 26),
            upButton.Name("btn_top").FromRight(16));
    }

    SceneObject MakeComposer() => Group("composer",
        Rule(Brand.Line).AlongTop(height: 1),
        question.AlongTop(top: 12, height: QuestionHeight, sides: Margin),
        answerField.Name("answer").AlongBottom(bottom: 22, height: 56, left: Margin, right: 220),
        sendButton.Name("btn_send").FromBottomRight(Margin, 22, 172, 56));

    void ShowStatus(bool isOnAir)
    {
        onAirLight.Color = isOnAir ? Brand.Accent : Brand.Soft;
        status.SetText(isOnAir ? "^orz_awake" : "^orz_off");
    }

    // --- lines -------------------------------------------------------------------------------------------------

    /// <param name="footerHeight">Height of what is shown below the lines.</param>
    void PlaceLines(float footerHeight) => scroll.Fill(left: Margin, top: HeaderHeight, right: 10, bottom: footerHeight);

    ChatLabelInfo Add(ChatLine line) => Add(new Passage(line.Text, line.Clue), line.IsMine);

    /// <summary>Adds the player's answer. It is escaped, because the player may have pasted anything.</summary>
    void AddMine(string answer)
    {
        Add(new Passage(I18N.EscapeInput(answer)), isMine: true).Show();
        ScrollToEnd();
    }

    ChatLabelInfo Add(Passage said, bool isMine)
    {
        var author = isMine ? I18N.EscapeInput(playerdata.nickname) : "ORZ";
        var avatar = isMine ? "" : StreamerAvatar;
        var message = new ChatMessage(ChatMessage.Kinds.Text, isMine, said, author, avatar);
        var hasSameAuthor = isMine == lastIsMine;       // as the row above
        var row = new ChatLabelInfo(message, follows: hasSameAuthor, canCollect: true, Brand, ownColor);
        lastIsMine = isMine;
        lines.Add(row);
        return row;
    }

    /// <summary>Highlights the words that the player should take as clues.</summary>
    void HighlightWords()
    {
        foreach (var words in lines.GetBelow<PhraseMark>().Where(words => words.IsUntaken)) words.Highlight();
    }

    /// <summary>Scrolls to the newest line, but not while the player may be about to press a clue.</summary>
    void ScrollToEnd() => scroll.ScrollToNew(isPressable: HasUntakenClue, () => scroll.ScrollToLast(1));

    // --- what the player can say -------------------------------------------------------------------------------

    /// <summary>Offers the only possible reply, and waits until the player has picked it.</summary>
    Routine OfferReply(string reply)
    {
        const float spaceBelow = 20, spaceAbove = 16;
        var isPicked = false;
        replies.Object.Width = Object.Width - 2 * Margin;
        replies.SetSelect([reply], _ => isPicked = true);
        var replyTop = spaceBelow + replies.Object.Height;      // above the lower edge of the window
        replies.Object.Y = replyTop;
        composer.Active = false;        // hidden until there is a question for its answer field
        // A reply of several lines needs more room than the usual footer. For a short one, the chat stays where it is.
        var neededHeight = replyTop + spaceAbove;
        PlaceLines(footerHeight: Math.Max(FooterHeight, neededHeight));
        ScrollToEnd();
        yield return Until(() => isPicked);
        PlaceLines(FooterHeight);
    }

    /// <summary>Shows the current question or hint above the answer field, where the footer always keeps room for it.</summary>
    void ShowAboveField(Func<string> words)
    {
        question.SetText(words);
        composer.Active = true;
    }

    void OpenField()
    {
        ShowAboveField(() => LiveBroadcastingDialog2.Question(show.Wish));
        answerField.Object.Active = true;
        sendButton.Object.Active = true;
        if (noteForField is not null) answerField.Drop(noteForField);       // was dropped on the chat before the field was open
        noteForField = null;
        ShowSend();
    }

    /// <summary>Empties and hides the answer field.</summary>
    void CloseField()
    {
        answerField.Clear();
        answerField.Object.Active = false;
        sendButton.Object.Active = false;
        sendButton.Interactable = false;
        composer.Active = false;
    }

    void ShowSend() => sendButton.Interactable = answerField.Content != "";

    // --- the first question ------------------------------------------------------------------------------------

    /// <summary>Explains highlighted words in a line at the bottom of the screen, between black bars as in a film.</summary>
    void ExplainHighlights()
    {
        filmBars = Letterbox();
        var explanation = OneLine("^zhibo_name32", Title, Ink, TextAlign.Center);
        Object.Add(filmBars.WithChildren(explanation.AlongBottom(height: 72, sides: 100)));
        filmBars.ShowCourse();      // slides them in
        explanation.Type(2);
    }

    protected override void Closing() => filmBars?.HideBlack();

    // --- samples -----------------------------------------------------------------------------------------------

    [Sample(Chapter = "110005", After = 12)]
    static void Sample() => OpenAt(BackOnAir, granted: 0, wish: 0);
    [Sample(":hello", Chapter = "110005", After = 6)]
    static void Hello() => OpenAt(talkStep: 0, granted: 0, wish: 0);
    [Sample(":third", Chapter = "110005", After = 14)]
    static void Thirds() => OpenAt(RulesTold, granted: 3, wish: 8);
    [Sample(":question", Chapter = "110005", After = 14)]
    static void Question() => OpenAt(AfterThird, granted: 3, wish: 10);
    [Sample(":over", Chapter = "110005", After = 18)]
    static void Over() => OpenAt(Questioned, granted: 4, wish: 10);

    /// <summary>Opens the chat at a step of the show, for a sample. The show itself doesn't run.</summary>
    /// <param name="talkStep">Step of the talk, a value of PlayerData.livebroadingchatstep.</param>
    /// <param name="granted">How many wishes are granted.</param>
    /// <param name="wish">Id of the current wish.</param>
    static void OpenAt(int talkStep, int granted, int wish)
    {
        int[] wishes = [0, 4, 8, 10];       // one from each pool, and the last one
        var wishNumber = Math.Min(granted, LiveStream.LastWishNumber);
        playerdata.livebroadingchatstep = talkStep;
        LiveStream.SkipTo(MatchingShowStep(), wishNumber, wish);
        var show = new LiveStream();
        Home.Object.Add(show);
        foreach (var id in wishes.Take(granted))
        {
            LiveStream.RecordGranted(id);
            LiveStream.SentAnswers.Add(TextOf(show.Show.Wish(id).RightAnswer));
        }
        Windows.Open<LiveBroadingChatBox>();

        ShowStep MatchingShowStep()
        {
            if (granted == 0 && talkStep < BackOnAir) return ShowStep.NotBegun;
            return wishNumber == LiveStream.LastWishNumber ? ShowStep.Asked : ShowStep.Wishes;
        }
    }
}
