using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>The radar: faces of a crowd pass under a lens, one of them is his. The player stops it at the right moment.</summary>
sealed partial class ShenzhuizongPanel : Component, IKey
{
    const int Faces = 8, Strangers = 10, LastStranger = 194;
    const float Comparing = 3;

    public string data36id = "";
    public Zhuizongmap zhuizongmap = null!;

    /// <summary>Which of his pictures shows the face that passes here, from 0.</summary>
    public int face;

    readonly List<ShenzhuizongItem> whitedotlist = [];

    /// <summary>The face under the lens, if any.</summary>
    internal ShenzhuizongItem? curretnshenzhuizongItem;

    bool iscansure, iscanclick = true, isFound;
    Running? searching;

    protected override void Started()
    {
        var pictures = gameManager.dataManager.dic36[data36id].itemids.Ids();
        ShowWanted(pictures[Math.Min(face, pictures.Length - 1)]);
        Run(FacesCome(face < pictures.Length ? pictures[face] : ""));
    }

    Routine FacesCome(string his)
    {
        var right = Random.Shared.Next(Faces);
        var strangers = Enumerable.Range(Strangers, LastStranger - Strangers + 1).ToArray();
        Random.Shared.Shuffle(strangers);
        for (var i = 0; i < Faces; i++)
        {
            var isright = i == right && his != "";
            var item = ShenzhuizongItem.Make(this, i, isright, isright ? Sprite.Load(FaceOf(his)) : VorlaResources.instance.LoadAvatar(strangers[i].ToString()));
            whitedotlist.Add(item);
            dotpanel.Add(item);
            yield return 0.1f;
        }
        foreach (var item in whitedotlist) item.Move();
        iscansure = true;
    }

    static string FaceOf(string clue) => $"Image/{Clue.Row(clue)!.image}_zz1";

    /// <summary>This one, says the player; and then: after him.</summary>
    void Sure()
    {
        if (lens.HasFound) { Object.Destroy(); return; }
        if (!iscansure || !iscanclick) return;
        searching?.Stop();
        if (curretnshenzhuizongItem is not { } chosen)
        {
            lens.Object.Nod(1.15f);     // it is empty
            Tell("^tracking_gone", isBad: true);
            searching = Run(SearchOn(I18N.ReadingTime("^tracking_gone")));
            return;
        }
        iscanclick = false;
        isFound = chosen.isright;
        if (isFound) zhuizongmap.IfAlive()?.Find();
        var off = chosen.Object.X;
        foreach (var item in whitedotlist) item.Halt(off);
        Run(Compare(chosen));
    }

    Routine Compare(ShenzhuizongItem chosen)
    {
        ShowComparing();
        Repeat(0.1f, 0.2f, StartCode);
        yield return Comparing;
        StopTimers(StartCode);
        HideComparing();
        if (chosen.isright)
        {
            ShowMatch();
            yield break;
        }
        yield return ShowError();
        iscanclick = true;
        foreach (var item in whitedotlist) item.Move();
        searching = Run(SearchOn());
    }

    /// <summary>Figures that nobody reads.</summary>
    void StartCode()
    {
        foreach (var line in codetextlist) line.Content = (Random.Shared.NextSingle() * 0.1f).ToString("f30", CultureInfo.InvariantCulture);
    }

    /// <summary>The player may look at the map again, and come back.</summary>
    bool IKey.Takes(Key key) => key is Key.Escape or Key.Space or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) Object.Destroy(); else Sure();
    }

    /// <summary>The hum of a comparison ends with it. Once his face is chosen the map goes on, however soon the player leaves.</summary>
    protected override void Destroyed()
    {
        HideComparing();
        if (isFound) zhuizongmap.IfAlive()?.GoOn();
    }
}
