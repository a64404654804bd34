/*
 * Builds sample pages, each from a method with a template name of its own. Such a method first
 * creates its parts, then passes them to Page, which puts them over the wallpaper. Whatever has to
 * open or move goes into the action given to Page: OnStart holds it and runs it from its Started
 * hook, when the parts are already in the page. Pages that stand still pass no action.
 */
using static Game.Theme;

namespace Game;

/// <summary>Sample pages of the kit's windows, notices, fields, replies, meters and effects.</summary>
static class WidgetPages
{
    sealed class Sample : CustomDialog;

    sealed class OnStart(Action? started) : Component
    {
        protected override void Started() => started?.Invoke();
    }

    /// <summary>Shows parts of the kit on the desktop's wallpaper.</summary>
    /// <param name="started">Called when the page is on the screen, for animations and for parts that open.</param>
    static SceneObject Page(SceneObject[] content, Action? started = null)
    {
        var background = Picture("Desktop/110001", Framing.Cover);
        var page = new SceneObject().Fill().With(new OnStart(started));
        return page.WithChildren([background.Fill(), .. content]);
    }

    [Template("kit-windows")]
    static SceneObject Windows()
    {
        var letter = new Sample { width = 620, height = 520 };
        // Window works on the dialog passed to it; its result isn't needed, as the page takes the
        // dialog itself.
        Window(letter, "^menu_notice", icon: "mail", content:
        [
            Label("^consent_short", Body, Soft, TextAlign.TopLeft).Fill(left: 40, top: 32, right: 40, bottom: 40),
        ]);
        var settings = new Sample { width = 760, height = 460 };
        Window(settings, "^menu_settings", icon: "settings", content:
        [
            Label("^notice_text", Body, Soft, TextAlign.TopLeft).Fill(left: 40, top: 32, right: 40, bottom: 120),
            MainButton("^btn_yes").FromBottomRight(40, 32),
            Button("^btn_no").FromBottomRight(276, 32),
        ]);
        // The windows overlap on purpose of comparison: the letter reaches from -640 to -20
        // across, the settings from -220 to 540.
        return Page([letter.At(-330, 110), settings.At(160, -60)], () =>
        {
            letter.Show();
            settings.Show();
        });
    }

    [Template("kit-notices")]
    static SceneObject Notices()
    {
        // Confirm returns the question inactive and transparent, so it stays unseen until Show.
        // Its no button hides it again, but as no confirmCallback is set here, a yes leaves it
        // open.
        var question = Confirm("^home11", "^home07", "^btn_cancel", danger: true);
        return Page([question], () =>
        {
            question.Show();
            Tippanel.Show("^error_save_failed");
        });
    }

    [Template("kit-fields")]
    static SceneObject Fields()
    {
        DragInputField name = DropField(), password = DropField(password: true), empty = DropField(), entered = DropField();
        var column = Column(24, name, password, empty, entered);
        return Page([Card().At(0, 0, 600, 420).WithChildren(column.Fill(margin: 60))], () =>
        {
            name.SetContent("night@posthorn.example <b>", isEntered: false);
            password.SetContent("lantern", isEntered: false);
            // Copied before the paste button is shown, so that there is something to paste.
            // Opening this page thus replaces what Clipboard held.
            Clipboard.Copy("tc191");
            empty.Object.Get<PasteInputField>()!.ShowButton();
            entered.SetEnter();     // as if a note were dragged over it
        });
    }

    [Template("kit-replies")]
    static SceneObject Replies()
    {
        var group = Kit.Replies().At(0, 120);
        // The empty action ignores which reply is chosen.
        return Page([group], () => group.SetSelect(["^warning01", "^prologue_door", "^consent_short"], _ => { }));
    }

    [Template("kit-meters")]
    static SceneObject Meters()
    {
        var bar = PercentBar();
        var cells = CellMeter();
        var typed = new TypewriterEffect { SecondsPerCharacter = 0.02f };
        var guide = new TypeEffectBKText { key = "^prologue_lamps", keyword = "^prologue_lamps" };      // frames the whole text
        var number = new JumpNumber();
        var tabs = Tabs(
            ("^menu_load", Paragraph("^home12", Body, Soft).At(0, 0, 0, 60)),
            ("^menu_save", Paragraph("^home09", Body, Soft).At(0, 0, 0, 60)),
            ("^menu_settings", Paragraph("^home11", Body, Soft).At(0, 0, 0, 60)));
        var column = Column(36, [tabs, .. tabs.Pages, bar, cells, LabelWith(typed), LabelWith(guide), LabelWith(number)]);
        return Page([Card().At(0, 0, 900, 600).WithChildren(column.Fill(left: 60, top: 48, right: 60, bottom: 48))], () =>
        {
            tabs.Choose(1);
            // Takes 64 * 0.008 = 0.512 seconds from 0.
            bar.SetPercent(64);
            // For 37.5, CellsFor takes 36.5 * 50 / 100 and cuts it to 18 cells, so the label ends
            // at 36.00%. As the meter rises, a 19th cell is lit as begun.
            cells.FreshAcc(37.5f);      // animates the meter
            typed.StartEffect(I18N.Say("^game_subtitle"));
            guide.Init();
            number.StartJump(12480, 2);
        });

        // The effect must sit on the same object as a label: JumpNumber, for one, gets the Text
        // from its own object and fails without it.
        static SceneObject LabelWith(Component effect) => OneLine("", Title).At(0, 0, 600, 44).Object.With(effect);
    }

    [Template("kit-effects")]
    static SceneObject Effects()
    {
        var bars = Letterbox();
        var lamp = Icon("lamp", 64, Lamp);
        var reveal = new PicTurnOver9 { Picture = Sprite.Load("Desktop/110000") };
        var shiny = MainButton("^menu_continue");
        shiny.Object.With(new SetFlowTexMaterial());
        // Later children are drawn over earlier ones: the lamp lies on the ripples at the same
        // place, and the bars on everything else.
        SceneObject[] content =
        [
            Ripples(120).At(-500, 0),
            lamp.At(-500, 0),
            reveal.At(0, 0, 420, 420),
            shiny.At(500, 0, 320, 72),
            bars,
        ];
        return Page(content, () =>
        {
            bars.ShowCourse();      // slides them in
            reveal.StartShowPic();
        });
    }

    /// <summary>
    /// The glitch comes after the logo and fills the page, so it covers the logo too.
    /// </summary>
    [Template("kit-glitch")]
    static SceneObject BrokenSignal() => Page([Logo("game").At(0, 0, 900, 300), new Glitch().Fill()]);
}
