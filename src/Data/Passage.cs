namespace Data;

public enum PassageKind { Words, Link, Picture, Recording }

/// <summary>
/// A paragraph of a letter, a post, an article or any other page: words in which a phrase may be a clue, a link to a page, a
/// picture, or a recording. The one reader of the forms in which tables hold them.
/// </summary>
/// <param name="Text">Key of the words, or name of the picture or recording.</param>
/// <param name="Clue">The clue that it gives; several, joined by "*", are given together. "" for none.</param>
/// <param name="Phrase">Key of the marked phrase; "" for the clue's own words.</param>
public sealed record Passage(string Text, string Clue = "", string Phrase = "", PassageKind Kind = PassageKind.Words)
{
    /// <summary>The DATA2 page that a link opens, and whether its owner's view; a letter may hold a link that leads nowhere.</summary>
    public string Page { get; init; } = "";
    public bool AsOwner { get; init; }

    /// <summary>The clues; the first is the marked one.</summary>
    public string[] Clues => Clue.Split('*', StringSplitOptions.RemoveEmptyEntries);

    public static IReadOnlyList<Passage> Of(DATA16 post) => Read(post.content, post.contenthighlight, post.highlight);
    public static IReadOnlyList<Passage> Of(DATA13 article) => Read(article.arrowid, article.arrowidhighlight, article.highlight);
    public static Passage Of(DATA17 comment) => Read(comment.content, comment.contentid, comment.highlight)[0];

    /// <summary>All links of a letter open one page, to its owner or to a visitor.</summary>
    public static IReadOnlyList<Passage> Of(DATA15 mail) =>
    [
        .. Read(mail.info, mail.highlight, mail.clue).Select(passage => passage.Kind == PassageKind.Link
            ? passage with { Page = mail.type is 1 or 2 or 4 ? mail.Jump[1..] : "", AsOwner = mail.type != 4 }
            : passage),
    ];

    /// <param name="texts">Keys, each after a letter for its kind: "L" link, "P" picture, "V" recording; words may have none.</param>
    /// <param name="gives">"#" and for each paragraph a clue or, for a link, its page; "#0" gives nothing.</param>
    /// <param name="phrases">For each paragraph its marked phrase.</param>
    public static IReadOnlyList<Passage> Read(string texts, string gives, string phrases)
    {
        if (texts == "") return [];
        string[] given = gives.TrimStart('#').Split(';'), marked = phrases.Split(';');
        static string At(string[] list, int i) => i < list.Length && list[i].Trim() is not "0" and var entry ? entry.Trim() : "";
        return [.. texts.Split(';').Select((text, i) => text.FirstOrDefault() switch
        {
            'L' => new Passage(text[1..], Kind: PassageKind.Link) { Page = At(given, i) },
            'P' => new Passage(text[1..], At(given, i), Kind: PassageKind.Picture),
            'V' => new Passage(text[1..], Kind: PassageKind.Recording),
            '^' or '\0' => new Passage(text, At(given, i), At(marked, i)),
            _ => new Passage(text[1..], At(given, i), At(marked, i)),
        })];
    }
}
