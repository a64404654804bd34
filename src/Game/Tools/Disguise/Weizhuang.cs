using Data;
using Engine;

namespace Game;

/// <summary>The disguise tool: to whom the player can write in whose name. What is said then is up to the player.</summary>
public sealed partial class Weizhuang : CustomDialog
{
    readonly List<Camlist> rows = [];
    Camlist? chosen;

    static DataManager data => gameManager.dataManager;

    protected internal override bool IsKnown => playerdata.isCourse10 == 1;

    protected override void BeforeShowSize()
    {
        var chapter = Chapter.Current.Row;
        string[] names = chapter.name.Split(';'), photos = chapter.photo.Split(';'), words = chapter.camdes.Split(';'), conditions = chapter.camcondition.TrimStart('#').Split(';');
        var faces = chapter.lyingchat.Ids();
        for (var i = 0; i < faces.Length; i++)
            if (IsMet(conditions[i])) AddRow(new Camlist(i, names[i], photos[i], words[i], data.dic3[faces[i]]));
        Fit();
    }

    /// <summary>A condition is a clue or a solved board.</summary>
    static bool IsMet(string condition) =>
        condition == "0" || playerdata.canweizhuangcondition.Contains(condition) || Clue.Owned(condition) || gameManager.isbug;

    void ChoiceUser(Camlist row)
    {
        chosen = row;
        playerdata.weizhuangpos = row.index;
        playerdata.weizhuang.TryAdd(row.name, []);
        playerdata.weizhuang[row.name][row.face.ID.ToString()] = row.IsHeld ? 1 : 0;
        foreach (var other in rows) other.Light(other == row);
        ShowSubmit(row.IsHeld);
    }

    /// <summary>Borrows the face: the talk begins, or shows again if it has been held.</summary>
    public void ChoicePerson()
    {
        if (chosen is null) return;
        Windows.Open<ChatLogin>().DirectLogin(chosen.Account);
        Hide();
        gameManager.homeScene!.goalDialog.CompleteItem(string.Join(';', chosen.face.missionID.Ids()));
    }
}
