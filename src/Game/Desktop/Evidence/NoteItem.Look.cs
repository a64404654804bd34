using static Game.Theme;

namespace Game;

partial class NoteItem
{
    const float ToolsHeight = 34, CornerButtonSize = 36;

    readonly Panel paper = new() { Color = Raised, Radius = 8 };

    /// <summary>Below the words: the tools, and beside them the progress of filing.</summary>
    readonly SceneObject foot;
    readonly SceneObject toolIcons = Row(4);
    readonly SceneObject progress;
    readonly Image progressLamp = new("Icon/lamp") { Color = Accent, FillFrom = FillFrom.Bottom };
    readonly Text progressText = OneLine("", Small, Accent);

    /// <summary>The button "Open". It covers the note from a press on the note until the pointer leaves it.</summary>
    readonly SceneObject openOverlay;
    Tween? holdTween;

    /// <param name="isNew">True if the clue is new, so that its note shows how it is filed.</param>
    internal NoteItem(ClueRow clue, ItemBox box, NotePanel panel, bool isNew)
    {
        this.clue = clue;
        this.box = box;
        this.panel = panel;
        progress = MakeProgress();
        toolIcons.Name = "iconGroup";
        foot = Group("foot",
            toolIcons.Pin(0, 0.5f).At(-8, -2, 0, ToolsHeight),
            progress.FromRight(0, 220, ToolsHeight));
        openOverlay = MakeOpenOverlay();

        var layout = new LayoutGroup { Stretches = true, Left = 18, Right = 10, Top = 12, Bottom = 12 };
        this.Name(Templates.NameOf("noteitem")).Object.With(paper).With(layout).WithChildren(
            MakeWords(),
            foot.At(0, 0, 0, ToolsHeight),
            MakeCornerButton().FromTopRight(8, 6),
            openOverlay.Fill());

        ShowBorder(isHovered: false);
        progress.Active = isNew;
        ShowTools();
        if (isNew) ShowFiling();
    }

    /// <summary>Makes the part that shows how far a new note is filed: a lamp that fills, and a percentage.</summary>
    SceneObject MakeProgress() => Group("img_uploadmask",
        progressLamp.Pin(0, 0.5f).At(0, 2, 22, 22),
        progressText.Fill(left: 32, bottom: 4));

    /// <summary>Makes the text of the clue after its title, with room for the button in the corner.</summary>
    SceneObject MakeWords()
    {
        const string titleColor = "#8FA3B8";
        var words = Paragraph(spacing: 1.2f);
        words.SetText(() => $"<color={titleColor}>{Clue.Title(clue)}</color>{Clue.Text(clue)}");
        return Group("words", words.Name("txt_content")).With(new LayoutGroup { Stretches = true, Right = 44 });
    }

    /// <summary>Makes the button that opens the clue, or copies it if it is a text.</summary>
    SceneObject MakeCornerButton()
    {
        Component button = OpenTarget is { } target
            ? IconButton(target.Icon, Open, CornerButtonSize)
            : new CopyButton(() => Clue.Text(clue), CornerButtonSize);
        return button.Object.With(new LayoutIgnored());
    }

    /// <summary>Makes the button "Open", which covers the note once it is pressed.</summary>
    SceneObject MakeOpenOverlay()
    {
        var icon = OpenTarget?.Icon ?? "";
        var button = QuietButton("^btn_open", Open, icon).Name("btn_open");
        var cover = new Panel { Color = Raised, Radius = 8, Border = Accent };
        var overlay = new SceneObject("img_notclick").With(new LayoutIgnored()).With(cover).WithChildren(button.Fill(margin: 4));
        overlay.Active = false;
        overlay.Alpha = 0;
        return overlay;
    }

    /// <summary>Shows the icons of the tools that can use this clue.</summary>
    internal void ShowTools()
    {
        toolIcons.DestroyChildren();
        foreach (var toolid in Clue.ToolsFor(clue))
        {
            if (gameManager.homeScene?.Dock.MakeToolIcon(toolid, clue) is not { } icon) continue;
            icon.Clicked += HideBoxDuringShow;
            toolIcons.Add(icon);
        }
        // An empty foot stays until the box opens the next time (see Enabled): without it, the notes below would move up.
        if (HasFoot) foot.Active = true;

        // The player has to see the live show, which the evidence box covers.
        void HideBoxDuringShow()
        {
            if (LiveStream.OnAir is not null) box.Hide();
        }
    }

    // Destroyed icons stay in the tree until the end of the step.
    bool HasFoot => IsArriving || toolIcons.Children.Any(icon => icon.Alive);

    /// <summary>Colours the note while it is held, until it can be lifted off.</summary>
    void ShowHolding(bool isHeld)
    {
        holdTween?.Kill();
        paper.Color = Raised;
        if (isHeld) holdTween = paper.ColorTo(Raised.Mix(Accent, 0.35f), HoldTime).With(Eases.Linear);
    }

    /// <summary>Sets the colour of the border. Some notes glow.</summary>
    void ShowBorder(bool isHovered)
    {
        var glows = clue.fx == 1;
        var idleColor = glows ? Lamp.WithAlpha(150) : Line;
        paper.Border = isHovered ? Soft.WithAlpha(130) : idleColor;
    }
}

/// <summary>A button that copies a text, and confirms it for a moment.</summary>
sealed class CopyButton : Component
{
    const float ConfirmTime = 1.2f;

    readonly Func<string> text;
    readonly Image icon;

    internal CopyButton(Func<string> text, float size)
    {
        this.text = text;
        var button = IconButton("copy", Copy, size).Tooltip("^btn_copy", Side.Left);
        icon = button.Object.Children[0].Get<Image>()!;
        button.Name("btn_copy");
        button.Object.With(this);       // makes this a component of the button's object
    }

    void Copy()
    {
        Clipboard.Copy(text());
        ShowIcon("Icon/check", Accent);
        StopTimers();
        Delay(ConfirmTime, () => ShowIcon("Icon/copy", Soft));
    }

    void ShowIcon(string source, SKColor color)
    {
        icon.Source = source;
        icon.Color = color;
    }
}
