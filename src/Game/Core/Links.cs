namespace Game;

/// <summary>Addresses of the game's pages on the real web. A page without an address gets no button.</summary>
static class Links
{
    public static string Community { get; set; } = "";
    public static string Network { get; set; } = "";
    public static string Videos { get; set; } = "";
    public static string News { get; set; } = "";
    public static string ChineseNews { get; set; } = "";

    /// <summary>The pages that players of this language can use, each with its icon.</summary>
    public static (string Icon, string Address)[] For(LanguageCode language) => language is LanguageCode.CN or LanguageCode.TC
        ? [("people", Community), ("comment", ChineseNews)]
        : [("people", Network), ("play", Videos), ("comment", News)];
}
