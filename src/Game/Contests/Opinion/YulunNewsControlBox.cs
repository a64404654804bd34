using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.YulunDialog;

namespace Game;

/// <summary>
/// The table on which the player sorts the cards of a turn: the stack of
/// cards between two boxes, and below it the paid posters for the top card.
/// </summary>
sealed class YulunNewsControlBox : Component
{
    const string StackTag = "yulunnewsbox", SpreadTag = "yulunZbox", HushTag = "yulunFbox";
    const float BoxDistance = 398, BoxY = 20, FirstSlot = 88, SlotHeight = 79, StackY = 68, FadeSeconds = 0.25f, TwoLineHeight = 60;

    /// <summary>Seconds in which a card flies from the table into its city.</summary>
    public const float FlightSeconds = 0.7f;

    /// <summary>Place, size and opacity of the cards in the stack, from the top one down.</summary>
    static readonly (float Y, float Scale, float Alpha)[] stackLooks = [(0, 1, 1), (31, 0.95f, 0.4f), (62, 0.9f, 0.2f)];

    readonly Dictionary<YulunBox, Panel> boxes = [];
    readonly Dictionary<YulunBox, Text> boxTexts = [];      // explain which cards belong into each box
    readonly List<YulunNewsBox> pieces = [];        // the cards as objects that can be dragged; their data are in the game
    readonly Image[] posterIcons = new Image[YulunGame.TotalPosters];
    readonly SceneObject cardLayer = Group("cards");
    readonly Text bottomText = OneLine("", 22, SKColors.White, TextAlign.Center, bold: true), posterText = OneLine("", 20, Brand.Ink, bold: true);
    Button btnAdd = null!, btnDismiss = null!, btnRun = null!;
    YulunDialog board = null!;
    YulunBox hoveredBox;      // the box below the dragged card

    /// <summary>Called when cards or posters have changed.</summary>
    public event Action? Changed;

    YulunGame Game => board.Game;

    public int StrengthOf(int group) => Game.Strength[group];

    internal static YulunNewsControlBox Make(YulunDialog board)
    {
        var table = new YulunNewsControlBox { board = board };
        var stack = new Area().Tag(StackTag).Name("boxChoiceBorder").At(0, StackY, YulunNewsBox.OpenSize.X, YulunNewsBox.OpenSize.Y + 70);
        table.btnRun = PillButton("^yulun_run", board.RunTurn, "play").Name("btnRun").At(0, StackY, 300, 84);
        table.btnRun.Caption().Style = table.btnRun.Caption().Style with { Size = 28 };
        // A dark plate keeps this text readable over the names of cities.
        var bottomPlate = new Panel { Color = new(0xF0123038), Radius = 12, TakesPointer = false }.At(0, -318, 720, 44).WithChildren(table.bottomText.Fill());
        var parts = Group("table",
            stack,
            table.MakeBox(YulunBox.Hush, "hush", HushTag),
            table.MakeBox(YulunBox.Spread, "spread", SpreadTag),
            table.MakePosterPanel().At(0, -234, 440, 92),
            table.btnRun, table.cardLayer, bottomPlate);
        return table.Name("yulunNewsControlBox").Fill().WithChildren(
            Block(new SKColor(0xB0123038)).Fill(),
            parts.At(44, 54)).Hide();
    }

    Panel MakeBox(YulunBox side, string name, string tag)
    {
        var box = boxes[side] = new Panel { Color = ColorOf(side), Radius = 26, Border = Brand.Sheet.WithAlpha(120), BorderWidth = 2 };
        box.Object.ClipRadius = 26;
        boxTexts[side] = Label($"^yulun_{name}_text", 18, Brand.Ink, TextAlign.Top);
        return box.Tag(tag).Name(tag).WithChildren(
            Picture("Tools/box_" + name).AlongBottom(height: 290),
            Label("^yulun_" + name, 34, Brand.Ink, TextAlign.Center, bold: true, wrap: false).Serif().AlongTop(top: 20, height: 52, sides: 20),
            boxTexts[side].AlongTop(top: 78, height: 52, sides: 24)).At(XOf(side), BoxY, 316, 540);
    }

    /// <summary>Place of a box beside the stack: Hush is -1, so it is on the left, and Spread is 1.</summary>
    static float XOf(YulunBox side) => (int)side * BoxDistance;

    static SKColor ColorOf(YulunBox side) => side == YulunBox.Spread ? new(0xFFCDEBDD) : new(0xFFD9DBEE);

    Panel MakePosterPanel()
    {
        var panel = new Panel { Color = Brand.Sheet, Radius = 20 }.Name("boxShuiJun");
        btnAdd = IconButton("add", size: 44, color: Brand.Accent, brand: Brand).WhileHeld(() => AddPosters(1)).Name("btnAdd").FromRight(14);
        btnDismiss = IconButton("minimise", size: 44, color: Brand.Accent, brand: Brand).WhileHeld(() => AddPosters(-1)).Name("btnDismiss").FromLeft(14);
        panel.WithChildren(btnAdd, btnDismiss, posterText.AlongTop(top: 12, height: 32, sides: 72));
        for (var i = 0; i < posterIcons.Length; i++)
        {
            var count = i + 1;
            posterIcons[i] = Icon("person", 28).At(0, 0);
            var button = Group("person" + count,
                posterIcons[i]).OnClick(() => SetPosters(count)).With(new ButtonScale());
            panel.WithChildren(button.FromBottomLeft(69 + i * 30, 6, 30, 44));
        }
        return panel;
    }

    // --- the cards of a turn -----------------------------------------------------------------------------------

    /// <summary>Shows the table with the cards of this turn, including those that are sorted already.</summary>
    public void Init()
    {
        Object.Active = true;
        Object.KillTweens();
        Object.Alpha = 0;
        Object.FadeTo(1, FadeSeconds);
        foreach (var info in Game.Placed.Concat(Game.Unplaced))
        {
            var piece = YulunNewsBox.Make(info, this);
            pieces.Add(piece);
            cardLayer.Add(piece);
            piece.Object.Position = new(0, -700);       // flies in from below
        }
        Arrange(0.35f);
        Refresh();
    }

    /// <summary>Lets every card fly into its city, and hides the table.</summary>
    public void Clear()
    {
        foreach (var (i, info) in Game.Cards.Index())
        {
            var card = pieces.Find(piece => piece.Info == info)!.Object;
            card.SetParent(board.TurnLayer, keepPlace: true);
            card.TakesPointer = false;
            card.ScaleTo(0.1f, FlightSeconds).With(Eases.InCubic).After(i * 0.12f);
            card.MoveWorldTo(board.CityOf(info).Object.WorldPosition, FlightSeconds).With(Eases.InOutQuad).After(i * 0.12f).Then(card.Destroy);
        }
        pieces.Clear();
        Object.FadeTo(0, FadeSeconds).Then(() => Object.Active = false);
    }

    /// <summary>Moves all cards to their places in the stack and the boxes.</summary>
    void Arrange(float time = 0.2f)
    {
        foreach (var piece in pieces)
        {
            var isInBox = piece.Info.Box != YulunBox.None;
            piece.Object.KillTweens();
            piece.Fold(isInBox);
            if (isInBox)
            {
                piece.Object.Active = true;
                MovePiece(piece, SlotPosition(piece.Info), scale: 1, alpha: 1);
                continue;
            }
            var depth = DepthInStack(piece.Info);
            var look = stackLooks[Math.Min(depth, stackLooks.Length - 1)];
            piece.Object.Active = depth < stackLooks.Length;
            MovePiece(piece, new(0, StackY + look.Y), look.Scale, look.Alpha);
        }

        void MovePiece(YulunNewsBox piece, Vector2 place, float scale, float alpha)
        {
            piece.Home = place;
            piece.GlideHome(time);
            piece.Object.ScaleTo(scale, time);
            piece.Object.FadeTo(alpha, time);
        }
    }

    /// <summary>Number of cards above this one in the stack.</summary>
    int DepthInStack(YulunNewsInfo info) => Game.Unplaced.Count - 1 - Game.Unplaced.ToList().IndexOf(info);

    /// <summary>Place of a card in its box: each new card lies below the one before.</summary>
    Vector2 SlotPosition(YulunNewsInfo info)
    {
        var place = Game.Placed.Where(card => card.Box == info.Box).ToList().IndexOf(info);
        return new(XOf(info.Box), BoxY + FirstSlot - place * SlotHeight);
    }

    /// <summary>Posters that support the top card.</summary>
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
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.ValueChanges);
        Refresh();
    }

    /// <summary>Shows the state of the table after every change.</summary>
    void Refresh()
    {
        ShowPosters();
        if (Game.TopCard is { } top) board.Select(board.CityOf(top));
        ShowBoxTexts();
        btnRun.Object.Active = Game.TopCard is null;
        bottomText.SetText(Instruction);
        Changed?.Invoke();
    }

    void ShowPosters()
    {
        var hired = PostersOfTopCard;
        posterText.SetText(() => I18N.Say("^yulun_label247", hired.ToString(), Game.FreePosters.ToString()));
        btnAdd.Interactable = Game.TopCard is not null && Game.FreePosters > 0;
        btnDismiss.Interactable = hired > 0;
        for (var i = 0; i < posterIcons.Length; i++)
        {
            posterIcons[i].Color = i < hired ? Brand.Accent : Brand.Line;
            posterIcons[i].Object.Parent!.Active = i < hired + Game.FreePosters;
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

    public bool CanDrag(YulunNewsBox piece) => piece.Info == Game.TopCard || Game.IsLastInBox(piece.Info);

    /// <summary>Highlights the box below the dragged card, and shrinks the card over it. Null ends the highlight.</summary>
    public void Hover(YulunNewsBox? piece)
    {
        var under = piece is null ? YulunBox.None : BoxUnder(piece, out _);
        if (under == hoveredBox) return;
        hoveredBox = under;
        foreach (var (side, box) in boxes)
        {
            var isHovered = side == hoveredBox;
            (box.Border, box.BorderWidth) = isHovered ? (Lamp, 6) : (Brand.Sheet.WithAlpha(120), 2);
            box.ColorTo(isHovered ? ColorOf(side).Mix(SKColors.White, 0.55f) : ColorOf(side), 0.12f);
            box.Object.ScaleTo(isHovered ? 1.03f : 1, 0.12f);
        }
        // A card from the stack is so large that it would hide the box. Cards from a box are small already.
        if (piece is { Info.Box: YulunBox.None }) piece.Object.ScaleTo(hoveredBox == YulunBox.None ? 1.05f : 0.7f, 0.12f);
    }

    /// <summary>Returns the box below the pointer that drags this card.</summary>
    /// <param name="isStack">True if the pointer is over the stack instead.</param>
    static YulunBox BoxUnder(YulunNewsBox piece, out bool isStack)
    {
        var input = Stage.Current.Input;
        var target = input.HitAll(input.Pixel, except: piece.Object).FirstOrDefault(o => o.Tag is SpreadTag or HushTag or StackTag);
        isStack = target?.Tag == StackTag;
        return target?.Tag switch { SpreadTag => YulunBox.Spread, HushTag => YulunBox.Hush, _ => YulunBox.None };
    }

    /// <summary>Puts the top card into a box.</summary>
    internal void PlaceTop(YulunBox box)
    {
        Game.PlaceTopCard(box);
        Arrange();
        Refresh();
    }

    /// <summary>Moves the last card of a box back to the stack. Any other card in a box only pulses.</summary>
    public void TakeBack(YulunNewsBox piece)
    {
        if (piece.Info.Box == YulunBox.None || board.IsTurnRunning) return;
        if (!Game.IsLastInBox(piece.Info))
        {
            piece.Object.Pulse();
            return;
        }
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.CardDropped);
        Game.TakeBack(piece.Info);
        piece.Object.ToFront();
        Arrange();
        Refresh();
    }

    /// <summary>
    /// Handles a card that was dropped: it moves into the box or onto the stack below it, or back to where it was.
    /// </summary>
    public void Drop(YulunNewsBox piece)
    {
        var info = piece.Info;
        var box = BoxUnder(piece, out var isStack);
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.CardDropped);
        var (wasInBox, isOverBox) = (info.Box != YulunBox.None, box != YulunBox.None);
        if (wasInBox && isStack) Game.TakeBack(info);
        else if (wasInBox && isOverBox) Game.MoveTo(info, box);
        else if (isOverBox) Game.PlaceTopCard(box);     // of the cards in the stack, only the top one can be dragged
        if (isOverBox) gameManager.soundManager.PlaySound(box == YulunBox.Spread ? "opinion/spread" : "opinion/hush");
        Hover(null);
        Arrange();
        Refresh();
    }
}
