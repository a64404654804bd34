using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// The look of the password cracker: slots for clues on the left, and on the right how many percent they add up to.
/// </summary>
partial class PasswordDialog1
{
    internal static readonly Palette Brand = new(Ground: new(0xFF211813), Sheet: new(0xFF120D0A), Line: new(0xFF54402F), Ink: new(0xFFF6E7D2), Soft: new(0xFFBCA58A), Accent: new(0xFFFFB350));

    const int PasswordLength = 8;
    const float Edge = 36, ColumnWidth = 364, Gap = 20, ResultWidth = 372;

    TypewriterEffect questionTyping = null!;
    Text percentText = null!, personName = null!, missingText = null!;
    Image face = null!;
    Meter progressBar = null!;
    Button startButton = null!;
    Tube[] tubes = null!;
    LooseCharacters looseCharacters = null!;
    PasswordInfoArrange autoFill = null!;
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
    static SceneObject Look()
    {
        var cracker = new PasswordDialog1 { width = 1232, height = 640 };
        cracker.slots = [.. Enumerable.Range(1, 7).Select(type => PasswordItem.Make(cracker, type))];
        cracker.looseCharacters = LooseCharacters.Make(Edge, Brand);
        return Window(cracker, "^password_title", icon: "tool-password", color: Brand.Ground, content:
        [
            cracker.MakeQuestion().AlongTop(top: 24, height: 40, left: Edge, right: ResultWidth + 2 * Edge), .. cracker.Slots(), cracker.ResultBox(), .. Info(), cracker.looseCharacters,
        ]).At(-240, 0);
    }

    Text MakeQuestion()
    {
        questionTyping = new TypewriterEffect { SecondsPerCharacter = 0.015f };
        var question = OneLine("", Title, Brand.Ink);
        question.Object.With(questionTyping);
        return question;
    }

    void TypeQuestion() => questionTyping.StartEffect(I18N.Say("^txt_pwtitle"));

    /// <summary>A button with a question mark, and the explanation that it opens over the right half of the window.</summary>
    static IEnumerable<SceneObject> Info()
    {
        const float breadth = 2 * ColumnWidth + Gap;
        var infoBox = new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Accent }.Name("infoBox").Object;
        infoBox.OnClick(() => infoBox.Active = false).WithChildren(
            Label("^password_info", Body, Brand.Ink).Fill(left: 28, top: 44, right: 24, bottom: 20),
            Icon("close", 20, Brand.Soft).FromTopRight(18, 18));
        yield return IconButton("question", () => infoBox.Active = !infoBox.Active, 44, brand: Brand).Name("showInfoBtn").FromTopLeft(Edge + breadth - 44, 22);
        yield return OnRightHalf(infoBox).Hide();
    }

    IEnumerable<SceneObject> Slots()
    {
        const float top = 84;
        var alert = OneLine("", Small, Warning).Hide();
        autoFill = new PasswordInfoArrange { nameitem = slots[0], inputList = slots[1..], personOfSlots = () => Suspect, alert = alert };
        var fill = Button("^password_import", autoFill.InfoArrange, "tool-persons", Brand).Name("infoBtn");
        fill.Object.With(autoFill);
        yield return slots[0].FromTopLeft(Edge, top, ColumnWidth, PasswordItem.Height);
        yield return fill.FromTopLeft(Edge + ColumnWidth + Gap, top + 34, ColumnWidth, 58);
        yield return alert.FromTopLeft(Edge + ColumnWidth + Gap, top, ColumnWidth, 30);
        yield return Block(Brand.Line).FromTopLeft(Edge, top + PasswordItem.Height + 18, 2 * ColumnWidth + Gap, 1);
        for (var i = 1; i < slots.Length; i++)
        {
            var (column, row) = ((i - 1) % 2, (i - 1) / 2);
            var y = -top - PasswordItem.Height - 36 - row * (PasswordItem.Height + 20);
            yield return slots[i].FromTopLeft(Edge + column * (ColumnWidth + Gap), -y, ColumnWidth, PasswordItem.Height);
        }
    }

    /// <summary>
    /// Builds the box that shows whose password it is, how many percent the clues add up to, and the button that starts a run.
    /// </summary>
    SceneObject ResultBox()
    {
        face = new Image { Framing = Framing.Cover, Radius = 52 };
        personName = OneLine("", align: TextAlign.Center, brand: Brand);
        percentText = OneLine("", 64, Brand.Accent, TextAlign.Center, font: "mono");
        missingText = Paragraph("", Small, Brand.Soft, TextAlign.Top, spacing: 1);
        progressBar = Kit.Meter(12, Brand);
        tubes = [.. Enumerable.Range(0, PasswordLength).Select(_ => new Tube(38))];
        startButton = MainButton("^password_start", StartCrack, "unlocked", Brand).DisabledReason("^password_empty").Name("btn_go");
        var box = new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line }.WithChildren(
            new Panel { Color = Brand.Ground, Radius = 56, Border = Brand.Line, BorderWidth = 2, TakesPointer = false }.FromTop(24, 112, 112).WithChildren(
                Icon("question", 44, Brand.Line), face.At(0, 0, 104, 104)),
            personName.AlongTop(top: 142, height: 32, sides: 20),
            percentText.AlongTop(top: 176, height: 76, sides: 20),
            progressBar.AlongTop(top: 262, height: 12, sides: 28),
            missingText.AlongTop(top: 280, height: 50, sides: 20),
            Row(4, tubes.Select(tube => tube.Object)).FromTop(346, PasswordLength * 38 + (PasswordLength - 1) * 4, 64),
            startButton.AlongBottom(bottom: 28, height: 64, sides: 28));
        ShowPercent(null);
        return OnRightHalf(box.Object);
    }

    /// <summary>Places a panel on the right half of the window.</summary>
    static SceneObject OnRightHalf(SceneObject o) => o.FromTopRight(Edge - 8, 28, ResultWidth, 531);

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
        return Home.notebook.alltablist.FirstOrDefault(tab => persons.Contains(tab.playerid));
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

/// <summary>A glass tube that shows one glowing character.</summary>
sealed class Tube : Panel
{
    internal static readonly SKColor Glass = new(0xFF0A0706);

    readonly Text character;
    readonly Panel glow;

    public bool IsLit { get; private set; }

    public Tube(float width)
    {
        (Color, Border, Radius, TakesPointer) = (Glass, PasswordDialog1.Brand.Line, width * 0.3f, false);
        glow = Block(Clear, width * 0.3f);
        character = OneLine("", width * 0.84f, PasswordDialog1.Brand.Accent, TextAlign.Center, bold: true, font: "mono");
        this.WithChildren(glow.Fill(), character.Fill()).Object.SizeDelta = new(width, width * 1.7f);
    }

    public void Show(string what, bool lit)
    {
        IsLit = lit;
        character.Content = what;
        character.Color = lit ? PasswordDialog1.Brand.Accent : PasswordDialog1.Brand.Soft;
        glow.Color = lit ? PasswordDialog1.Brand.Accent.WithAlpha(38) : Clear;
        Border = lit ? PasswordDialog1.Brand.Accent.WithAlpha(150) : PasswordDialog1.Brand.Line;
    }
}
