using Engine;

namespace Game;

/// <summary>
/// The window that copies the desktop. The player can pause it during the first 40 per
/// cent, and is then called about it; the copy goes on afterwards, up to 85 per cent.
/// </summary>
sealed partial class HackerUploadDialog : CustomDialog
{
    const float PausableShare = 0.4f, FinalShare = 0.85f;
    const float SlowSeconds = 20, QuickSeconds = 3;
    const float SecondsPerCharacter = 0.05f;

    static string[] CodeLines => field ??= File.ReadAllLines(Path.Combine(Resources.Root, "copying.txt"));

    float share;
    Tween filling = null!;
    Coroutine? listing;
    int nextLine;
    bool canPause = true;

    /// <summary>Raised with the copied part, from 0 to 1.</summary>
    public event Action<float>? Copied;

    /// <summary>True if the player has paused the copy, even if it goes on by now.</summary>
    public bool HasPaused { get; private set; }

    /// <summary>The same as <see cref="HasPaused"/>: the copy can be paused only before 40 per cent.</summary>
    public bool is40 => HasPaused;

    /// <summary>True once 85 per cent are copied.</summary>
    public bool IsOver { get; private set; }

    protected override void AfterShowSize()
    {
        listing = Run(TypeCode());
        FillTo(PausableShare, SlowSeconds).Then(() =>
        {
            canPause = false;
            CopyRest();
        });
    }

    /// <summary>
    /// Pauses the copy until <see cref="GoOn"/>. That is possible only once, and only
    /// before 40 per cent, when <see cref="AfterShowSize"/> clears <see cref="canPause"/>.
    /// </summary>
    void StopUpload()
    {
        if (!canPause)
        {
            btn_pause.Caption().SetText("^hacker_later");      // "In a moment", but the copy goes on
            return;
        }
        canPause = false;
        HasPaused = true;
        filling.Kill();
        listing?.Stop();
        btn_pause.Interactable = false;
    }

    /// <summary>Continues after the pause.</summary>
    public void GoOn() => CopyRest();

    /// <summary>Copies the rest quickly. The player can't pause it any more.</summary>
    void CopyRest()
    {
        listing?.Stop();
        listing = Run(TypeCode());
        FillTo(FinalShare, QuickSeconds).Then(() =>
        {
            if (HasPaused) listing.Stop();      // otherwise lines are still typed during the alarm
            btn_pause.Interactable = false;
            IsOver = true;
        });
    }

    Tween FillTo(float to, float seconds)
    {
        filling = Tween.Value(Object, share, to, seconds, now =>
        {
            share = now;
            ShowShare((int)(100 * now + 0.001f));        // the addition makes up for rounding errors
            Copied?.Invoke(now);
        }).With(Eases.Linear);
        return filling;
    }

    /// <summary>
    /// Types the remaining lines, each as long as its length needs. A line that a pause cut short isn't repeated.
    /// </summary>
    Routine TypeCode()
    {
        while (nextLine < CodeLines.Length)
        {
            var line = CodeLines[nextLine];
            nextLine++;
            var time = line.Length * SecondsPerCharacter;
            AddLine(line, time);
            yield return time;
        }
    }
}
