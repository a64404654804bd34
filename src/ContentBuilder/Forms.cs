using Data;

namespace ContentBuilder;

/// <summary>Turns one thing that a writer wrote into its form in a table. The key names a text that is written in place.</summary>
public delegate string Form(Row row, Node node, string key);

/// <summary>A field as writers see it. Reading it fills one or several fields of the record; node is null when it is left out.</summary>
public sealed record Field(string Name, Action<Row, Node?> Read);

/// <summary>The forms in which tables hold texts, ids and lists: "^key", "#a;b", "a*b", parallel lists.</summary>
public static class Forms
{
    // What one element can be.

    public static readonly Form Text = (row, node, key) => row.Story.Texts.Add(node, key);

    /// <summary>Shown as it stands, unless it is written for each language.</summary>
    public static readonly Form Shown = (row, node, key) => node.Word is { } word and not ['^', ..] ? word : Text(row, node, key);

    public static readonly Form Word = (row, node, _) => node.Word ?? row.Story.Fail(node, "expected a single word or number");

    /// <summary>The id of a row in another table.</summary>
    public static Form Id(string table, bool leads = true) => (row, node, key) =>
    {
        var id = Word(row, node, key);
        if (leads) row.Story.Refer(node, table, id); else row.Story.Mention(node, table, id);
        return id;
    };

    /// <summary>A clue that the player gets here; of several, the first is the marked one.</summary>
    public static readonly Form Clue = (row, node, key) => string.Join('*', node.Items.Select(item =>
    {
        var id = Id("clues")(row, item, key);
        if (row.Table.File != "goals") row.Story.Give(item, id);      // the result only tells of it
        return id;
    }));

    /// <summary>A picture is taken as one clue.</summary>
    public static readonly Form PictureClue = (row, node, key) => node.Items.Count() == 1 ? Clue(row, node, key) : row.Story.Fail(node, "a picture gives one clue");

    public static Form OneOf(string what, params string[] words) => (row, node, key) =>
        Word(row, node, key) is var word && words.Contains(word) ? word : row.Story.Fail(node, $"{word} is no {what}: {string.Join(", ", words)}");

    // How a field holds its elements.

    public static Field One(string name, Form form, string none = "") => new(name, (row, node) =>
        row.Set(name, node is null ? none : form(row, node, row.Key(name)), node));

    public static Field Marked(string name, Form form, string none = "#0") => new(name, (row, node) =>
        row.Set(name, node is null ? none : "#" + form(row, node, row.Key(name)), node));

    public static Field List(string name, Form form, string none = "") => new(name, (row, node) =>
        row.Set(name, node is null ? none : Join(row, node, form, name), node));

    public static Field MarkedList(string name, Form form, string none = "#0") => new(name, (row, node) =>
        row.Set(name, node is null ? none : "#" + Join(row, node, form, name), node));

    static string Join(Row row, Node list, Form form, string name) =>
        string.Join(';', list.Items.Select((item, i) => form(row, item, row.Key(name) + i)));

    /// <summary>One list of small maps that fills several fields of the record, all with one element per map.</summary>
    public static Field Group(string name, params Column[] columns) => new(name, (row, node) =>
    {
        foreach (var column in columns)
            row.Set(column.Field, node is null ? column.None : column.Start + string.Join(';', node.Items.Select((item, i) =>
                (column.Entry == "" ? item : item[column.Entry]) is { } part ? column.Form(row, part, row.Key(column.Field) + i) : "0")), node);
    });

    // Paragraphs: a text with the clue that it gives and the phrase that is marked in it.

    public static Field Paragraph(string name, string gives, string phrase) => new(name, (row, node) =>
    {
        var paragraph = node is null ? new("", "0", "") : ReadParagraph(row, node, row.Key(name));
        row.Set(name, paragraph.Text);
        row.Set(gives, "#" + paragraph.Gives);
        row.Set(phrase, paragraph.Phrase);
    });

    public static Field Paragraphs(string name, string gives, string phrase, string start = "#") => new(name, (row, node) =>
    {
        var all = node?.Items.Select((item, i) => ReadParagraph(row, item, row.Key(name) + i)).ToList() ?? [];
        row.Set(name, string.Join(';', all.Select(p => p.Text)));
        row.Set(gives, start + (all.Count == 0 ? "0" : string.Join(';', all.Select(p => p.Gives))));
        row.Set(phrase, string.Join(';', all.Select(p => p.Phrase == "" ? "0" : p.Phrase)));
    });

    /// <summary>Paragraphs of a mail: each begins with a letter for its kind, and all link lines open the one page of the mail. Type 3 has a drawn page instead, by its name.</summary>
    public static Field MailBody(string name, string gives, string phrase, string page) => new(name, (row, node) =>
    {
        if (row.Node["type"]?.Word == "3")
        {
            One(name, Word).Read(row, node);
            row.Story.Expect(node ?? row.Node, "window", "Email/" + node?.Word, typeof(WindowName));
            row.Set(gives, "#0");
            row.Set(page, "#0");
            return;
        }
        Paragraphs(name, gives, phrase).Read(row, node);
        var parts = row.Get(name).Split(';').Select(part => part.StartsWith('^') ? "T" + part : part).ToList();
        var given = row.Get(gives)[1..].Split(';');
        var pages = new HashSet<string>();
        for (var i = 0; i < parts.Count; i++)
            if (parts[i].StartsWith('L'))
                (_, given[i]) = (pages.Add(given[i]), "0");
        if (pages.Count > 1)
            row.Story.Fail(node!, "all links of a mail must open the same page");
        row.Set(name, string.Join(';', parts));
        row.Set(gives, "#" + string.Join(';', given));
        row.Set(page, "#" + (pages.FirstOrDefault() ?? "0"));
    });

    readonly record struct Part(string Text, string Gives, string Phrase);

    static Part ReadParagraph(Row row, Node node, string key)
    {
        var clue = node["clue"];
        var gives = clue is null ? "0" : (node["picture"] is null ? Clue : PictureClue)(row, clue, key);
        if (node["picture"] is { } picture)
            return new("P" + Word(row, picture, key), gives, "");
        if (node["recording"] is { } recording)
            return new("V" + (row.Story.HasFile("recordings", recording.Word) ? recording.Word : row.Story.Fail(recording, $"there is no recordings/{recording.Word}.yaml")), "0", "");
        var text = Text(row, node, key);
        if (node["link"] is { } link)
            return new("L" + text, Id("pages")(row, link, key), "");
        var phrase = node["phrase"] is { } own ? Text(row, own, key + "_phrase") : clue is null ? "" : row.Story.Message(gives.Split('*')[0]);
        if (phrase != "")
            row.Story.Mark(node, text, phrase);
        return new(text, gives, phrase);
    }
}

/// <summary>A field of the record and the entry of the small maps that fills it; no entry means the whole map.</summary>
public sealed record Column(string Field, string Entry, Form Form, string Start = "")
{
    public string None => Start == "" ? "" : "#0";
}
