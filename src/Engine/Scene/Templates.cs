using System.Reflection;

namespace Engine;

/// <summary>Marks the static method or the constructor that builds the objects for this path.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Constructor, AllowMultiple = true)]
public class TemplateAttribute(string path) : Attribute
{
    /// <summary>The paths for which the method or constructor builds the objects; usually one.</summary>
    public virtual IEnumerable<string> Paths => [path];
}

/// <summary>Builds windows, panels and scenes by their paths.</summary>
public static class Templates
{
    static Dictionary<string, MethodBase>? methods;

    /// <summary>Registers the templates of an assembly.</summary>
    public static void Register(Assembly assembly)
    {
        methods ??= [];
        foreach (var type in assembly.GetTypes())
            foreach (var method in MakersIn(type))
                foreach (var path in PathsOf(method))
                    methods[path] = method;
    }

    /// <summary>The static methods and the constructors of a type.</summary>
    public static IEnumerable<MethodBase> MakersIn(Type type)
    {
        const BindingFlags own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        return [.. type.GetMethods(own | BindingFlags.Static), .. type.GetConstructors(own | BindingFlags.Instance)];
    }

    public static IEnumerable<string> PathsOf(MethodBase method) =>
        method.GetCustomAttributes<TemplateAttribute>(false).SelectMany(template => template.Paths);

    public static bool Has(string path) => methods?.ContainsKey(path) ?? false;

    /// <summary>
    /// Builds the template under the parent. Its components are created at once, and started before their first frame.
    /// The object is named after the last part of the path, with "(Clone)". An unknown path is logged and returns null.
    /// </summary>
    public static SceneObject? Create(string path, SceneObject? parent)
    {
        if (methods is null || !methods.TryGetValue(path, out var method))
        {
            Log.Write($"template \"{path}\" does not exist");
            return null;
        }
        var made = Make(method, path);
        made.Name = NameOf(path);
        if (parent is not null) made.SetParent(parent);
        made.CreateEarly();     // creates its components now, also while those of the parent are being created
        return made;
    }

    /// <summary>Calls the method or constructor of a template. It may return an object, or a component of the object.</summary>
    static SceneObject Make(MethodBase method, string path)
    {
        var servesSeveralPaths = method.GetParameters().Length == 1;        // the parameter says which path is wanted
        object[]? arguments = servesSeveralPaths ? [path] : null;
        var result = method is ConstructorInfo constructor
            ? constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null)
            : method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return result as SceneObject ?? ((Component)result!).Object;
    }

    /// <summary>Name of an object that was built from this path.</summary>
    public static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..] + "(Clone)";

    /// <summary>Path of the template that is declared in the component's own class.</summary>
    public static string PathOf<T>() where T : Component =>
        methods?.FirstOrDefault(template => template.Value.DeclaringType == typeof(T)).Key
        ?? throw new ArgumentException($"{typeof(T).Name} has no template.");

    /// <summary>Builds a component from the template in its own class.</summary>
    public static T Create<T>(SceneObject? parent) where T : Component => Create(PathOf<T>(), parent)!.Get<T>()!;
}
