using Data;
using static ContentBuilder.Converters;

namespace ContentBuilder;

/// <summary>A paragraph as the tables hold it: in three parallel fields.</summary>
/// <param name="Text">The key of a text, or a mark and what it stands for: a picture, a recording, or the text of a link.</param>
/// <param name="ClueOrPage">The clue that the player can take from the paragraph, or the page that a link opens.</param>
/// <param name="Phrase">The phrase that is marked in the text.</param>
readonly record struct Paragraph(string Text, string ClueOrPage, string Phrase)
{
    /// <summary>What a paragraph begins with if it isn't the key of a text. Texts have a mark only in mails.</summary>
    public const string TextMark = "T", PictureMark = "P", RecordingMark = "V", LinkMark = "L";

    public bool IsText => Text.StartsWith('^');
    public bool IsLink => Text.StartsWith(LinkMark);
}

/// <summary>Fields with texts in which the player can take clues.</summary>
static class Paragraphs
{
    public static Field OneParagraph(string name, string clueField, string phraseField) => new(name, (row, node) =>
    {
        var paragraph = node is null ? new("", None, "") : Read(new(row, node, row.TextKey(name)));
        row.Set(name, paragraph.Text);
        row.Set(clueField, "#" + paragraph.ClueOrPage);
        row.Set(phraseField, paragraph.Phrase);
    });

    public static Field ParagraphList(string name, string clueField, string phraseField, string cluePrefix = "#") =>
        new(name, (row, list) => SetFields(row, ReadAll(row, list, name), name, clueField, phraseField, cluePrefix));

    /// <summary>A mail with paragraphs such as "T^text;Ppicture;L^label of a link", or with the name of a drawn page.</summary>
    /// <param name="pageField">The page that all links of the mail open.</param>
    public static Field MailBody(string name, string clueField, string phraseField, string pageField) => new(name, (row, node) =>
    {
        var isDrawnPage = row.Node["type"]?.Scalar == "3";
        if (isDrawnPage)
        {
            SetDrawnPage(row, node, name);
            row.Set(clueField, "#0");
            row.Set(pageField, "#0");
            return;
        }
        var paragraphs = ReadAll(row, node, name);
        var pages = paragraphs.Where(paragraph => paragraph.IsLink).Select(link => link.ClueOrPage).Distinct().ToArray();
        if (pages.Length > 1) row.Story.ReportError(node!, "all links of a mail must open the same page");
        SetFields(row, [.. paragraphs.Select(AsInMails)], name, clueField, phraseField, cluePrefix: "#");
        row.Set(pageField, "#" + (pages.FirstOrDefault() ?? None));
    });

    static void SetDrawnPage(Row mail, Node? page, string field)
    {
        if (page is not null) mail.Set(field, Scalar(new(mail, page)), page);
        mail.Story.CheckName(page ?? mail.Node, "window", "Email/" + page?.Scalar, typeof(WindowName));
    }

    static Paragraph AsInMails(Paragraph paragraph)
    {
        if (paragraph.IsLink) return paragraph with { ClueOrPage = None };      // the mail has a field for the page of its links
        if (paragraph.IsText) return paragraph with { Text = Paragraph.TextMark + paragraph.Text };
        return paragraph;
    }

    /// <summary>Writes the parts of all paragraphs into three parallel lists.</summary>
    static void SetFields(
        Row row, Paragraph[] paragraphs, string textField, string clueField, string phraseField, string cluePrefix)
    {
        var texts = paragraphs.Select(paragraph => paragraph.Text);
        var clues = paragraphs.Select(paragraph => paragraph.ClueOrPage).DefaultIfEmpty(None);
        var phrases = paragraphs.Select(paragraph => paragraph.Phrase == "" ? None : paragraph.Phrase);
        row.Set(textField, string.Join(';', texts));
        row.Set(clueField, cluePrefix + string.Join(';', clues));
        row.Set(phraseField, string.Join(';', phrases));
    }

    static Paragraph[] ReadAll(Row row, Node? list, string name)
    {
        if (list is null) return [];
        return [.. list.Items.Select((item, i) => Read(new(row, item, row.TextKey(name) + i)))];
    }

    /// <summary>Reads a text, a picture, a recording or a link, and the clue or page that it leads to.</summary>
    static Paragraph Read(Cell cell)
    {
        var clue = ReadClue(cell);
        if (cell.Node["picture"] is { } picture)
            return new(Paragraph.PictureMark + Scalar(new(cell.Row, picture)), clue, "");
        if (cell.Node["recording"] is { } recording)
            return new(Paragraph.RecordingMark + ReadRecording(cell.Story, recording), None, "");
        var text = Text(cell);
        if (cell.Node["link"] is { } link)
            return new(Paragraph.LinkMark + text, ReadId(new(cell.Row, link), "pages"), "");
        var phrase = FindPhrase(cell, clue);
        if (phrase != "") cell.Story.RequirePhrase(cell.Node, text, phrase);
        return new(text, clue, phrase);
    }

    static string ReadClue(Cell paragraph)
    {
        if (paragraph.Node["clue"] is not { } clue) return None;
        var isInPicture = paragraph.Node["picture"] is not null;
        return isInPicture ? PictureClue(new(paragraph.Row, clue)) : Clue(new(paragraph.Row, clue));
    }

    static string ReadRecording(Story story, Node recording)
    {
        var name = recording.Scalar;
        if (story.HasFile("recordings", name)) return name!;
        return story.ReportAndReplace(recording, $"there is no recordings/{name}.yaml");
    }

    /// <summary>Returns the phrase that is marked in a paragraph: its own, or that of its first clue.</summary>
    static string FindPhrase(Cell paragraph, string clues)
    {
        if (paragraph.Node["phrase"] is { } ownPhrase)
            return Text(new(paragraph.Row, ownPhrase, paragraph.TextKey + "_phrase"));
        var firstClue = clues.Split('*')[0];      // of "10001*10002"
        return paragraph.Story.PhraseOf(firstClue);
    }
}
