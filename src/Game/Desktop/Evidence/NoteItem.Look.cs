using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class NoteItem
{
    const float ToolsHeight = 34;

    Panel img_bk = null!;
    SceneObject openOverlay = null!, img_uploadmask = null!, iconGroup = null!, foot = null!;
    Image img_upload = null!;
    Text txt_upload = null!;
    CopyButton btn_copy = null!;
    Tween? holdTween;

    internal static NoteItem Make(ClueRow clue, ItemBox box, NotePanel panel, bool isNew)
    {
        var note = new NoteItem { data1 = clue, ownitembox = box, parObj = panel };
        note.img_bk = new Panel { Color = Raised, Radius = 8 };
        note.Name("noteitem(Clone)").Object.With(note.img_bk).With(new LayoutGroup { Stretches = true, Left = 18, Right = 10, Top = 12, Bottom = 12 });

        var words = Paragraph();
        words.Style = words.Style with { LineSpacing = 1.2f };
        words.SetText(() => $"<color=#8FA3B8>{Clue.Title(clue)}</color>{Clue.Text(clue)}");       // the title ends with a colon
        Button cornerButton;
        if (note.OpenTarget is { } target) cornerButton = IconButton(target.Icon, note.Open, 36);
        else
        {
            note.btn_copy = CopyButton.Make(note.Copy);
            cornerButton = note.btn_copy.Object.Get<Button>()!;
        }
        cornerButton.Object.With(new LayoutIgnored());

        // Below the words are the tools, and beside them the progress of filing.
        note.img_upload = new Image("Icon/lamp") { Color = Accent, FillFrom = FillFrom.Bottom };
        note.txt_upload = Label("", Small, Accent, wrap: false);
        note.img_uploadmask = Group("img_uploadmask",
            note.img_upload.Pin(0, 0.5f).At(0, 2, 22, 22),
            note.txt_upload.Fill(left: 32, bottom: 4)).FromRight(0, 220, ToolsHeight);
        note.iconGroup = Row(4);
        note.iconGroup.Name = "iconGroup";
        note.foot = Group("foot", note.iconGroup.Pin(0, 0.5f).At(-8, -2, 0, ToolsHeight), note.img_uploadmask).At(0, 0, 0, ToolsHeight);
        note.WithChildren(
            Group("words", words.Name("txt_content")).With(new LayoutGroup { Stretches = true, Right = 44 }),
            note.foot,
            cornerButton.FromTopRight(8, 6));

        note.openOverlay = note.MakeOpenOverlay();
        note.WithChildren(note.openOverlay);

        note.ShowBorder(isHovered: false);
        note.RecordRealName();      // the clue may reveal it
        note.img_uploadmask.Active = isNew;
        note.ShowTools();
        if (isNew) note.Upload();
        return note;
    }

    /// <summary>
    /// Makes the button "Open", hidden at first. It covers the note from a press on the note until the pointer leaves it.
    /// </summary>
    SceneObject MakeOpenOverlay()
    {
        var overlay = Group("img_notclick").Fill();
        overlay.With(new LayoutIgnored()).With(new Panel { Color = Raised, Radius = 8, Border = Accent })
            .WithChildren(QuietButton("^btn_open", Open, OpenTarget?.Icon ?? "").Fill(margin: 4).Name("btn_open"));
        overlay.Active = false;
        overlay.Alpha = 0;
        return overlay;
    }

    /// <summary>Shows the icons of the tools that can use this clue.</summary>
    internal void ShowTools()
    {
        iconGroup.DestroyChildren();
        foreach (var toolid in Clue.ToolsFor(data1))
        {
            if (gameManager.homeScene?.computerButtonBox.NoteItemTool(toolid, data1) is not { } icon) continue;
            // The box covers what the show asks for.
            icon.Clicked += () => { if (LiveStream.OnAir is not null) ownitembox.Hide(); };
            iconGroup.Add(icon);
        }
        if (HasFoot) foot.Active = true;        // hidden again only when the box is opened, see Enabled, so that notes don't move
    }

    // Destroyed icons stay in the tree until the end of the step.
    bool HasFoot => IsArriving || iconGroup.Children.Any(icon => icon.Alive);

    /// <summary>Colours the note while it is held, until it can be lifted off.</summary>
    void ShowHolding(bool on)
    {
        holdTween?.Kill();
        img_bk.Color = Raised;
        if (on) holdTween = img_bk.ColorTo(Raised.Mix(Accent, 0.35f), HoldTime).With(Eases.Linear);
    }

    /// <summary>Sets the colour of the border. Some notes glow.</summary>
    void ShowBorder(bool isHovered)
    {
        var glows = data1.fx == 1;
        var idleColor = glows ? Lamp.WithAlpha(150) : Line;
        img_bk.Border = isHovered ? Soft.WithAlpha(130) : idleColor;
    }
}

/// <summary>A button that copies, and confirms it for a moment.</summary>
sealed class CopyButton : Component
{
    Image icon = null!;

    public static CopyButton Make(Action copy)
    {
        var button = IconButton("copy", copy, 36).Tooltip("^btn_copy", Side.Left);
        var made = new CopyButton { icon = button.Object.Children[0].Get<Image>()! };
        button.Name("btn_copy").Object.With(made);
        return made;
    }

    public void ShowDone()
    {
        Show("Icon/check", Accent);
        StopTimers();
        Delay(1.2f, () => Show("Icon/copy", Soft));

        void Show(string source, SkiaSharp.SKColor color)
        {
            icon.Source = source;
            icon.Color = color;
        }
    }
}
