using Engine;

namespace Game;

/// <summary>
/// The player's desk is being copied, as if that were a service. For the first forty per cent it can be paused: whoever does is asked
/// about it, and then it goes on all the same, up to eighty-five.
/// </summary>
sealed partial class HackerUploadDialog : CustomDialog
{
    const float Pausable = 0.4f, Enough = 0.85f;
    const float Slow = 20, Quick = 3;
    const float PerLetter = 0.05f;

    static string[] Upload2string => field ??= File.ReadAllLines(Path.Combine(Resources.Root, "copying.txt"));

    float share;
    Tween filling = null!;
    Running? listing;
    int pos;
    bool iscanclick = true;

    /// <summary>Told how much has been copied, from 0 to 1.</summary>
    public event Action<float>? Copied;

    /// <summary>The player has paused it.</summary>
    public bool is40 { get; private set; }

    /// <summary>It has what it wants.</summary>
    public bool IsOver { get; private set; }

    protected override void AfterShowSize()
    {
        listing = Run(StartAddCode());
        Fill(Pausable, Slow).Then(() =>
        {
            iscanclick = false;
            GoOn();
        });
    }

    void StopUpload()
    {
        if (!iscanclick)
        {
            btn_pause.Caption().Say("^hacker_later");      // and the bar runs on
            return;
        }
        iscanclick = false;
        is40 = true;
        filling.Kill();
        listing?.Stop();
        btn_pause.Interactable = false;
    }

    /// <summary>The rest comes quickly, and can't be paused.</summary>
    public void GoOn()
    {
        listing?.Stop();
        listing = Run(StartAddCode());
        Fill(Enough, Quick).Then(() =>
        {
            if (is40) listing.Stop();
            btn_pause.Interactable = false;
            IsOver = true;
        });
    }

    Tween Fill(float to, float seconds) => filling = Tween.Value(Object, share, to, seconds, now =>
    {
        share = now;
        ShowShare((int)(100 * now + 0.001f));
        Copied?.Invoke(now);
    }).With(Eases.Linear);

    /// <summary>Types the next lines, each in its own time; what was begun before a pause is never begun again.</summary>
    Routine StartAddCode()
    {
        while (pos < Upload2string.Length)
        {
            var line = Upload2string[pos++];
            var time = line.Length * PerLetter;
            AddLine(line, time);
            yield return time;
        }
    }
}
