using Engine;

namespace Game;

/// <summary>The browser's first page: a place to drop a note and search for it, and the favourites.</summary>
public sealed partial class HomeBrowser : Component
{
    internal NewBrowserDialog browser = null!;

    /// <summary>The search box.</summary>
    public DragInputField inputpanel { get; private set; } = null!;

    public Favourite fav { get; private set; } = null!;

    /// <summary>Searches for what lies in the box. The first search of all is for the one word that the player has.</summary>
    public void SearchContent()
    {
        var words = inputpanel.Content;
        if (words == "" && Clipboard.IsOwn)
        {
            inputpanel.SetContent(Clipboard.Text, true);        // whoever has copied a word needn't paste it first
            return;
        }
        if (words.Trim() == "" || Chapter.Current.IsTutorial && playerdata is { isCourse01: 0, itemlist.Count: < 2 } && !words.Equals(Lessons.FirstWord, StringComparison.OrdinalIgnoreCase))
        {
            inputpanel.Explain();
            return;
        }
        playerdata.isCourse01 = 1;
        browser.AddSearchItem(words);
        inputpanel.Init();
    }

    protected override void Enabled() => fav.ResetPosition();
}
