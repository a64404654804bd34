using Engine;
using SkiaSharp;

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
    public static SceneObject Window(CustomDialog dialog, string title, SceneObject[] content, string icon = "computer", SKColor? color = null, bool closes = true)
    {
        var titleBar = MakeTitleBar(dialog, title, icon, closes);
        var frame = new Panel { Color = color ?? Theme.Panel, Radius = Theme.Corner, Shadow = 32 };
        // Not the frame's own, which the bar would cover.
        var border = new Panel { Color = Theme.Clear, Radius = Theme.Corner, Border = Theme.Line.Mix(Theme.Soft, 0.25f), TakesPointer = false };
        dialog.bk = frame.Name("bk").WithChildren(
            titleBar.FromTop(0, dialog.width, TitleBarHeight),
            border.Fill());
        dialog.bk.ClipRadius = Theme.Corner;
        dialog.content = new SceneObject("content") { Active = false, ClipRadius = Theme.Corner - 1 }.Fill(margin: 1).With(new MenuSounds())
            .WithChildren(Group("body", content).Fill(top: TitleBarHeight - 1));
        // The frame has no size yet: CustomDialog.Show lets it grow to that of the window.
        return dialog.At(0, 0, dialog.width, dialog.height).WithChildren(dialog.bk.At(0, 0, 0, 0), dialog.content);
    }

    static Panel MakeTitleBar(CustomDialog dialog, string title, string icon, bool closes)
    {
        var bar = Block(Theme.Raised);
        var handle = new SceneObject("img_drag") { Tag = "img_drag" }.With(new Area()).With(new DragDialog { m_rt = dialog });
        var name = Label(title, Theme.Small, Theme.Ink, bold: true, wrap: false).Fill(left: 52, right: 64).Name("title");
        name.Ellipsis = true;
        var sign = Icon(icon, 22, Theme.Accent);
        bar.WithChildren(
            sign.Name("sign").FromLeft(18),
            name,
            Rule().AlongBottom(height: 1),
            handle.Fill());
        bar.Object.With(new FrontTitleColors { Window = dialog, Name = name, Sign = sign });
        if (closes)
        {
            dialog.btn_close = IconButton("close", size: 38);
            bar.WithChildren(dialog.btn_close.FromRight(8).Name("btn_close"));
        }
        return bar;
    }

    /// <summary>Shows the title of the front window in a bright colour and dims the others.</summary>
    sealed class FrontTitleColors : Component, IArranges
    {
        public required SceneObject Window;
        public required Graphic Name, Sign;

        public void Arrange()
        {
            var behind = HasWindowAfter(Window) || Window.Parent is { } layer && HasWindowInLaterLayer(layer);
            Name.Color = behind ? Theme.Soft : Theme.Ink;
            Sign.Color = behind ? Theme.Soft : Theme.Accent;
        }

        static bool HasWindowAfter(SceneObject o)
        {
            for (var i = o.Index + 1; i < o.Parent?.Children.Count; i++) if (IsWindow(o.Parent.Children[i])) return true;
            return false;
        }

        static bool HasWindowInLaterLayer(SceneObject layer)
        {
            for (var i = layer.Index + 1; i < layer.Parent?.Children.Count; i++)
                foreach (var o in layer.Parent.Children[i].Children) if (IsWindow(o)) return true;
            return false;
        }

        static bool IsWindow(SceneObject o) => o.Active && o.Alive && o.Get<CustomDialog>() is not null;
    }
}
