using static Game.PublicCalm;

namespace Game;

/// <summary>The table on which cards are sorted: their stack between two boxes, and posters for the top card below.</summary>
sealed class YulunNewsControlBox : Component
{
    const string StackTag = "yulunnewsbox", SpreadTag = "yulunZbox", HushTag = "yulunFbox";
    const float BoxDistance = 398, BoxY = 20, FirstSlot = 88, SlotHeight = 79, StackY = 68, TwoLineHeight = 60;
    const float FadeSeconds = 0.25f, DealSeconds = 0.35f, ArrangeSeconds = 0.2f, HoverSeconds = 0.12f;

    /// <summary>Seconds in which a card flies from the table into its city, and until the next one follows.</summary>
    public const float FlightSeconds = 0.7f;
    const float FlightInterval = 0.12f;

    /// <summary>Place, size and opacity of the cards in the stack, from the top one down.</summary>
    static readonly (float Y, float Scale, float Alpha)[] stackLooks = [(0, 1, 1), (31, 0.95f, 0.4f), (62, 0.9f, 0.2f)];

    readonly YulunDialog board;

    readonly Dictionary<YulunBox, Panel> boxes = [];
    readonly Dictionary<YulunBox, Text> boxTexts = [];      // explain which cards belong into each box
    YulunBox hoveredBox;      // the box below the dragged card

    /// <summary>The cards as objects that can be dragged; their data are in the game.</summary>
    readonly List<YulunNewsBox> cards = [];
    readonly SceneObject cardLayer = Group("cards");

    readonly Text posterText = OneLine("", 20, Brand.Ink, bold: true);
    readonly Image[] posterIcons = [.. Enumerable.Range(0, YulunGame.TotalPosters).Select(_ => Icon("person", 28))];
    readonly Button addButton;
    readonly Button dismissButton;

    readonly Button runButton;
    readonly Text instruction = OneLine("", 22, SKColors.White, TextAlign.Center, bold: true);

    /// <summary>Called when cards or posters have changed.</summary>
    public event Action? Changed;

    YulunGame Game => board.Game;

    public int StrengthOf(int group) => Game.Strength[group];

    internal YulunNewsControlBox(YulunDialog board)
    {
        this.board = board;
        addButton = MakePosterButton("add", change: 1);
        dismissButton = MakePosterButton("minimise", change: -1);
        runButton = PillButton("^yulun_run", board.RunTurn, "play");
        runButton.Caption().Style = runButton.Caption().Style with { Size = 28 };
        var stack = new Area().Tag(StackTag).Name("boxChoiceBorder");
        var instructionPlate = Block(new(0xF0123038), radius: 12);      // keeps the text readable over the names of cities
        var table = Group("table",
            stack.At(0, StackY, YulunNewsBox.OpenSize.X, YulunNewsBox.OpenSize.Y + 70),
            MakeBox(YulunBox.Hush, "hush", HushTag).At(XOf(YulunBox.Hush), BoxY, 316, 540),
            MakeBox(YulunBox.Spread, "spread", SpreadTag).At(XOf(YulunBox.Spread), BoxY, 316, 540),
            MakePosterPanel().At(0, -234, 440, 92),
            runButton.Name("btnRun").At(0, StackY, 300, 84),
            cardLayer,
            instructionPlate.WithChildren(instruction.Fill()).At(0, -318, 720, 44));
        this.Name("yulunNewsControlBox").Hide().WithChildren(
            Block(new(0xB0123038)).Fill(),
            table.At(44, 54));
    }

    // --- parts -------------------------------------------------------------------------------------------------

    Panel MakeBox(YulunBox side, string name, string tag)
    {
        var title = OneLine("^yulun_" + name, 34, Brand.Ink, TextAlign.Center, bold: true, font: "serif");
        var explanation = Label($"^yulun_{name}_text", 18, Brand.Ink, TextAlign.Top);
        var box = new Panel { Color = ColorOf(side), Radius = 26 };
        box.Object.ClipChildren(cornerRadius: 26);
        SetBorder(box, isHovered: false);
        boxes[side] = box;
        boxTexts[side] = explanation;
        return box.Tag(tag).Name(tag).WithChildren(
            Picture("Tools/box_" + name).AlongBottom(height: 290),
            title.AlongTop(top: 20, height: 52, sides: 20),
            explanation.AlongTop(top: 78, height: 52, sides: 24));
    }

    static void SetBorder(Panel box, bool isHovered)
    {
        box.Border = isHovered ? Lamp : Brand.Sheet.WithAlpha(120);
        box.BorderWidth = isHovered ? 6 : 2;
    }

    /// <summary>Place of a box beside the stack: Hush is -1, so it is on the left, and Spread is 1.</summary>
    static float XOf(YulunBox side) => (int)side * BoxDistance;

    static SKColor ColorOf(YulunBox side) => side == YulunBox.Spread ? new(0xFFCDEBDD) : new(0xFFD9DBEE);

    Button MakePosterButton(string icon, int change) =>
        IconButton(icon, size: 44, color: Brand.Accent, brand: Brand).WhileHeld(() => AddPosters(change));

    Panel MakePosterPanel()
    {
        var panel = new Panel { Color = Brand.Sheet, Radius = 20 }.Name("boxShuiJun").WithChildren(
            addButton.Name("btnAdd").FromRight(14),
            dismissButton.Name("btnDismiss").FromLeft(14),
            posterText.AlongTop(top: 12, height: 32, sides: 72));
        const float firstIconX = 69, iconWidth = 30;
        foreach (var (i, icon) in posterIcons.Index())
        {
            var count = i + 1;
            var button = Group("person" + count, icon).OnClick(() => SetPosters(count)).With(new ButtonScale());
            panel.WithChildren(button.FromBottomLeft(firstIconX + i * iconWidth, 6, iconWidth, 44));
        }
        return panel;
    }

    // --- the cards of a turn -----------------------------------------------------------------------------------

    /// <summary>Shows the table with the cards of this turn, including those that are sorted already.</summary>
    public void ShowCards()
    {
        Object.Active = true;
        Object.KillTweens();
        Object.FadeIn(FadeSeconds);
        foreach (var info in Game.Placed.Concat(Game.Unplaced))
        {
            var card = new YulunNewsBox(info, this);
            cards.Add(card);
            cardLayer.Add(card);
            card.Object.Position = new(0, -700);       // flies in from below
        }
        Arrange(DealSeconds);
        Refresh();
    }

    /// <summary>Lets every card fly into its city, and hides the table.</summary>
    public void SendCards()
    {
        foreach (var (i, info) in Game.Cards.Index())
        {
            var card = cards.Find(candidate => candidate.Info == info)!.Object;
            var city = board.CityOf(info).Object.WorldPosition;
            var delay = i * FlightInterval;
            card.SetParent(board.TurnLayer, keepPlace: true);
            card.TakesPointer = false;
            card.ScaleTo(0.1f, FlightSeconds).With(Eases.InCubic).After(delay);
            card.MoveWorldTo(city, FlightSeconds).With(Eases.InOutQuad).After(delay).Then(card.Destroy);
        }
        cards.Clear();
        Object.FadeTo(0, FadeSeconds).Then(() => Object.Active = false);
    }

    /// <summary>Moves all cards to their places in the stack and the boxes.</summary>
    void Arrange(float seconds = ArrangeSeconds)
    {
        foreach (var card in cards)
        {
            var isInBox = card.Info.Box != YulunBox.None;
            card.Object.KillTweens();
            card.Fold(isInBox);
            if (isInBox) MoveIntoBox(card, seconds);
            else MoveIntoStack(card, seconds);
        }
    }

    void MoveIntoBox(YulunNewsBox card, float seconds)
    {
        card.Object.Active = true;
        Move(card, SlotPosition(card.Info), scale: 1, alpha: 1, seconds);
    }

    void MoveIntoStack(YulunNewsBox card, float seconds)
    {
        var depth = DepthInStack(card.Info);
        var look = stackLooks[Math.Min(depth, stackLooks.Length - 1)];
        card.Object.Active = depth < stackLooks.Length;
        Move(card, new(0, StackY + look.Y), look.Scale, look.Alpha, seconds);
    }

    static void Move(YulunNewsBox card, Vector2 place, float scale, float alpha, float seconds)
    {
        card.Home = place;
        card.GlideHome(seconds);
        card.Object.ScaleTo(scale, seconds);
        card.Object.FadeTo(alpha, seconds);
    }

    /// <summary>Number of cards above this one in the stack.</summary>
    int DepthInStack(YulunNewsInfo info)
    {
        var topIndex = Game.Unplaced.Count - 1;
        return topIndex - Game.Unplaced.ToList().IndexOf(info);
    }

    /// <summary>Place of a card in its box: each new card lies below the one before.</summary>
    Vector2 SlotPosition(YulunNewsInfo info)
    {
        var slot = Game.Placed.Where(card => card.Box == info.Box).ToList().IndexOf(info);
        return new(XOf(info.Box), BoxY + FirstSlot - slot * SlotHeight);
    }

    // --- posters -----------------------------------------------------------------------------------------------

    int PostersOfTopCard => Game.TopCard?.Posters ?? 0;

    /// <summary>Hires posters for the top card, or dismisses some, until it has this many.</summary>
    void SetPosters(int count) => AddPosters(count - PostersOfTopCard);

    void AddPosters(int change)
    {
        var isUnchanged = change == 0;      // from SetPosters, if the card has that many already
        if (isUnchanged || Game.TopCard is null)
        {
            posterText.Object.Pulse();
            return;
        }
        Game.AddPosters(change);
        PlayOnly(Sounds.ValueChanges);
        Refresh();
    }

    // --- the state ---------------------------------------------------------------------------------------------

    /// <summary>Shows the state of the table after every change.</summary>
    void Refresh()
    {
        ShowPosters();
        if (Game.TopCard is { } top) board.Select(board.CityOf(top));
        ShowBoxTexts();
        runButton.Object.Active = Game.TopCard is null;
        instruction.SetText(Instruction);
        Changed?.Invoke();
    }

    void ShowPosters()
    {
        var hired = PostersOfTopCard;
        posterText.SetText(() => I18N.Say("^yulun_label247", hired.ToString(), Game.FreePosters.ToString()));
        addButton.Interactable = Game.TopCard is not null && Game.FreePosters > 0;
        dismissButton.Interactable = hired > 0;
        foreach (var (i, icon) in posterIcons.Index())
        {
            icon.Color = i < hired ? Brand.Accent : Brand.Line;
            var button = icon.Object.Parent!;
            button.Active = i < hired + Game.FreePosters;       // posters that support other cards aren't shown
        }
    }

    /// <summary>Says above each box which cards belong into it, if there is room.</summary>
    void ShowBoxTexts()
    {
        foreach (var (side, words) in boxTexts)
        {
            // On a small screen these texts have more than two lines, and the first card in the
            // box would cover half of them. Then they are only visible while the box is empty.
            var fitsAboveCards = words.Layout.Height < TwoLineHeight;
            var isBoxEmpty = Game.Placed.All(card => card.Box != side);
            words.Object.Active = fitsAboveCards || isBoxEmpty;
        }
    }

    /// <summary>Key of the text below the table, which says what to do next.</summary>
    string Instruction => Game.TopCard switch
    {
        null => "^yulun_bottomlabel01",
        { UpsetsInBothBoxes: true } => "^yulun_soften",
        _ => Game.Placed.Count > 0 ? "^yulun_takeback" : "^yulun_bottomlabel02",
    };

    // --- dragging ----------------------------------------------------------------------------------------------

    public bool CanDrag(YulunNewsBox card) => card.Info == Game.TopCard || Game.IsLastInBox(card.Info);

    /// <summary>Returns the tag of the box or the stack below the pointer that drags this card; "" beside them.</summary>
    static string FindTagBelow(YulunNewsBox card)
    {
        var input = Stage.Current.Input;
        var tags = input.HitAll(input.Pixel, except: card.Object).Select(o => o.Tag);
        return tags.FirstOrDefault(tag => tag is SpreadTag or HushTag or StackTag) ?? "";
    }

    static YulunBox BoxWithTag(string tag) => tag switch
    {
        SpreadTag => YulunBox.Spread,
        HushTag => YulunBox.Hush,
        _ => YulunBox.None,
    };

    /// <summary>Highlights the box below the dragged card, and shrinks the card over it. Null ends the highlight.</summary>
    public void Hover(YulunNewsBox? card)
    {
        var box = card is null ? YulunBox.None : BoxWithTag(FindTagBelow(card));
        if (box == hoveredBox) return;
        hoveredBox = box;
        foreach (var side in boxes.Keys) Highlight(side, isHovered: side == hoveredBox);
        if (card is not { Info.Box: YulunBox.None }) return;       // cards from a box are small already
        // A card from the stack is large and would hide the box, so it shrinks while it is over one.
        var isOverBox = hoveredBox != YulunBox.None;
        card.Object.ScaleTo(isOverBox ? 0.7f : 1.05f, HoverSeconds);
    }

    void Highlight(YulunBox side, bool isHovered)
    {
        var box = boxes[side];
        SetBorder(box, isHovered);
        box.ColorTo(isHovered ? ColorOf(side).Mix(SKColors.White, 0.55f) : ColorOf(side), HoverSeconds);
        box.Object.ScaleTo(isHovered ? 1.03f : 1, HoverSeconds);
    }

    internal void PlaceTopCard(YulunBox box)
    {
        Game.PlaceTopCard(box);
        Arrange();
        Refresh();
    }

    /// <summary>Moves the last card of a box back to the stack. Any other card in a box only pulses.</summary>
    public void TakeBack(YulunNewsBox card)
    {
        if (card.Info.Box == YulunBox.None || board.IsTurnRunning) return;
        if (!Game.IsLastInBox(card.Info))
        {
            card.Object.Pulse();
            return;
        }
        PlayOnly(Sounds.CardDropped);
        Game.TakeBack(card.Info);
        card.Object.ToFront();
        Arrange();
        Refresh();
    }

    /// <summary>Handles a dropped card: it moves into the box or onto the stack below it, or back to where it was.</summary>
    public void Drop(YulunNewsBox card)
    {
        var tagBelow = FindTagBelow(card);
        var boxBelow = BoxWithTag(tagBelow);
        var comesFromBox = card.Info.Box != YulunBox.None;
        var isOverStack = tagBelow == StackTag;
        PlayOnly(Sounds.CardDropped);
        if (boxBelow != YulunBox.None) PutInto(boxBelow, card.Info);
        else if (comesFromBox && isOverStack) Game.TakeBack(card.Info);
        Hover(null);        // ends the highlight of the box
        Arrange();
        Refresh();
    }

    void PutInto(YulunBox box, YulunNewsInfo info)
    {
        if (info.Box != YulunBox.None) Game.MoveTo(info, box);
        else Game.PlaceTopCard(box);     // of the cards in the stack, only the top one can be dragged
        gameManager.soundManager.PlaySound(box == YulunBox.Spread ? "opinion/spread" : "opinion/hush");
    }

    // Old names.
    public void Init() => ShowCards();
    public void Clear() => SendCards();
}
