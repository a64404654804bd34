/*
 * Builds the board and brings it onto the screen. The constructor makes the panels, a YulunMap for
 * each city and the restart question, and stacks them while the board is still transparent.
 * Started then fills the panels and runs Appear, which fades everything in and hands over to
 * ContinueGame; that may call ShowDealButton, here and again after each turn. The samples at the
 * end open the board at chosen stages of a turn.
 */
using static Game.PublicCalm;

namespace Game;

partial class YulunDialog
{
    /// <summary>
    /// SeaWidth is the part of the map that a panel may cover. The left margin of the map is
    /// therefore 24 + 400 - 150 = 274, not the full 424.
    /// </summary>
    const float PanelWidth = 400, DataPanelWidth = 328, Margin = 24, Gap = 14, SeaWidth = 150, TopMargin = 56;
    const float FadeInSeconds = 0.9f, PanelFadeSeconds = 0.3f;

    /// <summary>The map. Its left and right edge are only sea, so the panels may cover so much of it.</summary>
    public Country Country { get; } = new()
    {
        PanelMargins = new(left: Margin + PanelWidth - SeaWidth, top: TopMargin, right: SeaWidth, bottom: 0),
    };

    /// <summary>Holds the effects of a running turn, in front of the map and behind the panels.</summary>
    public SceneObject TurnLayer { get; } = Group("turn");

    internal YulunTimeDialog clockPanel { get; } = new();
    internal YulunPenziDialog groupsPanel { get; } = new();
    internal YulunNewsControlBox CardTable { get; }
    readonly YulunNewsDialog rankingPanel = new();
    readonly YulunDataDialog dataPanel = new();
    readonly YulunMap[] maps;
    readonly Button dealButton;

    [Template("Dialog/Yulun/yulunDialog")]
    YulunDialog()
    {
        // The table needs the board itself, which a property initializer can't pass. Game and
        // Country do have initializers, so both exist by now and MakeMap can use them.
        CardTable = new(this);
        maps = [.. Game.Cities.Select(MakeMap)];
        dealButton = PillButton("^yulun_cards", Deal, "inbox");
        var restartQuestion = MakeRestartQuestion();
        var restartButton = MakeRestartButton(restartQuestion.Show);
        AddFaces(clockPanel, rankingPanel, groupsPanel, dataPanel);
        var haze = Block(new(0x2E9FD8D0));

        Object.Layer = ZOrder.Boards;
        // Stays invisible until Appear fades it in.
        Object.Alpha = 0;
        Object.With(new Panel { Color = Sea });
        // Later children lie in front of earlier ones, so the restart question comes last.
        // YulunCourseManager looks up the deal button by the name given here, so both have to
        // change together. The button starts hidden and waits for ShowDealButton.
        this.Fill().WithChildren(
            Country,
            haze.Fill(),
            TurnLayer.Fill(),
            CardTable.Fill(),
            clockPanel.FromTopLeft(Margin, Margin, PanelWidth, YulunTimeDialog.Height),
            rankingPanel.FromTopLeft(Margin, Margin + YulunTimeDialog.Height + Gap, PanelWidth, YulunNewsDialog.Height),
            groupsPanel.FromBottomLeft(Margin, Margin, PanelWidth, YulunPenziDialog.Height),
            dataPanel.Pin(1, 0.5f).At(-Margin, -36, DataPanelWidth, YulunDataDialog.Height),
            dealButton.Name("yulunBtnCtrlDialog").Pin(0.5f, 0).At(60, 32, 320, 68).Hide(),
            restartButton.FromTopRight(Margin, YulunDanmu.LowerEdge, 52, 52),
            restartQuestion);
    }

    /// <summary>Draws the people of a city over its lights on the map of the country.</summary>
    YulunMap MakeMap(YulunCity city)
    {
        var map = new YulunMap(city);
        map.Clicked += () => SelectByClick(map);
        // As a child of the lights, the map of the people keeps to their place on the country.
        Country.LightsOf(city.Name).Add(map.Name(city.Name + "People").Fill());
        return map;
    }

    static Panel MakeRestartButton(Action clicked)
    {
        // The radius is half of the 52 that the constructor gives the panel, which makes it a
        // circle.
        var button = IconButton("reload", clicked, 44, Brand.Accent, Brand).Tooltip("^chapter_again", Side.Left);
        return new Panel { Color = Brand.Sheet, Radius = 26, Shadow = 14 }.WithChildren(button.Name("btnReplay"));
    }

    DeleteWindow MakeRestartQuestion()
    {
        var question = Confirm("^yulun_replay");
        // The board doesn't restart anything itself: it closes the question and leaves the rest to
        // the listeners of RestartConfirmed. The same window is shown again at the next click on
        // the button.
        question.confirmCallback = () =>
        {
            question.Hide();
            RestartConfirmed?.Invoke();
        };
        return question;
    }

    static void AddFaces(params Component[] panels)
    {
        foreach (var panel in panels) panel.Object.With(new Panel { Color = Brand.Sheet, Radius = 22, Shadow = 20 });
    }

    /// <summary>Fades in the map, then one panel after the other, and continues the game.</summary>
    Routine Appear()
    {
        // This is also the order in which the panels appear. They are made transparent one by one,
        // or they would fade in together with the map.
        SceneObject[] panels = [clockPanel, groupsPanel, rankingPanel, dataPanel];
        foreach (var panel in panels) panel.Alpha = 0;
        yield return null;      // the map is scaled to the screen meanwhile, and its pictures are prepared for that size
        yield return Image.Prepare(Object);
        yield return Object.FadeTo(1, FadeInSeconds);
        foreach (var panel in panels)
        {
            // Isn't waited for: a panel starts every 0.2 seconds but takes 0.3, so the movements
            // overlap.
            SlideIn(panel);
            yield return 0.2f;
        }
        // Comes last, so that neither the button nor the cards of a saved turn show up before the
        // panels.
        ContinueGame();
    }

    /// <summary>Lets a panel slide in from its side of the screen.</summary>
    static void SlideIn(SceneObject panel)
    {
        // The place from the layout is the goal, so it has to be read before the panel is shifted.
        var endX = panel.X;
        // Only the data panel is pinned to the right edge, with an anchor of 1. It comes from 60
        // further right, the others from 60 further left.
        var isAtRight = panel.AnchorMin.X > 0;
        panel.X += isAtRight ? 60 : -60;
        panel.FadeTo(1, PanelFadeSeconds);
        panel.MoveXTo(endX, PanelFadeSeconds);
    }

    void ShowDealButton()
    {
        var button = dealButton.Object;
        button.Active = true;
        // Set each time, because the last animation left the scale at 1. OutBack goes slightly
        // beyond the full size before it settles.
        button.Scale = new(0.8f);
        button.ScaleTo(1, 0.3f).With(Eases.OutBack);
    }

    // --- samples -----------------------------------------------------------------------------------------------

    [Sample(Chapter = "110004")]
    static void Sample() => new Opinion().Begin();
    [Sample(":cards", Chapter = "110004")]
    static void Cards() => OpenDealt();
    [Sample(":placed", Chapter = "110004")]
    static void Placed() => OpenSorted(3);
    [Sample(":run", Chapter = "110004")]
    static void Run() => OpenSorted(5);
    /// <summary>
    /// RunTurn does nothing while a card is left on top, so the number given here has to empty the
    /// pile.
    /// </summary>
    [Sample(":turn", Chapter = "110004", After = 8)]
    static void Running() => OpenSorted(5).RunTurn();

    /// <summary>
    /// The wait gives Appear time to finish: 0.9 seconds for the map and four times 0.2 for the
    /// panels, after the pictures are prepared. If a saved turn is on the table by then, Deal has
    /// no effect.
    /// </summary>
    internal static YulunDialog OpenDealt()
    {
        new Opinion().Begin();
        Samples.Wait(3);
        var board = Windows.Find<YulunDialog>()!;
        board.Deal();
        return board;
    }

    /// <param name="cards">How many cards are sorted already.</param>
    static YulunDialog OpenSorted(int cards)
    {
        var board = OpenDealt();
        for (var i = 0; i < cards; i++)
        {
            // Hushes a card that would upset people if it were spread, and spreads the others. The
            // top card is read anew each time, as placing one uncovers the next; there must be at
            // least as many cards as asked for.
            var upsets = YulunNews.Upsets(board.Game.TopCard!.News, YulunBox.Spread);
            board.CardTable.PlaceTopCard(upsets ? YulunBox.Hush : YulunBox.Spread);
        }
        return board;
    }
}
