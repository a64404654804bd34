using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>The radar: faces of a crowd pass under a lens, and one of them is the wanted man's. The player has to stop it at the right moment.</summary>
sealed partial class ShenzhuizongPanel : Component, IKey
{
    const int Faces = 8, FirstStranger = 10, LastStranger = 194;
    const float CompareSeconds = 3;

    public string data36id = "";
    public Zhuizongmap zhuizongmap = null!;

    /// <summary>Index of the picture that shows the face to find.</summary>
    public int face;

    readonly List<ShenzhuizongItem> whitedotlist = [];

    /// <summary>The face under the lens, if any.</summary>
    internal ShenzhuizongItem? curretnshenzhuizongItem;

    bool iscansure, iscanclick = true, isFound;
    Coroutine? statusRoutine;

    protected override void Started()
    {
        var pictures = gameManager.dataManager.dic36[data36id].itemids.Ids();
        ShowWanted(pictures[Math.Min(face, pictures.Length - 1)]);
        Run(ShowFaces(face < pictures.Length ? pictures[face] : ""));
    }

    Routine ShowFaces(string wantedPicture)
    {
        var right = Random.Shared.Next(Faces);
        var strangers = Enumerable.Range(FirstStranger, LastStranger - FirstStranger + 1).ToArray();
        Random.Shared.Shuffle(strangers);
        for (var i = 0; i < Faces; i++)
        {
            var isright = i == right && wantedPicture != "";
            var picture = isright ? Sprite.Load(FaceOf(wantedPicture)) : VorlaResources.instance.LoadAvatar(strangers[i].ToString());
            var item = ShenzhuizongItem.Make(this, i, isright, picture);
            whitedotlist.Add(item);
            dotpanel.Add(item);
            yield return 0.1f;
        }
        foreach (var item in whitedotlist) item.Move();
        iscansure = true;
    }

    static string FaceOf(string clue) => $"Image/{Clue.Row(clue)!.image}_zz1";

    /// <summary>Compares the face under the lens. After a match, returns to the map.</summary>
    void Sure()
    {
        if (lens.HasFound) { Object.Destroy(); return; }
        if (!iscansure || !iscanclick) return;
        statusRoutine?.Stop();
        if (curretnshenzhuizongItem is not { } chosen)
        {
            lens.Object.Pulse(1.15f);     // there is no face under it
            SetStatus("^tracking_gone", isBad: true);
            statusRoutine = Run(ResetStatus(I18N.ReadingTime("^tracking_gone")));
            return;
        }
        iscanclick = false;
        isFound = chosen.isright;
        if (isFound) zhuizongmap.IfAlive()?.OnFaceFound();
        var off = chosen.Object.X;
        foreach (var item in whitedotlist) item.StopAt(off);
        Run(Compare(chosen));
    }

    Routine Compare(ShenzhuizongItem chosen)
    {
        ShowComparing();
        Repeat(0.1f, 0.2f, StartCode);
        yield return CompareSeconds;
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
        statusRoutine = Run(ResetStatus());
    }

    /// <summary>Fills the code lines with random numbers.</summary>
    void StartCode()
    {
        foreach (var line in codetextlist) line.Content = (Random.Shared.NextSingle() * 0.1f).ToString("f30", CultureInfo.InvariantCulture);
    }

    /// <summary>Escape returns to the map; the player can come back later.</summary>
    bool IKey.Takes(Key key) => key is Key.Escape or Key.Space or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) Object.Destroy(); else Sure();
    }

    /// <summary>Stops the sound of a comparison. If the right face was chosen, the map goes on even if the player left before the result.</summary>
    protected override void Destroyed()
    {
        HideComparing();
        if (isFound) zhuizongmap.IfAlive()?.GoOn();
    }
}
