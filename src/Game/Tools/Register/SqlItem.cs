using static Game.Theme;

namespace Game;

/// <summary>A row of the result: a person's record. A click takes its clues.</summary>
public sealed class SqlItem : Component, IClick, IEnter, IExit
{
    const float LineHeight = 58;

    // Places of some fields in a record; see SQLManager.FindPerson.
    const int Address = 4, Mail = 5, ClueIds = 8;

    /// <summary>The columns of the table; widths in characters.</summary>
    static readonly (string Head, int Breadth)[] columns =
    [
        ("Name", 14), ("Birth", 11), ("Sex", 4), ("Tel", 10), ("Address", 14),
        ("Email", 15), ("IDnumber", 17), ("ChatAccount", 14),
    ];

    const float ListWidth = 1172;

    /// <summary>The columns in one line, or in two if the text is large on a small screen.</summary>
    static (string Head, int Breadth)[][] ColumnLines
    {
        get
        {
            var width = columns.Sum(column => column.Breadth + 1) * CharacterWidth;
            return width <= ListWidth ? [columns] : [columns[..5], columns[5..]];
        }
    }

    readonly Panel highlight = Block(SqlDialog.MachineColors.Ink.WithAlpha(54), 6), takenMark = Block(Danger, 13);
    string[] itemids = [];
    Tween? lightTween;
    bool isBeingTaken;

    /// <summary>Called when all clues of the record are taken.</summary>
    public Action? Taken { private get; init; }

    bool HasClues => itemids.Length > 0;
    internal bool HasAny(string[] clues) => itemids.Any(clues.Contains);

    bool HasUntakenClue => !itemids.All(Clue.IsOwned);
    bool IsCollected => HasClues && !HasUntakenClue;

    /// <summary>Fills the row with a record; see <see cref="SQLManager"/> for the order of its fields.</summary>
    public void InitContent(string[] content)
    {
        itemids = Clues(content);
        playerdata.seen.UnionWith(itemids);
        highlight.Fill();
        SetHighlightWidth(0);       // grows when the row is hovered, or when its clues are taken
        takenMark.WithChildren(Icon("check", 16, SKColors.White));
        var frame = new Panel { Color = Clear, Radius = 6 };
        if (HasClues) frame.Border = SqlDialog.MachineColors.Ink.WithAlpha(110);
        this.Name("sqlitem").Object.With(frame).WithChildren(highlight);
        Object.Height = LineHeight * ColumnLines.Length;
        AddCells(TextsOf(content));
        this.WithChildren(takenMark.FromRight(8, 26, 26));
        ShowState();
    }

    /// <summary>What the old machine prints, in every language, if a person has no address.</summary>
    const string NoAddress = "null";

    /// <summary>The texts of a record's columns, which are its fields up to the clues.</summary>
    static string[] TextsOf(string[] record)
    {
        var texts = record[..ClueIds];
        var hasAddress = texts[Address] is not (NoAddress or "");
        texts[Address] = hasAddress ? I18N.Say(texts[Address]) : NoAddress;
        texts[Mail] = texts[Mail].Replace("@", "\n@");        // never shortened, but split into two lines
        return texts;
    }

    /// <summary>Adds the texts below the heads of their columns: "| Name         | Birth     |".</summary>
    void AddCells(string[] texts)
    {
        const float halfBorder = 0.5f;      // in characters; a text may reach so far into the border after it
        var column = 0;
        foreach (var (line, columnsOfLine) in ColumnLines.Index())
        {
            var columnX = CharacterWidth;       // after the first border
            foreach (var (_, breadth) in columnsOfLine)
            {
                var textX = columnX + CharacterWidth;       // after a blank
                var textWidth = (breadth - 1 + halfBorder) * CharacterWidth;
                var cell = MakeCell(texts[column], column);
                this.WithChildren(cell.FromTopLeft(textX, line * LineHeight, textWidth, LineHeight));
                columnX += (breadth + 1) * CharacterWidth;      // after the next border
                column++;
            }
        }
    }

    /// <summary>The text of a column. Only addresses may have two lines, all others are shortened; the name is bold.</summary>
    static Text MakeCell(string text, int column)
    {
        var isWrapped = column is Address or Mail;
        var cell = SqlDialog.MonoText(text, SqlDialog.MachineColors.Ink);
        cell.Style = cell.Style with { Wrap = isWrapped, Bold = column == 0 };
        cell.Ellipsis = !isWrapped;
        return cell;
    }

    internal static string[] Clues(string[] record) =>
        record[ClueIds] == "0" ? [] : record[ClueIds].Split(';', StringSplitOptions.RemoveEmptyEntries);

    void ShowState()
    {
        takenMark.Object.Active = IsCollected;
        if (IsCollected) Light(1);
    }

    /// <summary>Animates the highlight along the row to this share of its width.</summary>
    void Light(float to)
    {
        lightTween?.Kill();
        var seconds = to > 0 ? 0.2f : 0;
        var currentWidth = highlight.Object.AnchorMax.X;
        lightTween = Tween.Value(Object, currentWidth, to, seconds, SetHighlightWidth).With(Eases.InOutCirc);
    }

    /// <param name="share">Part of the row's width that is highlighted, from 0 to 1.</param>
    void SetHighlightWidth(float share) => highlight.Object.AnchorMax = new(share, 1);

    static float CharacterWidth => TextLayout.MeasureWidth('-', SqlDialog.MonoText("", SqlDialog.MachineColors.Soft).Style);

    internal static SceneObject Border()
    {
        var cells = ColumnLines[0].Select(column => new string('-', column.Breadth) + "+");
        return Line("+" + string.Concat(cells), SqlDialog.MachineColors.Soft);
    }

    internal static SceneObject Head()
    {
        return Line(string.Join('\n', ColumnLines.Select(HeadsOf)), SqlDialog.MachineColors.Accent);

        // Such as "| Name         | Birth     |".
        static string HeadsOf((string Head, int Breadth)[] line) =>
            "|" + string.Concat(line.Select(column => (" " + column.Head).PadRight(column.Breadth) + "|"));
    }

    static SceneObject Line(string text, SKColor color)
    {
        var lineCount = text.Split('\n').Length;
        return SqlDialog.MonoText(text, color).At(0, 0, 0, 22 * lineCount);
    }

    // --- the pointer -------------------------------------------------------------------------------------------

    public void PointerEnter() => Enter();
    public void PointerExit() => Exit();
    void IClick.Click(PointerEvent e) => Click();

    public void Enter()
    {
        if (HasUntakenClue) Light(1);
    }

    public void Exit()
    {
        if (HasUntakenClue && !isBeingTaken) Light(0);
    }

    public void Click()
    {
        if (IsCollected)
        {
            ReasonBubble.Show("^getitem");
            return;
        }
        if (!HasUntakenClue || isBeingTaken) return;
        isBeingTaken = true;
        Run(Take());
    }

    Routine Take()
    {
        Light(1);
        var firstNew = Clue.Row(itemids.First(id => !Clue.IsOwned(id)))!;
        MovingClue.Fly(MovingClue.MakeSlip(Clue.Text(firstNew)), Object.WorldPosition);
        Clue.Give(itemids);
        yield return Until(() => !HasUntakenClue);      // on a server, the clues are downloaded first
        ShowState();
        Taken?.Invoke();
    }
}
