using Data;
using Engine;

namespace Game;

/// <summary>The tracking tool. With all pictures of a person, the player follows that person's telephone through the city. Wherever the signal is lost in a crowd, the player has to find the face on the radar.</summary>
public sealed partial class ZhuizongDialog : CustomDialog
{
    /// <summary>People of whom the player has a picture.</summary>
    List<TrackedRow> list36 = [];

    /// <summary>The person who is tracked: the first in the list.</summary>
    TrackedRow currentdata36 = null!;
    Route route = null!;
    readonly Takeover takeover = new();

    /// <summary>Ids of the clues that are pictures of this person.</summary>
    static string[] Pictures(TrackedRow target) => target.itemids.Ids();

    /// <summary>True if the whole route of this person is known.</summary>
    static bool IsTraced(TrackedRow target) => playerdata.surveillanceRecord.ContainsKey(target.ID.ToString());

    static bool HasPicture(string clue) => gameManager.IsTestMode || Clue.IsOwned(clue);

    /// <summary>True if the player has all pictures, and the story has reached the moment when the person sets out.</summary>
    bool CanFollow => Pictures(currentdata36).All(HasPicture) && Consequences.IsBetween(route.After, null);

    /// <summary>True if the tracking can be started now, but couldn't when the window was opened.</summary>
    public override bool IsOutdated => step1.Active && !btn_sure.Interactable && CanFollow;

    protected override void Started()
    {
        Object.With(takeover);
        list36 = gameManager.dataManager.GetShowSurveillanceItems(Chapter.Current.Code);
        currentdata36 = list36[0];
        route = WindowFile.Read<Route>(Resources.Root, currentdata36.ID.ToString());
        InitStep1(Pictures(currentdata36).Select(HasPicture).ToArray());
    }

    protected override void AfterShowSize() => Run(ShowStep1());

    /// <summary>Starts the tracking.</summary>
    void Sure()
    {
        btn_sure.Interactable = false;
        if (!IsTraced(currentdata36)) takeover.Music = Tracks.Tense;
        InitStep2();
        Run(ShowStep2());
    }

    /// <summary>Escape doesn't close the window during the hunt.</summary>
    internal override bool Dismiss() => takeover.Music is null && base.Dismiss();

    /// <summary>Saves that the whole route is known, once the last face has been found.</summary>
    internal void SaveRoute()
    {
        playerdata.surveillanceRecord.TryAdd(currentdata36.ID.ToString(), []);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Ends the hunt: the telephone has reached its last place.</summary>
    internal void EndHunt()
    {
        SaveRoute();        // a route without crowds hasn't been saved yet
        StopTimers(UpdateTime);
        takeover.Music = null;
    }
}
