namespace Game;

/// <summary>Holds the state of the current player, with operations that several features share.</summary>
public sealed class Player : Component
{
    const int SecondsPerMinute = 60;

    /// <summary>
    /// In <see cref="PlayerData.alllevelinfo"/> the key of a chapter's most clues
    /// is its number, and that of its fewest minutes is this number + 1000.
    /// </summary>
    internal const int MinutesKeyOffset = 1000;

    public PlayerData playerdata = new();

    /// <summary>The nickname as part of an address, without spaces.</summary>
    public string Handle => string.Concat(playerdata.nickname.Where(c => !char.IsWhiteSpace(c)));

    protected override void Created() => Repeat(first: 0, every: SecondsPerMinute, TimeInterval);

    /// <summary>Adds a minute to the play time, which counts only on a desktop.</summary>
    internal void TimeInterval()
    {
        var isOnDesktop = GameManager.IsInChapter && Chapter.Reached >= StoryPoint.FirstCall;
        if (!isOnDesktop) return;
        playerdata.accountTime += SecondsPerMinute;
        // These are milliseconds, so the time in the story hardly changes. The desktop's clock adds the minutes to it.
        playerdata.endTime += SecondsPerMinute;
    }

    /// <summary>Code of the current chapter, such as "110001". "110000" is the tutorial.</summary>
    public string GetEventId() => GetEventId(playerdata);

    /// <summary>Code of the chapter that a player has reached. The save has only its number in the story, such as 2.</summary>
    public string GetEventId(PlayerData playerData1)
    {
        const string firstChapter = "110001";
        var number = playerData1.eventid.ToString();
        if (!Tables.ChaptersByNumber.TryGetValue(number, out var row))
        {
            Log.Write("There is no chapter " + number);
            return firstChapter;
        }
        var code = row.eventid;     // unlike the player's field of this name, which is a number
        return code.ToString();
    }

    /// <summary>Resets what belongs to the chapter, and goes on to the next one if <paramref name="isadd"/> is true.</summary>
    public void AddEventID(bool isadd)
    {
        if (isadd) playerdata.eventid++;
        ClearEvent();
        Save();
    }

    public void ClearEvent() => playerdata.ResetChapter();

    /// <summary>
    /// Marks a page, folder or step of a contest as opened until the end
    /// of the chapter, so that no password is needed again; or as closed.
    /// </summary>
    public void SetOpened(string page, bool open = true)
    {
        if (playerdata.opened.Contains(page) == open) return;
        if (open) playerdata.opened.Add(page);
        else playerdata.opened.Remove(page);
        Save();
    }

    // --- records of the chapters -------------------------------------------------------------------------------

    /// <summary>The most clues found in a chapter, "0" if it is only unlocked, or "" if it is locked.</summary>
    public string GetLevel(int eventid) => playerdata.alllevelinfo.GetValueOrDefault(eventid, "");

    /// <summary>The fewest minutes needed for a chapter, or "".</summary>
    public string GetLevelTime(int eventid) => playerdata.alllevelinfo.GetValueOrDefault(eventid + MinutesKeyOffset, "");

    /// <summary>Unlocks the current chapter and all before it in the list of chapters.</summary>
    public void OpenLevel()
    {
        for (var number = 1; number <= playerdata.eventid; number++) OpenSpecialLevel(number);
    }

    /// <summary>Unlocks chapter <paramref name="i"/> in the list of chapters.</summary>
    public void OpenSpecialLevel(int i)
    {
        if (playerdata.alllevelinfo.TryAdd(i, "0")) Save();
    }

    /// <summary>Updates the records of the current chapter: most clues and fewest minutes.</summary>
    public void RefreshLevel(string count, string time)
    {
        KeepBetter(playerdata.eventid, count, (now, best) => now > best);
        // A time that isn't a number is read as 0 minutes, which is no record.
        KeepBetter(playerdata.eventid + MinutesKeyOffset, time, (now, best) => now > 0 && now < best);
        Save();
    }

    /// <summary>Replaces a record if there is none yet, or if the new value is better.</summary>
    void KeepBetter(int key, string value, Func<int, int, bool> isBetter)
    {
        var records = playerdata.alllevelinfo;
        if (records.TryAdd(key, value)) return;
        if (isBetter(ParseNumber(value), ParseNumber(records[key]))) records[key] = value;
    }

    internal static int ParseNumber(string text) => int.TryParse(text, out var number) ? number : 0;

    // --- mailboxes ---------------------------------------------------------------------------------------------

    /// <summary>Adds a letter to a mailbox. A letter that is already in it keeps its state.</summary>
    /// <param name="readType">0 new, 1 read, 2 old.</param>
    public void AddMail(string name, string key, int readType)
    {
        playerdata.MailKeylist(name);       // creates the mailbox if it doesn't exist
        playerdata.Mailbox(name)!.TryAdd(key, readType);
    }

    /// <summary>Adds a letter to a mailbox, and saves if <paramref name="issave"/> is true.</summary>
    public void SendMail(string name, string key, int readType, bool issave)
    {
        AddMail(name, key, readType);
        if (issave) Save();
    }

    public void RemoveMail(string name, string key) => playerdata.Mailbox(name)?.Remove(key);

    static void Save() => gameManager.saveManager.SavePlayerData();
}
