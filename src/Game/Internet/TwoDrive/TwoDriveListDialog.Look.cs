/*
 * Draws the transcript window and its lines. Look builds the empty window, BeforeShowSize adds the
 * player strip, Add appends one line at the bottom, and MarkSpeaker brightens the bar beside the
 * line being spoken. Lines must be added in the order of recording.Lines, because MarkSpeaker
 * takes a child's place in chatContent as its index there.
 */
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class TwoDriveListDialog
{
    const float Line = 600;

    // The drive by night: one listens better in the dark.
    static readonly Palette brand = new(Ground: new(0xFF15112B), Sheet: new(0xFF1E1939), Line: new(0xFF3A3266), Ink: new(0xFFE9E6FA), Soft: new(0xFFA49DCB), Accent: new(0xFFA99CFF));
    /// <summary>
    /// Indexed by Spoken.Side: the left speaker first, then the right.
    /// </summary>
    static readonly SKColor[] voices = [new(0xFFF2B86B), new(0xFFA99CFF)];

    ChatBak chatBak = null!;
    SceneObject chatContent = null!, strip = null!;
    ScrollView scroll = null!;
    /// <summary>
    /// The line marked last, or -1 for none.
    /// </summary>
    int marked = -1;

    [Template("Dialog/twoListDialog")]
    static SceneObject Look()
    {
        var dialog = new TwoDriveListDialog
        {
            width = 720, height = 800, chatBak = Letterbox(),
            chatContent = new SceneObject("chatContent").With(new LayoutGroup { Spacing = 18, Top = 28, Bottom = 28, Left = 52 }).At(0, 0, 718, 0),
            strip = new Panel { Color = brand.Sheet }.Bottom(100).Name("strip").Object,
        };
        // Needs chatContent, so it can't be part of the initializer above.
        dialog.scroll = Scroll(dialog.chatContent, brand: brand);
        return Window(dialog, "^drive_transcript", icon: "microphone", color: brand.Ground, content: [dialog.scroll.Fill(bottom: 100).Object, dialog.strip, dialog.chatBak.Object]).At(330, 0);
    }

    /// <summary>
    /// Playback and recording come from Init, so the strip can't be filled in Look.
    /// </summary>
    protected override void BeforeShowSize() => strip.Holds(TwoDrive.PlayerStrip(playback, recording, brand, playback.PlayOrPause).Fill(32, 14, 32, 14));

    /// <summary>Left or right, as they sat.</summary>
    void Add(int i)
    {
        var (side, text) = recording.Lines[i];
        var name = Words(recording.Speakers[side], Small, voices[side], bold: true).At(0, 0, Line - 80, 28);
        // Side 0 is indented by 20 and side 1 by 84. Even then the text, 510 wide, ends at 594 and
        // fits into the 600 of the line.
        var line = new SceneObject($"line{i}").With(new LayoutGroup { Left = side * 64 + 20, Spacing = 2 }).At(0, 0, Line, 0).Holds(name, ClueParagraph(text, brand, 24).At(0, 0, Line - 90, 0));
        var mark = new Panel { Color = voices[side].WithAlpha(60), Radius = 2, TakesPointer = false }.Name("mark").Object.With(new LayoutIgnored());
        (mark.AnchorMin, mark.AnchorMax, mark.Pivot, mark.Position, mark.SizeDelta) = (default, new(0, 1), new(0, 0.5f), new(side * 64, 0), new(4, -4));
        chatContent.Holds(line.Holds(mark));
        line.Alpha = 0;
        line.FadeTo(1, 0.3f);
        // The new line needs its height before the scrolling starts, or the end would be reckoned
        // without it.
        Stage.Current.Arrange();
        scroll.ScrollTo(float.MaxValue, 0.3f);
    }

    void MarkSpeaker(int line)
    {
        // Called in every frame, so the bars are recoloured only when the line changes.
        if (line == marked) return;
        marked = line;
        for (var i = 0; i < chatContent.Children.Count; i++)
            chatContent.Children[i].Find("mark")!.Get<Panel>()!.Color = voices[recording.Lines[i].Side].WithAlpha(i == line ? (byte)255 : (byte)60);
    }
}
