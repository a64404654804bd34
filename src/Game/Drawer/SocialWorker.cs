using static Game.SqlDialog;
using static Game.Theme;

namespace Game;

/// <summary>Base of the older register tools: the player types a query, and the machine answers above it.</summary>
abstract class TypedQuery : CustomDialog
{
    readonly SceneObject lines = new SceneObject("sqlList")
        .With(new LayoutGroup { Stretches = true, Spacing = 2, Top = 14, Bottom = 14, Right = 14 });
    readonly ScrollView linesView;
    readonly Text statusLabel = OneLine("^worker_ready", Small, MachineColors.Soft, font: "mono");
    readonly InputField input = TextField("", maxLength: 90);

    /// <summary>False while a query runs; true even before the first one.</summary>
    public bool haveResult { get; private set; } = true;
    bool IsSearching { get => !haveResult; set => haveResult = !value; }

    /// <summary>Seconds between the lines that the machine writes during a search.</summary>
    protected abstract float SecondsPerLine { get; }

    protected abstract List<string[]> Select(string query);

    /// <summary>How many of its lines the machine writes before the answer.</summary>
    protected virtual int LineCount(int all, bool isFound) => all;

    /// <param name="example">A query, shown in the empty field.</param>
    protected TypedQuery(string title, string example, string icon)
    {
        width = 1232;
        height = 640;
        linesView = Scroll(lines, brand: MachineColors);
        input.Placeholder = I18N.Say(example);
        input.Style = input.Style with { Font = "mono", Color = MachineColors.Ink };
        input.Submitted += Search;
        var screen = new Panel { Color = MachineColors.Sheet, Radius = 8 }.WithChildren(
            linesView.Fill(left: 10, top: 4, right: 4, bottom: 4));
        Window(this, title, icon: icon, color: MachineColors.Ground, content:
        [
            screen.Fill(left: 16, top: 16, right: 16, bottom: 124),
            statusLabel.AlongBottom(bottom: 88, height: 26, sides: 24),
            input.InFrame().AlongBottom(bottom: 20, height: 56, left: 16, right: 270),
            MainButton("^sql_search", Search, "search", MachineColors).Name("btnSearch").FromBottomRight(16, 20, 240, 56),
        ]);
    }

    protected override void AfterShowSize() => input.Focus();

    public void Search()
    {
        var query = input.Text.Trim();
        if (IsSearching || query == "") return;
        IsSearching = true;
        lines.DestroyChildren();
        Run(Answer(Select(query)));
        Run(ShowSearchedFiles());
        input.Text = "";
    }

    /// <summary>Writes what the machine does, line by line, then the persons that it has found.</summary>
    Routine Answer(List<string[]> persons)
    {
        var steps = I18N.Say("^sql_run").Split('\n');
        // Some searches end early if they find nothing.
        var shownCount = LineCount(steps.Length, isFound: persons.Count > 0);
        foreach (var line in steps[..shownCount])
        {
            Show(MonoText(line, MachineColors.Soft).At(0, 0, 0, 25));
            TypewriterEffect.PlayKeySound();
            yield return SecondsPerLine;
        }
        IsSearching = false;
        ShowResult(persons);
        input.Focus();
    }

    void ShowResult(List<string[]> persons)
    {
        if (persons.Count == 0)
        {
            Show(MonoText("Failed", MachineColors.Ink).At(0, 0, 0, 25));
            statusLabel.SetText("^search_failed");
            return;
        }
        Show(SqlItem.Border());
        Show(SqlItem.Head());
        Show(SqlItem.Border());
        foreach (var person in persons) Show(PersonRow(person));
        statusLabel.SetText("^search_success");
    }

    static SceneObject PersonRow(string[] record)
    {
        var item = new SqlItem();
        item.InitContent(record);
        return item;
    }

    void Show(SceneObject line)
    {
        lines.Add(line);
        linesView.ScrollToEnd();
    }

    /// <summary>Shows the register's files in turn while the query runs.</summary>
    Routine ShowSearchedFiles()
    {
        var files = I18N.Say("^sql_route").Split('\n');
        for (var i = 0; IsSearching; i = (i + 1) % files.Length)
        {
            statusLabel.SetText(files[i]);
            yield return 0.06f;
        }
    }

    private protected static void OpenWithQuery<T>(string query) where T : TypedQuery
    {
        var window = Windows.Open<T>();
        Samples.Wait(1);
        window.input.Text = query;
        window.Search();
    }
}

/// <summary>Searches the register with a query like name='...' and tel='...';</summary>
sealed class SocialWorker : TypedQuery
{
    static readonly string[] columns = ["name", "gender", "IDnumber", "birth", "email", "tel", "job", "address", "hobby"];

    protected override float SecondsPerLine => 0.5f;

    [Template("Dialog/socialWorker")]
    SocialWorker() : base(title: "^sql_title", example: "^worker_example", icon: "tool-persons")
    {
    }

    [Sample(After = 11)]
    static void Sample()
    {
        var person = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code)[0];
        OpenWithQuery<SocialWorker>($"name='{I18N.Say(person.name0)}' and birth='{person.birth_en}';");
    }

    protected override List<string[]> Select(string query) =>
        Parse(query) is var (name, fact) ? gameManager.sqlManager.FindPerson(name, fact) : [];

    /// <summary>The name and the other fact of a query; null if it isn't well-formed.</summary>
    internal static (string Name, string Fact)? Parse(string query)
    {
        if (!query.Contains(';')) return null;
        string[][] clauses = [.. query.Replace(";", "").Split(" and ").Select(SplitClause)];
        if (!clauses.All(IsWellFormed)) return null;
        var name = Array.Find(clauses, clause => clause[0] == "name");
        var fact = Array.Find(clauses, clause => clause[0] != "name");
        return (Unquote(name), Unquote(fact));

        static string[] SplitClause(string clause) => clause.Split('=', 2, StringSplitOptions.TrimEntries);

        // Such as name='Ida'.
        static bool IsWellFormed(string[] clause) => clause.Length == 2 && columns.Contains(clause[0]) && IsQuoted(clause[1]);
        static bool IsQuoted(string value) => value.Length >= 2 && value.StartsWith('\'') && value.EndsWith('\'');
        static string Unquote(string[]? clause) => clause?[1].Trim('\'') ?? "";
    }
}

/// <summary>Searches the passengers of a ship. The list is empty, so nothing is ever found.</summary>
sealed class SqlEvent02Box : TypedQuery
{
    const int LinesIfNotFound = 6;

    protected override float SecondsPerLine => 0.3f;
    protected override int LineCount(int all, bool isFound) => isFound ? all : LinesIfNotFound;
    protected override List<string[]> Select(string query) => [];

    [Template("Dialog/passengers")]
    SqlEvent02Box() : base(title: "^passengers_title", example: "^passengers_example", icon: "people")
    {
    }

    [Sample(After = 4)]
    static void Sample() => OpenWithQuery<SqlEvent02Box>("Ida");
}
