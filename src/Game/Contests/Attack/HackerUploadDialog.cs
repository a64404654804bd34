using static Game.Theme;

namespace Game;

/// <summary>The window that copies the desktop. The player can pause it, but only during the first 40 per cent.</summary>
sealed class HackerUploadDialog : CustomDialog
{
    const float PausableShare = 0.4f, FinalShare = 0.85f;
    const float SlowSeconds = 20, QuickSeconds = 3;
    const float SecondsPerCharacter = 0.05f;
    const float Edge = 28, RowHeight = 25;

    static readonly TextStyle codeStyle = new()
    {
        Size = Small, Color = new SKColor(0xFF9CC7D4), Font = "mono", Rich = false, Wrap = false, Align = TextAlign.Left,
    };

    static string[] CodeLines => field ??= File.ReadAllLines(Path.Combine(Resources.Root, "copying.txt"));

    readonly Text title = OneLine("", Title, Ink, bold: true);
    readonly Meter progress = Meter(10);
    readonly Button pauseButton;
    readonly SceneObject lines = Column(0);

    float share;
    Tween filling = null!;      // since the window has opened
    Coroutine? listing;
    int nextLine;
    bool canPause = true;

    /// <summary>Raised with the copied part, from 0 to 1.</summary>
    public event Action<float>? Copied;

    /// <summary>True if the player has paused the copy, even if it goes on by now.</summary>
    public bool HasPaused { get; private set; }

    /// <summary>True once 85 per cent are copied.</summary>
    public bool IsOver { get; private set; }

    [Template("Dialog/Hacker/hackeruploaddialog01"), Sample(Chapter = "110003", After = 12)]
    HackerUploadDialog()
    {
        width = 860;
        height = 440;
        pauseButton = Button("^hacker05", Pause, icon: "pause");
        ShowShare(percent: 0);
        Window(this, "^hacker11", icon: "copy", closes: false, content:
        [
            title.AlongTop(top: 22, height: 44, left: Edge, right: 240),
            pauseButton.FromTopRight(Edge, 20, 190, 48),
            progress.AlongTop(top: 88, height: 10, sides: Edge),
            MakeCodeBox().Fill(left: Edge, top: 122, right: Edge, bottom: Edge),
        ]);
        Object.Layer = ZOrder.Attack;
        this.At(58, 170);
    }

    /// <summary>Makes the box with the code. The lines start at the bottom, and move up as new ones are added.</summary>
    SceneObject MakeCodeBox()
    {
        var box = new Panel { Color = Ground, Border = Line, Radius = 8, TakesPointer = false }.Object;
        box.ClipChildren(cornerRadius: 8);
        return box.WithChildren(lines.AlongBottom(bottom: 10, height: 0, sides: 16));       // gets its height from the lines
    }

    protected override void AfterShowSize()
    {
        listing = Run(TypeCode());
        FillTo(PausableShare, SlowSeconds).Then(() =>
        {
            canPause = false;
            CopyRest();
        });
    }

    /// <summary>Pauses the copy until <see cref="CopyRest"/>. The player can do that once, and only before 40 per cent.</summary>
    void Pause()
    {
        if (!canPause)
        {
            pauseButton.Caption().SetText("^hacker_later");      // "In a moment", but the copy goes on
            return;
        }
        canPause = false;
        HasPaused = true;
        filling.Kill();
        listing?.Stop();
        pauseButton.Interactable = false;
    }

    /// <summary>Copies the rest quickly, after the player's pause or without one.</summary>
    public void CopyRest()
    {
        listing?.Stop();
        listing = Run(TypeCode());
        FillTo(FinalShare, QuickSeconds).Then(() =>
        {
            if (HasPaused) listing.Stop();      // otherwise lines are still typed during the alarm
            pauseButton.Interactable = false;
            IsOver = true;
        });
    }

    Tween FillTo(float to, float seconds)
    {
        filling = Tween.Value(Object, share, to, seconds, SetShare).With(Eases.Linear);
        return filling;
    }

    void SetShare(float now)
    {
        share = now;
        ShowShare((int)(100 * now + 0.001f));        // the addition makes up for rounding errors
        Copied?.Invoke(now);
    }

    void ShowShare(int percent)
    {
        title.SetText(() => $"{I18N.Say("^hacker04")} ({percent}%)");
        progress.Level = percent / 100f;
    }

    /// <summary>Types the remaining lines. A line that a pause cut short isn't repeated.</summary>
    Routine TypeCode()
    {
        while (nextLine < CodeLines.Length)
        {
            var words = CodeLines[nextLine];
            nextLine++;
            var time = words.Length * SecondsPerCharacter;
            var line = new Text(words) { Style = codeStyle };
            lines.Add(line.At(0, 0, 0, RowHeight));
            line.Type(time);
            yield return time;
        }
    }

    public bool is40 => HasPaused;      // old name
}
