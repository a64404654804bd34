namespace Game;

/// <summary>What a page of TwoDrive holds.</summary>
/// <param name="OpenID">The clue whose text is the word on the door.</param>
/// <param name="Files">The recording first; the others can't be opened.</param>
/// <param name="Recording">Of content/recordings.</param>
sealed record Drive(string Title, string Door, string OpenID, string[] Files, string Recording)
{
    /// <summary>What follows when the tape machine has been closed.</summary>
    public string Then { get; init; } = "";

    /// <summary>By the template of the page.</summary>
    public static readonly Dictionary<string, Drive> All = new()
    {
        ["twoDriveHarris"] = new("^c1_drive_title", "^c1_drive_door", "10015", ["^c1_drive_file", "^c1_drive_file2", "^c1_drive_file3", "^c1_drive_file4"], "harris"),
        ["twoDriveKitchen"] = new("^c5_drive_title", "^c5_drive_door", "10626", ["^c5_drive_file", "^c5_drive_file2", "^c5_drive_file3"], "kitchen") { Then = "call 3700067" },
    };
}
