using Data;

namespace Game;

/// <summary>Something that was left on the forum.</summary>
/// <param name="Title">Also the end of its address.</param>
/// <param name="Info">Its lines; null for what nobody opens tonight.</param>
sealed record Shelved(string Title, string Author, string Time = "", Passage[]? Info = null, params Answer[] Answers)
{
    /// <summary>The drive that its link opens: what the link says, and the page.</summary>
    public (string Url, string Page) Link { get; init; }
}

sealed record Answer(string Name, Passage Text);

/// <summary>What lies on the forum, and what lies behind it.</summary>
static class Shelf
{
    public static readonly Shelved[] Open =
    [
        new("^c1_forum_title1", "^c1_forum_by1"),
        new("^c1_forum_title2", "^c1_forum_by2"),
        new("^c1_forum_title3", "^c1_forum_by3"),
    ];

    public static readonly Shelved[] Behind =
    [
        new("^c1_forum_title", "^c1_forum_by", "2021-04-01",
            [new("^c1_forum_line1"), new("^c1_forum_line2"), new("^c1_forum_line3"), new("c1_roster", Kind: PassageKind.Picture)],
            new Answer("^c1_forum_name1", new("^c1_forum_comment1")), new Answer("^c1_forum_by", new("^c1_forum_comment2")),
            new Answer("^c1_forum_name3", new("^c1_forum_comment3")))
        { Link = ("^c1_forum_link", "twoDriveHarris") },
    ];
}
