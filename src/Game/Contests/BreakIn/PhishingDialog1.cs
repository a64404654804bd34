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

    /// <summary>All known targets, also those that are done.</summary>
    internal static TargetRow[] KnownTargets() =>
        [.. Chapter.Current.Targets.Where(target => target.method != "" && IsKnown(target))];

    /// <summary>
    /// True if only one clue is missing to make a target known: the one that the player
    /// gets by removing the listening device in the tiny lamp. Until then, nothing can be sent.
    /// </summary>
    static bool MustCleanLampFirst
    {
        get
        {
            var removalClues = FindIds(RowName.Listener);
            var missingClues = Chapter.Current.Targets.Select(MissingClues);
            return missingClues.Any(clues => clues.Length == 1 && removalClues.Contains(clues[0]));
        }
    }

    /// <summary>The clues that the player still needs to know the target.</summary>
    static string[] MissingClues(TargetRow target) => [.. target.condition.Ids().Where(clue => !Clue.IsOwned(clue))];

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

    static SceneObject MakeEmptyNotice()
    {
        var reason = MustCleanLampFirst ? "^fish_heard" : "^fish_empty";
        return Group("txt_title2",
            Icon("tool-phishing", 48, Brand.Line).At(0, 30),
            Label(reason, Body, Brand.Soft, TextAlign.Center).At(0, -28, 600, 40));
    }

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
        var contentHeight = isEmpty ? EmptyHeight : rowsHeight + 48;
        height = TitleBarHeight + contentHeight;
        Object.Height = height;
    }

    static string IconOf(TargetRow target) => IsPhone(target) ? "phone" : "server";

    SceneObject MakeRow(TargetRow target)
    {
        const float edge = 22, textLeft = 116, buttonWidth = 284;
        const float textRight = edge + buttonWidth + 18;
        var name = OneLine(target.name, Title, Brand.Ink, bold: true);
        var reason = IsDone(target) ? "" : ReadMachine(target).Why;
        var reasonLine = OneLine(reason, Body, Brand.Ink);
        var height = reason == "" ? RowHeight : RowHeight + ReasonHeight;
        var sheet = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 12 };
        return sheet.Name("fishitem" + target.ID).At(0, 0, 0, height).WithChildren(
            MakePortrait(target).FromTopLeft(edge, 22, 72, 72),
            name.AlongTop(top: 18, height: 42, left: textLeft, right: textRight),
            MakeAddress(target).AlongTop(top: 60, height: 38, left: textLeft, right: textRight),
            reasonLine.AlongTop(top: 100, height: ReasonHeight, left: textLeft, right: edge),
            MakeStartButton(target).Name("sendBtn").FromTopRight(edge, 30, buttonWidth, 56));
    }

    static Panel MakePortrait(TargetRow target)
    {
        var face = Avatar(target.avatar, radius: 34);
        var frame = new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = 36, TakesPointer = false };
        var hasFace = face.Sprite is not null;
        return frame.WithChildren(hasFace ? face.Fill(margin: 2) : Icon(IconOf(target), 34, Brand.Accent));
    }

    /// <summary>Makes the line below the name: the address of a server, or a note about a telephone.</summary>
    static Text MakeAddress(TargetRow target)
    {
        if (!IsPhone(target)) return OneLine(target.url, Body, Brand.Accent, font: "mono");
        // The address for a telephone isn't shown, because it would reveal the right picture. A note says that a lure is needed.
        var note = IsDone(target) ? "" : "^fish_lure";
        return OneLine(note, Body, Brand.Soft);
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

    void Start(TargetRow target)
    {
        if (IsClosing) return;
        gameManager.saveManager.SavePlayerData();
        new BreakIn(target).Begin();
        Hide();
    }
}
