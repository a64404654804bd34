using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A small window that says why a tool can't be used yet.</summary>
public sealed class NoItemDialog : CustomDialog, IKey
{
    Text txt_title = null!, txt_content = null!;
    Func<bool>? isOver;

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

    [Sample]
    static void Sample() => Windows.Open<NoItemDialog>(notice => notice.Init("^surveillance01", "^surveillance18"));

    [Template("Dialog/noitemDialog")]
    static SceneObject Look()
    {
        var dialog = new NoItemDialog { width = 560, height = 300 };
        dialog.txt_content = Label("", Body, Soft, TextAlign.Center);
        var window = Window(dialog, "", icon: "info", content:
        [
            dialog.txt_content.Fill(left: 48, top: 16, right: 48, bottom: 96),
            Button("^btn_ok", dialog.Close).FromBottom(32),
        ]);
        dialog.txt_title = window.Find("title")!.Get<Text>()!;
        return window;
    }
}
