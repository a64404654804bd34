using Engine;

namespace Game;

/// <summary>The hospital's archive of samples: a form finds two of them, and a machine lays them side by side.</summary>
public sealed partial class DNADialog : CustomDialog
{
    DNAStep01 step01 = null!;
    DNAStep02 step02 = null!;
    DNAStep03 step03 = null!;

    /// <summary>From one step to the next; there is no way back.</summary>
    internal void ShowStep(Component from, Component to)
    {
        from.Object.Active = false;
        to.Object.Active = true;
        to.Object.Alpha = 0;
        to.Object.FadeTo(1, 0.25f);
    }

    /// <summary>It is at work, and closes by itself.</summary>
    internal void DisableClosing() => btn_close!.Interactable = false;
}
