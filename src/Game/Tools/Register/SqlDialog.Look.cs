/*
 * Builds the pages of the register's dialog once, in the constructor, and then switches between
 * them and animates them. ShowPage turns on one of four pages; the map is handled apart, as it
 * lies behind both introduction cards. A search passes through LowerCard, StartMachine, a TypeLine
 * for each printed line and ShowResult, and RaiseCard leads back to the fields. The order and the
 * waiting come from the routines in the class's other half, whose HasResult flag also stops the
 * spinning icon here.
 */
using static Game.Theme;

namespace Game;

/// <summary>The register's look: a card with two fields in a drawer, and an old machine that shows the result.</summary>
partial class SqlDialog
{
    static readonly Palette Cards = new(Ground: new(0xFFF3EAD6), Sheet: new(0xFFFFFBF2), Line: new(0xFFD6CBB0),
        Ink: new(0xFF2A2A22), Soft: new(0xFF6A6350), Accent: new(0xFF2F6B4C));

    /// <summary>
    /// Internal because the rows of the result, made by SqlItem, are drawn in the same colours.
    /// </summary>
    internal static readonly Palette MachineColors = new(Ground: new(0xFF17382F), Sheet: new(0xFF0B1D18), Line: new(0xFF2C5547),
        Ink: new(0xFFB5EBCB), Soft: new(0xFF76AB92), Accent: new(0xFFC9A45C));

    /// <summary>
    /// Y grows upwards. The lowered place is 572 below the raised one, which is more than the
    /// card's height of 520.
    /// </summary>
    const float Margin = 36, CardY = 12, LoweredCardY = -560;

    // The introduction.
    readonly Country country = new();
    readonly Image logo = Picture("Logo/register");
    readonly SceneObject introMap, firstIntro, secondIntro;

    // The question.
    readonly DragInputField nameField, factField;       // the second one is for any other detail, such as a telephone number
    readonly Panel nameLamp = MakeLamp(), factLamp = MakeLamp();
    readonly Text missing = OneLine("", brand: MachineColors);
    readonly Button searchButton;
    readonly SceneObject questionPage, card;

    // The answer.
    readonly SceneObject resultPage, resultLines = new("sqlList");
    readonly ScrollView scrollRect;
    readonly Image machineIcon = Icon("reload", 26, MachineColors.Accent);
    readonly Text machineText = OneLine("", brand: MachineColors), advice = OneLine("", Small, MachineColors.Soft);
    readonly Button againButton;
    readonly LooseCharacters looseCharacters = new(Margin, MachineColors);

    [Sample(":map", After = 2.8f)]
    static void Country() => Windows.Open<SqlDialog>();

    [Sample(":found", After = 9)]
    static void Found()
    {
        // Must be set before the window opens, because the dialog reads it at its start to decide
        // whether the introduction is played.
        playerdata.getSql = true;
        var register = Windows.Open<SqlDialog>();
        // Leaves time for the window to open and the card to rise before the fields are filled.
        Samples.Wait(1.5);
        // Takes the chapter's first person, so the chapter needs at least one entry. StartSearch
        // does nothing if the name or the birth date turns out blank.
        var person = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code)[0];
        register.nameField.SetContent(I18N.Say(person.name0), isEntered: true);
        register.factField.SetContent(person.birth, isEntered: true);
        register.StartSearch();
    }

    [Template("Dialog/sqlDialog"), Sample(After = 6)]
    SqlDialog()
    {
        width = 1232;
        height = 720;
        introMap = MakeMap();
        // The lambda reads secondIntro when the button is pressed. The field is still null here,
        // but set by then.
        firstIntro = MakeIntroCard("^sql_intro1", "^sql_intro1_text", "^sql_next", () => ShowPage(secondIntro!), "create_btn");
        secondIntro = MakeIntroCard("^sql_intro2", "^sql_intro2_text", "^sql_begin", StartUsing, "start_Btn");
        // The order matters from here on: MakeCard places both fields, MakeQuestionPage places the
        // card and the search button, and MakeResultPage places the scroll view and the again
        // button. Each part must exist before the page that takes it in.
        nameField = MakeField();
        factField = MakeField();
        searchButton = MainButton("^sql_search", StartSearch, "search", MachineColors);
        card = MakeCard();
        questionPage = MakeQuestionPage();
        resultLines.With(new LayoutGroup { Stretches = true, Spacing = 2, Top = 14, Bottom = 14, Right = 14 });
        scrollRect = Scroll(resultLines, brand: MachineColors);
        againButton = Button("^sql_again", SearchAgain, "back", MachineColors);
        resultPage = MakeResultPage();
        ShowMissing();

        var border = Block(Clear, radius: 12);
        border.Border = MachineColors.Accent.WithAlpha(70);
        border.BorderWidth = 2;
        // Later children lie over earlier ones: the map must come before the introduction cards,
        // and the loose characters come last, above all pages.
        Window(this, "^sql_title", icon: "tool-persons", color: MachineColors.Ground, content:
        [
            border.Fill(margin: 10),
            introMap.Fill(margin: 14),
            firstIntro.Fill(),
            secondIntro.Fill(),
            questionPage.Fill(),
            resultPage.Fill(),
            looseCharacters.Fill(),
        ]);
        this.At(-240, 0);
    }

    SceneObject[] Pages => [firstIntro, secondIntro, questionPage, resultPage];

    void ShowPage(SceneObject page)
    {
        // Compares by identity, so an object that isn't in Pages would turn all four off.
        foreach (var other in Pages) other.Active = other == page;
        introMap.Active = page == firstIntro || page == secondIntro;
        page.FadeIn(0.2f);
    }

    // --- the first time ----------------------------------------------------------------------------------------

    SceneObject MakeMap()
    {
        // The lights and the logo start invisible and ShowSeal fades them in. If the introduction
        // is skipped, Started hides the whole map instead.
        foreach (var city in country.AllLights) city.Alpha = 0;
        logo.FromBottomRight(100, 92, 150, 150);
        // With the pivot in the middle, the logo shrinks towards its own centre in ShowSeal.
        logo.Object.Pivot = new(0.5f);
        logo.Object.Alpha = 0;
        return Group("map", country, logo);
    }

    /// <summary>
    /// Yielded numbers are seconds to wait. With 20 lights the routine takes 0.3 + 20 × 0.12 + 0.25
    /// + 1.4 = 4.35 seconds, and then Welcome shows the first card.
    /// </summary>
    Routine ShowSeal()
    {
        yield return 0.3f;
        foreach (var city in country.AllLights)
        {
            // A fade lasts 0.5 seconds but the next begins after 0.12, so about four lights
            // brighten at the same time.
            city.FadeTo(1, 0.5f);
            yield return 0.12f;
        }
        logo.Object.Scale = new(1.6f);
        logo.Object.ScaleTo(1, 0.25f).With(Eases.InCubic);
        // Waiting for the fade is enough, since the scaling beside it also takes 0.25 seconds.
        yield return logo.Object.FadeTo(1, 0.25f);
        yield return 1.4f;
    }

    static SceneObject MakeIntroCard(string title, string text, string next, Action go, string buttonName)
    {
        const float cardWidth = 760, textMargin = 88, minHeight = 440, heightOfOthers = 290;      // of head and button
        var head = OneLine(title, 40, Cards.Ink, TextAlign.Center, font: "serif");
        var words = Paragraph(text, Body, Cards.Ink, TextAlign.Top);
        // PressedByKeys makes Enter and space press the button, where a plain main button takes
        // Enter alone.
        var button = MainButton(next, go, brand: Cards).PressedByKeys();
        // Measures the text at the width it gets on the card, 760 - 2 × 88 = 584. The sides of the
        // paragraph below must use the same margin, or the height won't fit.
        var textHeight = HeightOf(text, Body, width: cardWidth - 2 * textMargin, spacing: 1.3f);
        // Texts up to 150 high fit the smallest card, as 150 + 290 = 440; one of 200 makes it 490
        // high.
        var cardHeight = MathF.Max(minHeight, textHeight + heightOfOthers);
        return Group("systemIntro", MakeSheet(turn: -1).At(0, 0, cardWidth, cardHeight).WithChildren(
            Picture("Logo/register").FromTop(-48, 112, 112),
            head.AlongTop(top: 92, height: 56, sides: 48),
            words.AlongTop(top: 168, height: 0, sides: textMargin),
            button.FromBottom(40, 240, 56).Name(buttonName)));
    }

    // --- the question ------------------------------------------------------------------------------------------

    DragInputField MakeField()
    {
        var field = DropField(brand: Cards);
        field.Filled += _ => ShowMissing();
        // WhyNotIn compares this field with the one that FieldFor picks for the clue, and its
        // answer is the key of the refusal, or "" to accept.
        field.CheckNote = clue => WhyNotIn(field, clue);
        return field;
    }

    static Panel MakeLamp() => new() { Radius = 8, Border = Cards.Ink.WithAlpha(60), TakesPointer = false };

    /// <summary>Makes the card with the two fields.</summary>
    SceneObject MakeCard() => MakeSheet().WithChildren(
        Picture("Logo/register").FromTopLeft(Margin, 26, 72, 72),
        OneLine("^sql_title", 40, font: "serif", brand: Cards).AlongTop(top: 26, height: 48, left: 128, right: Margin),
        OneLine("^sql_subtitle", Small, Cards.Soft).AlongTop(top: 72, height: 26, left: 130, right: Margin),
        Block(new(0x66B8421F)).AlongTop(top: 118, height: 2),
        MakeFieldRow("^sql_name", "^sql_name_like", nameField, nameLamp).AlongTop(top: 138, height: 136, sides: Margin),
        MakeFieldRow("^sql_fact", "^sql_fact_like", factField, factLamp).AlongTop(top: 274, height: 136, sides: Margin));

    static Panel MakeFieldRow(string name, string examples, DragInputField field, Panel lamp) => Block(Clear).WithChildren(
        lamp.FromTopLeft(2, 9, 16, 16),
        OneLine(name, bold: true, brand: Cards).AlongTop(height: 32, left: 32),
        OneLine(examples, Small, Cards.Soft, TextAlign.Right).AlongTop(height: 32, left: 240),
        field.AlongTop(top: 40, height: 60));

    /// <summary>Makes the drawer with the card and two empty ones behind it. Its front covers their lower part.</summary>
    SceneObject MakeQuestionPage()
    {
        var frontColor = MachineColors.Ground.Mix(SKColors.White, 0.07f);
        var front = new Panel { Color = frontColor, Border = MachineColors.Accent.WithAlpha(110), Radius = 12, Shadow = 30 };
        // The button takes 32 + 300 = 332 from the right edge, so the message, which ends at 380,
        // keeps 48 clear of it.
        front.WithChildren(
            missing.Fill(left: Margin + 6, right: 380),
            searchButton.FromRight(Margin - 4, 300, 64).Name("sql_searchBox"));
        return Group("socialBox",
            MakeSheet(turn: 1.1f).At(0, 42, 832, 500),
            MakeSheet(turn: -0.7f).At(0, 30, 856, 510),
            card.At(0, CardY, 880, 520),
            front.AlongBottom(bottom: 32, height: 124, sides: 112));
    }

    /// <summary>Shows the page with the card and raises the card from its drawer.</summary>
    void RaiseCard()
    {
        ShowPage(questionPage);
        ShowMissing();
        // Starts from the drawer even if the card is already up, as it is after the constructor
        // has placed it at CardY.
        card.Y = LoweredCardY;
        card.MoveYTo(CardY, 0.35f).With(Eases.OutCirc);
    }

    /// <summary>
    /// Returns the tween so that Search can wait until the card is down before StartMachine changes
    /// the page.
    /// </summary>
    Tween LowerCard() => card.MoveYTo(LoweredCardY, 0.3f).With(Eases.InCubic);

    /// <summary>Shows which of the two fields are still empty, and enables the search when both are filled.</summary>
    void ShowMissing()
    {
        // HasName and HasFact trim the content, so a field with nothing but blanks counts as empty
        // and its lamp shows just the border.
        nameLamp.Color = HasName ? Cards.Accent : SKColors.Transparent;
        factLamp.Color = HasFact ? Cards.Accent : SKColors.Transparent;
        var isComplete = HasName && HasFact;
        // StartSearch checks both fields again, since it can also be called without this button.
        searchButton.Interactable = isComplete;
        missing.Color = isComplete ? MachineColors.Ink : MachineColors.Accent.Mix(SKColors.White, 0.3f);
        missing.SetText((HasName, HasFact) switch
        {
            (true, true) => "^sql_ready",
            (true, false) => "^sql_needfact",
            (false, true) => "^sql_needname",
            (false, false) => "^sql_needboth",
        });
    }

    // --- the answer --------------------------------------------------------------------------------------------

    SceneObject MakeResultPage()
    {
        var screen = new Panel { Color = MachineColors.Sheet, Radius = 8 };
        screen.WithChildren(scrollRect.Fill(left: 10, top: 4, right: 4, bottom: 4));
        // The screen stops 104 above the bottom, which leaves a strip for the icon, the two texts
        // and the button.
        return Group("socialRun",
            screen.Fill(left: 16, top: 20, right: 16, bottom: 104),
            Group("state", machineIcon).FromBottomLeft(Margin, 41, 26, 26),
            machineText.AlongBottom(bottom: 50, height: 30, left: Margin + 44, right: 340),
            advice.AlongBottom(bottom: 22, height: 26, left: Margin + 44, right: 340),
            againButton.FromBottomRight(Margin - 18, 24, 280, 60).Name("searchAgain"));
    }

    void TypeLine(string line)
    {
        var words = MonoText("", MachineColors.Soft);
        // At 0.01 seconds a character, the 0.3 seconds that Search waits after each line are
        // enough for about 30 characters.
        var typing = new TypewriterEffect { SecondsPerCharacter = 0.01f };
        // The line is still empty when it is added, so a fixed height reserves its place in the
        // list.
        words.Object.With(typing).Height = 25;
        Show(words);
        typing.StartEffect(line);
    }

    void Show(SceneObject line)
    {
        resultLines.Add(line);
        scrollRect.ScrollToEnd();
    }

    /// <param name="why">Key of the reason why no person was found.</param>
    void ShowResult(List<string[]> persons, string why = "")
    {
        // Called by Search after the machine has run, and by StartUsing for an earlier result
        // without StartMachine. So it must set the icon, the texts and the button itself. Both
        // callers set HasResult right afterwards, before another frame can turn the icon.
        var isFound = persons.Count > 0;
        // Dims what was typed so far; it must come before the new lines are added, so that they
        // stay bright.
        foreach (var line in resultLines.Children) line.FadeTo(0.8f, 0.3f);
        if (isFound) ShowTable(); else TypeLine("Failed");
        machineText.SetText(isFound ? "^search_success" : "^search_failed");
        machineText.Color = isFound ? MachineColors.Ink : Warning;
        ShowAdvice();
        machineIcon.Source = isFound ? "Icon/check" : "Icon/question";
        // Frame may have left the icon at any angle.
        machineIcon.Object.Rotation = 0;
        againButton.Object.Active = true;

        void ShowTable()
        {
            Show(SqlItem.Border());
            Show(SqlItem.Head());
            Show(SqlItem.Border());
            foreach (var person in persons)
            {
                // When the row's clues have been taken, the advice is worked out again and can
                // change from "^sql_take" to "^sql_known".
                var row = new SqlItem { Taken = ShowAdvice };
                row.InitContent(person);
                Show(row);
            }
            Show(SqlItem.Border());
        }

        void ShowAdvice()
        {
            // A record whose clue field is "0" has no clues and gives "^sql_needless". With "3;7"
            // the advice is "^sql_take" while either clue isn't owned, and "^sql_known" once both
            // are.
            var hasClues = persons.Exists(person => SqlItem.Clues(person).Length > 0);
            if (!isFound) advice.SetText(why);
            else if (HasNewClues(persons)) advice.SetText("^sql_take");
            else advice.SetText(hasClues ? "^sql_known" : "^sql_needless");
        }
    }

    protected override void Frame()
    {
        // Scaling by the frame's time keeps the speed the same at any frame rate: a frame of 0.02
        // seconds turns the icon by 10.
        if (resultPage.Active && !HasResult) machineIcon.Object.Rotation -= 500 * Clock.Delta;
    }

    /// <summary>
    /// Undoes what an earlier ShowResult left on the page. The content of machineText isn't set
    /// here, because ShowRoute keeps writing it until HasResult is true. HasResult must therefore
    /// be false at this point, which SearchAgain sees to.
    /// </summary>
    void StartMachine()
    {
        ShowPage(resultPage);
        againButton.Object.Active = false;
        machineIcon.Source = "Icon/reload";
        machineText.Color = MachineColors.Ink;
        advice.SetText("^search_going");
    }

    // --- parts -------------------------------------------------------------------------------------------------

    static SceneObject MakeSheet(float turn = 0)
    {
        var sheet = new Panel { Color = Cards.Ground, Radius = 8, Shadow = 16 }.Object;
        sheet.Rotation = turn;
        return sheet;
    }

    /// <summary>
    /// SqlItem measures a dash in this style to place its cells below the printed heads, so a
    /// change of font or size here moves the whole table alike.
    /// </summary>
    internal static Text MonoText(string text, SKColor color)
    {
        var style = new TextStyle { Font = "mono", Size = Small, Color = color, Align = TextAlign.Left };
        // Without wrapping, a border or head line stays in one piece. SqlItem turns wrapping on
        // again for the address and mail cells.
        return new() { Content = text, Style = style with { Wrap = false, Rich = false } };
    }
}
