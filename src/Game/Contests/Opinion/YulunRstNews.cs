using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Shows the result of each card while a turn runs.</summary>
sealed class YulunRstNews : Component
{
    const float FadeSeconds = 0.2f, TextWidth = 420;

    static readonly SkiaSharp.SKColor calm = YulunDialog.Brand.Accent, upset = new(0xFFB8453E);

    readonly Text info, type, result;
    readonly Image arrow;
    readonly Panel mark;

    public YulunRstNews(YulunDialog board)
    {
        var brand = YulunDialog.Brand;
        info = Paragraph("", Small, brand.Soft);
        result = Paragraph("", 30, brand.Ink, bold: true, spacing: 1.15f);
        type = Label("", Small, SkiaSharp.SKColors.White, bold: true, wrap: false);
        type.Fit = Fit.Both;
        mark = Block(calm, 16);
        arrow = Icon("chevron-up", 20, SkiaSharp.SKColors.White);
        mark.WithChildren(arrow, type)
            .Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = 6, Left = 10, Right = 14, Top = 5, Bottom = 5, CrossAlign = 0.5f });
        Object.With(new Panel { Color = brand.Sheet, Radius = 14, Shadow = 30, TakesPointer = false })
            .With(new LayoutGroup { Spacing = 12, Left = 28, Right = 28, Top = 24, Bottom = 24, FitsAcross = true }).Name("yulunRstNews")
.FromBottom(40, TextWidth + 56, 200).WithChildren(
    mark,
    result.At(0, 0, TextWidth, 40),
    info.At(0, 0, TextWidth, 40));
        Object.Alpha = 0;
        board.CardRead += card =>
        {
            // In the middle between two southern cities. The map can have been
            // scaled since the last card, to fit another size of the screen.
            Object.X = (board.Country.PlaceOf("driord").X + board.Country.PlaceOf("aridru").X) / 2;
            PlayNews(card);
        };
        board.TurnEnded += () =>
        {
            Object.KillTweens();
            Object.FadeTo(0, FadeSeconds);
        };
    }

    [Sample(Chapter = "110004", After = 5)]
    static void Sample()
    {
        new Opinion().Begin();
        Samples.Wait(3);
        var board = Windows.Find<YulunDialog>()!;
        board.Deal();
        while (board.Game.TopCard is not null) board.Game.PlaceTopCard(YulunBox.Spread);
        board.RunTurn();
    }

    void PlayNews(YulunNewsInfo card)
    {
        info.SetText(card.News.name);
        result.SetText(card.Calms ? card.News.uprst : card.News.downrst);
        // Hushed news can come back; only such a card upsets its city from both boxes.
        var upsetLabel = card.UpsetsInBothBoxes ? "^yulun_back" : "^yulun_upsetter";
        type.SetText(card.Calms ? "^yulun_calmer" : upsetLabel);
        arrow.Source = card.Calms ? "Icon/chevron-up" : "Icon/chevron-down";
        mark.Color = card.Calms ? calm : upset;
        Object.KillTweens();
        (Object.Scale, Object.Alpha) = (new(0.9f), 0);
        Object.ScaleTo(1, FadeSeconds);
        Object.FadeTo(1, FadeSeconds);
    }
}
