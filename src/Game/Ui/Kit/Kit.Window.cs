namespace Game;

public static partial class Kit
{
    public const float TitleBarHeight = 52;

    /// <summary>
    /// Builds the frame that all windows share, with the content below the title bar. Content is positioned
    /// from the middle of that area. The window stays invisible until <see cref="CustomDialog.Show"/>.
    /// </summary>
    /// <param name="icon">Name of the icon in the title bar, such as "mail".</param>
    /// <param name="color">Background of the content; null for the usual one.</param>
    /// <param name="closes">True if the window has a close button.</param>
    public static SceneObject Window(
        CustomDialog dialog, string title, SceneObject[] content, string icon = "computer", SKColor? color = null,
        bool closes = true)
    {
        var titleBar = MakeTitleBar(dialog, title, icon, closes);
        var frame = new Panel { Color = color ?? Theme.Panel, Radius = Theme.Corner, Shadow = 32 };
        // A panel of its own, because the title bar would cover the frame's border.
        var border = new Panel
        {
            Color = Theme.Clear,
            Radius = Theme.Corner,
            Border = Theme.Line.Mix(Theme.Soft, 0.25f),
            TakesPointer = false,
        };
        dialog.bk = frame.Name("bk").WithChildren(
            titleBar.FromTop(0, dialog.width, TitleBarHeight),
            border.Fill());
        dialog.bk.ClipChildren(cornerRadius: Theme.Corner);

        dialog.content = new SceneObject("content") { Active = false, ClipRadius = Theme.Corner - 1 }.With(new MenuSounds());
        dialog.content.WithChildren(
            Group("body", content).Fill(top: TitleBarHeight - 1));      // the content itself begins 1 below the upper edge
        return dialog.At(0, 0, dialog.width, dialog.height).WithChildren(
            dialog.bk.At(0, 0, 0, 0),       // no size yet: CustomDialog.Show lets it grow to that of the window
            dialog.content.Fill(margin: 1));
    }

    static Panel MakeTitleBar(CustomDialog dialog, string title, string icon, bool closes)
    {
        var dragArea = new SceneObject("img_drag") { Tag = "img_drag" }.With(new Area()).With(new DragDialog { m_rt = dialog });
        var name = OneLine(title, Theme.Small, Theme.Ink, bold: true);
        var sign = Icon(icon, 22, Theme.Accent);
        var bar = Block(Theme.Raised).WithChildren(
            sign.Name("sign").FromLeft(18),
            name.Name("title").Fill(left: 52, right: 64),
            Rule().AlongBottom(height: 1),
            dragArea.Fill());
        bar.Object.With(new FrontTitleColors(dialog, name, sign));
        if (closes)
        {
            dialog.btn_close = IconButton("close", size: 38);
            bar.WithChildren(dialog.btn_close.FromRight(8).Name("btn_close"));
        }
        return bar;
    }

    /// <summary>Shows the title of a window in bright colours while no other window lies in front of it.</summary>
    sealed class FrontTitleColors(CustomDialog window, Text name, Image sign) : Component, IArranges
    {
        public void Arrange()
        {
            var isBehind = IsBehindWindow();
            name.Color = isBehind ? Theme.Soft : Theme.Ink;
            sign.Color = isBehind ? Theme.Soft : Theme.Accent;
        }

        /// <summary>Windows lie in layers: one in front is later in the same layer, or in a later layer.</summary>
        bool IsBehindWindow()
        {
            if (window.Object.Parent is not { } layer) return false;
            var inLaterLayers = SiblingsAfter(layer).SelectMany(later => later.Children);
            return SiblingsAfter(window.Object).Concat(inLaterLayers).Any(IsOpenWindow);
        }

        static IEnumerable<SceneObject> SiblingsAfter(SceneObject o) => o.Parent?.Children.Skip(o.Index + 1) ?? [];

        static bool IsOpenWindow(SceneObject o) => o.Active && o.Alive && o.Get<CustomDialog>() is not null;
    }
}
