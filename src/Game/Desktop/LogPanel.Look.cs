using Engine;
using static Game.Theme;

namespace Game;

partial class LogPanel
{
    const string TimeSeparator = ">>>>>>>>>>>>";

    Button btn_open = null!;
    Text txt_open = null!;
    SceneObject lines = null!, empty = null!;
    ScrollView scrollview = null!;

    internal static LogPanel Look()
    {
        var log = new LogPanel();
        log.btn_open = QuietButton("^logpanel02");
        log.txt_open = log.btn_open.Caption();
        log.txt_open.Style = log.txt_open.Style with { Size = Small, Color = Soft, Align = TextAlign.Right };
        log.lines = Column(12);
        log.scrollview = Scroll(log.lines);
        log.empty = Paragraph("^log_empty", Small, Soft).AlongTop(top: 60, height: 0, sides: 20).Object;
        new SceneObject("log").With(Card()).With(log).With(new MenuSounds()).WithChildren(
            Label("^logpanel01", Small, Ink, bold: true, wrap: false).AlongTop(height: 48, left: 20, right: 140),
            log.btn_open.FromTopRight(8, 6, 110, 36),
            Rule().AlongTop(top: 48, height: 1),
            log.scrollview.Fill(left: 20, top: 60, right: 12, bottom: 12), log.empty);
        return log;
    }

    /// <summary>Makes the row a link to the transcript of its call.</summary>
    /// <param name="call">Key of the call's topic.</param>
    static void LinkToCall(SceneObject row, Text text, string call)
    {
        var sign = Icon("chevron-right", 16, Soft);
        var button = new Button { ShowState = state => text.Color = sign.Color = state is ButtonState.Hovered or ButtonState.Pressed ? Accent : Soft.Mix(Ink, 0.6f) };
        button.Clicked += () => CallTranscript.ShowCalls(call);
        row.With(new Area()).With(button).WithChildren(sign.At(0, 0, 24, 24));
    }

    void AddRow(string line)
    {
        empty.Active = false;
        var (time, words) = SplitLine(line);
        var text = Paragraph(words, Small);
        // The words about a call are the key of its topic and, after "|", the caller's name, if it isn't the usual one.
        var parts = words.Split('|');
        var topic = parts[0];
        if (topic.StartsWith('^'))
        {
            var caller = parts.Length > 1 ? parts[1] : VideoTip.Caller;
            text.SetText(() => I18N.Say("^logtip02", I18N.Say(caller), I18N.Say(topic)));
        }
        var row = new SceneObject("line").With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true })
            .WithChildren(
                Label(time, Small, Soft, TextAlign.TopLeft, wrap: false).At(0, 0, 88, 28),
                text.At(0, 0, 288, 0));
        if (playerdata.heard.ContainsKey(topic)) LinkToCall(row, text, topic);
        lines.Add(row);
        // Waits while the pointer is on a link.
        scrollview.ScrollToNew(isPressable: IsLink, scroll: scrollview.ScrollToEnd);

        static bool IsLink(SceneObject part) => part.GetAbove<Button>() is not null;
    }

    /// <summary>Splits a line such as "[20:16]>>>>>>>>>>>>what happened". A line with a date has no time.</summary>
    static (string Time, string Words) SplitLine(string line)
    {
        var separator = line.IndexOf(TimeSeparator, StringComparison.Ordinal);
        return separator < 0 ? ("", line) : (line[..separator].Trim('[', ']'), line[(separator + TimeSeparator.Length)..]);
    }
}
