using Data;
using Engine;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The list of servers and telephones that the player knows enough about to break into.</summary>
public sealed class PhishingDialog1 : CustomDialog
{
    const float RowHeight = 116, ReasonHeight = 36;

    SceneObject rows = null!, emptyNotice = null!;

    [Template("Dialog/fishDialog1"), Sample(Chapter = "110002")]
    static SceneObject Look()
    {
        var list = new PhishingDialog1 { width = 820, height = 620, rows = Column(12) };
        // While the tiny lamp listens, nothing can be sent.
        var whyEmpty = MustCleanLampFirst ? "^fish_heard" : "^fish_empty";
        list.emptyNotice = Group("txt_title2",
            Icon("tool-phishing", 48, Brand.Line).At(0, 30),
            Label(whyEmpty, Body, Brand.Soft, TextAlign.Center).At(0, -28, 600, 40)).Fill().Hide();
        return Window(list, "^fish_title", icon: "tool-phishing", color: Brand.Ground, content: [Scroll(list.rows, brand: Brand).Fill(left: 28, top: 28, right: 20, bottom: 28), list.emptyNotice]).At(-240, 60);
    }

    /// <summary>All known targets, also those that are done.</summary>
    internal static TargetRow[] KnownTargets() =>
        [.. gameManager.dataManager.GetAll33Items(Chapter.Current.Code).Where(target => target.method != "" && IsKnown(target))];

    /// <summary>
    /// True if a target would be known but for one clue: what listens in the tiny lamp, which the player has to remove first.
    /// </summary>
    static bool MustCleanLampFirst => gameManager.dataManager.GetAll33Items(Chapter.Current.Code)
        .Select(target => target.condition.Ids().Where(clue => !Clue.IsOwned(clue)).ToArray())
        .Any(missing => missing.Length == 1 && FindIds(RowName.Listener).Contains(missing[0]));

    /// <summary>For each target, whether it was done when the list was built; the list is outdated when that changes.</summary>
    bool[] wasDone = [];
    public override bool IsOutdated => !wasDone.SequenceEqual(KnownTargets().Select(IsDone));

    protected override void BeforeShowSize()
    {
        const int VisibleRows = 5;
        var targets = KnownTargets();
        wasDone = [.. targets.Select(IsDone)];
        foreach (var target in targets)
        {
            playerdata.fishLink.TryAdd(target.name, 0);     // known, but not done
            rows.Add(Row(target));
        }
        emptyNotice.Active = targets.Length == 0;
        var bodyHeight = targets.Length == 0 ? 200 : rows.Children.Take(VisibleRows).Sum(row => row.Height + 12) + 48;
        height = Kit.TitleBarHeight + bodyHeight;
        Object.Height = height;
    }

    SceneObject Row(TargetRow target)
    {
        var (isPhone, isDone) = (IsPhone(target), IsDone(target));
        var icon = isPhone ? "phone" : "server";
        var why = isDone ? "" : ReadMachine(target).Why;
        var portrait = VorlaResources.instance.LoadAvatar(target.avatar);
        var face = new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = 36, TakesPointer = false };
        if (portrait is null) face.WithChildren(Icon(icon, 34, Brand.Accent));
        else face.WithChildren(new Image { Sprite = portrait, Framing = Framing.Cover, Radius = 34 }.Fill(margin: 2));
        var startLabel = isPhone ? "^fish_btnlabel01" : "^fish_btnlabel02";
        var send = isDone ? Button("^fish_done", icon: "check", brand: Brand) : MainButton(startLabel, () => Start(target), icon, Brand);
        send.Interactable = !isDone;
        // A lure's address isn't shown: it would reveal the right picture.
        var lureText = isDone ? "" : "^fish_lure";
        var address = isPhone ? OneLine(lureText, Body, Brand.Soft) : OneLine(target.url, Body, Brand.Accent, font: "mono");
        return new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 12 }.Name("fishitem" + target.ID).WithChildren(face.FromTopLeft(22, 22, 72, 72),
            OneLine(target.name, Title, Brand.Ink, bold: true).AlongTop(top: 18, height: 42, left: 116, right: 324),
            address.AlongTop(top: 60, height: 38, left: 116, right: 324),
            OneLine(why, Body, Brand.Ink).AlongTop(top: 100, height: ReasonHeight, left: 116, right: 22),
            send.Name("sendBtn").FromTopRight(22, 30, 284, 56)).At(0, 0, 0, why == "" ? RowHeight : RowHeight + ReasonHeight);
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
