/*
 * Builds the rows of a reply group and animates them. Fill makes one button for each key, ShowRows
 * stacks the rows and lets them appear, and FadeRows lets them vanish. They share the list of
 * rows, where a row's index is the number that its click passes to Pick and that FadeRows compares
 * with chosenRow. The group's width must be set before Fill, because each row copies it.
 */
using Engine;
using static Game.Theme;

namespace Game;

partial class SelectGroup
{
    const float Gap = 12;
    readonly List<SceneObject> rows = [];
    /// <summary>
    /// With -1 no row counts as chosen, and all fade out at once.
    /// </summary>
    int chosenRow = -1;
    Palette brand = Desk;

    internal static SelectGroup Make(Palette brand)
    {
        var group = new SelectGroup { brand = brand };
        // The pivot is the middle of the upper edge, so a change of height moves only the lower
        // edge.
        group.Object.Pivot = new(0.5f, 1);
        group.Object.SizeDelta = new(760, 0);
        return group.Hide();
    }

    void Fill(IReadOnlyList<string> selects)
    {
        foreach (var row in rows) row.Destroy();
        rows.Clear();
        chosenRow = -1;
        for (var i = 0; i < selects.Count; i++) rows.Add(Row(i, selects[i]));
        Object.Add([.. rows]);
    }

    SceneObject Row(int number, string key)
    {
        var face = new Panel { Radius = Corner, Shadow = Palette.IsLight(brand.Sheet) ? 0 : 16 };
        var mark = Icon("comment", 22);
        var words = Paragraph(key, color: brand.Ink);
        var button = new Button
        {
            Face = face,
            Colors = [       // idle, hovered, pressed
                Palette.IsLight(brand.Sheet) ? brand.Sheet : brand.Sheet.WithAlpha(238),
                brand.Sheet.Mix(brand.Accent, 0.24f), brand.Sheet.Mix(brand.Accent, 0.12f)],
            ShowState = state =>
            {
                var over = state is ButtonState.Hovered or ButtonState.Pressed;
                face.Border = over ? brand.Accent : brand.Accent.WithAlpha(110);
                mark.Color = over ? brand.Ink : brand.Accent;
            },
        };
        button.Clicked += () => Pick(number);
        // The icon takes no part in the layout, so the words alone decide the row's height.
        mark.Object.With(new LayoutIgnored());
        var row = new SceneObject($"reply{number}").With(face).With(button).With(new LayoutGroup { Stretches = true, Left = 60, Right = 28, Top = 15, Bottom = 15 });
        row.Width = Object.Width;
        return row.WithChildren(mark.FromLeft(22), words);
    }

    /// <summary>Places the replies below each other and fades them in one by one.</summary>
    void ShowRows()
    {
        // The rows need their heights before they can be stacked.
        Stage.Current.Arrange();
        var y = 0f;
        for (var i = 0; i < rows.Count; i++)
        {
            var row = rows[i].Pin(0.5f, 1);
            // Each row starts 24 below its place and rises while it fades in.
            row.At(0, y - 24, Object.Width, row.Height);
            row.Alpha = 0;
            row.FadeTo(1, 0.2f).After(i * 0.06f);
            row.MoveYTo(y, 0.25f).After(i * 0.06f);
            y -= row.Height + Gap;
        }
        // Takes off the gap after the last row: heights 50 and 70 bring y to -144, which gives
        // 132.
        Object.Height = -y - Gap;
    }

    /// <summary>Fades out the replies, the chosen one last.</summary>
    void FadeRows()
    {
        // The chosen row is gone only after 0.65 seconds, so the group must stay active that long.
        for (var i = 0; i < rows.Count; i++)
            rows[i].FadeTo(0, 0.2f).After(i == chosenRow ? 0.45f : 0);
    }
}

partial class Kit
{
    /// <summary>
    /// A group of replies, hidden until it offers some. The caller sets its width; its height follows from the replies.
    /// </summary>
    public static SelectGroup Replies(Palette? brand = null) => SelectGroup.Make(brand ?? Desk);
}
