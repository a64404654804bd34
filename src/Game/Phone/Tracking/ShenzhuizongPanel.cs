using System.Globalization;

namespace Game;

/// <summary>The radar: faces of a crowd pass under a lens, and the player has to stop them at the wanted man's.</summary>
sealed partial class ShenzhuizongPanel : Component, IKey
{
    internal const int FaceCount = 8;
    const int FirstStranger = 10, LastStranger = 194;
    const float CompareSeconds = 3;

    /// <summary>Id of the wanted man in the table of tracked people.</summary>
    public readonly string data36id;

    /// <summary>The map on which the signal was lost; null if the radar was opened alone.</summary>
    public readonly Zhuizongmap? zhuizongmap;

    /// <summary>Index of the wanted man's picture whose face is to be found.</summary>
    public readonly int face;

    readonly string[] pictures;     // of the wanted man

    readonly List<ShenzhuizongItem> faces = [];

    internal ShenzhuizongItem? FaceUnderLens { get; set; }

    bool areFacesMoving;        // except at the beginning, and while one is compared
    bool isFound;       // as soon as the right face was chosen, before the result is shown
    Coroutine? statusRoutine;

    protected override void Started()
    {
        var wantedClue = face < pictures.Length ? pictures[face] : "";
        Run(ShowFaces(wantedClue));
    }

    /// <param name="wantedClue">The clue whose face is in the crowd; "" for none.</param>
    Routine ShowFaces(string wantedClue)
    {
        var wantedIndex = RandomSource.Shared.Next(FaceCount);
        var strangers = Enumerable.Range(FirstStranger, LastStranger - FirstStranger + 1).ToArray();
        RandomSource.Shared.Shuffle(strangers);
        for (var i = 0; i < FaceCount; i++)
        {
            var isWanted = i == wantedIndex && wantedClue != "";
            var picture = isWanted ? Sprite.Load(FaceOf(wantedClue)) : FaceOfStranger(strangers[i]);
            var item = new ShenzhuizongItem(this, i, isWanted, picture);
            faces.Add(item);
            crowd.Add(item);
            yield return 0.1f;
        }
        MoveFaces();
    }

    void MoveFaces()
    {
        areFacesMoving = true;
        foreach (var item in faces) item.Move();
    }

    static Sprite? FaceOfStranger(int number) => VorlaResources.instance.LoadAvatar(number.ToString());
    static string FaceOf(string clue) => $"Image/{Clue.Row(clue)!.image}_zz1";

    /// <summary>Stops the crowd and compares the face under the lens. Once the right one is found, returns to the map.</summary>
    void ConfirmChoice()
    {
        if (lens.HasFound)
        {
            Object.Destroy();
            return;
        }
        if (!areFacesMoving) return;
        statusRoutine?.Stop();
        if (FaceUnderLens is { } chosen) Choose(chosen);
        else ShowNoFace();
    }

    void ShowNoFace()
    {
        lens.Object.Pulse(1.15f);
        SetStatus("^tracking_gone", isBad: true);
        statusRoutine = Run(ResetStatus(I18N.ReadingTime("^tracking_gone")));
    }

    void Choose(ShenzhuizongItem chosen)
    {
        areFacesMoving = false;
        isFound = chosen.isright;
        if (isFound) zhuizongmap.IfAlive()?.OnFaceFound();      // saves it before the player sees the result
        var distanceFromLens = chosen.Object.X;
        foreach (var item in faces) item.StopAndShift(distanceFromLens);
        Run(Compare(chosen));
    }

    Routine Compare(ShenzhuizongItem chosen)
    {
        ShowComparing();
        Repeat(first: 0.1f, every: 0.2f, ShowRandomCode);
        yield return CompareSeconds;
        StopTimers(ShowRandomCode);
        HideComparing();
        if (chosen.isright)
        {
            ShowMatch();
            yield break;
        }
        yield return ShowError();
        MoveFaces();
        statusRoutine = Run(ResetStatus());
    }

    void ShowRandomCode()
    {
        foreach (var line in codeLines)
        {
            var number = RandomSource.Shared.NextSingle() * 0.1f;
            line.Content = number.ToString("f30", CultureInfo.InvariantCulture);        // with 30 decimal places
        }
    }

    /// <summary>Escape returns to the map, and the player can come back later; space and return confirm the choice.</summary>
    bool IKey.Takes(Key key) => key is Key.Escape or Key.Space or Key.Enter;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) Object.Destroy(); else ConfirmChoice();
    }

    /// <summary>Stops the sound of a comparison. If the right face was chosen, the map goes on all the same.</summary>
    protected override void Destroyed()
    {
        HideComparing();
        if (isFound) zhuizongmap.IfAlive()?.GoOn();
    }
}
