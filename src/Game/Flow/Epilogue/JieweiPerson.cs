namespace Game;

/// <summary>The name of a person on a page. A Chinese name looks as on a seal: the family name first, and larger.</summary>
public sealed class JieweiPerson : Component
{
    const float NameSize = 34, FamilyNameSize = 44;

    /// <summary>True for Chinese names. Foreign ones have Latin letters, or a dot between their parts.</summary>
    static bool HasFamilyNameFirst(string name)
    {
        var isForeign = name.Any(character => char.IsAscii(character) || character is '·' or '•');
        return I18N.IsChinese && name.Length > 1 && !isForeign;
    }

    internal JieweiPerson(string name, SKColor color)
    {
        SceneObject[] parts = HasFamilyNameFirst(name)
            ? [MakePart("nameCN1", name[..1], FamilyNameSize, color), MakePart("nameCN2", name[1..], NameSize, color)]
            : [MakePart("nameEN", name, NameSize, color)];
        Object.With(new LayoutGroup { Flow = Flow.Right, Spacing = 4, CrossAlign = 0.5f });
        this.Name("person").WithChildren(parts);
    }

    static SceneObject MakePart(string part, string name, float size, SKColor color)
    {
        var text = OneLine(name, size, color, TextAlign.Center, font: "serif");
        text.Fit = Fit.Both;
        return text.Name(part);
    }
}
