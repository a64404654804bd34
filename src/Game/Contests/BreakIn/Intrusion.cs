using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>What servers and telephones that can be broken into have in common: who is known, and who is done.</summary>
static class Intrusion
{
    /// <summary>Colours of the tools that go where they shouldn't.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF070D11), Sheet: new(0xFF0D171D), Line: new(0xFF213A42), Ink: new(0xFFDDF3EC), Soft: new(0xFF8DB0AC), Accent: new(0xFF6FF2B8));
    internal static readonly SKColor Alarm = new(0xFFFF5A52);

    public static void Sound(string sound) => gameManager.soundManager.PlaySound("invade/" + sound);

    /// <summary>The player has found out enough to try.</summary>
    public static bool IsKnown(TargetRow target) => gameManager.isbug || playerdata.ContainItemList(target.condition.Ids());

    /// <summary>The break-in under way, from the first thought of a lure on. There is one at a time.</summary>
    public static Component? Open => Windows.Find<BreakInDialog>() ?? (Component?)Windows.Find<FishPhoneInvadeDialog>() ?? Windows.Find<FishPhoneThought>();

    public static bool IsPhone(TargetRow target) => target.method.Kind<TargetKind>() == TargetKind.Telephone;

    /// <summary>Nothing is left to be found there, wherever the player has it from.</summary>
    public static bool IsDone(TargetRow target) => playerdata.fishLink.GetValueOrDefault(target.name) == 1 || target.mission.Ids() is [_, ..] all && playerdata.ContainItemList(all);

    /// <summary>The player has it, or it is being downloaded.</summary>
    public static bool IsFound(string clue) => Clue.Owned(clue) || Due.Brings(clue);

    public static Machine Read(TargetRow target) => WindowFile.Read<Machine>(Resources.Root, target.ID.ToString());

    /// <summary>From now on what was found there stays with the player.</summary>
    public static void Complete(TargetRow target)
    {
        playerdata.fishLink[target.name] = 1;
        playerdata.delSec[target.ID.ToString()] = true;
        gameManager.homeScene!.due.Hold(Spoils(target));
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Somebody rings when the player is out again with everything.</summary>
    public static Consequence[] Spoils(TargetRow target) => Read(target).Calls.TryGetValue(BreakInMoment.Done, out var call) ? [new(Outcome.Ring, call)] : [];

    public static Consequence Download(string clue) => new(Outcome.Clues, clue);

    /// <summary>A call that explains something on a machine.</summary>
    public static void RingAt(Machine machine, BreakInMoment moment)
    {
        if (machine.Calls.TryGetValue(moment, out var call)) Consequences.Do(new Consequence(Outcome.Ring, call));
    }
}
