using static Game.Theme;

namespace Game;

/// <summary>A small window that says why a tool can't be used yet.</summary>
public sealed class NoItemDialog : CustomDialog, IKey
{
    readonly Text title, reason = Label("", Body, Soft, TextAlign.Center);
    Func<bool>? isOver;

    [Sample]
    static void Sample() => Windows.Open<NoItemDialog>(notice => notice.Init("^surveillance01", "^surveillance18"));

    [Template("Dialog/noitemDialog")]
    NoItemDialog()
    {
        width = 560;
        height = 300;
        var window = Window(this, "", icon: "info", content:
        [
            reason.Fill(left: 48, top: 16, right: 48, bottom: 96),
            Button("^btn_ok", Close).FromBottom(32),
        ]);
        title = window.Find("title")!.Get<Text>()!;     // in the title bar
    }

    public override bool IsOutdated => isOver?.Invoke() == true;

    /// <param name="isOver">Returns true once the tool can be used.</param>
    public void Init(string title, string content, Func<bool>? isOver = null)
    {
        this.title.SetText(title);
        reason.SetText(content);
        this.isOver = isOver;
    }

    bool IKey.Takes(Key key) => key is Key.Escape or Key.Enter or Key.Space;
    void IKey.KeyDown(Key key) => Close();
}
