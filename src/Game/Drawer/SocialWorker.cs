using Engine;
using static Game.SqlDialog;
using static Game.Theme;

namespace Game;

/// <summary>Base of the older register tools: the player types a query, and the machine answers above it.</summary>
abstract class TypedQuery : CustomDialog
{
    readonly InputField input = TextField("", 90);
    readonly SceneObject sqlList = new SceneObject("sqlList").With(new LayoutGroup { Stretches = true, Spacing = 2, Top = 14, Bottom = 14, Right = 14 });
    readonly Text search_label = OneLine("^worker_ready", Small, Machine.Soft, font: "mono");
    ScrollView scrollRect = null!;

    /// <summary>False while a query runs; true even before the first one.</summary>
    public bool haveResult { get; private set; } = true;
    bool IsSearching { get => !haveResult; set => haveResult = !value; }

    /// <summary>Seconds between the lines that the machine writes during a search.</summary>
    protected abstract float SecondsPerLine { get; }

    protected abstract List<string[]> Select(string query);

    /// <summary>How many of its lines the machine writes before the answer.</summary>
    protected virtual int LineCount(int all, bool isFound) => all;

    protected SceneObject Build(string title, string example, string icon)
    {
        (width, height) = (1232, 640);
        scrollRect = Scroll(sqlList, brand: Machine);
        input.Placeholder = I18N.Say(example);
        input.Style = input.Style with { Font = "mono", Color = Machine.Ink };
        input.Submitted += Search;
        return Window(this, title, icon: icon, color: Machine.Ground, content: [
            new Panel { Color = Machine.Sheet, Radius = 8 }.Fill(left: 16, top: 16, right: 16, bottom: 124).WithChildren(scrollRect.Fill(left: 10, top: 4, right: 4, bottom: 4)),
            search_label.AlongBottom(bottom: 88, height: 26, sides: 24),
            input.InFrame().AlongBottom(bottom: 20, height: 56, left: 16, right: 270),
            MainButton("^sql_search", Search, "search", Machine).Name("btnSearch").FromBottomRight(16, 20, 240, 56)]);
    }

    protected override void AfterShowSize() => input.Focus();

    public void Search()
    {
        if (IsSearching || input.Text.Trim() == "") return;
        IsSearching = true;
        sqlList.DestroyChildren();
        Run(Answer(Select(input.Text.Trim())));
        Run(ShowSearchedFiles());
        input.Text = "";
    }

    Routine Answer(List<string[]> persons)
    {
        var steps = I18N.Say("^sql_run").Split('\n');
        // Some searches end early if they find nothing.
        var shownCount = LineCount(steps.Length, isFound: persons.Count > 0);
        foreach (var line in steps[..shownCount])
        {
            Show(MonoText(line, Machine.Soft).At(0, 0, 0, 25));
            TypewriterEffect.PlayKeySound();
            yield return SecondsPerLine;
        }
        IsSearching = false;
        SceneObject[] result = persons.Count > 0
            ? [SqlItem.Border(), SqlItem.Head(), SqlItem.Border(), .. persons.Select(PersonRow)]
            : [MonoText("Failed", Machine.Ink).At(0, 0, 0, 25)];
        foreach (var line in result) Show(line);
        search_label.SetText(persons.Count > 0 ? "^search_success" : "^search_failed");
        input.Focus();
    }

    static SceneObject PersonRow(string[] record)
    {
        var item = new SqlItem();
        item.InitContent(record);
        return item;
    }

    void Show(SceneObject line)
    {
        sqlList.Add(line);
        scrollRect.ScrollToEnd();
    }

    /// <summary>Shows the register's files in turn while the query runs.</summary>
    Routine ShowSearchedFiles()
    {
        var files = I18N.Say("^sql_route").Split('\n');
        for (var i = 0; IsSearching; i = (i + 1) % files.Length)
        {
            search_label.SetText(files[i]);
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
    static readonly string[] sqlKey = ["name", "gender", "IDnumber", "birth", "email", "tel", "job", "address", "hobby"];

    protected override float SecondsPerLine => 0.5f;

    [Sample(After = 11)]
    static void Sample()
    {
        var person = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code)[0];
        OpenWithQuery<SocialWorker>($"name='{I18N.Say(person.name0)}' and birth='{person.birth_en}';");
    }

    [Template("Dialog/socialWorker")]
    static SceneObject Look() => new SocialWorker().Build("^sql_title", "^worker_example", "tool-persons");

    protected override List<string[]> Select(string query) =>
        Parse(query) is var (name, fact) ? gameManager.sqlManager.SelectWherePersonTable(name, fact) : [];

    /// <summary>The name and the other fact of a query; null if it isn't well-formed.</summary>
    internal static (string Name, string Fact)? Parse(string query)
    {
        if (!query.Contains(';')) return null;
        var clauses = query.Replace(";", "").Split(" and ").Select(clause => clause.Split('=', 2, StringSplitOptions.TrimEntries)).ToArray();
        if (!clauses.All(IsWellFormed)) return null;
        return (Unquote(Array.Find(clauses, clause => clause[0] == "name")), Unquote(Array.Find(clauses, clause => clause[0] != "name")));

        // Such as name='Ida'.
        static bool IsWellFormed(string[] clause) => clause.Length == 2 && sqlKey.Contains(clause[0]) && IsQuoted(clause[1]);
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

    [Sample(After = 4)]
    static void Sample() => OpenWithQuery<SqlEvent02Box>("Ida");

    [Template("Dialog/passengers")]
    static SceneObject Look() => new SqlEvent02Box().Build("^passengers_title", "^passengers_example", "people");
}
