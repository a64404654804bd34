using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

// The colours are those of a dressing room at night.
partial class LiveBroadingChatBox
{
    const float HeaderHeight = 92, FooterHeight = 156, QuestionHeight = 56, Margin = 28;

    internal static readonly Palette Brand = new(Ground: new(0xFF1B1A26), Sheet: new(0xFF2E2C40), Line: new(0xFF454259), Ink: new(0xFFF4ECE0), Soft: new(0xFFB3A9BE), Accent: new(0xFFFFC46B));
    static readonly SKColor ownColor = new(0xFF6B3F35);

    /// <summary>ORZ's avatar.</summary>
    internal const string StreamerAvatar = "sean";

    Conversation conversation = null!;
    SceneObject lines = null!, composer = null!;
    ScrollView scroll = null!;
    SelectGroup replies = null!;
    DragInputField answerField = null!;
    Button sendButton = null!;
    ChatBak? course;
    readonly Panel onAirLight = new() { Radius = 5, TakesPointer = false };
    readonly Text status = OneLine("", Small, Brand.Soft), question = Label("", Small, Brand.Accent, TextAlign.Left);

    /// <summary>Opens the chat at a step of the show, for a sample. The show itself doesn't run.</summary>
    /// <param name="talkStep">Step of the talk, a value of PlayerData.livebroadingchatstep.</param>
    /// <param name="granted">How many wishes are granted.</param>
    /// <param name="wish">Id of the current wish.</param>
    /// <param name="seconds">Seconds left on its clock; 0 if it hasn't been started.</param>
    static void OpenAt(int talkStep, int granted, int wish, int seconds = 0)
    {
        var wishNumber = Math.Min(granted, LiveStream.LastWishNumber);
        playerdata.livebroadingchatstep = talkStep;
        playerdata.livebroadingstep = (int)MatchingShowStep();
        playerdata.hopestep = wishNumber;
        playerdata.livebroadingcurrenthopeid = wish;
        playerdata.livebroadinglefttime = seconds;
        var show = new LiveStream();
        Home.Object.Add(show);
        int[] wishes = [0, 4, 8, 10];       // one from each pool, and the last one
        foreach (var id in wishes.Take(granted))
        {
            LiveStream.RecordGranted(id);
            playerdata.livebroadinganswerrecords.Add(Clue.Text(Clue.Row(show.Show.Wish(id).RightAnswer)!));
        }
        Windows.Open<LiveBroadingChatBox>();

        ShowStep MatchingShowStep()
        {
            if (granted == 0 && talkStep < BackOnAir) return ShowStep.NotBegun;
            return wishNumber == LiveStream.LastWishNumber ? ShowStep.Asked : ShowStep.Wishes;
        }
    }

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

    [Template("Livebroadcasting/livebroadingchatDialog")]
    static SceneObject Look()
    {
        var chat = new LiveBroadingChatBox { width = 800, height = 820 };
        chat.lines = new SceneObject("lines").With(new LayoutGroup { Stretches = true, Right = 18 });
        chat.scroll = Scroll(chat.lines, brand: Brand);
        chat.replies = Replies(Brand).Anchor(0.5f, 0);
        chat.answerField = DropField("^orz_answer", brand: Brand).Name("answer");
        chat.sendButton = MainButton("^orz_send", chat.SendAnswer, "sent", Brand).DisabledReason("^orz_noanswer", Side.Below).Name("btn_send");
        chat.answerField.Filled += _ => chat.ShowSend();
        chat.composer = Group("composer",
            Rule(Brand.Line).AlongTop(height: 1),
            chat.question.AlongTop(top: 12, height: QuestionHeight, sides: Margin),
            chat.answerField.AlongBottom(bottom: 22, height: 56, left: Margin, right: 220),
            chat.sendButton.FromBottomRight(Margin, 22, 172, 56));
        var head = Block(Brand.Sheet).AlongTop(height: HeaderHeight).WithChildren(
            Avatar(StreamerAvatar, 28).FromLeft(Margin, 56, 56),
            OneLine("ORZ", Title, Brand.Ink, bold: true).Pin(0, 0.5f).At(Margin + 72, 13, 300, 36),
            chat.onAirLight.Pin(0, 0.5f).At(Margin + 72, -17, 10, 10),
            chat.status.Pin(0, 0.5f).At(Margin + 90, -17, 360, 26),
            IconButton("arrow-up", () => chat.scroll.ScrollTo(0, 1), brand: Brand).Name("btn_top").FromRight(16));
        Window(chat, "^orz_chat", icon: "comment", color: Brand.Ground, content: [chat.scroll.Fill(left: Margin, top: HeaderHeight, right: 10, bottom: FooterHeight), head, chat.composer.AlongBottom(height: FooterHeight), chat.replies]);
        chat.conversation = Conversation.AddTo(chat, chat.Skip);
        chat.CloseField();
        return chat.At(-240, 0);
    }

    void ShowStatus(bool isOnAir)
    {
        onAirLight.Color = isOnAir ? Brand.Accent : Brand.Soft;
        status.SetText(isOnAir ? "^orz_awake" : "^orz_off");
    }

    // --- lines -------------------------------------------------------------------------------------------------

    ChatLabelInfo Add(ChatLine line) => Add(new Passage(line.Text, line.Clue), line.IsMine);

    /// <summary>Adds the player's answer. It is escaped, because the player may have pasted anything.</summary>
    void AddMine(string answer)
    {
        Add(new Passage(I18N.EscapeInput(answer)), isMine: true).Show();
        ScrollToEnd();
    }

    ChatLabelInfo Add(Passage said, bool isMine)
    {
        var (author, avatar) = isMine ? (I18N.EscapeInput(playerdata.nickname), "") : ("ORZ", StreamerAvatar);
        var message = new ChatMessage(ChatMessage.Kinds.Text, isMine, said, author, avatar);
        var row = ChatLabelInfo.Make(message, follows: isMine == lastIsMine, canCollect: true, Brand, ownColor);
        lastIsMine = isMine;
        lines.Add(row);
        return row;
    }

    /// <summary>Highlights the words that the player should take as clues.</summary>
    void HighlightWords()
    {
        foreach (var words in lines.GetBelow<MultiplyTextRedImage>().Where(words => words.IsUntaken)) words.Highlight();
    }

    void ScrollToEnd() => scroll.ScrollToNew(HasUntakenClue, () => scroll.ScrollToLast(1));

    // --- what the player can say -------------------------------------------------------------------------------

    /// <summary>Offers the only possible reply, and waits until the player has picked it.</summary>
    Routine OfferReply(string reply)
    {
        var picked = false;
        replies.Object.Width = Object.Width - 2 * Margin;
        replies.SetSelect([reply], _ => picked = true);
        var replyHeight = replies.Object.Height;
        replies.Object.Y = replyHeight + 20;        // its upper edge, so that the lower one is 20 above the window's
        composer.Active = false;        // hidden until there is a question for its answer field
        // Never smaller than the footer, or all lines would move.
        scroll.Fill(left: Margin, top: HeaderHeight, right: 10, bottom: Math.Max(FooterHeight, replyHeight + 36));
        ScrollToEnd();
        yield return Until(() => picked);
        scroll.Fill(left: Margin, top: HeaderHeight, right: 10, bottom: FooterHeight);
    }

    /// <summary>
    /// Shows the current question or hint above the answer field, because the stage may be covered.
    /// The footer always keeps room for it, so that no line moves away from under the pointer.
    /// </summary>
    void ShowAboveField(Func<string> words)
    {
        question.SetText(words);
        composer.Active = true;
    }

    void OpenField()
    {
        ShowAboveField(() => LiveBroadcastingDialog2.Question(show.Wish));
        answerField.Object.Active = sendButton.Object.Active = true;
        if (droppedNote is { } note) answerField.Drop(note);
        droppedNote = null;
        ShowSend();
    }

    /// <summary>Empties and hides the answer field.</summary>
    void CloseField()
    {
        answerField.Init();
        composer.Active = answerField.Object.Active = sendButton.Object.Active = sendButton.Interactable = false;
    }

    void ShowSend() => sendButton.Interactable = answerField.Content != "";

    // --- the first question ------------------------------------------------------------------------------------

    /// <summary>Explains the highlighted words of the first wish, until the chat closes.</summary>
    void ShowCourse1()
    {
        course = Letterbox();
        var words = OneLine("^zhibo_name32", Title, Ink, TextAlign.Center);
        Object.Add(course.WithChildren(words.AlongBottom(height: 72, sides: 100)));
        course.ShowCourse();
        words.Type(2);
    }

    protected override void Closing() => course?.HideBlack();
}
