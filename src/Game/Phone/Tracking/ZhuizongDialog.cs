using Data;
using Engine;

namespace Game;

/// <summary>
/// The tracking tool. With enough pictures of somebody, his telephone can be followed through the city, and his face found again wherever he gets lost.
/// </summary>
public sealed partial class ZhuizongDialog : CustomDialog
{
    /// <summary>Those of whom a picture is owned. The first is the one who is traced.</summary>
    List<TrackedRow> list36 = [];
    TrackedRow currentdata36 = null!;
    Route route = null!;
    readonly Takeover desk = new();

    static string[] Pictures(TrackedRow target) => target.itemids.Ids();

    /// <summary>This one's way is known already.</summary>
    static bool IsTraced(TrackedRow target) => playerdata.surveillanceRecord.ContainsKey(target.ID.ToString());

    static bool Has(string clue) => gameManager.isbug || Clue.Owned(clue);

    /// <summary>All his pictures are there, and he is on his way.</summary>
    bool CanFollow => Pictures(currentdata36).All(Has) && Consequences.IsTime(route.After, null);

    /// <summary>He can be followed by now, and couldn't when the window was opened.</summary>
    public override bool IsOutdated => step1.Active && !btn_sure.Interactable && CanFollow;

    protected override void Started()
    {
        Object.With(desk);
        list36 = gameManager.dataManager.GetShowSurveillanceItems(Chapter.Current.Code);
        currentdata36 = list36[0];
        route = WindowFile.Read<Route>(Resources.Root, currentdata36.ID.ToString());
        InitStep1(Pictures(currentdata36).Select(Has).ToArray());
    }

    protected override void AfterShowSize() => Run(ShowStep1());

    /// <summary>The player sends the tracker on its way.</summary>
    void Sure()
    {
        btn_sure.Interactable = false;
        if (!IsTraced(currentdata36)) desk.Music = Tracks.Tense;
        InitStep2();
        Run(ShowStep2());
    }

    /// <summary>No key ends the hunt.</summary>
    internal override bool Dismiss() => desk.Music is null && base.Dismiss();

    /// <summary>Nobody has to be looked for any more: from now on his way is known, however far he still has to go.</summary>
    internal void Trace()
    {
        playerdata.surveillanceRecord.TryAdd(currentdata36.ID.ToString(), []);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>His telephone lies still, at its last place.</summary>
    internal void HuntIsOver()
    {
        Trace();        // he may have been lost nowhere
        StopTimers(UpdateTime);
        desk.Music = null;
    }
}
