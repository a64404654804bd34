/*
 * Builds the archive window with its three steps, and holds the two palettes they are drawn in.
 * Look makes the steps, gives the first two a callback that swaps them for the next one, and hands
 * the third the dialog itself. Only step01 starts visible. The samples open this same window and
 * then search or jump straight to a later step.
 */
using Engine;

namespace Game;

// The form is as white as a hospital, and the archive behind it as dark as a cold store.
partial class DNADialog
{
    internal static readonly Palette Ward = new(Ground: new(0xFFE8F0F3), Sheet: new(0xFFFFFFFF), Line: new(0xFFBACDD8), Ink: new(0xFF14303F), Soft: new(0xFF4C6675), Accent: new(0xFF17608F));
    internal static readonly Palette Store = new(Ground: new(0xFF071620), Sheet: new(0xFF0D2431), Line: new(0xFF1E4557), Ink: new(0xFFC9EAF4), Soft: new(0xFF74A3B5), Accent: new(0xFF58D6EC));

    /// <summary>Space between the edges of the window and its content.</summary>
    internal const float Margin = 48;

    [Sample(Chapter = "110005")]
    static void Sample() => Windows.Open<DNADialog>();

    [Sample(":terminal", Chapter = "110005", After = 6)]
    static void Searching() => OpenArchive().step01.Search();

    [Sample(":found", Chapter = "110005")]
    static void Found()
    {
        var archive = OpenArchive();
        archive.ShowStep(archive.step01, archive.step02);
    }

    [Sample(":match", Chapter = "110005", After = 7)]
    static void Compared()
    {
        var archive = OpenArchive();
        // The step to hide is step01, not step02, because it is the one on show in a window that
        // has just opened.
        archive.ShowStep(archive.step01, archive.step03);
    }

    static DNADialog OpenArchive()
    {
        var archive = Windows.Open<DNADialog>();
        Samples.Wait(0.5);
        return archive;
    }

    [Template("Livebroadcasting/dnaDialog")]
    static SceneObject Look()
    {
        var archive = new DNADialog { width = 1080, height = 600 };
        // The callback reads step02 when it runs, not here, so it can name a step that is only
        // assigned on the next line.
        archive.step01 = DNAStep01.Make(() => archive.ShowStep(archive.step01, archive.step02));
        archive.step02 = DNAStep02.Make(() => archive.ShowStep(archive.step02, archive.step03));
        archive.step03 = DNAStep03.Make(archive);
        return Window(archive, "^dna_title", icon: "tool-persons", color: Ward.Ground, content: [archive.step01.Fill(), archive.step02.Fill().Hide(), archive.step03.Fill().Hide()]).At(-240, 0);
    }
}
