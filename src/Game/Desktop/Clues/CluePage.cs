namespace Game;

/// <summary>Test page: the first letter's clues, on dark and on light ground.</summary>
static class CluePage
{
    /// <summary>Shows the first letter twice, with the colours of the desktop and of a mailbox.</summary>
    [Template("kit-clues")]
    static SceneObject Look()
    {
        const float textWidth = 640;
        GameManager.EnsureLoaded();
        var firstLetter = Chapter.Current.Row.taskmail.Ids().First();
        var passages = Passage.Of(Tables.Letters[firstLetter]);
        return new SceneObject("kit-clues").Fill().WithChildren(
            MakeSheet(Theme.Desk).At(-380, 0, 720, 800),
            MakeSheet(Posthorn.Brand).At(380, 0, 720, 800));

        SceneObject MakeSheet(Palette brand)
        {
            var text = Stack(textWidth, 20, Passages(passages, brand, textWidth));
            return Card(brand.Sheet).WithChildren(Scroll(text, brand: brand).Fill(margin: 40));
        }
    }
}
