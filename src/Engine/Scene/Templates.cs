using System.Reflection;

namespace Engine;

/// <summary>Marks the static method that builds the objects which the game asks for by this path.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public class TemplateAttribute(string path) : Attribute
{
    /// <summary>Usually one; a look that serves several takes the one it is made for.</summary>
    public virtual IEnumerable<string> Paths => [path];
}

/// <summary>Finds the look of a window, panel or scene by its path.</summary>
public static class Templates
{
    static Dictionary<string, MethodInfo>? methods;

    /// <summary>Assemblies that hold templates; the game names its own at start.</summary>
    public static void Use(Assembly assembly)
    {
        methods ??= [];
        foreach (var type in assembly.GetTypes())
            foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                foreach (var path in PathsOf(method))
                    methods[path] = method;
    }

    public static IEnumerable<string> PathsOf(MethodInfo look) => look.GetCustomAttributes<TemplateAttribute>(false).SelectMany(template => template.Paths);
    public static bool Has(string path) => methods?.ContainsKey(path) ?? false;

    /// <summary>
    /// Builds the template under the parent; all its components are created when this returns, started before their first frame.
    /// The object is called by the last part of the path with "(Clone)". An unknown path is logged and gives null.
    /// </summary>
    public static SceneObject? Create(string path, SceneObject? parent)
    {
        if (methods is null || !methods.TryGetValue(path, out var method))
        {
            Log.Write($"template \"{path}\" does not exist");
            return null;
        }
        // A template may take its own path, so that one look can serve several.
        var result = method.GetParameters().Length == 1 ? method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [path], null) : method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
        var made = result as SceneObject ?? ((Component)result!).Object;
        made.Name = NameOf(path);
        if (parent is not null) made.SetParent(parent);
        made.CreateEarly();
        return made;
    }

    /// <summary>The name of an object made from that path.</summary>
    public static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..] + "(Clone)";

    /// <summary>The path of the template that stands in the component's own class.</summary>
    public static string PathOf<T>() where T : Component => methods?.FirstOrDefault(look => look.Value.DeclaringType == typeof(T)).Key
        ?? throw new ArgumentException($"{typeof(T).Name} has no template.");

    /// <summary>Builds a component from the template in its own class.</summary>
    public static T Create<T>(SceneObject? parent) where T : Component => Create(PathOf<T>(), parent)!.Get<T>()!;
}
