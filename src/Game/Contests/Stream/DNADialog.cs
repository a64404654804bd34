using Engine;

namespace Game;

/// <summary>
/// The hospital's archive of DNA samples, in three steps: a form to search for two samples, the samples, and their comparison.
/// </summary>
public sealed partial class DNADialog : CustomDialog
{
    DNAStep01 step01 = null!;
    DNAStep02 step02 = null!;
    DNAStep03 step03 = null!;

    /// <summary>Replaces one step by the next. There is no way back.</summary>
    internal void ShowStep(Component from, Component to)
    {
        from.Object.Active = false;
        to.Object.Active = true;
        to.Object.Alpha = 0;
        to.Object.FadeTo(1, 0.25f);
    }

    /// <summary>Disables the close button during the comparison, after which the window closes by itself.</summary>
    internal void DisableClosing() => btn_close!.Interactable = false;
}
