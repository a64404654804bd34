using static Game.Theme;

namespace Game;

/// <summary>The password cracker's look: slots for clues on the left, and on the right how many percent they add up to.</summary>
partial class PasswordDialog1
{
    internal static readonly Palette Brand = new(Ground: new(0xFF211813), Sheet: new(0xFF120D0A), Line: new(0xFF54402F),
        Ink: new(0xFFF6E7D2), Soft: new(0xFFBCA58A), Accent: new(0xFFFFB350));

    const int PasswordLength = 8;
    const float TubeWidth = 38, TubeGap = 4;
    const float Edge = 36, ColumnWidth = 364, Gap = 20, ResultWidth = 372;
    const float SlotsTop = 84, SlotsWidth = 2 * ColumnWidth + Gap;

    readonly TypewriterEffect questionTyping = new() { SecondsPerCharacter = 0.015f };

    /// <summary>The slots by their kinds, from 1 to 7. The first is for the name.</summary>
    readonly PasswordItem[] slots;

    readonly PasswordInfoArrange autoFill;

    // The result.
    readonly Image face = new() { Framing = Framing.Cover, Radius = 52 };
    readonly Text personName = OneLine("", align: TextAlign.Center, brand: Brand);
    readonly Text percentText = OneLine("", 64, Brand.Accent, TextAlign.Center, font: "mono");
    readonly Text missingText = Paragraph("", Small, Brand.Soft, TextAlign.Top, spacing: 1);
    readonly Meter progressBar = Meter(12, Brand);
    readonly Tube[] tubes = Tube.MakeRow(PasswordLength, TubeWidth);
    readonly Button startButton;
    readonly LooseCharacters looseCharacters = new(Edge, Brand);
    int shownNotes;

    [Sample(":full")]
    static void Known() => Windows.Open<PasswordDialog1>().Delay(1, () =>
    {
        var cracker = Windows.Find<PasswordDialog1>()!;
        var first = Samples.Clue(clue => clue.passwordID != "");
        foreach (var clue in Tables.Clues.Values.Where(clue => clue.passwordID == first.passwordID))
            ((INoteTarget)cracker).Drop(clue);
    });

    [Sample(":info")]
    static void Explained() =>
        Windows.Open<PasswordDialog1>().Delay(1, () => Windows.Find<PasswordDialog1>()!.Object.Find("infoBox")!.Active = true);

    [Template("Dialog/passwordDialog")]
    PasswordDialog1()
    {
        width = 1232;
        height = 640;
        var question = OneLine("", Title, Brand.Ink);
        question.Object.With(questionTyping);
        slots = [.. Enumerable.Range(1, 7).Select(type => new PasswordItem(this, type))];
        var nameSlot = slots[0];
        var otherSlots = slots[1..];
        var alert = OneLine("", Small, Warning);
        autoFill = new PasswordInfoArrange
        {
            nameitem = nameSlot,
            inputList = otherSlots,
            personOfSlots = () => Suspect,      // changes with the clues in the slots
            alert = alert,
        };
        var fillButton = Button("^password_import", autoFill.FillSlots, "tool-persons", Brand);
        fillButton.Object.With(autoFill);
        startButton = MainButton("^password_start", StartCrack, "unlocked", Brand).DisabledReason("^password_empty");
        var infoBox = MakeInfoBox();
        var infoButton = IconButton("question", () => infoBox.Active = !infoBox.Active, 44, brand: Brand);

        const float secondColumn = Edge + ColumnWidth + Gap;
        Window(this, "^password_title", icon: "tool-password", color: Brand.Ground, content:
        [
            question.AlongTop(top: 24, height: 40, left: Edge, right: ResultWidth + 2 * Edge),
            nameSlot.FromTopLeft(Edge, SlotsTop, ColumnWidth, PasswordItem.Height),
            fillButton.FromTopLeft(secondColumn, SlotsTop + 34, ColumnWidth, 58).Name("infoBtn"),
            alert.FromTopLeft(secondColumn, SlotsTop, ColumnWidth, 30).Hide(),
            Block(Brand.Line).FromTopLeft(Edge, SlotsTop + PasswordItem.Height + 18, SlotsWidth, 1),
            .. PlaceInTwoColumns(otherSlots),
            PlaceOnRightHalf(MakeResultBox()),
            infoButton.FromTopLeft(Edge + SlotsWidth - 44, 22).Name("showInfoBtn"),
            PlaceOnRightHalf(infoBox).Hide(),
            looseCharacters.Fill(),
        ]);
        this.At(-240, 0);
        ShowPercent(clue: null);
    }

    void TypeQuestion() => questionTyping.StartEffect(I18N.Say("^txt_pwtitle"));

    /// <summary>Places the slots for facts in two columns below the slot for the name.</summary>
    static IEnumerable<SceneObject> PlaceInTwoColumns(PasswordItem[] factSlots)
    {
        const float firstRowTop = SlotsTop + PasswordItem.Height + 36, rowDistance = PasswordItem.Height + 20;
        foreach (var (i, slot) in factSlots.Index())
        {
            var (column, row) = (i % 2, i / 2);
            var left = Edge + column * (ColumnWidth + Gap);
            var top = firstRowTop + row * rowDistance;
            yield return slot.FromTopLeft(left, top, ColumnWidth, PasswordItem.Height).Object;
        }
    }

    static SceneObject MakeInfoBox()
    {
        var infoBox = new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Accent }.Name("infoBox").Object;
        return infoBox.OnClick(() => infoBox.Active = false).WithChildren(
            Label("^password_info", Body, Brand.Ink).Fill(left: 28, top: 44, right: 24, bottom: 20),
            Icon("close", 20, Brand.Soft).FromTopRight(18, 18));
    }

    /// <summary>Makes the box with the password's owner, the clues' sum in percent, and the button that starts a run.</summary>
    SceneObject MakeResultBox()
    {
        var frame = new Panel { Color = Brand.Ground, Radius = 56, Border = Brand.Line, BorderWidth = 2, TakesPointer = false };
        frame.WithChildren(Icon("question", 44, Brand.Line), face.At(0, 0, 104, 104));
        var tubesWidth = PasswordLength * TubeWidth + (PasswordLength - 1) * TubeGap;
        return new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line }.WithChildren(
            frame.FromTop(24, 112, 112),
            personName.AlongTop(top: 142, height: 32, sides: 20),
            percentText.AlongTop(top: 176, height: 76, sides: 20),
            progressBar.AlongTop(top: 262, height: 12, sides: 28),
            missingText.AlongTop(top: 280, height: 50, sides: 20),
            Row(TubeGap, tubes.Select(tube => tube.Object)).FromTop(346, tubesWidth, 64),
            startButton.AlongBottom(bottom: 28, height: 64, sides: 28).Name("btn_go"));
    }

    static SceneObject PlaceOnRightHalf(SceneObject o) => o.FromTopRight(Edge - 8, 28, ResultWidth, 531);

    /// <summary>Shows the percentage, and the person whose password it is about.</summary>
    /// <param name="clue">A clue about this person; null if no slot counts.</param>
    void ShowPercent(ClueRow? clue)
    {
        var isEnough = percent == 100;
        var share = percent / 100;
        var hasGrown = progressBar.Level < share;
        progressBar.AnimateTo(share, 0.2f);
        percentText.Object.Scale = new(hasGrown ? 1.2f : 1);
        percentText.Object.ScaleTo(1, 0.25f);
        percentText.Content = FormattableString.Invariant($"{percent}%");
        var personTab = clue is null ? null : TabOf(clue);
        face.Sprite = personTab?.Portrait;
        personName.SetText(personTab?.Name ?? clue?.name ?? "^password_nobody");
        missingText.Color = isEnough ? Brand.Accent : Brand.Soft;
        ShowMissing();
        foreach (var tube in tubes) tube.Show(isEnough ? "*" : "", lit: isEnough);
    }

    /// <summary>The tab of the evidence box for the person whom the clue is about; null if there is none yet.</summary>
    static NoteTab? TabOf(ClueRow clue)
    {
        var persons = clue.role.Ids();
        return Home.CaseEvidence.Tabs.FirstOrDefault(tab => persons.Contains(tab.PersonId));
    }

    /// <summary>Shows how many percent are missing, and a hint how to get them.</summary>
    void ShowMissing()
    {
        shownNotes = playerdata.itemlist.Count;     // a new note changes the hint
        if (Missing is { } clues) missingText.SetText(() => I18N.JoinSentences(PercentLeft(), clues.NextHint(tried: false)));
        else if (percent == 100) missingText.SetText("^password_enough");
        else missingText.SetText("^password_empty");        // no slot counts yet

        string PercentLeft() => I18N.Say("^password_notyet", FormattableString.Invariant($"{100 - percent}"));
    }

    protected override void Frame()
    {
        startButton.Interactable = slots.Any(slot => slot.Entry.Trim() != "");       // any text is enough for a try
        if (shownNotes != playerdata.itemlist.Count) ShowMissing();
    }
}
