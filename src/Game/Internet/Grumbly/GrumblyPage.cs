namespace Game;

/// <summary>A page of Grumbly: something, and what people have against it.</summary>
/// <param name="Head">What it is about, and a line below it.</param>
sealed record GrumblyPage(string[] Head, params Grumble[] Grumbles)
{
    /// <summary>How many grumbles a page shows.</summary>
    public int PerPage { get; init; } = 5;

    /// <summary>Shown beside the head: the product.</summary>
    public string Picture { get; init; } = "";

    static readonly Grumble hidden = new("", "", "^c2_reviews_hidden") { Stars = 1, IsHidden = true };

    /// <summary>By the template of the page.</summary>
    public static readonly Dictionary<string, GrumblyPage> All = new()
    {
        ["reviews"] = new(["^c2_reviews_title", "^c2_reviews_count"],
            [hidden, hidden,
                new("^c2_reviews_by", "^c2_reviews_time", "^c2_reviews_text") { Stars = 1, Answer = "^c2_reviews_answer" },
                .. Enumerable.Repeat(hidden, 18)]) { PerPage = 7, Picture = "lampkin" },
        ["grumbly_halcourt"] = new(["^c3_grumbly_title", "^c3_grumbly_date"],
            new("light_sleeper", "^c3_grumbly_time1", "^c3_grumbly_text1") { Stars = 1 },
            new("room_211", "^c3_grumbly_time2", "^c3_grumbly_text2"),
            new("corner_table", "^c3_grumbly_time3", "^c3_grumbly_text3"),
            new("^c3_grumbly_hotel", "^c3_grumbly_time4", "^c3_grumbly_text4") { Quotes = 0 }) { Picture = "halcourt" },
        ["grumbly_helen"] = new(["^c4_grumbly_title", "^c4_grumbly_date"],
            [.. new[] { "the_reasonable", "old_friend", "worried_parent_4", "just_asking", "room_211", "lamp_lover", "room_211" }.Select((name, i) =>
                new Grumble(name, $"^c4_grumbly_time{i + 1}", $"^c4_grumbly_text{i + 1}") { Quotes = i == 5 ? 4 : -1 })]),
        ["grumbly_paint"] = new(["^c5_paint_title", "^c5_paint_date"],
            new("third_coat", "1", "^c5_paint_green"), new("third_coat", "2", "^c5_paint_yellow"),
            new("third_coat", "3", "^c5_paint_red")),
    };
}

/// <summary>What somebody has to say.</summary>
sealed record Grumble(string User, string Time, string Text)
{
    /// <summary>0 for a talk, in which nobody counts stars.</summary>
    public int Stars { get; init; }

    /// <summary>Index of the grumble that it answers, or -1.</summary>
    public int Quotes { get; init; } = -1;

    /// <summary>What the accused reply, or "".</summary>
    public string Answer { get; init; } = "";

    /// <summary>Someone has found it unhelpful.</summary>
    public bool IsHidden { get; init; }
}
