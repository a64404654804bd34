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

    public static bool IsPhone(TargetRow target) => target.method == "#0";

    public static bool IsDone(TargetRow target) => playerdata.fishLink.GetValueOrDefault(target.name) == 1;

    public static Machine Read(TargetRow target) => WindowFile.Read<Machine>(Resources.Root, target.ID.ToString());

    /// <summary>From now on what was found there stays with the player.</summary>
    public static void Complete(TargetRow target)
    {
        playerdata.fishLink[target.name] = 1;
        playerdata.delSec[target.ID.ToString()] = true;
        gameManager.saveManager.SavePlayerData(true);
    }

    /// <summary>Hands over downloads that were still under way when the player left the desktop.</summary>
    public static void Deliver(ItemBox notebook)
    {
        var missing = gameManager.dataManager.GetAll33Items(Chapter.Current.Code).Where(IsDone)
            .SelectMany(target => target.collect.Ids()).Where(clue => !playerdata.itemlist.Contains(clue)).ToArray();
        if (missing.Length > 0) notebook.AddNewItems(missing);
    }

    /// <summary>Calls after a break-in that the player missed, because the game was left too soon.</summary>
    public static IEnumerable<string> MissedCalls() => gameManager.dataManager.GetAll33Items(Chapter.Current.Code).Where(IsDone)
        .Select(target => Read(target).Calls.GetValueOrDefault("done")).OfType<string>().Where(call => !playerdata.videotiplist.Contains(call));

    /// <summary>A call that explains something on a machine; each is heard once.</summary>
    public static void Call(Machine machine, string moment)
    {
        if (machine.Calls.TryGetValue(moment, out var call)) Consequences.Do("ring " + call);
    }
}
