using Engine;

namespace Game;

/// <summary>A small game: characters fall, and can only be read and typed while they pass a lit shelf. The player wins by typing eight of them within ten seconds; there is no reward.</summary>
sealed partial class GameDialog : CustomDialog, IKey
{
    const float CountDownTime = 10, FirstDelay = 0.1f, SpawnInterval = 0.5f;

    /// <summary>The characters that are on the lit shelf now, and can be typed.</summary>
    readonly List<GameTextItem> inputlist = [];
    internal IReadOnlyList<GameTextItem> LitLetters => inputlist;

    int count;      // of typed characters
    bool isstart;
    bool IsRunning => isstart;
    double end;     // on the clock

    void Begin()
    {
        startPanel.Active = false;
        isstart = true;
        end = Clock.Now + CountDownTime;
        Repeat(FirstDelay, SpawnInterval, Spawn);
    }

    void Spawn()
    {
        var x = Random.Shared.Next(-383, 390);       // anywhere in the shaft
        img_mask.Add(GameTextItem.Make(x, img_mask.Height));
    }

    /// <summary>Updates a character that reaches or leaves the lit shelf.</summary>
    void OnShelfContact(SceneObject o, bool isIn)
    {
        if (o.Get<GameTextItem>() is not { } letter) return;
        letter.Show(isIn);
        if (isIn) inputlist.Add(letter); else inputlist.Remove(letter);
    }

    bool IKey.Takes(Key key) => IsRunning && key is >= Key.A and <= Key.Z;

    void IKey.KeyDown(Key key)
    {
        var typed = (char)('A' + (key - Key.A));
        if (inputlist.Find(letter => letter.Letter == typed) is not { } caught) return;
        RemoveLetter(caught);
        texts[count].Show(typed.ToString(), lit: true);
        count++;
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        if (count == texts.Length) Finish(won: true);
    }

    void RemoveLetter(GameTextItem letter)
    {
        inputlist.Remove(letter);
        letter.Object.Destroy();
    }

    protected override void Frame()
    {
        if (!IsRunning) return;
        var left = (float)(end - Clock.Now);
        ShowTime(left);
        if (left <= 0) Finish(won: false);
    }

    void Finish(bool won)
    {
        isstart = false;
        if (won)       // otherwise the characters go on falling behind the result
        {
            StopTimers(Spawn);
            foreach (var letter in inputlist.ToArray()) RemoveLetter(letter);
        }
        ShowResult(won);
    }
}
