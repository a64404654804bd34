using static Game.PublicCalm;

namespace Game;

/// <summary>The panel with the six troll groups and their strengths, which never fall.</summary>
sealed class YulunPenziDialog : Component
{
    const float TopMargin = 10, HeaderHeight = 40, RowHeight = 36, ShowDelay = 2;

    internal const float Height = 24 + HeaderHeight + YulunGame.GroupCount * RowHeight;

    readonly GroupRow[] rows = [.. Enumerable.Range(0, YulunGame.GroupCount).Select(group => new GroupRow(group))];
    readonly int[] shownStrength = new int[YulunGame.GroupCount];

    /// <summary>Called when the player wants to know what the groups do.</summary>
    public event Action? HelpClicked;

    internal YulunPenziDialog()
    {
        var title = OneLine("^yulun_groups", 20, Brand.Ink, bold: true);
        this.Name("yulunPenziDialog").WithChildren(
            title.AlongTop(top: TopMargin, height: HeaderHeight, left: 20, right: 60),
            HelpButton("^yulun_groups_ask", () => HelpClicked?.Invoke()).Name("btnAsk").FromTopRight(10, 12));
        foreach (var (i, row) in rows.Index())
        {
            var top = TopMargin + HeaderHeight + i * RowHeight;
            this.WithChildren(row.AlongTop(top: top, height: RowHeight, left: 20, right: 16));
        }
    }

    /// <summary>Shows the new strengths after a short delay, with a sound if one has changed.</summary>
    public void ShowChange(int[] strength) => Delay(ShowDelay, () =>
    {
        var hasChanged = !strength.SequenceEqual(shownStrength);
        if (hasChanged) gameManager.soundManager.PlaySound("opinion/group");
        Show(strength);
    });

    public void Show(int[] strength)
    {
        strength.CopyTo(shownStrength, 0);
        foreach (var (group, row) in rows.Index()) row.Show(strength[group]);
    }

    /// <summary>A troll group: its icon and name, a light for each point of its strength, and the number.</summary>
    sealed class GroupRow : Component
    {
        const float LightSize = 10, LightDistance = 15;

        readonly Panel[] lights = [.. Enumerable.Range(0, YulunGame.MaxStrength).Select(_ => Block(Brand.Line, radius: 5))];
        readonly Text number = OneLine("", 18, Brand.Accent, TextAlign.Right, bold: true);

        internal GroupRow(int group)
        {
            this.Name("tiplist").WithChildren(
                GroupIcon(group, 22, Brand.Soft).FromLeft(0),
                OneLine(GroupName(group), 19, Brand.Ink).Fill(left: 34, right: 124),
                number.FromRight(0, 32, RowHeight));
            foreach (var (i, light) in lights.Index())
                this.WithChildren(light.FromRight(104 - i * LightDistance, LightSize, LightSize));
        }

        internal void Show(int strength)
        {
            if (strength == 0) return;     // nothing to clear, because groups never get weaker
            number.Content = "+" + strength;
            foreach (var light in lights[..strength]) light.ColorTo(Lamp, 0.4f);
        }
    }

    public void AddVal(int[] strength) => ShowChange(strength);      // old name
}
