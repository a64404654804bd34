using Engine;
using SkiaSharp;

namespace Game;

/// <summary>One square in the lamp: a brass plate that covers a number or a listening part.</summary>
sealed class SaoleiItem : Component, IClick, IRightClick, IEnter, IExit
{
    public const float Size = 48;

    /// <summary>Names of the pictures for the ground and for the sign on it.</summary>
    const string Plate = "plate", Over = "plate-over", Marked = "plate-marked", Hollow = "hollow", GlowingHollow = "hollow-hot",
        Part = "ear", Flag = "flag";

    /// <summary>Colours of the numbers, from 0.</summary>
    static readonly SKColor[] colors =
        [new(0xFF9A7650), new(0xFFFFE7B8), new(0xFFFFC65A), new(0xFFFF9A4D), new(0xFFFF7A66), new(0xFFFF8FB0)];

    readonly SaoleiDialog saoleiDialog;
    readonly int place;
    readonly Image img_bk = Picture("");
    readonly Image img_icon = Picture("");
    readonly Text txt_level = OneLine("", 26, align: TextAlign.Center, bold: true, font: "mono");

    /// <summary>Number of parts next to the square; -1 if it has a part itself.</summary>
    public int level { get; }

    public bool HasPart => level < 0;
    public bool isopen { get; private set; }

    /// <summary>True if the square is marked, so that a click doesn't open it.</summary>
    public bool isprotect { get; private set; }

    public bool IsMarked => isprotect;

    /// <param name="partsAround">Number of parts next to the square; -1 if it has a part itself.</param>
    public SaoleiItem(SaoleiDialog dialog, int place, int partsAround)
    {
        saoleiDialog = dialog;
        this.place = place;
        level = partsAround;
        img_bk.TakesPointer = true;
        Show(Plate);
        this.Name($"cell{place}").WithChildren(
            img_bk.Fill(),
            img_icon.Fill(margin: 6),
            txt_level.Fill());
    }

    /// <summary>Lets light shine through the square, because the player can safely begin there.</summary>
    public void Shine()
    {
        var light = Picture("Tools/Lamp/light").Name("light").At(0, 0, 2.5f * Size, 2.5f * Size).Object;
        Object.Add(light);
        light.ToBack();
        light.Alpha = 0.7f;
        light.FadeTo(1, 0.8f).With(Eases.InOutQuad).Loop(backAndForth: true);
    }

    void Show(string ground, string sign = "")
    {
        img_bk.Source = "Tools/Lamp/" + ground;
        img_icon.Source = sign == "" ? "" : "Tools/Lamp/" + sign;
    }

    bool IsPlain => !isopen && !IsMarked;

    public void PointerEnter()
    {
        if (IsPlain && saoleiDialog.iscanclick) Show(Over);
    }

    public void PointerExit()
    {
        if (IsPlain) Show(Plate);
    }

    public void Click(PointerEvent e) => saoleiDialog.Click(place);
    public void RightClick(PointerEvent e) => saoleiDialog.Mark(place);

    public void Open()
    {
        isopen = true;
        Object.Find("light")?.Destroy();
        if (HasPart)
        {
            Show(GlowingHollow, Part);
            return;
        }
        Show(Hollow);
        txt_level.Content = level.ToString();
        txt_level.Color = colors[Math.Min(level, colors.Length - 1)];
    }

    public void Mark(bool isMarked)
    {
        isprotect = isMarked;
        if (isMarked) Show(Marked, Flag); else Show(Plate);
    }

    /// <summary>Shows the hidden part, if there is one, because the round is over.</summary>
    public void Reveal()
    {
        if (HasPart && !isopen) Show(Hollow, Part);
    }
}
