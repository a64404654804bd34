using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The list of servers and telephones that the player knows enough about to break into.</summary>
public sealed class PhishingDialog1 : CustomDialog
{
    const float RowGap = 12, RowHeight = 116, ReasonHeight = 36, EmptyHeight = 200;
    const int VisibleRows = 5;

    readonly SceneObject rows = Column(RowGap);
    readonly SceneObject emptyNotice;

    /// <summary>For each target, whether it was done when the list was built; the list is outdated when that changes.</summary>
    bool[] wasDone = [];
    public override bool IsOutdated => !wasDone.SequenceEqual(KnownTargets().Select(IsDone));

    static IEnumerable<TargetRow> TargetsOfChapter => gameManager.dataManager.GetAll33Items(Chapter.Current.Code);

    /// <summary>All known targets, also those that are done.</summary>
    internal static TargetRow[] KnownTargets() => [.. TargetsOfChapter.Where(target => target.method != "" && IsKnown(target))];

    /// <summary>
    /// True if a target would be known but for one clue: what listens in the tiny lamp, which the player has to remove first.
    /// </summary>
    static bool MustCleanLampFirst => TargetsOfChapter
        .Select(target => target.condition.Ids().Where(clue => !Clue.IsOwned(clue)).ToArray())
        .Any(missing => missing.Length == 1 && FindIds(RowName.Listener).Contains(missing[0]));

    [Template("Dialog/fishDialog1"), Sample(Chapter = "110002")]
    PhishingDialog1()
    {
        width = 820;
        height = 620;
        emptyNotice = MakeEmptyNotice();
        Window(this, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content:
        [
            Scroll(rows, brand: Brand).Fill(left: 28, top: 28, right: 20, bottom: 28),
            emptyNotice.Fill().Hide(),
        ]);
        this.At(-240, 60);
    }

    /// <summary>Makes the text that is shown without targets.</summary>
    static SceneObject MakeEmptyNotice()
    {
        // While the tiny lamp listens, nothing can be sent.
        var reason = MustCleanLampFirst ? "^fish_heard" : "^fish_empty";
        return Group("txt_title2",
            Icon("tool-phishing", 48, Brand.Line).At(0, 30),
            Label(reason, Body, Brand.Soft, TextAlign.Center).At(0, -28, 600, 40));
    }

    /// <summary>Fills the list, and sizes the window to fit.</summary>
    protected override void BeforeShowSize()
    {
        var targets = KnownTargets();
        wasDone = [.. targets.Select(IsDone)];
        foreach (var target in targets)
        {
            playerdata.fishLink.TryAdd(target.name, 0);     // known, but not done
            rows.Add(MakeRow(target));
        }
        var isEmpty = targets.Length == 0;
        emptyNotice.Active = isEmpty;
        var rowsHeight = rows.Children.Take(VisibleRows).Sum(row => row.Height + RowGap);
        height = TitleBarHeight + (isEmpty ? EmptyHeight : rowsHeight + 48);
        Object.Height = height;
    }

    static string IconOf(TargetRow target) => IsPhone(target) ? "phone" : "server";

    SceneObject MakeRow(TargetRow target)
    {
        var reason = IsDone(target) ? "" : ReadMachine(target).Why;
        var sheet = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 12 };
        return sheet.Name("fishitem" + target.ID).At(0, 0, 0, reason == "" ? RowHeight : RowHeight + ReasonHeight).WithChildren(
            MakePortrait(target).FromTopLeft(22, 22, 72, 72),
            OneLine(target.name, Title, Brand.Ink, bold: true).AlongTop(top: 18, height: 42, left: 116, right: 324),
            MakeAddress(target).AlongTop(top: 60, height: 38, left: 116, right: 324),
            OneLine(reason, Body, Brand.Ink).AlongTop(top: 100, height: ReasonHeight, left: 116, right: 22),
            MakeStartButton(target).Name("sendBtn").FromTopRight(22, 30, 284, 56));
    }

    static Panel MakePortrait(TargetRow target)
    {
        var face = Avatar(target.avatar, radius: 34);
        var frame = new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = 36, TakesPointer = false };
        return frame.WithChildren(face.Sprite is null ? Icon(IconOf(target), 34, Brand.Accent) : face.Fill(margin: 2));
    }

    static Text MakeAddress(TargetRow target)
    {
        if (!IsPhone(target)) return OneLine(target.url, Body, Brand.Accent, font: "mono");
        // A lure's address isn't shown: it would reveal the right picture.
        return OneLine(IsDone(target) ? "" : "^fish_lure", Body, Brand.Soft);
    }

    Button MakeStartButton(TargetRow target)
    {
        if (IsDone(target))
        {
            var button = Button("^fish_done", icon: "check", brand: Brand);
            button.Interactable = false;
            return button;
        }
        var label = IsPhone(target) ? "^fish_btnlabel01" : "^fish_btnlabel02";
        return MainButton(label, () => Start(target), IconOf(target), Brand);
    }

    /// <summary>Starts the break-in and closes the list.</summary>
    void Start(TargetRow target)
    {
        if (IsClosing) return;
        gameManager.saveManager.SavePlayerData();
        new BreakIn(target).Begin();
        Hide();
    }
}
