using Data;

namespace Game;

/// <summary>What a page of TwoDrive holds.</summary>
/// <param name="Files">The recording first; the others can't be opened.</param>
/// <param name="OpenID">The clue whose text is the word.</param>
sealed record Drive(string Title, string Door, string OpenID, string[] Files, Recording Recording)
{
    /// <summary>By the template of the page.</summary>
    public static readonly Dictionary<string, Drive> All = new()
    {
        ["twoDriveHarris"] = new("^c1_drive_title", "^c1_drive_door", "10015", ["^c1_drive_file", "^c1_drive_file2", "^c1_drive_file3", "^c1_drive_file4"],
            new("110001", 37, ["^message_event0114", "^message_event0137"],
                [.. Enumerable.Range(1, 15).Select(i => new Spoken(i % 2, i switch
                {
                    10 => new("^twodrive_talk10", "10047", "^twodrive_talk17"),
                    14 => new("^twodrive_talk14", "10048", "^twodrive_talk18"),
                    _ => new Passage($"^twodrive_talk{i:00}"),
                }))])),
    };
}
