using Engine;

namespace Game;

/// <summary>
/// A small game: characters fall, and can only be read and typed while they pass a lit
/// shelf. The player wins by typing eight of them within ten seconds; there is no reward.
/// </summary>
sealed partial class GameDialog : CustomDialog, IKey
{
    const float CountDownTime = 10, FirstDelay = 0.1f, SpawnInterval = 0.5f;

    /// <summary>The characters that are on the lit shelf now, and can be typed.</summary>
    readonly List<GameTextItem> litCharacters = [];
    internal IReadOnlyList<GameTextItem> LitCharacters => litCharacters;

    int typedCount;      // of typed characters
    bool isRunning;
    double end;     // on the clock

    void Begin()
    {
        startPanel.Active = false;
        isRunning = true;
        end = Clock.Now + CountDownTime;
        Repeat(FirstDelay, SpawnInterval, Spawn);
    }

    void Spawn()
    {
        var x = RandomSource.Shared.Next(-383, 390);       // anywhere in the shaft
        shaft.Add(GameTextItem.Make(x, shaft.Height));
    }

    /// <summary>Updates a character that reaches or leaves the lit shelf.</summary>
    void OnShelfCrossed(SceneObject o, bool isIn)
    {
        if (o.Get<GameTextItem>() is not { } character) return;
        character.Show(isIn);
        if (isIn) litCharacters.Add(character); else litCharacters.Remove(character);
    }

    bool IKey.Takes(Key key) => isRunning && key is >= Key.A and <= Key.Z;

    void IKey.KeyDown(Key key)
    {
        var typed = (char)('A' + (key - Key.A));
        if (litCharacters.Find(lit => lit.Character == typed) is not { } caught) return;
        RemoveCharacter(caught);
        tubes[typedCount].Show(typed.ToString(), lit: true);
        typedCount++;
        gameManager.soundManager.PlaySound(Sounds.LockClicks);
        if (typedCount == tubes.Length) Finish(won: true);
    }

    void RemoveCharacter(GameTextItem character)
    {
        litCharacters.Remove(character);
        character.Object.Destroy();
    }

    protected override void Frame()
    {
        if (!isRunning) return;
        var left = (float)(end - Clock.Now);
        ShowTime(left);
        if (left <= 0) Finish(won: false);
    }

    void Finish(bool won)
    {
        isRunning = false;
        if (won)       // otherwise the characters go on falling behind the result
        {
            StopTimers(Spawn);
            foreach (var character in litCharacters.ToArray()) RemoveCharacter(character);
        }
        ShowResult(won);
    }
}
