using Engine;

namespace Game;

/// <summary>
/// The player's desk is being copied, as if that were a service. For the first forty per cent it can be paused: whoever does is asked
/// about it, and then it goes on all the same, up to eighty-five.
/// </summary>
sealed partial class HackerUploadDialog : CustomDialog
{
    const float PausableShare = 0.4f, FinalShare = 0.85f;
    const float SlowSeconds = 20, QuickSeconds = 3;
    const float SecondsPerLetter = 0.05f;

    static string[] CodeLines => field ??= File.ReadAllLines(Path.Combine(Resources.Root, "copying.txt"));

    float share;
    Tween filling = null!;
    Running? listing;
    int nextLine;
    bool canPause = true;

    /// <summary>Told how much has been copied, from 0 to 1.</summary>
    public event Action<float>? Copied;

    /// <summary>The player has paused it.</summary>
    public bool is40 { get; private set; }

    /// <summary>It has what it wants.</summary>
    public bool IsOver { get; private set; }

    protected override void AfterShowSize()
    {
        listing = Run(TypeCode());
        FillTo(PausableShare, SlowSeconds).Then(() =>
        {
            canPause = false;
            GoOn();
        });
    }

    void StopUpload()
    {
        if (!canPause)
        {
            btn_pause.Caption().Say("^hacker_later");      // and the bar runs on
            return;
        }
        canPause = false;
        is40 = true;
        filling.Kill();
        listing?.Stop();
        btn_pause.Interactable = false;
    }

    /// <summary>The rest comes quickly, and can't be paused.</summary>
    public void GoOn()
    {
        listing?.Stop();
        listing = Run(TypeCode());
        FillTo(FinalShare, QuickSeconds).Then(() =>
        {
            if (is40) listing.Stop();
            btn_pause.Interactable = false;
            IsOver = true;
        });
    }

    Tween FillTo(float to, float seconds) => filling = Tween.Value(Object, share, to, seconds, now =>
    {
        share = now;
        ShowShare((int)(100 * now + 0.001f));
        Copied?.Invoke(now);
    }).With(Eases.Linear);

    /// <summary>Types the next lines, each in its own time; what was begun before a pause is never begun again.</summary>
    Routine TypeCode()
    {
        while (nextLine < CodeLines.Length)
        {
            var line = CodeLines[nextLine++];
            var time = line.Length * SecondsPerLetter;
            AddLine(line, time);
            yield return time;
        }
    }
}
