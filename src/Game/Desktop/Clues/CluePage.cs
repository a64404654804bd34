using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The first mail as a clue text, on dark and on light ground, to look at and to try.</summary>
static class CluePage
{
    [Template("kit-clues")]
    static SceneObject Look()
    {
        var mail = GameManager.Ready().dataManager.dic15["1500002"];
        string[] paragraphs = mail.info.Split(';'), clues = mail.highlight[1..].Split(';'), phrases = mail.clue.Split(';');
        SceneObject Sheet(SKColor ground, SKColor ink, float x)
        {
            var column = Column(20, paragraphs.Select((key, i) =>
            {
                var text = ClueText(color: ink);
                text.SetContent2(key[1..], clues[i], I18N.instance.getValue(phrases[i]));
                return text.Object;
            }));
            return Card(ground).Holds(column.Fill(40, 40, 40, 40)).At(x, 0, 720, 800);
        }
        return new SceneObject("kit-clues").Fill().Holds(Sheet(Theme.Panel, Theme.Ink, -380), Sheet(SKColors.White, new(0xFF20262E), 380));
    }
}
