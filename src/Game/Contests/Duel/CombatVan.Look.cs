using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class CombatVan
{
    /// <summary>Layout of the old computer's screen in the picture of the room: text at the left, Van at the right.</summary>
    const float RoomWidth = 2560, ScreenWidth = 1280, ScreenHeight = 670, Margin = 46, TextWidth = 690, PortraitSize = 400, TopBarHeight = 60, BottomBarHeight = 150, RowGap = 10;
    static readonly Vector2 PageSize = new(455, 390);

    /// <summary>Colours of the replies on the old screen, and of the button that runs the command.</summary>
    static readonly Palette replyBrand = new(Ground: HackerDialog.Glass, Sheet: HackerDialog.Glass, Line: HackerDialog.Wire, Ink: Ink, Soft: HackerDialog.Dim, Accent: HackerDialog.Bright),
        commandBrand = new(Ground: HackerDialog.Glass, Sheet: HackerDialog.Glass, Line: HackerDialog.Dim, Ink: HackerDialog.Bright, Soft: HackerDialog.Dim, Accent: HackerDialog.Bright);

    readonly SceneObject view = Group("room"), screen = Group("bk"), litMachine = Picture("Duikang/machine_on").Fill(), content = Column(RowGap), portrait = Group("van");
    readonly SceneObject topBar = Block(SKColors.Black).Name("imgTop"), bottomBar = Block(SKColors.Black).Name("imgBottom");
    readonly Image halo = Picture("Canvas/halo");
    readonly Text caption = Label("", 40, SKColors.White, TextAlign.Center), sentence = Label("^vd0565", 60, Lamp, TextAlign.Center).Serif();
    readonly SceneObject leaveHint = Label("^prologue_start", Body, Soft, TextAlign.Center, wrap: false);
    readonly CombatLoad combatLoad = new();
    SpriteAnimation van = null!;
    ScrollView scrollRect = null!;
    SelectGroup selectGroup = null!;

    [Template("Duikang/combatvan"), Sample(Chapter = "110005", After = 18)]
    static SceneObject Look()
    {
        var room = new CombatVan();
        room.Object.Layer = ZOrder.Attack;
        room.scrollRect = Scroll(room.content, bar: false);
        room.halo.Color = new(0xFF50E890);
        room.van = Portraits.For("Van");
        room.selectGroup = Replies(replyBrand);
        room.selectGroup.Object.Width = ScreenWidth - TextWidth - 2 * Margin;
        // Until the script shows them.
        foreach (var hidden in new[] { room.halo.Object, room.sentence.Object, room.combatLoad.Object, room.leaveHint })
            hidden.Alpha = 0;
        // The old screen has only one colour.
        foreach (var face in room.van.Object.GetBelow<Image>()) face.Color = HackerDialog.Bright;
        // Van and the screen are folded until they are opened.
        room.portrait.Scale = new(1, 0);
        room.screen.Scale = new(0);
        // The x of the centre of the right column; positions count from the middle of the screen.
        const float rightWidth = ScreenWidth - TextWidth - Margin, rightX = (ScreenWidth - Margin) / 2 - rightWidth / 2;
        room.screen.WithChildren(
            room.halo.At(rightX, 60, 900, 800),
            room.scrollRect.Fill(left: Margin, top: Margin, right: ScreenWidth - TextWidth, bottom: Margin),
            room.portrait.WithChildren(room.van.Fill()).At(rightX, 90, PortraitSize, PortraitSize),
            room.combatLoad.At(rightX, -150, PortraitSize + 50, 30),
            room.selectGroup.At(rightX, -190));
        room.view.WithChildren(
            Picture("Duikang/machine").Fill(),
            room.litMachine,
            room.screen.At(0, 0, ScreenWidth, ScreenHeight),
            Picture("Duikang/glass").At(0, 0, ScreenWidth, ScreenHeight));
        room.bottomBar.WithChildren(
            room.caption.Fill(left: 200, top: 20, right: 200, bottom: 36),
            room.leaveHint.At(0, 0, 800, 40));
        return room.Fill().Object.With(new Panel { Color = SKColors.Black, TakesPointer = true }).WithChildren(
            room.view.At(0, 0, RoomWidth, 1440).With(new ShowWhenReady(fadeTime: 0.3f)),
            room.topBar.AlongTop(height: TopBarHeight),
            room.bottomBar.AlongBottom(height: BottomBarHeight),
            room.sentence.At(0, 0, 1500, 160));
    }

    /// <summary>Scales the picture to the width of the screen, and keeps the computer between the two bars.</summary>
    protected override void Frame()
    {
        var scale = MathF.Max(1, Object.Width / RoomWidth);
        view.Scale = new(scale);
        view.Y = (scale - 1) * (BottomBarHeight - TopBarHeight);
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
        combatLoad.Object.FadeTo(0, 0.8f);
        halo.Object.FadeTo(0, 0.8f);
        yield return 0.8f;
        yield return screen.ScaleTo(x: 1, y: 0, time: 0.3f);
    }

    /// <summary>Fades the room, but not the sentence that is typed over it.</summary>
    Tween FadeRoom(float alpha, float time)
    {
        bottomBar.FadeTo(alpha, time);
        return view.FadeTo(alpha, time);
    }

    /// <summary>Types one sentence on the dark screen, slowly and without a voice.</summary>
    Routine TypeSentence()
    {
        sentence.Object.Alpha = 1;
        yield return sentence.Type(2.2f).With(Eases.Linear);
    }

    // --- lines of the terminal ---------------------------------------------------------------------------------

    Row AddRow()
    {
        var row = new Row();
        content.Add(row);
        Delay(0, scrollRect.ScrollToEnd);
        return row;
    }

    /// <summary>A line of the terminal. Its cursor disappears when the text is typed, because the player can't type there.</summary>
    sealed class Row : Component
    {
        readonly Text txt = Paragraph("", 26, HackerDialog.Bright, font: "mono");
        readonly Panel cursor = Block(HackerDialog.Bright);

        public Row()
        {
            Object.With(new LayoutGroup { Flow = Flow.Right, Spacing = 48, CrossAlign = 0.5f, FitsAcross = true });
            txt.Fit = Fit.Both;
            txt.Style = txt.Style with { Wrap = false };
            this.WithChildren(txt.WithChildren(cursor.FromLeft(0, 13, 28).Hide()));
        }

        public void Type(string words, float time)
        {
            txt.SetText(() => ">> " + (words.StartsWith('^') ? I18N.Say(words) : words));
            cursor.Object.Active = true;
            txt.Type(time).Then(() => cursor.Object.Active = false);
        }

        protected override void Frame()
        {
            if (!cursor.Object.Active) return;
            var area = new SKRect(0, 0, txt.Object.Width, txt.Object.Height);
            cursor.Object.X = txt.Layout.CaretRect(txt.VisibleCharacters, area).Left + 16;
        }
    }

    /// <summary>Adds the field for the delete command, and a button that runs it. Return runs it only if the command or the button's label has been typed, so that a greeting doesn't delete Van.</summary>
    void AddDelete()
    {
        AddRow().Type("^duel_goeson", TypeSeconds);        // says that deleting Van isn't the end, so that the player dares to
        deleteRow = AddRow();
        deleteRow.Type("", time: 0);        // only the prompt ">>", in front of the field
        deleteRow.Object.Get<LayoutGroup>()!.Spacing = 16;
        var field = TextField(placeholder: DeleteCommand, maxLength: 22);
        var fieldFrame = FrameLikeTerminal(field);
        var button = MakeDeleteButton();
        Row? refusal = null;
        button.Clicked += () =>
        {
            isDeletePressed = true;
            button.Object.Destroy();
            fieldFrame.Destroy();
            refusal?.Object.Destroy();
        };
        field.Submitted += () =>
        {
            var typed = field.Text.NormalizeInput();
            if (typed.Matches(DeleteCommand) || I18N.instance.Matches("^duel_delete", typed)) button.Press(); else Refuse();
        };
        deleteRow.WithChildren(fieldFrame.At(0, 0, 290, 52), button.At(0, 0, 220, 52));

        void Refuse()
        {
            field.Text = "";        // makes the placeholder with the command visible again
            refusal ??= AddRow();
            refusal.Type("^duel_unknown", 0.2f);
            Run(fieldFrame.Shake());
        }
    }

    static SceneObject FrameLikeTerminal(InputField field)
    {
        field.Style = field.Style with { Font = "mono", Size = 28, Color = HackerDialog.Bright };
        var frame = field.InFrame();
        (frame.Get<Panel>()!.Color, frame.Get<Panel>()!.Border) = (HackerDialog.Glass, HackerDialog.Wire);
        return frame;
    }

    static Button MakeDeleteButton()
    {
        var button = Button("^duel_delete", brand: commandBrand);
        var caption = button.Caption();
        caption.Style = caption.Style with { Font = "mono" };
        return button;
    }

    /// <summary>Adds a picture that waits for a click. It begins to glow if the player doesn't click for a while.</summary>
    void AddPicture(string picture, Action clicked)
    {
        // The only picture is the last page of a book.
        Image page = Picture("Duikang/" + picture), glow = Picture("Canvas/halo");
        var freeHeight = scrollRect.Object.Height - content.Height - RowGap;
        var height = MathF.Min(PageSize.Y, freeHeight);        // keeps the lines above it in view
        page.At(0, 0, PageSize.X * height / PageSize.Y, height);
        glow.Object.Alpha = 0;
        var row = Group("pictureRow", glow.At(0, 0, 760, 660), page);
        row.SizeDelta = new(0, height);
        row.Alpha = 0;
        row.FadeTo(1, 1.2f);
        content.Add(row);
        Delay(0, scrollRect.ScrollToEnd);
        glow.Object.FadeTo(0.9f, 1).After(5).Loop(backAndForth: true);
        var breath = row.ScaleTo(1.05f, 1).After(5).Loop(backAndForth: true);
        page.Object.Name("lastPage").OnClick(() =>
        {
            page.Object.Interactable = false;
            StopPulsing();
            clicked();
        });

        void StopPulsing()
        {
            glow.Object.KillTweens();
            breath.Kill();      // not all tweens of the row, which may still be fading in
            row.ScaleTo(1, 0.5f);
            glow.Object.FadeTo(0.6f, 1);
        }
    }
}
