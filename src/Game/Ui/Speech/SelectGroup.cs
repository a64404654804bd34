using static Game.Theme;

namespace Game;

/// <summary>Offers several replies and reports the one that the player picks.</summary>
public sealed class SelectGroup : Component
{
    const float Gap = 12;

    /// <summary>For this time after the offer the replies move, and ignore clicks.</summary>
    const float RiseSeconds = 0.3f;

    readonly List<SceneObject> rows = [];
    readonly Palette brand;
    Action<int>? picked;
    int chosenRow = -1;
    bool canPick;
    double offeredAt;

    internal SelectGroup(Palette brand)
    {
        this.brand = brand;
        Object.Pivot = new(0.5f, 1);
        Object.SizeDelta = new(760, 0);
        Object.Active = false;
    }

    internal bool IsOffered => canPick && Object.Active;

    /// <summary>
    /// Offers one reply for each key. The callback gets the index of the picked one, after the group has begun to close.
    /// </summary>
    public void SetSelect(IReadOnlyList<string> selects, Action<int> callback)
    {
        picked = callback;
        StopTimers(HideSelectGroup);       // started when the previous replies began to fade out
        Object.Active = true;
        Fill(selects);
        ShowSelect();
    }

    public void ShowSelect()
    {
        canPick = true;
        offeredAt = Clock.Now;
        ShowRows();
    }

    /// <summary>Closes the group; a second later it is inactive.</summary>
    public void HideSelect()
    {
        if (canPick) gameManager.soundManager.PlaySound(Sounds.ReplyChosen);
        Close();
    }

    void Close()
    {
        canPick = false;
        FadeRows();
        Delay(1, HideSelectGroup);
    }

    void HideSelectGroup() => Object.Active = false;

    /// <summary>
    /// Handles a click beside the replies, which continues a conversation: picks
    /// the only reply. If there are several, they pulse, because the player has to choose.
    /// </summary>
    /// <returns>False if no replies are offered.</returns>
    internal bool TryHandleClick()
    {
        if (!IsOffered) return false;
        var hasSeenReplies = Clock.Now - offeredAt > Input.ReactionTime;
        if (rows.Count > 1) Object.Pulse();
        else if (hasSeenReplies) Pick(row: 0);
        return true;
    }

    void Pick(int row)
    {
        var areRowsMoving = Clock.Now - offeredAt < RiseSeconds;
        if (!canPick || areRowsMoving) return;
        chosenRow = row;
        Close();
        picked?.Invoke(row);
        gameManager.soundManager.PlaySound(Sounds.ReplyChosen);     // last, because the next line of a call stops all sounds
    }

    // --- the rows ----------------------------------------------------------------------------------------------

    /// <summary>True on a light background, where the replies need no shadow.</summary>
    bool IsOnLight => Palette.IsLight(brand.Sheet);

    /// <summary>Replaces the previous replies.</summary>
    void Fill(IReadOnlyList<string> replies)
    {
        foreach (var row in rows) row.Destroy();
        rows.Clear();
        rows.AddRange(replies.Select(MakeRow));
        chosenRow = -1;
        this.WithChildren(rows);
    }

    /// <summary>Makes a reply: a button with an icon on the left, as high as its text.</summary>
    SceneObject MakeRow(string key, int number)
    {
        var words = Paragraph(key, color: brand.Ink);
        var mark = Icon("comment", 22);
        mark.Object.With(new LayoutIgnored());      // the row is as high as the words
        var face = new Panel { Radius = Corner, Shadow = IsOnLight ? 0 : 16 };
        var button = MakeButton(face, mark);
        button.Clicked += () => Pick(number);

        var row = new SceneObject($"reply{number}").With(face).With(button);
        row.With(new LayoutGroup { Stretches = true, Left = 60, Right = 28, Top = 15, Bottom = 15 });
        row.Width = Object.Width;
        return row.WithChildren(
            mark.FromLeft(22),
            words);
    }

    /// <summary>Makes the button of a reply. While the pointer is over it, its border and icon are bright.</summary>
    Button MakeButton(Panel face, Image mark)
    {
        var idle = IsOnLight ? brand.Sheet : brand.Sheet.WithAlpha(238);
        var hovered = brand.Sheet.Mix(brand.Accent, 0.24f);
        var pressed = brand.Sheet.Mix(brand.Accent, 0.12f);
        return new Button { Face = face, Colors = [idle, hovered, pressed], ShowState = ColorBorderAndMark };

        void ColorBorderAndMark(ButtonState state)
        {
            var isBright = state is ButtonState.Hovered or ButtonState.Pressed;
            face.Border = isBright ? brand.Accent : brand.Accent.WithAlpha(110);
            mark.Color = isBright ? brand.Ink : brand.Accent;
        }
    }

    /// <summary>Places the replies below each other. One by one they fade in and rise to their places.</summary>
    void ShowRows()
    {
        const float rise = 24;
        Stage.Current.Arrange();        // gives the rows their heights
        var top = 0f;       // of the next reply, counted down from the top of the group
        foreach (var (i, row) in rows.Index())
        {
            var delay = i * 0.06f;
            row.FromTop(top + rise, Object.Width, row.Height);
            row.Alpha = 0;
            row.FadeTo(1, 0.2f).After(delay);
            row.MoveYTo(-top, 0.25f).After(delay);
            top += row.Height + Gap;
        }
        Object.Height = top - Gap;      // no gap follows the last reply
    }

    /// <summary>Fades out the replies, the chosen one last.</summary>
    void FadeRows()
    {
        foreach (var (i, row) in rows.Index())
        {
            var delay = i == chosenRow ? 0.45f : 0;
            row.FadeTo(0, 0.2f).After(delay);
        }
    }
}

partial class Kit
{
    /// <summary>
    /// A group of replies, hidden until it offers some. The caller sets its width; its height follows from the replies.
    /// </summary>
    public static SelectGroup Replies(Palette? brand = null) => new(brand ?? Desk);
}
