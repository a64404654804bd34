using Engine;

namespace Game;

/// <summary>Owner of the current player's state, with what several features do to it.</summary>
public sealed class Player : Component
{
    const int Minute = 60;
    const int TimeKeyOffset = 1000; // records of a chapter: most clues under its index, fewest minutes under its index + 1000

    public PlayerData playerdata = new();

    /// <summary>The nickname as it stands in addresses.</summary>
    public string Handle => string.Concat(playerdata.nickname.Where(c => !char.IsWhiteSpace(c)));

    protected override void Created() => Repeat(0, Minute, TimeInterval);

    /// <summary>Counts the time played, on the desktops only.</summary>
    internal void TimeInterval()
    {
        if (!playerdata.getMask || !GameManager.IsInChapter) return;
        playerdata.accountTime += Minute;
        playerdata.endTime += Minute;
    }

    /// <summary>Code of the chapter being played: "110000" is the tutorial.</summary>
    public string GetEventId() => GetEventId(playerdata);

    public string GetEventId(PlayerData playerData1)
    {
        if (gameManager.dataManager.dic0.TryGetValue(playerData1.eventid.ToString(), out var chapter)) return chapter.eventid.ToString();
        Log.Write($"There is no chapter {playerData1.eventid}");
        return "110001";
    }

    /// <summary>Ends or replays a chapter: on to the next if wanted, with nothing left of the old one.</summary>
    public void AddEventID(bool isadd)
    {
        if (isadd) playerdata.eventid++;
        ClearEvent();
        Save();
    }

    public void ClearEvent() => playerdata.ClearEvent0();

    /// <summary>What a password has opened stays open, and what a contest has reached for good is kept, until the chapter ends or the player shuts it.</summary>
    public void KeepOpen(string page, bool open = true)
    {
        if (playerdata.opened.Contains(page) == open) return;
        if (open) playerdata.opened.Add(page); else playerdata.opened.Remove(page);
        Save();
    }

    // --- records of the chapters -------------------------------------------------------------------------------

    public string GetLevel(int eventid) => playerdata.alllevelinfo.GetValueOrDefault(eventid, "");
    public string GetLevelTime(int eventid) => playerdata.alllevelinfo.GetValueOrDefault(eventid + TimeKeyOffset, "");

    /// <summary>The current chapter and those before it can be chosen from now on.</summary>
    public void OpenLevel()
    {
        for (var number = 1; number <= playerdata.eventid; number++) OpenSpecialLevel(number);
    }

    public void OpenSpecialLevel(int i)
    {
        if (playerdata.alllevelinfo.TryAdd(i, "0")) Save();
    }

    /// <summary>A chapter is finished: keeps the most clues and the fewest minutes.</summary>
    public void RefreshLevel(string count, string time)
    {
        KeepBetter(playerdata.eventid, count, (now, best) => now > best);
        KeepBetter(playerdata.eventid + TimeKeyOffset, time, (now, best) => now > 0 && now < best);
        Save();
    }

    void KeepBetter(int key, string value, Func<int, int, bool> isBetter)
    {
        var records = playerdata.alllevelinfo;
        if (!records.TryAdd(key, value) && isBetter(Number(value), Number(records[key]))) records[key] = value;
    }

    internal static int Number(string text) => int.TryParse(text, out var number) ? number : 0;

    // --- mailboxes ---------------------------------------------------------------------------------------------

    /// <summary>Puts a mail into a mailbox; one that is there keeps its state.</summary>
    public void AddMail(string name, string key, int readType)
    {
        playerdata.MailKeylist(name);
        playerdata.Mailbox(name)!.TryAdd(key, readType);
    }

    public void SendMail(string name, string key, int readType, bool issave)
    {
        AddMail(name, key, readType);
        if (issave) Save();
    }

    public void RemoveMail(string name, string key) => playerdata.Mailbox(name)?.Remove(key);

    static void Save() => gameManager.saveManager.SavePlayerData();
}
