using Engine;
using static Game.YulunDialog;

namespace Game;

/// <summary>The panel with the six troll groups and their strengths, which never fall.</summary>
sealed class YulunPenziDialog : Component
{
    const float HeaderHeight = 40, RowHeight = 36, ShowDelay = 2;

    readonly Panel[,] lights = new Panel[YulunGame.GroupCount, YulunGame.MaxStrength];
    readonly Text[] txtVal = new Text[YulunGame.GroupCount];
    readonly int[] shownStrength = new int[YulunGame.GroupCount];

    internal const float Height = 24 + HeaderHeight + YulunGame.GroupCount * RowHeight;

    /// <summary>Called when the player wants to know what the groups do.</summary>
    public event Action? HelpClicked;

    internal static YulunPenziDialog Make()
    {
        var panel = new YulunPenziDialog().Name("yulunPenziDialog");
        panel.WithChildren(OneLine("^yulun_groups", 20, Brand.Ink, bold: true).AlongTop(top: 10, height: HeaderHeight, left: 20, right: 60),
            IconButton("question", () => panel.HelpClicked?.Invoke(), 36, Brand.Accent, Brand).Tooltip("^yulun_groups_ask").Name("btnAsk").FromTopRight(10, 12));
        for (var group = 0; group < YulunGame.GroupCount; group++)
        {
            var row = Group("tiplist").AlongTop(top: 10 + HeaderHeight + group * RowHeight, height: RowHeight, left: 20, right: 16);
            panel.txtVal[group] = OneLine("", 18, Brand.Accent, TextAlign.Right, bold: true);
            row.WithChildren(
                Icon(GroupIcons[group], 22, Brand.Soft).FromLeft(0),
                OneLine(GroupName(group), 19, Brand.Ink).Fill(left: 34, right: 124),
                panel.txtVal[group].FromRight(0, 32, RowHeight));
            for (var level = 0; level < YulunGame.MaxStrength; level++)
            {
                var light = panel.lights[group, level] = Block(Brand.Line, 5);
                row.Add(light.FromRight(104 - level * 15, 10, 10));
            }
            panel.WithChildren(row);
        }
        return panel;
    }

    /// <summary>Shows the new strengths after a short delay, with a sound if one has changed.</summary>
    public void AddVal(int[] strength) => Delay(ShowDelay, () =>
    {
        var hasChanged = !strength.SequenceEqual(shownStrength);
        if (hasChanged) gameManager.soundManager.PlaySound("opinion/group");
        Show(strength);
    });

    public void Show(int[] strength)
    {
        strength.CopyTo(shownStrength, 0);
        for (var group = 0; group < YulunGame.GroupCount; group++)
        {
            if (strength[group] == 0) continue;     // nothing to clear, because groups never get weaker
            txtVal[group].Content = "+" + strength[group];
            for (var i = 0; i < strength[group]; i++) lights[group, i].ColorTo(Lamp, 0.4f);
        }
    }
}
