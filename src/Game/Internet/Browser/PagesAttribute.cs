using Data;
using Engine;

namespace Game;

/// <summary>Marks the look of a site whose pages are content alone: each file of that kind is a page of its name.</summary>
sealed class PagesAttribute<T>() : TemplateAttribute("")
{
    public override IEnumerable<string> Paths => WindowFile.Names(Resources.Root, typeof(T)).Select(name => "Browser/" + name);
}
