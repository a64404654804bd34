namespace Game;

/// <summary>The hospital's archive of DNA: a form to search for two samples, the samples, and their comparison.</summary>
public sealed class DNADialog : CustomDialog
{
    internal const float Margin = 48;

    /// <summary>Colours of the form, as white as a hospital.</summary>
    internal static readonly Palette Ward = new(
        Ground: new(0xFFE8F0F3), Sheet: new(0xFFFFFFFF), Line: new(0xFFBACDD8),
        Ink: new(0xFF14303F), Soft: new(0xFF4C6675), Accent: new(0xFF17608F));

    /// <summary>Colours of the archive behind it, as dark as a cold store.</summary>
    internal static readonly Palette Store = new(
        Ground: new(0xFF071620), Sheet: new(0xFF0D2431), Line: new(0xFF1E4557),
        Ink: new(0xFFC9EAF4), Soft: new(0xFF74A3B5), Accent: new(0xFF58D6EC));

    readonly DNAStep01 form;
    readonly DNAStep02 samples;
    readonly DNAStep03 comparison;

    [Template("Livebroadcasting/dnaDialog")]
    DNADialog()
    {
        width = 1080;
        height = 600;
        form = new(onFound: ShowSamples);
        samples = new(compare: Compare);
        comparison = new(archive: this);
        Window(this, "^dna_title", icon: "tool-persons", color: Ward.Ground, content:
        [
            form.Fill(),
            samples.Fill().Hide(),
            comparison.Fill().Hide(),
        ]);
        this.At(-240, 0);
    }

    void ShowSamples() => ShowStep(form, samples);
    void Compare() => ShowStep(samples, comparison);

    /// <summary>Replaces one step by the next. There is no way back.</summary>
    static void ShowStep(Component from, Component to)
    {
        from.Object.Active = false;
        to.Object.Active = true;
        to.Object.FadeIn(0.25f);
    }

    /// <summary>Disables the close button during the comparison, after which the window closes by itself.</summary>
    internal void DisableClosing() => btn_close!.Interactable = false;

    [Sample(Chapter = "110005")]
    static void Sample() => Windows.Open<DNADialog>();
    [Sample(":terminal", Chapter = "110005", After = 6)]
    static void Searching() => OpenArchive().form.Search();
    [Sample(":found", Chapter = "110005")]
    static void Found() => OpenArchive().ShowSamples();

    [Sample(":match", Chapter = "110005", After = 7)]
    static void Compared()
    {
        var archive = OpenArchive();
        ShowStep(archive.form, archive.comparison);
    }

    static DNADialog OpenArchive()
    {
        var archive = Windows.Open<DNADialog>();
        Samples.Wait(0.5);
        return archive;
    }
}
