using static Game.Theme;
using static Game.VurodevBrowser;

namespace Game;

/// <summary>A mirror of the forum Vurodev: all entries in one list without a search, including deleted ones.</summary>
static class AnWangBrowser
{
    [Template("Browser/" + SiteName.Mirror), Sample(After = 10)]
    static SceneObject Look()
    {
        var forum = WindowFile.Read<Forum>(Resources.Root, "vurodev");
        var head = Head(OneLine("^mirror_name", Body, Brand.Soft, TextAlign.Right, font: "mono"));
        var entries = AnwangList.MakeTable([.. forum.Deleted, .. forum.Protected, .. forum.Open]);
        var page = WebPage(Brand, head, spacing: 28, [entries.Name("listBox")]);
        return NoiseCurtain.Cover(new SceneObject("anwang"), page);
    }
}
