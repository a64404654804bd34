namespace Game;

/// <summary>A thread of the campus forum.</summary>
/// <param name="Key">Prefix of the keys of its texts.</param>
/// <param name="Lines">Keys of its lines. Each clue is a line of its own.</param>
sealed record ForumThread(string Key, string[] Lines, string Picture = "", params ForumComment[] Comments)
{
    // Keys of the texts in its head.
    public string Title => Key + "_title";
    public string Author => Key + "_by";
    public string Month => Key + "_month";
    public string Day => Key + "_day";

    /// <summary>The newest first.</summary>
    public static readonly ForumThread[] All =
    [
        new("^c2_forum_b", [
            "^c2_forum_b_line1", "^c2_forum_b_line2", "^c2_forum_b_line3",
            "^c2_forum_b_line4", "^c2_forum_b_line5"], Picture: "",
            new ForumComment("^c2_forum_b_name1", "^c2_forum_b_time1", "^c2_forum_b_comment1"),
            new ForumComment("^c2_forum_b_name2", "^c2_forum_b_time2", "^c2_forum_b_comment2"),
            new ForumComment("^c2_forum_b_name3", "^c2_forum_b_time3", "^c2_forum_b_comment3")),
        new("^c2_forum_c", ["^c2_forum_c_line1"], Picture: "",
            new ForumComment("^c2_forum_c_name1", "^c2_forum_c_time1", "^c2_forum_c_comment1")),
        new("^c2_forum_a", ["^c2_forum_a_line1", "^c2_forum_a_line2", "^c2_forum_a_line3", "^c2_forum_a_line4"],
            Picture: "c2_sock",
            new ForumComment("^c2_forum_a_name1", "^c2_forum_a_time1", "^c2_forum_a_comment1", "^c2_forum_a_reply1"),
            new ForumComment("^c2_forum_a_name2", "^c2_forum_a_time2", "^c2_forum_a_comment2", "^c2_forum_a_reply2"),
            new ForumComment("^c2_forum_a_name2", "^c2_forum_a_time2", "^c2_forum_a_comment3", "^c2_forum_a_reply3")),
    ];
}

/// <param name="Text">Text and pictures, see <see cref="Data.Passage.Read"/>.</param>
/// <param name="Reply">The answer of the thread's author, or "".</param>
sealed record ForumComment(string Name, string Time, string Text, string Reply = "");
