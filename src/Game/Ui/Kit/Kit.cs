using static Game.Theme;

namespace Game;

/// <summary>
/// The parts from which all screens are built. Texts are keys ("^home01") or plain text. The caller
/// places each part: by .At(x, y, width, height), .Fill(...) or .FromTop(...), or in a Column or Row.
/// </summary>
public static partial class Kit
{
    // --- text and pictures -------------------------------------------------------------------------------------

    public static Text Label(
        string text = "", float size = Body, SKColor? color = null, TextAlign align = TextAlign.Left, bool bold = false)
    {
        var label = new Text
        {
            Style = new() { Size = size, Color = color ?? Ink, Align = align, Bold = bold, LineSpacing = 1.1f },
        };
        label.SetText(text);
        return label;
    }

    /// <summary>Sets the label's text: a key, which is translated again when the language changes, or plain text.</summary>
    /// <param name="values">Replace {0}, {1}, ... in the text.</param>
    public static void SetText(this Text label, string text, params string[] values) =>
        TranslationOf(label).updateTranslation2(text, values);

    /// <summary>Sets a text that is composed of several; the function is called again when the language changes.</summary>
    public static void SetText(this Text label, Func<string> words) => TranslationOf(label).Compose(words);

    static I18NText TranslationOf(Text label) => label.Object.Get<I18NText>() ?? label.Object.Add<I18NText>();

    /// <summary>A text on one line, cut with an ellipsis where it doesn't fit.</summary>
    /// <param name="font">"sans", "serif" or "mono".</param>
    public static Text OneLine(
        string text = "", float size = Body, SKColor? color = null, TextAlign align = TextAlign.Left, bool bold = false,
        string font = "sans", Palette? brand = null)
    {
        var label = Label(text, size, color ?? brand?.Ink, align, bold);
        label.Ellipsis = true;
        label.Style = label.Style with { Font = font, Wrap = false };
        return label;
    }

    /// <summary>A text that wraps at the width of its place and is as high as its lines.</summary>
    public static Text Paragraph(
        string text = "", float size = Body, SKColor? color = null, TextAlign align = TextAlign.TopLeft, bool bold = false,
        string font = "sans", float spacing = 1.3f)
    {
        var label = Label(text, size, color, align, bold);
        label.Fit = Fit.Height;
        label.Style = label.Style with { Font = font, LineSpacing = spacing };
        return label;
    }

    /// <summary>
    /// Measures how high a text is when wrapped at this width. Small
    /// screens have a minimum text size, so it can need more lines there.
    /// </summary>
    public static float HeightOf(string text, float size, float width, float spacing = 1)
    {
        var style = new TextStyle { Size = size, LineSpacing = spacing };
        return new TextLayout(I18N.Say(text), style, width).Height;
    }

    public static Text Serif(this Text text)
    {
        text.Style = text.Style with { Font = "serif" };
        return text;
    }

    public static Image Icon(string name, float size = 24, SKColor? color = null)
    {
        var icon = new Image("Icon/" + name) { Color = color ?? Ink };
        icon.Object.SizeDelta = new(size, size);
        return icon;
    }

    /// <summary>A picture. "*" in the path stands for the language if the picture contains words: "Logo/posthorn*".</summary>
    public static Image Picture(string path, Framing framing = Framing.Fit, float radius = 0)
    {
        var image = new Image { Framing = framing, Radius = radius };
        if (!path.Contains('*'))
        {
            image.Source = path;
            return image;
        }
        var localized = new I18NImage(path);
        image.Object.With(localized);
        localized.Render(I18N.instance.gameLang);
        return image;
    }

    /// <summary>Path of a picture from a clue or a chat, in the player's language if there is such a version.</summary>
    /// <param name="name">Name of the picture, without the ending for a language.</param>
    public static string StoryPicturePath(string name)
    {
        var ending = I18N.instance.gameLang switch { LanguageCode.EN => "_en", LanguageCode.TC => "_TC", _ => "" };
        var path = "Image/" + name;
        return Resources.Has(path + ending) ? path + ending : path;
    }

    /// <summary>The picture of a person or a company, which covers its place; see <see cref="VorlaResources"/>.</summary>
    public static Image Avatar(string name, float radius = 0) =>
        new() { Sprite = VorlaResources.instance.LoadAvatar(name), Radius = radius, Framing = Framing.Cover };

    // --- backgrounds -------------------------------------------------------------------------------------------

    public static Panel Card(SKColor? color = null, float radius = Corner, bool line = true, float shadow = 0) =>
        new() { Color = color ?? Theme.Panel, Radius = radius, Border = line ? Line : null, Shadow = shadow };

    /// <summary>A photograph on white paper, rotated by <paramref name="tilt"/> degrees.</summary>
    public static SceneObject Snapshot(SceneObject picture, float tilt, float border = 0)
    {
        var paper = new Panel { Color = new(0xFFF6F0E0), Radius = 2, Shadow = 26, TakesPointer = false };
        paper.Object.Rotation = tilt;
        return paper.WithChildren(picture.Fill(margin: border)).Object;
    }

    /// <summary>A plain area of colour that ignores the pointer.</summary>
    public static Panel Block(SKColor color, float radius = 0) => new() { Color = color, Radius = radius, TakesPointer = false };

    public static Panel Rule(SKColor? color = null) => new() { Color = color ?? Line, TakesPointer = false };

    /// <summary>An empty object that holds the content.</summary>
    public static SceneObject Group(string name, params IEnumerable<SceneObject> content) =>
        new SceneObject(name).WithChildren(content);

    // --- layout ------------------------------------------------------------------------------------------------

    /// <summary>Objects below each other, as wide as the column. The pivot is at the top, because a column grows down.</summary>
    public static SceneObject Column(float spacing, params IEnumerable<SceneObject> content)
    {
        var layout = new LayoutGroup { Flow = Flow.Down, Spacing = spacing, Stretches = true };
        return new SceneObject("Column") { Pivot = new(0.5f, 1) }.With(layout).WithChildren(content);
    }

    /// <summary>Objects side by side. The pivot is at the left, because a row grows to the right.</summary>
    public static SceneObject Row(float spacing, params IEnumerable<SceneObject> content)
    {
        var layout = new LayoutGroup { Flow = Flow.Right, Spacing = spacing, CrossAlign = 0.5f };
        return new SceneObject("Row") { Pivot = new(0, 0.5f) }.With(layout).WithChildren(content);
    }

    // --- buttons -----------------------------------------------------------------------------------------------

    /// <summary>Colours of a button with a label.</summary>
    sealed record ButtonLook(SKColor Idle, SKColor Hovered, SKColor Pressed, SKColor Ink, SKColor DisabledInk)
    {
        public SKColor? Border { get; init; }
        public bool IsBold { get; init; }
    }

    /// <summary>The main action of a window: filled with the accent colour, and pressed by Enter.</summary>
    public static Button MainButton(string text, Action? action = null, string icon = "", Palette? brand = null)
    {
        brand ??= Desk;
        var accent = brand.Accent;
        var hovered = accent.Mix(SKColors.White, 0.22f);
        var pressed = accent.Mix(Ground, 0.2f);
        var look = new ButtonLook(accent, hovered, pressed, Ink: brand.OnAccent, DisabledInk: brand.Soft) { IsBold = true };
        var button = MakeButton(text, action, icon, look);
        button.Object.With(ButtonKeys.ForMainButton());
        return button;
    }

    public static Button Button(string text, Action? action = null, string icon = "", Palette? brand = null)
    {
        brand ??= Desk;
        var hovered = brand.Raised.Mix(brand.Accent, 0.16f);
        var pressed = brand.Raised.Mix(brand.Ground, 0.4f);
        var look = new ButtonLook(brand.Raised, hovered, pressed, brand.Ink, DisabledInk: brand.Soft) { Border = brand.Line };
        return MakeButton(text, action, icon, look);
    }

    /// <summary>A button for what can't be undone.</summary>
    public static Button DangerButton(string text, Action? action = null, string icon = "")
    {
        SKColor idle = Danger.WithAlpha(40), hovered = Danger.WithAlpha(90), pressed = Danger.WithAlpha(25);
        var ink = new SKColor(0xFFFF9C9F);
        var look = new ButtonLook(idle, hovered, pressed, ink, DisabledInk: Soft) { Border = Danger.WithAlpha(150) };
        return MakeButton(text, action, icon, look);
    }

    /// <summary>A button that shows only its text until the pointer is over it.</summary>
    public static Button QuietButton(string text, Action? action = null, string icon = "", Palette? brand = null)
    {
        brand ??= Desk;
        SKColor idle = brand.Accent.WithAlpha(0), hovered = brand.Accent.WithAlpha(26), pressed = brand.Accent.WithAlpha(14);
        return MakeButton(text, action, icon, new(idle, hovered, pressed, brand.Ink, DisabledInk: brand.Soft));
    }

    /// <summary>Makes a button with a label and perhaps an icon. An empty <paramref name="icon"/> stands for none.</summary>
    static Button MakeButton(string text, Action? action, string icon, ButtonLook look)
    {
        var face = new Panel { Color = look.Idle, Radius = 8, Border = look.Border };
        var label = OneLine(text, Body, look.Ink, TextAlign.Center, look.IsBold);
        var sign = icon == "" ? null : Icon(icon, 24, look.Ink);
        var disabled = look.Idle.WithAlpha((byte)(look.Idle.Alpha / 6));
        var button = new Button
        {
            Face = face,
            Colors = [look.Idle, look.Hovered, look.Pressed, disabled],
            ShowState = DimWhenDisabled(label, sign, look.DisabledInk),
        };
        button.Clicked += action;

        var control = new SceneObject("Button").With(face).With(button).WithChildren(label.Fill(left: 12, right: 12));
        control.SizeDelta = new(220, 52);
        if (sign is not null) control.With(new IconAndLabel(sign, label)).Add(sign);
        return button;
    }

    /// <summary>
    /// Returns a handler for the button's state that gives label and icon another
    /// colour while the button is disabled, and then the one that they had before.
    /// </summary>
    static Action<ButtonState> DimWhenDisabled(Text label, Image? sign, SKColor disabledInk)
    {
        var wasDisabled = false;
        SKColor enabledInk = default;
        return state =>
        {
            var isDisabled = state == ButtonState.Disabled;
            if (isDisabled == wasDisabled) return;
            wasDisabled = isDisabled;
            if (isDisabled) enabledInk = label.Color;       // to restore later
            label.Color = isDisabled ? disabledInk : enabledInk;
            if (sign is not null) sign.Color = label.Color;
        };
    }

    /// <summary>Centres an icon and the label to its right together on their button.</summary>
    sealed class IconAndLabel(Image sign, Text label) : Component, IArranges
    {
        const float Gap = 10, MinMargin = 12;

        public void Arrange()
        {
            var iconWidth = sign.Object.Width + Gap;
            var freeWidth = Object.Width - 2 * MinMargin - iconWidth;
            var wantedWidth = MathF.Ceiling(TextLayout.MeasureWidth(label.Content, label.Style));
            var textWidth = MathF.Min(wantedWidth, freeWidth);
            var margin = (Object.Width - iconWidth - textWidth) / 2;
            sign.FromLeft(margin);
            label.Fill(left: margin + iconWidth, right: margin);
        }
    }

    public static Button IconButton(
        string icon, Action? action = null, float size = 40, SKColor? color = null, Palette? brand = null)
    {
        brand ??= Desk;
        var ink = color ?? brand.Soft;
        var face = new Panel { Color = Theme.Clear, Radius = 8 };
        var image = Icon(icon, MathF.Round(size * 0.55f), ink);
        SKColor idle = brand.Accent.WithAlpha(0), hovered = brand.Accent.WithAlpha(34), pressed = brand.Accent.WithAlpha(18);
        var button = new Button { Face = face, Colors = [idle, hovered, pressed, idle] };       // the last for disabled
        button.ShowState = state => image.Color = state switch
        {
            ButtonState.Disabled => ink.WithAlpha(110),
            ButtonState.Idle => ink,
            _ => brand.Ink,
        };
        button.Clicked += action;
        var control = new SceneObject("IconButton").With(face).With(button).WithChildren(image);
        control.SizeDelta = new(size, size);
        return button;
    }

    /// <summary>The button's label.</summary>
    public static Text Caption(this Button button) => button.Object.GetBelow<Text>().First();

    /// <summary>The button's icon.</summary>
    public static Image IconImage(this Button button) => button.Object.GetBelow<Image>().First();

    /// <summary>Calls the action when the object is clicked, whatever the object looks like.</summary>
    public static SceneObject OnClick(this SceneObject o, Action action)
    {
        var button = new Button();
        button.Clicked += action;
        if (o.Get<Graphic>() is { } look) look.TakesPointer = true;
        else o.With(new Area());        // invisible, but takes the pointer
        return o.With(button);
    }

    /// <summary>
    /// Adds an invisible area around the object that takes the pointer for it: for parts drawn outside, and for inexact clicks.
    /// </summary>
    /// <param name="beside">How far the area extends beyond the left and right edges.</param>
    /// <param name="above">How far it extends beyond the upper and lower edges.</param>
    public static T ExtendPointerArea<T>(this T component, float beside, float above = 0) where T : Component
    {
        var area = new Area().Name("around");
        component.Object.Add(area.Fill(left: -beside, top: -above, right: -beside, bottom: -above));
        return component;
    }

    // --- choosing ----------------------------------------------------------------------------------------------

    /// <summary>A switch whose knob slides to the right when it is on.</summary>
    public static Toggle Switch(bool on = false, Action<bool>? changed = null)
    {
        const float knobSize = 22, knobOffX = 4, knobOnX = 30;
        var track = new Panel { Radius = 15, Color = Raised, Border = Line };
        var knob = Block(Soft, radius: knobSize / 2).FromLeft(knobOffX, knobSize, knobSize);
        var toggle = new Toggle();
        toggle.ShowState = isOn =>
        {
            track.Color = isOn ? Accent.Mix(Ground, 0.35f) : Raised;
            knob.Color = isOn ? SKColors.White : Soft;
            var seconds = toggle.IsEnabled ? 0.12f : 0;     // at once while the switch isn't visible yet
            knob.Object.MoveXTo(isOn ? knobOnX : knobOffX, seconds);
        };
        var control = new SceneObject("Switch").With(track).With(toggle).WithChildren(knob);
        control.SizeDelta = new(56, 30);
        toggle.SetSilently(on);
        toggle.Changed += changed;
        return toggle;
    }

    /// <summary>One option of a group; the chosen one is highlighted.</summary>
    public static Toggle Choice(string text, ToggleGroup group, bool on = false, Action? chosen = null)
    {
        var face = new Panel { Radius = 8, Color = Raised, Border = Line };
        var label = OneLine(text, Body, Ink, TextAlign.Center);
        var toggle = new Toggle { Group = group };
        toggle.ShowState = isOn =>
        {
            face.Color = isOn ? Accent.WithAlpha(48) : Raised;
            face.Border = isOn ? Accent : Line;
            label.Color = isOn ? SKColors.White : Soft;
        };
        var control = new SceneObject("Choice").With(face).With(toggle).WithChildren(label.Fill(left: 12, right: 12));
        control.SizeDelta = new(180, 48);
        toggle.SetSilently(on);
        toggle.Changed += isOn =>
        {
            if (isOn) chosen?.Invoke();     // not for the option that was chosen before
        };
        return toggle;
    }

    public static Slider Slider(float value = 0, Action<float>? changed = null, Palette? brand = null)
    {
        const float knobSize = 22, trackHeight = 6;
        brand ??= Desk;
        var bar = Block(brand.Accent, radius: trackHeight / 2);
        var knob = Block(SKColors.White, radius: knobSize / 2);
        knob.Shadow = 6;
        knob.Object.SizeDelta = new(knobSize, knobSize);

        var track = Block(brand.Line, radius: trackHeight / 2).WithChildren(bar, knob);
        // As wide as the slider, and halfway up.
        track.Object.AnchorMin = new(0, 0.5f);
        track.Object.AnchorMax = new(1, 0.5f);
        track.Object.SizeDelta = new(0, trackHeight);

        var slider = new Slider { Bar = bar, Knob = knob };
        var control = new SceneObject("Slider").With(new Area()).With(slider).WithChildren(track);
        control.SizeDelta = new(320, 32);
        slider.ExtendPointerArea(beside: knobSize / 2);         // at either end, half of the knob is outside of the slider
        slider.Value = value;
        slider.Changed += changed;
        return slider;
    }

    // --- typing ------------------------------------------------------------------------------------------------

    /// <summary>A field for the keyboard, in a frame. To place it, place the frame: field.InFrame().</summary>
    /// <param name="onlyTyped">True if the field takes the keyboard focus without a click, and refuses notes.</param>
    public static InputField TextField(string placeholder = "", int maxLength = 60, bool onlyTyped = true)
    {
        const float marginX = 16, marginY = 4;
        var field = new InputField { MaxLength = maxLength, Placeholder = placeholder, PlaceholderColor = Soft.WithAlpha(195) };
        field.Style = field.Style with { Color = Ink };
        field.ExtendPointerArea(marginX, marginY);      // over the whole frame

        var frame = new Panel { Color = Ground, Radius = 8, Border = Line };
        frame.Name("Field").WithChildren(field.Fill(left: marginX, top: marginY, right: marginX, bottom: marginY));
        frame.Object.SizeDelta = new(420, 56);
        if (onlyTyped) frame.Object.With(new AutoFocus(field));     // takes the focus, and refuses notes
        return field;
    }

    /// <summary>The frame of a <see cref="TextField"/>, with the field in it.</summary>
    public static SceneObject InFrame(this InputField field) => field.Object.Parent!;

    // --- scrolling ---------------------------------------------------------------------------------------------

    /// <summary>A list or page that scrolls. Its content starts at the top and grows downwards.</summary>
    public static ScrollView Scroll(SceneObject content, bool bar = true, Palette? brand = null)
    {
        var view = new ScrollView { Content = content };
        var frame = new SceneObject("Scroll").With(new Area()).With(view).WithChildren(content);
        frame.ClipChildren();
        if (bar) AddScrollBar(view, brand ?? Desk);
        return view;
    }

    static void AddScrollBar(ScrollView view, Palette brand)
    {
        var track = new Panel { Color = Theme.Clear, TakesPointer = true, Radius = 3 };
        var knob = new Panel { Color = brand.Soft.WithAlpha(110), Radius = 3 };
        track.WithChildren(knob);
        view.Object.Add(track.AlongRight(width: 6, right: 3, top: 4, bottom: 4));
        view.Track = track;
        view.Knob = knob;
    }

    /// <summary>
    /// Scrolls a chat to its last line. If the view's upper edge would then cut a line in
    /// two, adds space below the last line: the chat scrolls further, until the cut line is out of sight.
    /// </summary>
    public static void ScrollToLast(this ScrollView chat, float time)
    {
        const float usualSpace = 20;
        Stage.Current.Arrange();
        var layout = chat.Content.Get<LayoutGroup>()!;
        var usualHeight = chat.Content.Height - layout.Bottom + usualSpace;
        var lines = LinesIn(chat.Content, scrolledBy: usualHeight - chat.Object.Height);
        var cutLines = lines.Where(line => line.Top < 0 && line.Bottom > 0);        // the view's upper edge is at 0
        layout.Bottom = usualSpace + cutLines.Select(line => line.Bottom).DefaultIfEmpty().Max();
        Stage.Current.Arrange();
        chat.ScrollTo(float.MaxValue, time);
    }

    /// <summary>
    /// Returns where all lines of a chat will be after scrolling, counted down from the upper edge of the view.
    /// The last line of a text includes the lower margin of its bubble, so that both are hidden together.
    /// </summary>
    static IEnumerable<(float Top, float Bottom)> LinesIn(SceneObject chat, float scrolledBy)
    {
        const float bubbleMargin = 16;
        foreach (var text in chat.GetBelow<Text>())
        {
            var textTop = -chat.FromScreen(new(0, text.Object.ScreenRect.Top)).Y - scrolledBy;      // FromScreen counts upwards
            var lineCount = text.Layout.Lines.Count;
            var lineHeight = text.Layout.Height / lineCount;
            for (var i = 0; i < lineCount; i++)
            {
                var top = textTop + i * lineHeight;
                var isLast = i == lineCount - 1;
                yield return (top, top + lineHeight + (isLast ? bubbleMargin : 0));
            }
        }
    }

    /// <summary>True if the object belongs to a phrase or a picture with a clue that the player can still take.</summary>
    internal static bool HasUntakenClue(SceneObject part)
    {
        var phrase = part.GetAbove<PhraseMark>();
        var picture = part.GetAbove<PagePicture>();
        var isInPhrase = phrase is { IsUntaken: true, AllowsTaking: true };
        return isInPhrase || picture is { IsUntaken: true };
    }

    /// <summary>
    /// Scrolls a list to its new content, but not while the player may be about to press something
    /// in it: then tries again a little later. A pointer that has rested for some seconds doesn't count.
    /// </summary>
    /// <param name="isPressable">Tells whether an object in the list can be pressed.</param>
    internal static void ScrollToNew(this ScrollView list, Predicate<SceneObject> isPressable, Action scroll)
    {
        const float restSeconds = 4, retrySeconds = 0.1f;
        var input = Stage.Current.Input;
        list.StopTimers();
        if (IsPlayerAboutToPress()) list.Delay(retrySeconds, () => list.ScrollToNew(isPressable, scroll));
        else scroll();

        bool IsPlayerAboutToPress()
        {
            var isResting = Clock.Now - input.LastUsed >= restSeconds;
            if (isResting) return false;
            var target = input.Hit(input.Pixel);
            return target is not null && target.IsIn(list.Content) && isPressable(target);
        }
    }

    /// <summary>Sets how the button looks: the action gets true while the pointer is on the button, and else false.</summary>
    internal static void ShowLit(this Button button, Action<bool> show) =>
        button.ShowState = state => show(state is ButtonState.Hovered or ButtonState.Pressed);

    /// <summary>True if the pointer is within the object's rectangle, even if something covers it.</summary>
    internal static bool HasPointer(this SceneObject o) =>
        o.ActiveInTree && o.ScreenRect.Contains(Stage.Current.Input.Pixel.X, Stage.Current.Input.Pixel.Y);

    // --- notices -----------------------------------------------------------------------------------------------

    /// <summary>Shows a hidden notice until the player's next press.</summary>
    public static void ShowUntilNextPress(this Component notice)
    {
        notice.Object.Active = true;
        notice.AfterNextPress(() => notice.Object.Active = false);
    }

    /// <summary>Calls <paramref name="then"/> when the player next presses a key, or clicks in the window of this part.</summary>
    internal static Coroutine AfterNextPress(this Component part, Action then)
    {
        var input = Stage.Current.Input;
        var window = part.Object.GetAbove<CustomDialog>();
        var startFrame = Clock.Frame;
        return part.Run(Wait());

        Routine Wait()
        {
            yield return Component.Until(IsPressed);
            then();
        }

        bool IsPressed()
        {
            var isNewPress = input.AnyPress && Clock.Frame > startFrame;        // not the one that has led to this call
            var isClickElsewhere = input.WentDown && window?.bk.HasPointer() == false;
            return isNewPress && !isClickElsewhere;
        }
    }

    /// <summary>A small round badge with a number or a sign.</summary>
    public static Panel Badge(string text, SKColor? color = null)
    {
        var ground = color ?? Danger;
        var badge = new Panel { Color = ground, Radius = 12, TakesPointer = false };
        badge.Object.SizeDelta = new(24, 24);
        var isLight = ground.Red + ground.Green > 330;
        var ink = isLight ? Ground : SKColors.White;
        var label = OneLine(text, Small, ink, TextAlign.Center, bold: true);
        return badge.WithChildren(label.Fill(left: -12, right: -12));       // wider, because small screens enlarge the text
    }
}
