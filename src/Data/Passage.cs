namespace Data;

public enum PassageKind { Words, Link, Picture, Recording }

/// <summary>
/// A paragraph of a letter, a post, an article or another page: a text in which a phrase can be
/// a clue, a link to a page, a picture, or a recording. All paragraphs in tables are read here.
/// </summary>
/// <param name="Text">Text key, or the name of the picture or recording.</param>
/// <param name="Clue">The clue that can be taken; several are joined by "*" and taken together. "" for none.</param>
/// <param name="Phrase">Text key of the marked phrase; "" for the clue's own phrase.</param>
public sealed record Passage(string Text, string Clue = "", string Phrase = "", PassageKind Kind = PassageKind.Words)
{
    /// <summary>The page that a link opens, a row of DATA2; "" if the link leads nowhere.</summary>
    public string Page { get; init; } = "";

    /// <summary>True if the link opens the page as its owner sees it.</summary>
    public bool AsOwner { get; init; }

    /// <summary>The clues; the phrase of the first is marked.</summary>
    public string[] Clues => Clue.Split('*', StringSplitOptions.RemoveEmptyEntries);

    public static IReadOnlyList<Passage> Of(DATA16 post) => Read(post.content, post.contenthighlight, post.highlight);
    public static IReadOnlyList<Passage> Of(DATA13 article) => Read(article.arrowid, article.arrowidhighlight, article.highlight);
    public static Passage Of(DATA17 comment) => Read(comment.content, comment.contentid, comment.highlight)[0];

    /// <summary>Reads a letter. Its row says which page all its links open.</summary>
    public static IReadOnlyList<Passage> Of(DATA15 mail)
    {
        return [.. Read(mail.info, mail.highlight, mail.clue).Select(SetPage)];

        Passage SetPage(Passage passage)
        {
            if (passage.Kind != PassageKind.Link) return passage;
            return passage with { Page = mail.LinkedPage, AsOwner = mail.LinksOpenAsOwner };
        }
    }

    /// <summary>Reads the paragraphs from three lists that belong together.</summary>
    /// <param name="texts">A key for each paragraph, behind a character for its kind:
    /// "L" link, "P" picture, "V" recording, any other or none for a text.</param>
    /// <param name="cluesAndPages">"#", then the clue of each paragraph, or the page of a link; "0" for none.</param>
    /// <param name="phrases">The marked phrase of each paragraph.</param>
    public static IReadOnlyList<Passage> Read(string texts, string cluesAndPages = "", string phrases = "")
    {
        if (texts == "") return [];
        var clueOrPageList = cluesAndPages.TrimStart('#').Split(';');
        var phraseList = phrases.Split(';');
        return [.. texts.Split(';').Select(ReadOne)];

        Passage ReadOne(string text, int i)
        {
            var clueOrPage = ElementAt(clueOrPageList, i);
            var phrase = ElementAt(phraseList, i);
            return text.FirstOrDefault() switch
            {
                'L' => new Passage(text[1..], Kind: PassageKind.Link) { Page = clueOrPage },
                'P' => new Passage(text[1..], clueOrPage, Kind: PassageKind.Picture),
                'V' => new Passage(text[1..], Kind: PassageKind.Recording),
                // A key such as "^c1_line", or nothing, without a character for the kind.
                '^' or '\0' => new Passage(text, clueOrPage, phrase),
                _ => new Passage(text[1..], clueOrPage, phrase),
            };
        }

        static string ElementAt(string[] list, int i)
        {
            var element = i < list.Length ? list[i].Trim() : "";
            return element == "0" ? "" : element;
        }
    }
}
