using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A small window that says why a tool can't be used yet.</summary>
public sealed class NoItemDialog : CustomDialog, IKey
{
    readonly Text txt_title, txt_content = Label("", Body, Soft, TextAlign.Center);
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
            txt_content.Fill(left: 48, top: 16, right: 48, bottom: 96),
            Button("^btn_ok", Close).FromBottom(32),
        ]);
        txt_title = window.Find("title")!.Get<Text>()!;
    }

    public override bool IsOutdated => isOver?.Invoke() == true;

    /// <param name="isOver">Returns true once the tool can be used.</param>
    public void Init(string title, string content, Func<bool>? isOver = null)
    {
        txt_title.SetText(title);
        txt_content.SetText(content);
        this.isOver = isOver;
    }

    bool IKey.Takes(Key key) => key is Key.Escape or Key.Enter or Key.Space;
    void IKey.KeyDown(Key key) => Close();
}
