using Data;

namespace ContentBuilder;

/// <summary>Converts a value in YAML to the string that a table holds. `key` names a text that is written in place.</summary>
public delegate string Converter(Row row, Node node, string key);

/// <summary>A field of a row in YAML. `Fill` sets one or several fields of the record; its node is null if the field is left out.</summary>
public sealed record Field(string Name, Action<Row, Node?> Fill);

/// <summary>Converters to the string formats of tables ("^key", "#a;b", "a*b", parallel lists), and the fields that use them.</summary>
public static class Converters
{
    // Converters for one value

    public static readonly Converter Text = (row, node, key) => row.Story.Texts.Add(node, key);

    /// <summary>A plain word as it is, otherwise the key of a text.</summary>
    public static readonly Converter TextOrLiteral = (row, node, key) => node.Scalar is { } word and not ['^', ..] ? word : Text(row, node, key);

    /// <summary>In place of a key, for converters that never add a text, such as <see cref="Scalar"/>.</summary>
    public const string NoKey = "";

    public static readonly Converter Scalar = (row, node, _) => node.Scalar ?? row.Story.ReportAndReplace(node, "expected a single word or number");

    /// <summary>The id of a row in another table. With `isLink` the player can get to that row from here, otherwise it is only named.</summary>
    public static Converter Id(string table, bool isLink = true) => (row, node, key) =>
    {
        var id = Scalar(row, node, key);
        if (isLink) row.Story.AddLink(node, table, id); else row.Story.AddMention(node, table, id);
        return id;
    };

    /// <summary>One or several clues that the player can take in one place, joined by "*". The phrase of the first is marked.</summary>
    public static readonly Converter Clue = (row, node, key) => string.Join('*', node.Items.Select(item =>
    {
        var id = Id("clues")(row, item, key);
        if (row.Table.Name != "goals") row.Story.AddClueSource(item, id);      // the results screen only repeats its clues
        return id;
    }));

    /// <summary>The only clue that a picture gives.</summary>
    public static readonly Converter PictureClue = (row, node, key) => node.Items.Count() == 1 ? Clue(row, node, key) : row.Story.ReportAndReplace(node, "a picture gives one clue");

    public static Converter OneOf(string what, params string[] words) => (row, node, key) =>
    {
        var word = Scalar(row, node, key);
        return words.Contains(word) ? word : row.Story.ReportAndReplace(node, $"{word} is no {what}: {string.Join(", ", words)}");
    };

    // Fields. The value of a "Prefixed" one begins with "#". The fallback is written if the field is left out.

    public static Field One(string name, Converter converter, string fallback = "") => new(name, (row, node) =>
        row.Set(name, node is null ? fallback : converter(row, node, row.TextKey(name)), node));

    public static Field Prefixed(string name, Converter converter, string fallback = "#0") => new(name, (row, node) =>
        row.Set(name, node is null ? fallback : "#" + converter(row, node, row.TextKey(name)), node));

    public static Field List(string name, Converter converter, string fallback = "") => new(name, (row, node) =>
        row.Set(name, node is null ? fallback : Join(row, node, converter, name), node));

    public static Field PrefixedList(string name, Converter converter, string fallback = "#0") => new(name, (row, node) =>
        row.Set(name, node is null ? fallback : "#" + Join(row, node, converter, name), node));

    static string Join(Row row, Node list, Converter converter, string name) =>
        string.Join(';', list.Items.Select((item, i) => converter(row, item, row.TextKey(name) + i)));

    /// <summary>A list of maps that fills several parallel lists of the record.</summary>
    public static Field ParallelLists(string name, params Column[] columns) => new(name, (row, node) =>
    {
        foreach (var column in columns)
            row.Set(column.Field, node is null ? column.EmptyList : column.Prefix + string.Join(';', node.Items.Select((item, i) => Convert(column, item, i))), node);

        string Convert(Column column, Node item, int i)
        {
            var value = column.Entry == "" ? item : item[column.Entry];
            return value is null ? None : column.Converter(row, value, row.TextKey(column.Field) + i);
        }
    });

    // Fields with paragraphs: each is a text with the clue that it gives and the phrase that is marked in it

    public static Field Paragraph(string name, string clueField, string phraseField) => new(name, (row, node) =>
    {
        var paragraph = node is null ? new("", None, "") : ReadParagraph(row, node, row.TextKey(name));
        row.Set(name, paragraph.Text);
        row.Set(clueField, "#" + paragraph.ClueOrPage);
        row.Set(phraseField, paragraph.Phrase);
    });

    public static Field Paragraphs(string name, string clueField, string phraseField, string cluePrefix = "#") =>
        new(name, (row, node) =>
        SetParagraphs(row, ReadParagraphs(row, node, name), name, clueField, phraseField, cluePrefix));

    /// <summary>Paragraphs of a mail: "T^text;Ppicture;L^label of a link". All links of a mail open the same page, which has a field of its own. A mail of type 3 has the name of a drawn page instead.</summary>
    public static Field MailBody(string name, string clueField, string phraseField, string pageField) => new(name, (row, node) =>
    {
        var isDrawnPage = row.Node["type"]?.Scalar == "3";
        if (isDrawnPage)
        {
            row.Set(name, node is null ? "" : Scalar(row, node, NoKey), node);
            row.Story.CheckName(node ?? row.Node, "window", "Email/" + node?.Scalar, typeof(WindowName));
            row.Set(clueField, "#0");
            row.Set(pageField, "#0");
            return;
        }
        var paragraphs = ReadParagraphs(row, node, name);
        var pages = paragraphs.Where(paragraph => paragraph.IsLink).Select(link => link.ClueOrPage).Distinct().ToArray();
        if (pages.Length > 1)
            row.Story.ReportError(node!, "all links of a mail must open the same page");
        SetParagraphs(row, [.. paragraphs.Select(AsInMails)], name, clueField, phraseField, cluePrefix: "#");
        row.Set(pageField, "#" + (pages.FirstOrDefault() ?? None));

        static ParagraphParts AsInMails(ParagraphParts paragraph)
        {
            if (paragraph.IsLink) return paragraph with { ClueOrPage = None };      // its page is in `pageField`
            return paragraph.IsText ? paragraph with { Text = TextMark + paragraph.Text } : paragraph;
        }
    });

    /// <summary>Stands for a missing entry in a list, such as a clue, page or phrase.</summary>
    const string None = "0";

    /// <summary>What a paragraph begins with if it isn't the key of a text. Texts have a mark only in mails.</summary>
    const string TextMark = "T", PictureMark = "P", RecordingMark = "V", LinkMark = "L";

    /// <param name="Text">Key of a text, or the mark of another kind and what it shows: a picture, a recording, or the text of a link.</param>
    readonly record struct ParagraphParts(string Text, string ClueOrPage, string Phrase)
    {
        public bool IsText => Text.StartsWith('^');
        public bool IsLink => Text.StartsWith(LinkMark);
    }

    static ParagraphParts[] ReadParagraphs(Row row, Node? list, string name) =>
        [.. (list?.Items ?? []).Select((item, i) => ReadParagraph(row, item, row.TextKey(name) + i))];

    /// <summary>Writes the parts of all paragraphs into three parallel lists.</summary>
    static void SetParagraphs(Row row, ParagraphParts[] paragraphs, string textField, string clueField, string phraseField, string cluePrefix)
    {
        row.Set(textField, string.Join(';', paragraphs.Select(paragraph => paragraph.Text)));
        row.Set(clueField, cluePrefix + (paragraphs is [] ? None : string.Join(';', paragraphs.Select(paragraph => paragraph.ClueOrPage))));
        row.Set(phraseField, string.Join(';', paragraphs.Select(paragraph => paragraph.Phrase == "" ? None : paragraph.Phrase)));
    }

    /// <summary>Reads a text, a picture, a recording or a link, and the clue or page that it leads to.</summary>
    static ParagraphParts ReadParagraph(Row row, Node node, string key)
    {
        var clueNode = node["clue"];
        var clue = None;
        if (clueNode is not null) clue = node["picture"] is null ? Clue(row, clueNode, key) : PictureClue(row, clueNode, key);
        if (node["picture"] is { } picture)
            return new(PictureMark + Scalar(row, picture, NoKey), clue, "");
        if (node["recording"] is { } recording)
        {
            var name = row.Story.HasFile("recordings", recording.Scalar) ? recording.Scalar : row.Story.ReportAndReplace(recording, $"there is no recordings/{recording.Scalar}.yaml");
            return new(RecordingMark + name, None, "");
        }
        var text = Text(row, node, key);
        if (node["link"] is { } link)
            return new(LinkMark + text, PageId(row, link), "");
        var phrase = ReadPhrase();
        if (phrase != "")
            row.Story.RequirePhrase(node, text, phrase);
        return new(text, clue, phrase);

        // The phrase that is marked in the text: its own, or that of its first clue.
        string ReadPhrase()
        {
            if (node["phrase"] is { } own) return Text(row, own, key + "_phrase");
            var firstClue = clue.Split('*')[0];      // of "10001*10002"
            return clueNode is null ? "" : row.Story.PhraseOf(firstClue);
        }
    }

    static string PageId(Row row, Node node) => Id("pages")(row, node, NoKey);
}

/// <summary>One of several parallel lists: the record's field, and the entry of each map that fills it. Without an entry the whole map does.</summary>
public sealed record Column(string Field, string Entry, Converter Converter, string Prefix = "")
{
    /// <summary>What the field holds if the whole list is left out.</summary>
    public string EmptyList => Prefix == "" ? "" : "#0";
}
