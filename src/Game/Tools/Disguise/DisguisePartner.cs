namespace Game;

/// <summary>A person to whom the player can write, and the disguise that is used for it.</summary>
/// <param name="Index">Index of the person in the chapter's row.</param>
/// <param name="Words">Description of the person.</param>
sealed record DisguisePartner(int Index, string Name, string Photo, string Words, DisguiseRow Disguise)
{
    public string Account => Disguise.log.Ids()[0];
    public string[] Friends => Tables.Accounts[Account].discussid.Ids();

    /// <summary>True if the player has finished a chat in this disguise successfully.</summary>
    public bool HasTalked => Friends.Any(playerdata.camChatInfo.ContainsKey);

    /// <summary>Saves the last disguise, and for each person those that were used: 1 if the chat was finished, else 0.</summary>
    public void RecordDisguise()
    {
        playerdata.weizhuangpos = Index;
        playerdata.weizhuang.TryAdd(Name, []);
        playerdata.weizhuang[Name][Disguise.ID.ToString()] = HasTalked ? 1 : 0;
    }
}
