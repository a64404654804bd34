/*
 * Builds the copying window and keeps its display up to date. Look makes the dialog and fills its
 * fields before it places them in the window, so ShowShare and AddLine can only work on a dialog
 * that has come from there. ShowShare sets title and bar from one number, and AddLine puts typed
 * text into the listing.
 */
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class HackerUploadDialog
{
    const float Edge = 28, Row = 25;

    static readonly SKColor code = new(0xFF9CC7D4);

    Meter img_fill = null!;
    Text txt_title = null!;
    Button btn_pause = null!;
    SceneObject lines = null!;

    [Template("Dialog/Hacker/hackeruploaddialog01"), Sample(Chapter = "110003", After = 12)]
    static SceneObject Look()
    {
        var upload = new HackerUploadDialog { width = 860, height = 440, txt_title = Label("", Title, Ink, bold: true, wrap: false), img_fill = Meter(10) };
        upload.btn_pause = Button("^hacker05", upload.StopUpload, icon: "pause");
        upload.lines = Column(0);
        // Anchored at the bottom, the lines move up as new ones are added.
        (upload.lines.AnchorMin, upload.lines.AnchorMax) = (default, new(1, 0));
        // With the pivot in the bottom left corner, added height goes upwards. The width is the
        // box's less 32, which leaves 16 on both sides.
        upload.lines.Pivot = default;
        (upload.lines.Position, upload.lines.SizeDelta) = (new(16, 10), new(-32, 0));
        var listing = new Panel { Color = Ground, Border = Line, Radius = 8, TakesPointer = false };
        listing.Object.ClipRadius = 8;
        Window(upload, "^hacker11", icon: "copy", closes: false, content:
        [
            upload.txt_title.AlongTop(top: 22, height: 44, left: Edge, right: 240), upload.btn_pause.FromTopRight(Edge, 20, 190, 48),
            upload.img_fill.AlongTop(top: 88, height: 10, sides: Edge), listing.WithChildren(upload.lines).Fill(left: Edge, top: 122, right: Edge, bottom: Edge),
        ]);
        upload.Object.Layer = ZOrder.Attack;
        upload.ShowShare(0);
        return upload.At(58, 170);
    }

    /// <summary>
    /// Takes whole per cent, while the bar counts from 0 to 1: 40 gives "(40%)" and a level of 0.4.
    /// </summary>
    void ShowShare(int percent)
    {
        txt_title.SetText(() => $"{I18N.Say("^hacker04")} ({percent}%)");
        img_fill.Level = percent / 100f;
    }

    /// <summary>
    /// The time is the typing time of the whole line, not of one character.
    /// </summary>
    void AddLine(string words, float time)
    {
        var line = new Text(words) { Style = new() { Size = Small, Color = code, Font = "mono", Rich = false, Wrap = false, Align = TextAlign.Left } };
        lines.Add(line.At(0, 0, 0, Row));
        line.Type(time);
    }
}
