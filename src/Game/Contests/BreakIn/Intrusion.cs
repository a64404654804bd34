namespace Game;

/// <summary>What break-ins have in common: colours, calls, and which targets are known or done.</summary>
static class Intrusion
{
    internal static readonly Palette Brand = new(
        Ground: new(0xFF070D11), Sheet: new(0xFF0D171D), Line: new(0xFF213A42),
        Ink: new(0xFFDDF3EC), Soft: new(0xFF8DB0AC), Accent: new(0xFF6FF2B8));
    internal static readonly SKColor Alarm = new(0xFFFF5A52);

    /// <summary>Makes the ground of a part of a window, with a thin border.</summary>
    internal static Panel MakeSheet(float radius = 8) =>
        new() { Color = Brand.Sheet, Border = Brand.Line, Radius = radius, TakesPointer = false };

    public static void PlaySound(string sound) => gameManager.soundManager.PlaySound("invade/" + sound);

    public static void FlickerIn(SceneObject part) => gameManager.FlickerIn(part);

    /// <summary>True if the player has the clues that the target requires.</summary>
    public static bool IsKnown(TargetRow target) => gameManager.IsTestMode || playerdata.ContainItemList(target.condition.Ids());

    /// <summary>The window of the current break-in, from the choice of a lure on. There is only one at a time.</summary>
    public static Component? Current =>
        Windows.Find<BreakInDialog>() ?? (Component?)Windows.Find<FishPhoneInvadeDialog>() ?? Windows.Find<FishPhoneThought>();

    public static bool IsPhone(TargetRow target) => target.method.ToEnum<TargetKind>() == TargetKind.Telephone;

    /// <summary>All clues of the target.</summary>
    public static string[] CluesOf(TargetRow target) => target.mission.Ids();

    /// <summary>Those clues of a server that have to be downloaded.</summary>
    public static string[] DownloadsOf(TargetRow target) => target.collect.Ids();

    /// <summary>The clues that the player gets by deleting the file. There is one at most.</summary>
    public static string[] DeletionCluesOf(ServerFileRow file) => file.del.Ids();

    /// <summary>True if the player has all clues of this target, wherever they were found.</summary>
    public static bool IsDone(TargetRow target)
    {
        var isRecorded = playerdata.fishLink.GetValueOrDefault(target.name) == 1;
        if (isRecorded) return true;
        var clues = CluesOf(target);
        return clues.Length > 0 && playerdata.ContainItemList(clues);
    }

    public static bool IsFound(string clue) => Clue.IsOwned(clue) || PendingConsequences.IsBringing(clue);

    public static Machine ReadMachine(TargetRow target) => WindowFile.Read<Machine>(Resources.Root, target.ID.ToString());

    /// <summary>Records that the target is done, so that its clues can't be lost, and schedules the call that follows.</summary>
    public static void Complete(TargetRow target)
    {
        playerdata.fishLink[target.name] = 1;       // read by IsDone
        playerdata.delSec[target.ID.ToString()] = true;     // read by nothing, but part of the save's format
        Home.PendingConsequences.SaveForLater(CallsAfter(target));       // BreakIn lets the call happen when the player has left
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Takes back the record of <see cref="Complete"/>. The caller saves the game.</summary>
    public static void ForgetCompletion(TargetRow target)
    {
        playerdata.fishLink.Remove(target.name);
        playerdata.delSec.Remove(target.ID.ToString());
    }

    /// <summary>The call that follows once the player has left with all clues; none for some targets.</summary>
    public static Consequence[] CallsAfter(TargetRow target)
    {
        var hasCall = ReadMachine(target).Calls.TryGetValue(BreakInMoment.Done, out var call);
        return hasCall ? [new(ConsequenceKind.Ring, call!)] : [];
    }

    public static Consequence ClueToDeliver(string clue) => new(ConsequenceKind.Clues, clue);

    /// <summary>Starts the call that the machine's file names for this moment, if there is one.</summary>
    public static void StartCallFor(BreakInMoment moment, Machine machine)
    {
        if (machine.Calls.TryGetValue(moment, out var call)) Consequences.Do(new Consequence(ConsequenceKind.Ring, call));
    }

    /// <summary>Ends the call that belongs to this moment, because its advice is no longer needed.</summary>
    public static void EndCallFor(BreakInMoment moment, Machine machine)
    {
        if (machine.Calls.TryGetValue(moment, out var call)) Home.EndCall(call);
    }
}
