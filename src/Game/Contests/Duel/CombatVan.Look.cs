using static Game.HackerDialog;
using static Game.Theme;

namespace Game;

partial class CombatVan
{
    /// <summary>Sizes of the picture of the room, and of the old computer's screen in its middle.</summary>
    const float RoomWidth = 2560, RoomHeight = 1440, ScreenWidth = 1280, ScreenHeight = 670;

    /// <summary>The screen has the terminal at the left, and Van at the right.</summary>
    const float Margin = 46, TerminalWidth = 690, PortraitSize = 400, RowGap = 10;

    /// <summary>Black bars at the edges, as in a film.</summary>
    const float TopBarHeight = 60, BottomBarHeight = 150;

    static readonly Vector2 pageSize = new(455, 390);

    /// <summary>Colours of the replies on the old screen.</summary>
    static readonly Palette replyBrand = new(Ground: Glass, Sheet: Glass, Line: Wire, Ink: Ink, Soft: Dim, Accent: Bright);

    /// <summary>Colours of the button that runs the command.</summary>
    static readonly Palette commandBrand = new(Ground: Glass, Sheet: Glass, Line: Dim, Ink: Bright, Soft: Dim, Accent: Bright);

    readonly SceneObject room = Group("room");
    readonly SceneObject litMachine = Picture("Duikang/machine_on");
    readonly SceneObject screen = Group("bk");
    readonly SceneObject terminal = Column(RowGap);
    readonly ScrollView terminalView;
    readonly SceneObject portrait = Group("van");
    readonly SpriteAnimation van = Portraits.For("Van");
    readonly Image halo = Picture("Canvas/halo");
    readonly CombatLoad progress = new();
    readonly SelectGroup replies = Replies(replyBrand);
    readonly SceneObject topBar = Block(SKColors.Black).Name("imgTop");
    readonly SceneObject bottomBar = Block(SKColors.Black).Name("imgBottom");
    readonly Text caption = Label("", 40, SKColors.White, TextAlign.Center);
    readonly SceneObject leaveHint = OneLine("^prologue_start", Body, Soft, TextAlign.Center);
    readonly Text sentence = Label(LastSentence, 60, Lamp, TextAlign.Center).Serif();

    [Template("Duikang/combatvan"), Sample(Chapter = "110005", After = 18)]
    CombatVan()
    {
        terminalView = Scroll(terminal, bar: false);
        BuildScreen();
        BuildRoom();
        bottomBar.WithChildren(
            caption.Fill(left: 200, top: 20, right: 200, bottom: 36),
            leaveHint.At(0, 0, 800, 40));
        HideUntilScriptShowsThem();

        Object.Layer = ZOrder.Attack;
        Object.With(new Panel { Color = SKColors.Black });
        this.Fill().WithChildren(
            room.At(0, 0, RoomWidth, RoomHeight),
            topBar.AlongTop(height: TopBarHeight),
            bottomBar.AlongBottom(height: BottomBarHeight),
            sentence.At(0, 0, 1500, 160));
    }

    void BuildRoom()
    {
        room.With(new ShowWhenReady(fadeTime: 0.3f)).WithChildren(
            Picture("Duikang/machine").Fill(),
            litMachine.Fill(),
            screen.At(0, 0, ScreenWidth, ScreenHeight),
            Picture("Duikang/glass").At(0, 0, ScreenWidth, ScreenHeight));
    }

    void BuildScreen()
    {
        const float rightX = TerminalWidth / 2;       // the middle of what the terminal leaves free
        halo.Color = new(0xFF50E890);
        // The old screen has only one colour.
        foreach (var face in van.Object.GetBelow<Image>()) face.Color = Bright;
        replies.Object.Width = ScreenWidth - TerminalWidth - 2 * Margin;
        portrait.WithChildren(van.Fill());
        screen.WithChildren(
            halo.At(rightX, 60, 900, 800),
            terminalView.Fill(left: Margin, top: Margin, right: ScreenWidth - TerminalWidth, bottom: Margin),
            portrait.At(rightX, 90, PortraitSize, PortraitSize),
            progress.At(rightX, -150, PortraitSize + 50, 30),
            replies.At(rightX, -190));
    }

    void HideUntilScriptShowsThem()
    {
        halo.Object.Alpha = 0;
        sentence.Object.Alpha = 0;
        progress.Object.Alpha = 0;
        leaveHint.Alpha = 0;
        portrait.Scale = new(1, 0);
        screen.Scale = new(0, 0);
    }

    /// <summary>Scales the picture to the width of the screen, and keeps the computer between the two bars.</summary>
    protected override void Frame()
    {
        var scale = MathF.Max(1, Object.Width / RoomWidth);
        room.Scale = new(scale);
        room.Y = (scale - 1) * (BottomBarHeight - TopBarHeight);
    }

    Routine Open()
    {
        topBar.MoveYTo(0, 0.3f);
        yield return bottomBar.MoveYTo(0, 0.3f);
        yield return screen.ScaleTo(1, 0.3f);
    }

    Routine Close()
    {
        topBar.MoveYTo(200, 0.3f);
        bottomBar.MoveYTo(-200, 0.3f);
        progress.Object.FadeTo(0, 0.8f);
        halo.Object.FadeTo(0, 0.8f);
        yield return 0.8f;
        yield return screen.ScaleTo(x: 1, y: 0, time: 0.3f);
    }

    /// <summary>Fades the room, but not the sentence that is typed over it.</summary>
    Tween FadeRoom(float alpha, float time)
    {
        bottomBar.FadeTo(alpha, time);
        return room.FadeTo(alpha, time);
    }

    // --- lines of the terminal ---------------------------------------------------------------------------------

    Row AddRow()
    {
        var row = new Row();
        AddToTerminal(row);
        return row;
    }

    void AddToTerminal(SceneObject line)
    {
        terminal.Add(line);
        Delay(0, terminalView.ScrollToEnd);
    }

    /// <summary>A line of the terminal. Its cursor disappears after the text, because the player can't type there.</summary>
    sealed class Row : Component
    {
        readonly LayoutGroup layout = new() { Flow = Flow.Right, Spacing = 48, CrossAlign = 0.5f, FitsAcross = true };
        readonly Text label = Paragraph("", 26, Bright, font: "mono");
        readonly SceneObject cursor = Block(Bright);

        public Row()
        {
            label.Fit = Fit.Both;
            label.Style = label.Style with { Wrap = false };
            label.WithChildren(cursor.FromLeft(0, 13, 28).Hide());
            Object.With(layout);
            this.WithChildren(label);
        }

        /// <summary>Space between the text and what follows it on the same line.</summary>
        public float Spacing { set => layout.Spacing = value; }

        /// <param name="words">A key or plain text.</param>
        public void Type(string words, float seconds)
        {
            var isKey = words.StartsWith('^');
            label.SetText(() => ">> " + (isKey ? I18N.Say(words) : words));
            cursor.Active = true;
            label.Type(seconds).Then(() => cursor.Active = false);
        }

        /// <summary>Keeps the cursor behind the last character that is typed.</summary>
        protected override void Frame()
        {
            if (!cursor.Active) return;
            var area = new SKRect(0, 0, label.Object.Width, label.Object.Height);
            cursor.X = label.Layout.CaretRect(label.VisibleCharacters, area).Left + 16;
        }
    }

    // --- the delete command ------------------------------------------------------------------------------------

    /// <summary>Adds the field for the delete command, and a button that runs it.</summary>
    void AddDeleteRow()
    {
        AddRow().Type("^duel_goeson", TypeSeconds);        // says that deleting Van isn't the end, so that the player dares to
        var field = MakeCommandField();
        var button = MakeDeleteButton();
        field.Submitted += () => OnCommandTyped(field, button);
        button.Clicked += () =>
        {
            isDeletePressed = true;
            button.Object.Destroy();
            field.InFrame().Destroy();
            refusal?.Object.Destroy();
        };

        deleteRow = AddRow();
        deleteRow.Type("", seconds: 0);        // only the prompt ">>", in front of the field
        deleteRow.Spacing = 16;
        deleteRow.WithChildren(
            field.InFrame().At(0, 0, 290, 52),
            button.At(0, 0, 220, 52));
    }

    static InputField MakeCommandField()
    {
        var field = TextField(placeholder: DeleteCommand, maxLength: 22);
        field.Style = field.Style with { Font = "mono", Size = 28, Color = Bright };
        var frame = field.InFrame().Get<Panel>()!;
        frame.Color = Glass;
        frame.Border = Wire;
        return field;
    }

    static Button MakeDeleteButton()
    {
        var button = Button("^duel_delete", brand: commandBrand);
        var label = button.Caption();
        label.Style = label.Style with { Font = "mono" };
        return button;
    }

    /// <summary>Runs the command only if it or the button's label was typed, so that a greeting doesn't delete Van.</summary>
    void OnCommandTyped(InputField field, Button deleteButton)
    {
        var typed = field.Text.NormalizeInput();
        if (typed.Matches(DeleteCommand) || I18N.instance.Matches("^duel_delete", typed))
        {
            deleteButton.Press();
            return;
        }
        field.Text = "";        // makes the placeholder with the command visible again
        refusal ??= AddRow();
        refusal.Type("^duel_unknown", 0.2f);
        Run(field.InFrame().Shake());
    }

    // --- the last page of the book -----------------------------------------------------------------------------

    /// <summary>Adds a picture of the page, which waits for a click, and begins to glow if none comes for a while.</summary>
    void AddPage(string picture, Action clicked)
    {
        const float patience = 5;
        var height = HeightForPage();
        var page = Picture("Duikang/" + picture).Name("lastPage").Object;
        var glow = Picture("Canvas/halo").Object;
        var row = Group("pictureRow",
            glow.At(0, 0, 760, 660),
            page.At(0, 0, pageSize.X * height / pageSize.Y, height));
        AddToTerminal(row.At(0, 0, 0, height));

        row.FadeIn(1.2f);
        glow.Alpha = 0;
        glow.FadeTo(0.9f, 1).After(patience).Loop(backAndForth: true);
        var breath = row.ScaleTo(1.05f, 1).After(patience).Loop(backAndForth: true);
        page.OnClick(() =>
        {
            page.Interactable = false;
            breath.Kill();      // not all tweens of the row, which may still be fading in
            row.ScaleTo(1, 0.5f);
            glow.KillTweens();
            glow.FadeTo(0.6f, 1);
            clicked();
        });
    }

    /// <summary>Returns how high the page can be so that the lines above it stay in view.</summary>
    float HeightForPage() => MathF.Min(pageSize.Y, terminalView.Object.Height - terminal.Height - RowGap);
}
