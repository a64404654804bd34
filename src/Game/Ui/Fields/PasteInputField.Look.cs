using Engine;

namespace Game;

partial class PasteInputField
{
    SceneObject bubble = null!;

    protected override void Created()
    {
        bubble = MainButton("^btn_paste", Click, icon: "copy").Name("btn_paste").Pin(1, 0.5f).At(-6, 0, 132, 44).Hide();
        bubble.Scale = default;
        Object.Add(bubble);
    }

    void Grow(float to)
    {
        bubble.KillTweens();
        bubble.Active = true;
        var grow = bubble.ScaleTo(to, 0.2f).With(to > 0 ? Eases.OutBack : Eases.OutQuad);
        if (to == 0) grow.Then(() => bubble.Active = false);
    }
}
