namespace Game;

/// <summary>The saved progress of the hunt: which letters are dealt with, and which lamps are put out.</summary>
static class HuntState
{
    /// <summary>Stands in <see cref="LampSlots"/> for a lamp that has been put out.</summary>
    const string PutOutSlot = "0";

    const float MinCarriedSeconds = 30, MinSeconds = 100;

    public static HuntPlan Plan { get; } = ReadPlan();

    static HuntPlan ReadPlan() =>
        WindowFile.Read<HuntPlan>(Resources.Root, WindowFile.Names(Resources.Root, typeof(HuntPlan)).First());

    /// <summary>True from the beginning of the hunt until it is won, also while the player is away.</summary>
    public static bool IsUnderWay { get => playerdata.isZhadanStart; set => playerdata.isZhadanStart = value; }

    // --- stages ------------------------------------------------------------------------------------------------

    /// <summary>Van's letters that the player has opened.</summary>
    public static List<string> OpenedLetters => playerdata.OpenMail;

    /// <summary>The letters whose stages are finished, despite the name in the save.</summary>
    static List<string> FinishedLetters => playerdata.OpenedMail;

    static bool IsFinished(string letter) => FinishedLetters.Contains(letter);

    /// <summary>The first unfinished stage; null when all are finished.</summary>
    public static HuntStage? CurrentStage => Array.Find(Plan.Stages, stage => !IsFinished(stage.Letter));

    /// <summary>The current stage if its letter has been opened, otherwise null.</summary>
    public static HuntStage? StartedStage =>
        CurrentStage is { } stage && OpenedLetters.Contains(stage.Letter) ? stage : null;

    /// <summary>True once the pulse has put out the lamp that has no server.</summary>
    public static bool IsPulseSent =>
        Array.Exists(Plan.Stages, stage => stage.Servers.Length == 0 && IsFinished(stage.Letter));

    /// <summary>True during the last minute: all servers are solved but the last one's lamp is still hot.</summary>
    public static bool IsLastMinute =>
        CurrentStage is { } stage && stage == Plan.Stages[^1] && !IsBurning(stage.Servers[^1]);

    /// <summary>Seconds left on the clock of the current lamp, or of the last one.</summary>
    public static float SecondsLeft { get => playerdata.boomLastTime; set => playerdata.boomLastTime = value; }

    /// <summary>
    /// Seconds on the clock when the stage begins. A stage without a time of its own continues
    /// with the seconds left from the stage before, or with a minimum if too few are left.
    /// </summary>
    public static float SecondsFor(HuntStage stage)
    {
        if (stage.Seconds > 0) return stage.Seconds;
        return SecondsLeft < MinCarriedSeconds ? MinSeconds : SecondsLeft;
    }

    /// <summary>Seconds left when the player returns to a stage; never less than the minimum.</summary>
    public static float SecondsAfterReturn => MathF.Max(MinSeconds, SecondsLeft);

    /// <summary>True while the player is in the lighthouse, where the time doesn't count for the hunt.</summary>
    public static bool IsInLighthouse { get => playerdata.zhadanhide; set => playerdata.zhadanhide = value; }

    // --- lamps -------------------------------------------------------------------------------------------------

    /// <summary>A slot for each lamp, in the order of the hunt: its server, or <see cref="PutOutSlot"/>.</summary>
    static string[] LampSlots { get => playerdata.boomList; set => playerdata.boomList = value; }

    /// <summary>True until the lamp of this server has been put out.</summary>
    static bool IsBurning(string server) => LampSlots.Contains(server);

    /// <summary>True if the van is harmless. The last van becomes harmless only when the last minute is won.</summary>
    public static bool IsSafe(HuntVan van)
    {
        var isLastVan = van.Lamp == Plan.Stages[^1].Servers[^1];
        if (IsLastMinute && isLastVan) return false;
        // The plan names a lamp by its server, or by its letter if it has no server.
        return IsPutOut(server: van.Lamp) || IsFinished(letter: van.Lamp);
    }

    /// <summary>True while a lamp is being put out. Lamps on the map and on the clock light up only afterwards.</summary>
    public static bool IsLampBeingPutOut
    {
        get
        {
            var isServerSolved = Windows.Find<ZhadanInvade>() is { IsResultPending: true };
            var isPulsing = Contest.Find<Hunt>() is { IsPulsing: true };
            return isServerSolved || isPulsing || Windows.Find<ZhadanInvade1>() is not null;
        }
    }

    /// <summary>True if the server's lamp has been put out, or was skipped because the player went on to the next lamp.</summary>
    public static bool IsPutOut(string server) =>
        Array.Exists(Plan.Stages, stage => stage.Servers.Contains(server)) && !IsBurning(server);

    /// <summary>True for the server that is optional to find.</summary>
    public static bool IsHidden(string server) => Plan.Stages.Any(stage => stage.Hidden == server);

    /// <summary>The server that comes before this one in the hunt, if its lamp hasn't been put out; otherwise null.</summary>
    public static string? BurningLampBefore(string server)
    {
        var slot = Array.IndexOf(LampSlots, server);
        if (slot <= 0) return null;
        var before = LampSlots[slot - 1];
        return before == PutOutSlot ? null : before;
    }

    public static void PutOutLamp(string server)
    {
        var slot = Array.IndexOf(LampSlots, server);
        if (slot >= 0) LampSlots[slot] = PutOutSlot;
    }

    /// <summary>True once the hidden lamp is out, and what is kept behind it stays secret.</summary>
    public static bool IsHiddenLampSealed
    {
        get => playerdata.completeHideGame;
        private set => playerdata.completeHideGame = value;
    }

    /// <summary>Puts out the hidden lamp, and records that what is kept behind it stays secret.</summary>
    public static void SealHiddenLamp()
    {
        PutOutLamp(Plan.Stages[^1].Hidden);
        IsHiddenLampSealed = true;
    }

    // --- names of lines ----------------------------------------------------------------------------------------

    /// <summary>Key of the text that says that a lamp is harmless.</summary>
    public const string SafeText = "^hunt_won";

    /// <summary>Key of the text that says that a line doesn't exist.</summary>
    public const string NoSuchLineText = "^zhadan_label38";

    /// <summary>The line with this name, if it can be dialled now; case is ignored.</summary>
    public static HuntLine? FindLine(string typed)
    {
        if (StartedStage is not { } stage) return null;
        return Array.Find(stage.Lines, line => HasTypedName(line) && CanDial(line));

        bool HasTypedName(HuntLine line) => I18N.Say(line.Name).Equals(typed, StringComparison.OrdinalIgnoreCase);
        bool CanDial(HuntLine line) => !IsLineDone(stage, line) && Consequences.IsStoryBetween(line.After, line.Before);
    }

    /// <summary>True if the line isn't needed any more: the stage is over, or the lamp to which the line leads is out.</summary>
    static bool IsLineDone(HuntStage stage, HuntLine line)
    {
        if (IsFinished(stage.Letter)) return true;
        // A line leads to a lamp if one of its consequences names the lamp's server.
        var namesInConsequences = line.Then.Select(consequence => consequence.Value);
        var serversOfLine = stage.Servers.Intersect(namesInConsequences);
        return serversOfLine.Any(server => !IsBurning(server));
    }

    /// <summary>Key of the reason why a typed name can't be dialled, such as a typo or a lamp that is harmless.</summary>
    public static string RefusalReason(string typed)
    {
        foreach (var stage in Plan.Stages)
        {
            if (Array.Find(stage.Lines, IsMeant) is not { } line) continue;
            if (IsLineDone(stage, line)) return SafeText;
            var hasTypo = stage == CurrentStage;        // a correct name of the current stage would have been dialled
            return hasTypo ? "^hunt_nearly" : "^hunt_early";
        }
        return NoSuchLineText;

        bool IsMeant(HuntLine line) => IsSameOrNearly(Normalize(I18N.Say(line.Name)), Normalize(typed));
    }

    /// <summary>Reduces a name to its letters and digits. An "o" counts as a zero.</summary>
    static string Normalize(string name) => string.Concat(name.Where(char.IsLetterOrDigit)).ToLowerInvariant().Replace('o', '0');

    /// <summary>
    /// True if the names are equal, or if one character is missing, added or different, or two neighbours
    /// are swapped. The number at the end has to be right, so that trying numbers gives no hint.
    /// </summary>
    static bool IsSameOrNearly(string name, string typed)
    {
        if (!TrailingDigits(name).SequenceEqual(TrailingDigits(typed))) return false;
        // Without the same beginning and the same end, only the parts are left in which the names differ.
        var start = CommonPrefix(name, typed);
        var end = CommonPrefix(name[start..].Reverse(), typed[start..].Reverse());
        var namePart = name[start..^end];
        var typedPart = typed[start..^end];
        if (namePart.Length <= 1 && typedPart.Length <= 1) return true;
        var areNeighboursSwapped = namePart.Length == 2 && namePart.SequenceEqual(typedPart.Reverse());
        return areNeighboursSwapped;

        static int CommonPrefix(IEnumerable<char> one, IEnumerable<char> other) =>
            one.Zip(other).TakeWhile(pair => pair.First == pair.Second).Count();
        static IEnumerable<char> TrailingDigits(string name) => name.Reverse().TakeWhile(char.IsDigit);
    }

    // --- progress ----------------------------------------------------------------------------------------------

    /// <summary>Marks the stage and all its lamps as done, including those the player has skipped.</summary>
    public static void FinishStage(HuntStage stage)
    {
        foreach (var server in stage.Servers) PutOutLamp(server);
        if (!IsFinished(stage.Letter)) FinishedLetters.Add(stage.Letter);
    }

    /// <summary>Lights the stage's lamps, and lets its hints begin anew: clues that were only seen before don't count.</summary>
    public static void PrepareStage(HuntStage stage)
    {
        ResetLamps(stage);
        playerdata.seen.ExceptWith(stage.Clues);
    }

    /// <summary>Puts out all lamps of finished stages, and lights all others. The hidden lamp can be found again.</summary>
    static void ResetLamps(HuntStage stage)
    {
        if (stage.Hidden != "") IsHiddenLampSealed = false;
        LampSlots = [.. Plan.Stages.SelectMany(SlotsOf)];

        static IEnumerable<string> SlotsOf(HuntStage stage) =>
            IsFinished(stage.Letter) ? stage.Servers.Select(_ => PutOutSlot) : stage.Servers;
    }

    /// <summary>Restores lamps that a damaged save has lost. Lamps that were put out stay so.</summary>
    static void RestoreMissingLamps(HuntStage stage)
    {
        var savedSlots = LampSlots;     // may have too few
        ResetLamps(stage);      // makes a complete list, in which all lamps of unfinished stages burn
        foreach (var (slot, server) in LampSlots.Index())
        {
            var wasPutOut = savedSlots.ElementAtOrDefault(slot) == PutOutSlot;
            if (wasPutOut) PutOutLamp(server);
        }
        // ResetLamps has also forgotten whether the hidden lamp was sealed. It was if it is out.
        if (stage.Hidden != "") IsHiddenLampSealed = !IsBurning(stage.Hidden);
    }

    /// <summary>The evidence box for the clues of the hunt: the chapter's second one, shared with the live show.</summary>
    public static ItemBox EvidenceBox => Home.LiveEvidence ?? Home.CaseEvidence;

    /// <summary>Takes back what the player has found and done in this stage.</summary>
    static void ClearItems(HuntStage stage)
    {
        ResetLamps(stage);
        EvidenceBox.TakeBack(stage.Clues);     // the player has to find these clues again
        foreach (var contact in stage.Talks) playerdata.camChatInfo.Remove(contact);        // chats in a disguise
        foreach (var call in stage.Calls)
        {
            playerdata.PlayedCalls.Remove(call);       // can ring again
            Home.PendingConsequences.Cancel(call);
        }
        foreach (var trace in stage.Traces) playerdata.surveillanceRecord.Remove(trace);
        gameManager.player.SetOpened(ZhadanInvade.PipesPanel, false);       // the hot lamp has to be cooled again
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Prepares the current stage for a player who returns to the hunt. An unopened letter is sent again.</summary>
    public static void Resume()
    {
        if (IsLastMinute || CurrentStage is not { } stage) return;
        RestoreMissingLamps(stage);     // in case the save is damaged
        var isLetterUnopened = StartedStage is null;
        if (isLetterUnopened)
        {
            playerdata.Mailbox(HomeScene.OwnMailbox)?.Remove(stage.Letter);
            return;
        }
        var isLastLampOut = stage.Servers is [.., var last] && IsPutOut(last);
        if (isLastLampOut) FinishStage(stage);      // the player had quit before closing the window of its server
    }

    /// <summary>
    /// Restarts the current stage: takes back its progress and its letter, which is sent again. Earlier
    /// stages stay won. In the last minute nothing is taken back, because only that minute starts over.
    /// </summary>
    public static void RestartStage()
    {
        if (IsLastMinute || CurrentStage is not { } stage) return;
        playerdata.Mailbox(HomeScene.OwnMailbox)?.Remove(stage.Letter);
        OpenedLetters.Remove(stage.Letter);
        ClearItems(stage);
    }
}
