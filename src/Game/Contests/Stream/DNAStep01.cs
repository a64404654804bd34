using Data;
using Engine;
using SkiaSharp;
using static Game.DNADialog;
using static Game.Theme;

namespace Game;

/// <summary>The form. A search runs through the archive's terminal, right or wrong, and costs nothing but time: a form that says nothing can't be sent.</summary>
sealed class DNAStep01 : Component
{
    const float Pace = 0.3f, Column = 316, Gap = 18;

    DragInputField input_date = null!, input_hospital = null!;
    Toggle toggle_blood = null!, toggle_hair = null!, toggle_eyelids = null!;
    SceneObject choosing = null!, runpanel = null!;
    Text kept = null!;
    Button btn_start = null!;
    CodeRun terminal = null!;
    Action found = null!;

    /// <summary>What is only described can be asked for or not.</summary>
    bool IsRight => Wrong == "";

    /// <summary>What the archive has to say about it, before it says no.</summary>
    string Wrong => !toggle_blood.On || !toggle_hair.On ? "^dna_kept" : !Says(input_date, "^livename29") ? "^dna_nodate" : !Says(input_hospital, "^livename58") ? "^dna_noplace" : "";

    static bool Says(DragInputField field, string key) => field.Content.Trim().Equals(I18N.Say(key), StringComparison.OrdinalIgnoreCase);

    protected override void Frame() => btn_start.Interactable = (toggle_blood.On || toggle_hair.On || toggle_eyelids.On) && input_date.Content != "" && input_hospital.Content != "";

    /// <summary>The page on which the player has left it may lie below this window: it comes before it, and there both facts shine.</summary>
    /// <param name="fact">Which of the two.</param>
    static bool LeadTo(int fact)
    {
        if (Named(RowName.NightBook) is not [var page, .. var facts] || Clue.Owned(facts[fact])) return false;
        Clue.Seek(facts);
        gameManager.homeScene!.OpenPage(page, asOwner: false);
        return true;
    }

    internal void Search()
    {
        var isright = IsRight;
        (choosing.Active, runpanel.Active) = (false, true);
        Run(RunCode(isright));
    }

    Routine RunCode(bool isright)
    {
        foreach (var line in I18N.Say("^dna_terminal").Split('\n'))
        {
            AddWriterText(line, isred: false);
            yield return Pace;
        }
        if (isright)
        {
            found();
            yield break;
        }
        AddWriterText("^surveillance14", isred: true);
        AddWriterText(Wrong, isred: true);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        var read = Clock.Now + I18N.ReadingTime(Wrong);
        yield return Until(() => Clock.Now > read || Stage.Current.Input.AnyPress);
        terminal.Clear();
        (choosing.Active, runpanel.Active) = (true, false);
        // Whoever has clicked that away finds it here.
        kept.Say(Wrong);
        kept.Color = Danger.Mix(Ward.Ink, 0.2f);
    }

    void AddWriterText(string s, bool isred)
    {
        if (isred) terminal.Add(s, Pace, 20, Danger.Mix(SKColors.White, 0.3f)); else terminal.Add(s, Pace);
    }

    // --- looks -------------------------------------------------------------------------------------------------

    /// <param name="found">What follows when both samples are found.</param>
    internal static DNAStep01 Make(Action found)
    {
        var step = new DNAStep01
        {
            found = found, terminal = CodeRun.Make(Store.Ink, 20), input_date = DropField(brand: Ward), input_hospital = DropField(brand: Ward),
            toggle_blood = Kept("blood"), toggle_hair = Kept("hair"), toggle_eyelids = Kept("eyelids"),
        };
        (step.input_date.LeadsOn, step.input_hospital.LeadsOn) = (() => LeadTo(0), () => LeadTo(1));
        step.btn_start = MainButton("^dna_search", step.Search, "search", Ward).Why("^dna_empty");
        step.kept = Words("^dna_kept", Body, Ward.Soft);
        step.choosing = Group("selecepanel",
            Paragraph("^dna_ask", 24, Ward.Ink).Top(70, Edge, 30, Edge),
            At(0, 122, 196, step.toggle_blood.Object), At(1, 122, 196, step.toggle_hair.Object), At(2, 122, 196, step.toggle_eyelids.Object),
            step.kept.Top(32, Edge, 332, Edge),
            At(0, 398, 92, Field("^dna_date", step.input_date)), At(1, 398, 92, Field("^dna_hospital", step.input_hospital)),
            At(2, 434, 56, step.btn_start.Name("btn_start").Object)).Fill();
        step.runpanel = new Panel { Color = Store.Ground }.Name("runpanel").Fill().Holds(step.terminal.Fill(Edge, 24, Edge, 24)).Hide().Object;
        return step.Holds(step.choosing, step.runpanel);
    }

    /// <summary>In one of three columns, so far below the top.</summary>
    static SceneObject At(int column, float top, float height, SceneObject part) => part.Pin(0, 1).At(Edge + column * (Column + Gap), -top, Column, height);

    static SceneObject Field(string name, DragInputField field) => Group("field", Words(name, Small, Ward.Soft, bold: true).Top(26), field.Top(56, 0, 36));

    /// <summary>Something of a person that a hospital can keep.</summary>
    static Toggle Kept(string what)
    {
        var card = new Panel { Radius = 12 };
        var box = new Panel { Radius = 6, TakesPointer = false };
        var tick = Icon("check", 20, SKColors.White).Pin(0.5f, 0.5f);
        var toggle = new Toggle
        {
            Look = on =>
            {
                (card.Color, card.Border, card.BorderWidth) = on ? (Ward.Sheet, Ward.Accent, 3) : (Ward.Sheet.Mix(Ward.Ground, 0.45f), Ward.Line, 1);
                (box.Color, box.Border, tick.Object.Active) = (on ? Ward.Accent : Ward.Sheet, on ? Ward.Accent : Ward.Soft, on);
            },
        };
        card.Object.With(toggle);
        if (LiveStream.OnAir is { TickedSamples: var ticked })
        {
            toggle.Set(ticked.Contains(what));
            toggle.Changed += on => { if (on) ticked.Add(what); else ticked.Remove(what); };
        }
        card.Name("toggle_" + what).Holds(Picture("Tools/Samples/" + what).Pin(0.5f, 1).At(0, -10, 248, 124),
            box.Holds(tick).Pin(0, 0).At(20, 18, 28, 28), Words("^dna_" + what, Body, Ward.Ink, bold: true).Bottom(32, 62, 16, 16));
        return toggle;
    }
}
