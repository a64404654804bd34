/*
 * Lets a transcript grow in step with the playback. Init must come before the window is shown,
 * since it hands over the recording, the playback and the start times; AfterShowSize then starts
 * ShowList, while Frame marks the current line.
 */
using Engine;

namespace Game;

/// <summary>The transcript of a recording: each line appears when it is spoken, and stays.</summary>
public sealed partial class TwoDriveListDialog : CustomDialog
{
    const float Pace = 0.1f;

    TwoDrive? page { get => field.IfAlive(); set; }
    Recording recording = null!;
    Playback playback = null!;
    float[] starts = [];

    internal void Init(TwoDrive page, Recording recording, Playback playback)
    {
        (this.page, this.recording, this.playback, starts) = (page, recording, playback, recording.Starts());
        gameManager.istaohuashow = true;
    }

    protected override void AfterShowSize()
    {
        chatBak.ShowCourse();
        Run(ShowList());
    }

    Routine ShowList()
    {
        for (var i = 0; i < starts.Length; i++)
        {
            // After a jump ahead several starts have passed already; their lines then follow one
            // another 0.1 seconds apart. A jump back removes nothing.
            yield return Until(() => playback.Position >= starts[i]);
            Add(i);
            yield return Pace;
        }
    }

    /// <summary>
    /// Starts ascend, so the last one reached belongs to the current line: with starts 0, 4 and 9,
    /// second 5 gives index 1. While paused, -1 marks none.
    /// </summary>
    protected override void Frame() => MarkSpeaker(playback.IsPlaying ? Array.FindLastIndex(starts, at => at <= playback.Position) : -1);

    /// <summary>However it ends, whoever waits may ring now.</summary>
    protected override void Destroyed()
    {
        page?.CloseList();
        gameManager.istaohuashow = false;
        if (gameManager.homeScene is not { } home) return;
        if (recording.Then != "") Consequences.Do(recording.Then);
        home.ShowNextVideo();
    }
}
