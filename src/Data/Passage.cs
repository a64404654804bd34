namespace Data;

public enum PassageKind { Words, Link, Picture, Recording }

/// <summary>A paragraph of a letter, a post, an article or another page: a text in which a phrase can be a clue, a link to a page, a picture, or a recording. All paragraphs in tables are read here.</summary>
/// <param name="Text">Text key, or the name of the picture or recording.</param>
/// <param name="Clue">The clue that can be taken; several are joined by "*" and taken together. "" for none.</param>
/// <param name="Phrase">Text key of the marked phrase; "" for the clue's own phrase.</param>
public sealed record Passage(string Text, string Clue = "", string Phrase = "", PassageKind Kind = PassageKind.Words)
{
    /// <summary>The page that a link opens (a row of DATA2), or "" if it leads nowhere; and whether it opens as its owner sees it.</summary>
    public string Page { get; init; } = "";
    public bool AsOwner { get; init; }

    /// <summary>The clues; the phrase of the first is marked.</summary>
    public string[] Clues => Clue.Split('*', StringSplitOptions.RemoveEmptyEntries);

    public static IReadOnlyList<Passage> Of(DATA16 post) => Read(post.content, post.contenthighlight, post.highlight);
    public static IReadOnlyList<Passage> Of(DATA13 article) => Read(article.arrowid, article.arrowidhighlight, article.highlight);
    public static Passage Of(DATA17 comment) => Read(comment.content, comment.contentid, comment.highlight)[0];

    /// <summary>Reads a letter. All its links open the same page, either as its owner or as a visitor.</summary>
    public static IReadOnlyList<Passage> Of(DATA15 mail)
    {
        return [.. Read(mail.info, mail.highlight, mail.clue).Select(passage => passage.Kind == PassageKind.Link ? WithPage(passage) : passage)];

        Passage WithPage(Passage link) => link with { Page = mail.type is 1 or 2 or 4 ? mail.Jump[1..] : "", AsOwner = mail.type != 4 };
    }

    /// <param name="texts">Keys, each behind a letter for its kind: "L" link, "P" picture, "V" recording; a text may have none.</param>
    /// <param name="cluesAndPages">"#" and the clue of each paragraph, or the page of a link; "0" for none.</param>
    /// <param name="phrases">The marked phrase of each paragraph.</param>
    public static IReadOnlyList<Passage> Read(string texts, string cluesAndPages, string phrases)
    {
        if (texts == "") return [];
        string[] given = cluesAndPages.TrimStart('#').Split(';'), marked = phrases.Split(';');
        static string ElementAt(string[] list, int i)
        {
            var element = i < list.Length ? list[i].Trim() : "";
            return element == "0" ? "" : element;
        }
        return [.. texts.Split(';').Select((text, i) => text.FirstOrDefault() switch
        {
            'L' => new Passage(text[1..], Kind: PassageKind.Link) { Page = ElementAt(given, i) },
            'P' => new Passage(text[1..], ElementAt(given, i), Kind: PassageKind.Picture),
            'V' => new Passage(text[1..], Kind: PassageKind.Recording),
            '^' or '\0' => new Passage(text, ElementAt(given, i), ElementAt(marked, i)),
            _ => new Passage(text[1..], ElementAt(given, i), ElementAt(marked, i)),
        })];
    }
}
