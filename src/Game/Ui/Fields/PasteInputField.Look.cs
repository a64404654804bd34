/*
 * Creates the paste button hidden and at scale zero, so that ScaleButton can grow it into view or
 * shrink it away.
 */
using Engine;

namespace Game;

partial class PasteInputField
{
    SceneObject pasteButton = null!;

    protected override void Created()
    {
        pasteButton = MainButton("^btn_paste", Click, icon: "copy").Name("btn_paste").FromRight(6, 132, 44).Hide();
        pasteButton.Scale = default;
        Object.Add(pasteButton);
    }

    void ScaleButton(float scale)
    {
        // Stops a shrink still under way, whose end would otherwise deactivate the button after it
        // has grown again.
        pasteButton.KillTweens();
        pasteButton.Active = true;
        var scaling = pasteButton.ScaleTo(scale, 0.2f).With(scale > 0 ? Eases.OutBack : Eases.OutQuad);
        if (scale == 0) scaling.Then(() => pasteButton.Active = false);
    }
}
