using Data;

namespace Game;

/// <summary>
/// Getting into somebody's server or telephone, and out again before it is noticed. Whoever goes in time keeps what was found, for good, and finds the rest another time;
/// whoever is still there when the time is up loses, in that moment, what was found since the door and has proved nothing yet.
/// </summary>
sealed class BreakIn(TargetRow target) : Contest
{
    /// <summary>How dark the desk lies beside a server.</summary>
    internal const float Night = 0.66f;

    readonly string id = target.ID.ToString();
    readonly bool isPhone = Intrusion.IsPhone(target);

    /// <summary>What the player fails at: lure, invadephone or invade.</summary>
    string failureKind = "";

    /// <summary>A telephone or a server of this chapter, where nobody has been yet.</summary>
    internal static TargetRow SampleTarget(bool isPhone)
    {
        var target = gameManager.dataManager.GetAll33Items(Chapter.Current.Code).First(target => Intrusion.IsPhone(target) == isPhone);
        playerdata.itemlist.RemoveAll(target.mission.Ids().Contains);
        return target;
    }

    protected override ContestKind? Kind => null;
    protected override Failure Failure => failureKind == "lure" ? new("^mission_faild03_4", "^mission_faild04_3") { Text = "^fish_lost" }
        : new("^mission_faild03_3", "^mission_faild04_3") { Text = "^invade_lost" };

    internal override string Anew => Intrusion.IsDone(target) ? "" : Windows.Find<BreakInDialog>() is { pojieSucc: true } ? "^invade_leave" : base.Anew;

    protected override Routine Play()
    {
        Desk.HoldsCalls = false;        // somebody may explain the way in
        if (isPhone) yield return SendLure();

        (Desk.Music, Desk.Darkness) = (Tracks.BreakIn, Night);
        failureKind = isPhone ? "invadephone" : "invade";
        BreakInDialog window = isPhone ? Open<InvadePhoneDialog>(phone => phone.userid = id) : Open<InvadeDialog>(server => server.userid = id);
        yield return Until(() => window.pojieSucc || window.IsClosing);
        if (!window.pojieSucc) yield return Leave();

        Desk.HoldsCalls = true;
        Tension.Add(window.countDown, Desk);
        BarClock.Add(window.countDown, isPhone ? "phone" : "server", target.name);
        string[] missing = [.. target.mission.Ids().Where(clue => !Intrusion.IsFound(clue))];
        yield return Until(() => window.IsTimeUp || window.IsClosing);
        if (window.IsTimeUp && !window.selectTaskOver) TakeBack([.. missing.Where(clue => !gameManager.reasoningManager!.IsProof(clue))]);     // also from whoever leaves before he has read why
        yield return Until(() => window.IsClosing);
        if (!window.selectTaskOver) yield return window.IsTimeUp ? Lose() : Leave();
    }

    /// <summary>A picture that the owner of the telephone would open at once.</summary>
    Routine SendLure()
    {
        failureKind = "lure";
        var thought = Open<FishPhoneThought>(thought => thought.ObjID = id);
        yield return Until(() => !thought.Alive);

        (Desk.Music, Desk.Darkness) = (Tracks.BreakIn, Night);
        var lure = Open<FishPhoneInvadeDialog>(lure => (lure.userid, lure.pojieSucc, lure.picture) = (id, thought.IsRight, thought.Picture));
        yield return Until(() => lure.IsClosing);
        if (lure.IsOpened is null) yield return Leave();
        if (lure.IsOpened is false) yield return Lose();
    }

    protected override void Won() => Home.due.Happen(Intrusion.Spoils(target));

    protected override Routine Lost()
    {
        if (Chapter.Current.HearsPlayer) yield return RingAboutFailure(failureKind);
    }

    /// <summary>The player chooses the door anew.</summary>
    protected override void Retry()
    {
        Leave();
        Home.computerButtonBox.FrontTool(ComputerButtonBox.Phishing);
    }

    void TakeBack(string[] clues)
    {
        playerdata.fishLink.Remove(target.name);
        playerdata.delSec.Remove(id);
        Home.notebook.DeleteSpecialItem(clues);
        gameManager.saveManager.SavePlayerData();
    }
}
