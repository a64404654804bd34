using Data;
using Engine;

namespace Game;

/// <summary>How far the hunt is, as it is saved: which letter is being worked on, which lamps are alight, and what a stage takes back.</summary>
static class HuntState
{
    const string PutOutSlot = "0";
    const float MinCarriedSeconds = 30, MinSeconds = 100;

    public static HuntPlan Plan { get; } = WindowFile.Read<HuntPlan>(Resources.Root, WindowFile.Names(Resources.Root, typeof(HuntPlan)).First());

    /// <summary>The first stage that isn't over; null when the last lamp is only a lamp.</summary>
    public static HuntStage? CurrentStage => Array.Find(Plan.Stages, stage => !playerdata.OpenedMail.Contains(stage.Letter));

    /// <summary>The same, once its letter has been read.</summary>
    public static HuntStage? StartedStage => CurrentStage is { } stage && playerdata.OpenMail.Contains(stage.Letter) ? stage : null;

    /// <summary>The lamp that has no server is out.</summary>
    public static bool IsPulseSent => Plan.Stages.Any(stage => stage.Servers.Length == 0 && playerdata.OpenedMail.Contains(stage.Letter));

    /// <summary>All lamps are found, and the last one still has its minute.</summary>
    public static bool IsLastMinute => CurrentStage is { } stage && stage == Plan.Stages[^1] && !playerdata.boomList.Contains(stage.Servers[^1]);

    /// <summary>Seconds until the lamp of this stage goes off. Where the clock runs on, those that were left, if that isn't too few.</summary>
    public static float SecondsFor(HuntStage stage) => stage.Seconds > 0 ? stage.Seconds : playerdata.boomLastTime < MinCarriedSeconds ? MinSeconds : playerdata.boomLastTime;

    /// <summary>The same for whoever comes back in the middle of it, and has to look around first.</summary>
    public static float SecondsAfterReturn => MathF.Max(MinSeconds, playerdata.boomLastTime);

    /// <summary>Nothing goes off in it any more. The last one still has its minute.</summary>
    public static bool IsSafe(HuntVan van) => playerdata.OpenedMail.Contains(van.Lamp) || IsPutOut(van.Lamp) && !(IsLastMinute && van.Lamp == Plan.Stages[^1].Servers[^1]);

    /// <summary>A lamp has been put out, and the player still watches how: until that is over it shows nowhere else.</summary>
    public static bool IsLampBeingPutOut => Windows.Find<ZhadanInvade>() is { IsOpening: true } || Contest.Find<Hunt>() is { IsPulsing: true } || Windows.Find<ZhadanInvade1>() is not null;

    /// <summary>Somebody has been behind that lamp, or nobody has to go there any more.</summary>
    public static bool IsPutOut(string server) => Plan.Stages.Any(stage => stage.Servers.Contains(server)) && !playerdata.boomList.Contains(server);

    /// <summary>The line of that name, in capitals or not, if somebody is wanted there now.</summary>
    public static HuntLine? FindLine(string typed) =>
        StartedStage is { } stage ? Array.Find(stage.Lines, line => I18N.Say(line.Name).Equals(typed, StringComparison.OrdinalIgnoreCase) && !IsLineDone(stage, line) && Consequences.IsTime(line.After, line.Before)) : null;

    /// <summary>Why nobody answers there: its lamp needs nobody any more, or nobody yet, or a sign is wrong; or there is no such line.</summary>
    public static string RefusalReason(string typed)
    {
        foreach (var stage in Plan.Stages)
            if (Array.Find(stage.Lines, line => IsTypo(Normalize(I18N.Say(line.Name)), Normalize(typed))) is { } line) return IsLineDone(stage, line) ? SafeText : stage == CurrentStage ? "^hunt_nearly" : "^hunt_early";
        return "^zhadan_label38";
    }

    /// <summary>Key of what is said of a lamp that needs nobody any more.</summary>
    public const string SafeText = "^hunt_won";

    static string Normalize(string name) => string.Concat(name.Where(char.IsLetterOrDigit)).ToLowerInvariant().Replace('o', '0');

    /// <summary>A letter is missing, is too many or is another, or two have changed places. Whoever only tries numbers learns nothing.</summary>
    static bool IsTypo(string name, string typed)
    {
        static int CommonPrefix(IEnumerable<char> one, IEnumerable<char> other) => one.Zip(other).TakeWhile(pair => pair.First == pair.Second).Count();
        static IEnumerable<char> TrailingDigits(string name) => name.Reverse().TakeWhile(char.IsDigit);
        var (sameStart, sameEnd, length) = (CommonPrefix(name, typed), CommonPrefix(name.Reverse(), typed.Reverse()), Math.Max(name.Length, typed.Length));
        return TrailingDigits(name).SequenceEqual(TrailingDigits(typed))
            && (sameStart + sameEnd >= length - 1 || sameStart + sameEnd == length - 2 && name.Length == typed.Length && name[sameStart] == typed[sameStart + 1] && name[sameStart + 1] == typed[sameStart]);
    }

    /// <summary>Nobody has to go to the end of that line any more.</summary>
    static bool IsLineDone(HuntStage stage, HuntLine line) => playerdata.OpenedMail.Contains(stage.Letter)
        || stage.Servers.Any(server => !playerdata.boomList.Contains(server) && line.Then.Any(then => then.Value == server));

    /// <summary>Nobody has to find this lamp.</summary>
    public static bool IsHidden(string server) => Plan.Stages.Any(stage => stage.Hidden == server);

    public static void PutOut(string server)
    {
        if (Array.IndexOf(playerdata.boomList, server) is var slot and >= 0) playerdata.boomList[slot] = PutOutSlot;
    }

    /// <summary>The lamp that nobody has to find is out, and what is kept behind it stays there.</summary>
    public static void SealHiddenLamp()
    {
        PutOut(Plan.Stages[^1].Hidden);
        playerdata.completeHideGame = true;
    }

    /// <summary>The stage is over, whatever was left out in it.</summary>
    public static void FinishStage(HuntStage stage)
    {
        foreach (var server in stage.Servers) PutOut(server);
        if (!playerdata.OpenedMail.Contains(stage.Letter)) playerdata.OpenedMail.Add(stage.Letter);
    }

    /// <summary>The lamps are as the letters say, whatever a damaged save has made of them, and the hidden one is still to be found.</summary>
    public static void ResetLamps(HuntStage stage)
    {
        if (stage.Hidden != "") playerdata.completeHideGame = false;
        playerdata.boomList = [.. from each in Plan.Stages from server in each.Servers select playerdata.OpenedMail.Contains(each.Letter) ? PutOutSlot : server];
    }

    /// <summary>Lamps that are out stay out; a damaged save may have lost the others.</summary>
    static void RepairLamps(HuntStage stage)
    {
        var slots = playerdata.boomList;
        ResetLamps(stage);
        foreach (var (slot, server) in playerdata.boomList.ToArray().Index())
            if (slots.ElementAtOrDefault(slot) == PutOutSlot) PutOut(server);
        if (stage.Hidden != "") playerdata.completeHideGame = !playerdata.boomList.Contains(stage.Hidden);
    }

    /// <summary>What the stage has given so far is taken back.</summary>
    static void ClearItems(HuntStage stage)
    {
        ResetLamps(stage);
        var home = gameManager.homeScene!;
        (home.zhibojiannotebook ?? home.notebook).DeleteSpecialItem(stage.Clues);
        foreach (var contact in stage.Talks) playerdata.camChatInfo.Remove(contact);
        foreach (var call in stage.Calls)
        {
            playerdata.videotiplist.Remove(call);
            home.due.Forget(call);
        }
        foreach (var trace in stage.Traces) playerdata.surveillanceRecord.Remove(trace);
        gameManager.player.KeepOpen(ZhadanInvade.PipesPanel, false);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>The player comes back in the middle of it: what was found is there, and lamps that are out stay out. Only a letter that nobody has read yet comes anew.</summary>
    public static void Resume()
    {
        if (IsLastMinute || CurrentStage is not { } stage) return;
        RepairLamps(stage);
        if (StartedStage is null) playerdata.Mailbox(HomeScene.OwnMailbox)?.Remove(stage.Letter);
        else if (stage.Servers is [.., var last] && IsPutOut(last)) FinishStage(stage);
    }

    /// <summary>The stage under way begins again with its letter, which will come anew. What was won before stays won.</summary>
    public static void RestartStage()
    {
        if (IsLastMinute || CurrentStage is not { } stage) return;
        playerdata.Mailbox(HomeScene.OwnMailbox)?.Remove(stage.Letter);
        playerdata.OpenMail.Remove(stage.Letter);
        ClearItems(stage);
    }
}
