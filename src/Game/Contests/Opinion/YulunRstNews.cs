/*
 * Pops up the outcome of each card on a sheet over the map while a turn runs. The constructor
 * builds the sheet fully transparent and subscribes to two events of the board. CardRead places
 * the sheet, swaps its texts, arrow and mark colour according to whether the card calms, and
 * replays the fade-in; TurnEnded fades the sheet out. One sheet serves all cards, so each new card
 * overwrites the one before.
 */
using static Game.PublicCalm;

namespace Game;

/// <summary>Shows the result of each card while a turn runs.</summary>
sealed class YulunRstNews : Component
{
    const float FadeSeconds = 0.2f, TextWidth = 420, Padding = 28;

    static readonly SKColor upsetColor = new(0xFFB8453E);

    readonly YulunDialog board;
    readonly Text headline = Paragraph("", Theme.Small, Brand.Soft);
    readonly Text result = Paragraph("", 30, Brand.Ink, bold: true, spacing: 1.15f);

    // The coloured mark says whether the card has made its city calmer.
    readonly Panel mark = Block(Brand.Accent, radius: 16);
    readonly Image arrow = Icon("chevron-up", 20, SKColors.White);
    readonly Text effect = OneLine("", Theme.Small, SKColors.White, bold: true);

    public YulunRstNews(YulunDialog board)
    {
        this.board = board;
        effect.Fit = Fit.Both;
        var row = new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f,
            Spacing = 6, Left = 10, Right = 14, Top = 5, Bottom = 5,
        };
        mark.Object.With(row).WithChildren(arrow, effect);
        var sheet = new Panel { Color = Brand.Sheet, Radius = 14, Shadow = 30, TakesPointer = false };
        var column = new LayoutGroup { FitsAcross = true, Spacing = 12, Left = Padding, Right = Padding, Top = 24, Bottom = 24 };
        Object.With(sheet).With(column);
        Object.Alpha = 0;
        // The sheet is 420 + 2 * 28 = 476 wide, so that the texts keep their full TextWidth
        // between the paddings.
        this.Name("yulunRstNews").FromBottom(40, TextWidth + 2 * Padding, 200).WithChildren(
            mark,
            result.At(0, 0, TextWidth, 40),
            headline.At(0, 0, TextWidth, 40));
        board.CardRead += Show;
        board.TurnEnded += FadeOut;
    }

    [Sample(Chapter = "110004", After = 5)]
    static void Sample()
    {
        var board = YulunDialog.OpenDealt();
        while (board.Game.TopCard is not null) board.Game.PlaceTopCard(YulunBox.Spread);
        board.RunTurn();
    }

    void Show(YulunNewsInfo card)
    {
        PlaceBetweenCities();
        headline.SetText(card.News.name);
        result.SetText(card.Calms ? card.News.uprst : card.News.downrst);
        effect.SetText(EffectLabel(card));
        arrow.Source = card.Calms ? "Icon/chevron-up" : "Icon/chevron-down";
        mark.Color = card.Calms ? Brand.Accent : upsetColor;
        FadeIn();
    }

    /// <summary>
    /// Calms is tested first, so UpsetsInBothBoxes only matters for a card that upsets: true gives
    /// "^yulun_back", false gives "^yulun_upsetter".
    /// </summary>
    static string EffectLabel(YulunNewsInfo card)
    {
        if (card.Calms) return "^yulun_calmer";
        var wasHushedBefore = card.UpsetsInBothBoxes;       // such news come back, and can't be sorted right
        return wasHushedBefore ? "^yulun_back" : "^yulun_upsetter";
    }

    /// <summary>Places the result between two southern cities. The map can have been scaled since the last card.</summary>
    void PlaceBetweenCities() => Object.X = (board.Country.PlaceOf("driord").X + board.Country.PlaceOf("aridru").X) / 2;

    void FadeIn()
    {
        // A fade still running from the last card would work against the new one. Scale and alpha
        // are then reset, so each card starts from the same state.
        Object.KillTweens();
        Object.Scale = new(0.9f);
        Object.Alpha = 0;
        Object.ScaleTo(1, FadeSeconds);
        Object.FadeTo(1, FadeSeconds);
    }

    void FadeOut()
    {
        // The turn may end within FadeSeconds of the last card, while its fade-in still runs.
        Object.KillTweens();
        Object.FadeTo(0, FadeSeconds);
    }
}
