namespace Game;

/// <summary>
/// The tracking tool. With all pictures of a person, the player follows that person's telephone through
/// the city. Wherever the signal is lost in a crowd, the player has to find the face on the radar.
/// </summary>
public sealed partial class ZhuizongDialog : CustomDialog
{
    /// <summary>People of whom the player has a picture.</summary>
    readonly List<TrackedRow> knownPeople;

    readonly TrackedRow target;
    readonly Route route;
    readonly Takeover takeover = new();

    /// <summary>Ids of the clues that are pictures of this person.</summary>
    static string[] Pictures(TrackedRow person) => person.itemids.Ids();

    /// <summary>True if the whole route of this person is known.</summary>
    static bool IsTraced(TrackedRow person) => playerdata.surveillanceRecord.ContainsKey(person.ID.ToString());

    static bool PlayerOwns(string clue) => gameManager.IsTestMode || Clue.IsOwned(clue);

    /// <summary>True if the player has all pictures, and the story has reached the moment when the person sets out.</summary>
    bool CanFollow => Pictures(target).All(PlayerOwns) && Consequences.IsStoryBetween(after: route.After, before: null);

    /// <summary>True if the tracking can be started now, but couldn't when the window was opened.</summary>
    public override bool IsOutdated => picturePage.Active && !followButton.Interactable && CanFollow;

    protected override void Started() => Object.With(takeover);
    protected override void AfterShowSize() => Run(ShowPicturePage());

    /// <summary>Starts the tracking.</summary>
    void StartTracking()
    {
        followButton.Interactable = false;
        if (!IsTraced(target)) takeover.Music = Tracks.Tense;
        ShowMapPage();
    }

    /// <summary>Escape doesn't close the window during the hunt.</summary>
    internal override bool Dismiss() => takeover.Music is null && base.Dismiss();

    /// <summary>Saves that the whole route is known, once the last face has been found.</summary>
    internal void SaveRoute()
    {
        playerdata.surveillanceRecord.TryAdd(target.ID.ToString(), []);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Ends the hunt: the telephone has reached its last place.</summary>
    internal void EndHunt()
    {
        SaveRoute();        // a route without crowds hasn't been saved yet
        file!.StopClock();
        takeover.Music = null;
    }
}
