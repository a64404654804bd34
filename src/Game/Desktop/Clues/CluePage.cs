using Data;
using Engine;

namespace Game;

/// <summary>Test page: the first letter's clues, on dark and on light ground.</summary>
static class CluePage
{
    [Template("kit-clues")]
    static SceneObject Look()
    {
        var mail = Passage.Of(GameManager.EnsureLoaded().dataManager.dic15[Chapter.Current.Row.taskmail.Ids()[0]]);
        SceneObject Sheet(Palette brand, float x) =>
            Card(brand.Sheet).WithChildren(Scroll(Stack(640, 20, Passages(mail, brand, 640)), brand: brand).Fill(margin: 40)).At(x, 0, 720, 800);
        var onDark = Sheet(Theme.Desk, x: -380);
        var onLight = Sheet(Posthorn.Brand, x: 380);
        return new SceneObject("kit-clues").Fill().WithChildren(onDark, onLight);
    }
}
