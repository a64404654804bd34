using Data;
using Engine;
using SkiaSharp;
using static Game.DNADialog;
using static Game.Theme;

namespace Game;

/// <summary>
/// The search form. A search costs only time, even with wrong entries, and can't be started with an empty form.
/// </summary>
sealed class DNAStep01 : Component
{
    const float LineSeconds = 0.3f, ColumnWidth = 316, Gap = 18;

    DragInputField dateField = null!, hospitalField = null!;
    Toggle blood = null!, hair = null!, eyelids = null!;
    SceneObject form = null!, searchPanel = null!;
    Text message = null!;
    Button searchButton = null!;
    CodeRun terminal = null!;
    Action onFound = null!;

    /// <summary>
    /// True if the search will find the samples. The third box may be
    /// ticked or not: the hospital has only a description of the eyelids.
    /// </summary>
    bool IsRight => RefusalReason == "";

    /// <summary>Key of the reason why the search will find nothing; "" if the form is right.</summary>
    string RefusalReason
    {
        get
        {
            if (!blood.On || !hair.On) return "^dna_kept";
            if (!Matches(dateField, "^livename29")) return "^dna_nodate";
            return Matches(hospitalField, "^livename58") ? "" : "^dna_noplace";
        }
    }

    static bool Matches(DragInputField field, string key) =>
        field.Content.Trim().Equals(I18N.Say(key), StringComparison.OrdinalIgnoreCase);

    protected override void Frame()
    {
        var isAnyTicked = blood.On || hair.On || eyelids.On;
        searchButton.Interactable = isAnyTicked && dateField.Content != "" && hospitalField.Content != "";
    }

    const int DateClue = 0, HospitalClue = 1;

    /// <summary>
    /// Opens the page that contains the clues for both fields, in front of this window,
    /// and highlights them there. Returns false if the player has the clue already.
    /// </summary>
    /// <param name="index"><see cref="DateClue"/> or <see cref="HospitalClue"/>.</param>
    static bool GuideTo(int index)
    {
        // The row lists the page, then its clue for each field.
        if (FindIds(RowName.NightBook) is not [var page, .. var clues] || Clue.IsOwned(clues[index])) return false;
        Clue.Highlight(clues);
        Home.OpenPage(page, asOwner: false);
        return true;
    }

    internal void Search()
    {
        (form.Active, searchPanel.Active) = (false, true);
        Run(RunCode(IsRight));
    }

    Routine RunCode(bool isRight)
    {
        foreach (var line in I18N.Say("^dna_terminal").Split('\n'))
        {
            TypeLine(line, isError: false);
            yield return LineSeconds;
        }
        if (isRight)
        {
            onFound();
            yield break;
        }
        TypeLine("^surveillance14", isError: true);
        TypeLine(RefusalReason, isError: true);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        var readUntil = Clock.Now + I18N.ReadingTime(RefusalReason);
        yield return Until(() => Clock.Now > readUntil || Stage.Current.Input.AnyPress);
        terminal.Clear();
        (form.Active, searchPanel.Active) = (true, false);
        // The reason stays in the form for players who have skipped it.
        message.SetText(RefusalReason);
        message.Color = Danger.Mix(Ward.Ink, 0.2f);
    }

    void TypeLine(string s, bool isError)
    {
        if (isError)
            terminal.Add(s, LineSeconds, size: 20, color: Danger.Mix(SKColors.White, 0.3f)); else terminal.Add(s, LineSeconds);
    }

    // --- looks -------------------------------------------------------------------------------------------------

    /// <param name="onFound">Called when the search has found the samples of father and son.</param>
    internal static DNAStep01 Make(Action onFound)
    {
        var step = new DNAStep01
        {
            onFound = onFound, terminal = CodeRun.Make(Store.Ink, 20), dateField = DropField(brand: Ward), hospitalField = DropField(brand: Ward),
            blood = SampleToggle("blood"), hair = SampleToggle("hair"), eyelids = SampleToggle("eyelids"),
        };
        step.dateField.TryExplainMissingNote = () => GuideTo(DateClue);
        step.hospitalField.TryExplainMissingNote = () => GuideTo(HospitalClue);
        step.searchButton = MainButton("^dna_search", step.Search, "search", Ward).DisabledReason("^dna_empty");
        step.message = OneLine("^dna_kept", Body, Ward.Soft);
        step.form = Group("selecepanel",
            Paragraph("^dna_ask", 24, Ward.Ink).AlongTop(top: 30, height: 70, sides: Margin),
            InColumn(0, 122, 196, step.blood.Object),
            InColumn(1, 122, 196, step.hair.Object),
            InColumn(2, 122, 196, step.eyelids.Object),
            step.message.AlongTop(top: 332, height: 32, sides: Margin),
            InColumn(0, 398, 92, Field("^dna_date", step.dateField)),
            InColumn(1, 398, 92, Field("^dna_hospital", step.hospitalField)),
            InColumn(2, 434, 56, step.searchButton.Name("btn_start").Object)).Fill();
        step.searchPanel = new Panel { Color = Store.Ground }.Name("runpanel").Fill().WithChildren(step.terminal.Fill(left: Margin, top: 24, right: Margin, bottom: 24)).Hide().Object;
        return step.WithChildren(step.form, step.searchPanel);
    }

    /// <summary>Places a part in one of three columns.</summary>
    static SceneObject InColumn(int column, float top, float height, SceneObject part) =>
        part.FromTopLeft(Margin + column * (ColumnWidth + Gap), top, ColumnWidth, height);

    static SceneObject Field(string name, DragInputField field) => Group("field",
        OneLine(name, Small, Ward.Soft, bold: true).AlongTop(height: 26),
        field.AlongTop(top: 36, height: 56));

    /// <summary>Makes a card with a picture and a checkbox for one kind of sample.</summary>
    static Toggle SampleToggle(string sample)
    {
        var card = new Panel { Radius = 12 };
        var box = new Panel { Radius = 6, TakesPointer = false };
        var tick = Icon("check", 20, SKColors.White).Pin(0.5f, 0.5f);
        var toggle = new Toggle
        {
            ShowState = on =>
            {
                card.Color = on ? Ward.Sheet : Ward.Sheet.Mix(Ward.Ground, 0.45f);
                (card.Border, card.BorderWidth) = on ? (Ward.Accent, 3) : (Ward.Line, 1);
                (box.Color, box.Border) = on ? (Ward.Accent, Ward.Accent) : (Ward.Sheet, Ward.Soft);
                tick.Object.Active = on;
            },
        };
        card.Object.With(toggle);
        // The live show keeps the ticks when the window closes.
        if (LiveStream.OnAir?.TickedSamples is { } ticked)
        {
            toggle.SetSilently(ticked.Contains(sample));
            toggle.Changed += on =>
            {
                if (on) ticked.Add(sample); else ticked.Remove(sample);
            };
        }
        card.Name("toggle_" + sample).WithChildren(
            Picture("Tools/Samples/" + sample).FromTop(10, 248, 124),
            box.WithChildren(tick).FromBottomLeft(20, 18, 28, 28),
            OneLine("^dna_" + sample, Body, Ward.Ink, bold: true).AlongBottom(bottom: 16, height: 32, left: 62, right: 16));
        return toggle;
    }
}
