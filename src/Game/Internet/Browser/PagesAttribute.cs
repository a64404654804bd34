namespace Game;

/// <summary>Marks the template of a site whose pages are content files: each file of the type T is one.</summary>
sealed class PagesAttribute<T>() : TemplateAttribute("")
{
    public override IEnumerable<string> Paths => WindowFile.Names(Resources.Root, typeof(T)).Select(name => "Browser/" + name);
}
