using static Game.DNADialog;
using static Game.Theme;

namespace Game;

/// <summary>The search form. A search with wrong entries only costs time, and an empty form can't be sent.</summary>
sealed class DNAStep01 : Component
{
    const float LineSeconds = 0.3f, ColumnWidth = 316, Gap = 18;

    /// <summary>The clues for the two fields, in the order in which the table has them.</summary>
    const int DateClue = 0, HospitalClue = 1;

    readonly Action onFound;
    readonly Toggle blood = SampleToggle("blood");
    readonly Toggle hair = SampleToggle("hair");
    readonly Toggle eyelids = SampleToggle("eyelids");
    readonly DragInputField dateField = DropField(brand: Ward);
    readonly DragInputField hospitalField = DropField(brand: Ward);

    /// <summary>Says below the samples what the form asks for, or why the last search found nothing.</summary>
    readonly Text message = OneLine("^dna_kept", Body, Ward.Soft);
    readonly Button searchButton;
    readonly SceneObject form;

    /// <summary>The terminal that is shown in place of the form during a search.</summary>
    readonly CodeRun terminal = new(Store.Ink, maxLines: 20);
    readonly SceneObject searchPanel = new Panel { Color = Store.Ground };

    /// <param name="onFound">Called when the search has found the samples of father and son.</param>
    internal DNAStep01(Action onFound)
    {
        this.onFound = onFound;
        // Until the player has the clue for a field, a click on the field opens the page with it.
        dateField.TryExplainMissingNote = () => TryShowClue(DateClue);
        hospitalField.TryExplainMissingNote = () => TryShowClue(HospitalClue);
        searchButton = MainButton("^dna_search", Search, icon: "search", brand: Ward).DisabledReason("^dna_empty");
        form = MakeForm();
        searchPanel.WithChildren(terminal.Fill(left: Margin, top: 24, right: Margin, bottom: 24));
        this.WithChildren(
            form.Fill(),
            searchPanel.Name("runpanel").Fill().Hide());
    }

    // --- parts -------------------------------------------------------------------------------------------------

    SceneObject MakeForm()
    {
        const float samplesTop = 122, samplesHeight = 196, fieldsTop = 398, fieldsHeight = 92, buttonTop = 434, buttonHeight = 56;
        return Group("selecepanel",
            Paragraph("^dna_ask", 24, Ward.Ink).AlongTop(top: 30, height: 70, sides: Margin),
            InColumn(0, blood, samplesTop, samplesHeight),
            InColumn(1, hair, samplesTop, samplesHeight),
            InColumn(2, eyelids, samplesTop, samplesHeight),
            message.AlongTop(top: 332, height: 32, sides: Margin),
            InColumn(0, WithCaption("^dna_date", dateField), fieldsTop, fieldsHeight),
            InColumn(1, WithCaption("^dna_hospital", hospitalField), fieldsTop, fieldsHeight),
            InColumn(2, searchButton.Name("btn_start"), buttonTop, buttonHeight));
    }

    /// <summary>Places a part in one of three columns.</summary>
    static SceneObject InColumn(int column, SceneObject part, float top, float height) =>
        part.FromTopLeft(Margin + column * (ColumnWidth + Gap), top, ColumnWidth, height);

    static SceneObject WithCaption(string caption, DragInputField field) => Group("field",
        OneLine(caption, Small, Ward.Soft, bold: true).AlongTop(height: 26),
        field.AlongTop(top: 36, height: 56));

    /// <summary>Makes a card with a picture and a checkbox for one kind of sample.</summary>
    static Toggle SampleToggle(string sample)
    {
        var picture = Picture("Tools/Samples/" + sample);
        var caption = OneLine("^dna_" + sample, Body, Ward.Ink, bold: true);
        var card = new Panel { Radius = 12 };
        var box = new Panel { Radius = 6, TakesPointer = false };
        var tick = Icon("check", 20, SKColors.White);
        var toggle = new Toggle { ShowState = ShowState };
        card.Object.With(toggle);
        KeepTick(toggle, sample);
        card.Name("toggle_" + sample).WithChildren(
            picture.FromTop(10, 248, 124),
            box.WithChildren(tick).FromBottomLeft(20, 18, 28, 28),
            caption.AlongBottom(bottom: 16, height: 32, left: 62, right: 16));
        return toggle;

        void ShowState(bool on)
        {
            card.Color = on ? Ward.Sheet : Ward.Sheet.Mix(Ward.Ground, 0.45f);
            card.Border = on ? Ward.Accent : Ward.Line;
            card.BorderWidth = on ? 3 : 1;
            box.Color = on ? Ward.Accent : Ward.Sheet;
            box.Border = on ? Ward.Accent : Ward.Soft;
            tick.Object.Active = on;
        }
    }

    /// <summary>Lets the live show keep the tick when the window closes.</summary>
    static void KeepTick(Toggle toggle, string sample)
    {
        if (LiveStream.OnAir?.TickedSamples is not { } ticked) return;
        toggle.SetSilently(ticked.Contains(sample));
        toggle.Changed += on =>
        {
            if (on) ticked.Add(sample);
            else ticked.Remove(sample);
        };
    }

    // --- the search --------------------------------------------------------------------------------------------

    /// <summary>Key of the reason why the search will find nothing; "" if the form is right, whatever the third box.</summary>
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

    /// <summary>Opens the page on which the clue for this field is found. Returns false if the player has the clue.</summary>
    /// <param name="field"><see cref="DateClue"/> or <see cref="HospitalClue"/>.</param>
    static bool TryShowClue(int field)
    {
        var pageAndClues = FindIds(RowName.NightBook);      // first the page, then its clue for each field
        if (pageAndClues.Length == 0) return false;
        var page = pageAndClues[0];
        var clues = pageAndClues[1..];
        if (Clue.IsOwned(clues[field])) return false;
        Clue.Highlight(clues);
        Home.OpenPage(page, asOwner: false);
        return true;
    }

    internal void Search()
    {
        ShowForm(false);
        Run(RunCode(RefusalReason));
    }

    /// <summary>Shows the form, or the terminal in its place.</summary>
    void ShowForm(bool isVisible)
    {
        form.Active = isVisible;
        searchPanel.Active = !isVisible;
    }

    /// <param name="refusalReason">Key of the reason why nothing will be found; "" if the samples will be.</param>
    Routine RunCode(string refusalReason)
    {
        foreach (var line in I18N.Say("^dna_terminal").Split('\n'))
        {
            terminal.Add(line, LineSeconds);
            yield return LineSeconds;
        }
        if (refusalReason == "")
        {
            onFound();
            yield break;
        }
        AddError("^surveillance14");
        AddError(refusalReason);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        var readUntil = Clock.Now + I18N.ReadingTime(refusalReason);
        yield return Until(() => Clock.Now > readUntil || Stage.Current.Input.AnyPress);
        terminal.Clear();
        ShowForm(true);
        // The reason stays in the form for players who have skipped it.
        message.SetText(refusalReason);
        message.Color = Danger.Mix(Ward.Ink, 0.2f);
    }

    void AddError(string text) => terminal.Add(text, LineSeconds, size: 20, color: Danger.Mix(SKColors.White, 0.3f));
}
