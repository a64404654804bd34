using Engine;
using SkiaSharp;

namespace Game;

/// <summary>One square in the lamp: a brass plate that covers a number or a listening part.</summary>
sealed class SaoleiItem : Component, IClick, IRightClick, IEnter, IExit
{
    public const float Size = 48;

    const string Plate = "plate", Over = "plate-over", Marked = "plate-marked", Hollow = "hollow", GlowingHollow = "hollow-hot", Part = "ear", Flag = "flag";

    static readonly SKColor[] colors = [new(0xFF9A7650), new(0xFFFFE7B8), new(0xFFFFC65A), new(0xFFFF9A4D), new(0xFFFF7A66), new(0xFFFF8FB0)];

    readonly Image img_bk = Picture(""), img_icon = Picture("");
    readonly Text txt_level;

    SaoleiDialog saoleiDialog = null!;
    int place;

    /// <summary>Number of parts next to the square; -1 if it has a part itself.</summary>
    public int level { get; private init; }

    public bool HasPart => level < 0;
    public bool isopen { get; private set; }

    /// <summary>True if the square is marked, so that a click doesn't open it.</summary>
    public bool isprotect { get; private set; }

    public bool IsMarked => isprotect;

    SaoleiItem() => txt_level = OneLine("", 26, align: TextAlign.Center, bold: true, font: "mono");

    /// <param name="partsAround">Number of parts next to the square; -1 if it has a part itself.</param>
    /// <param name="isFirst">True for the square where the player can safely begin; light shines through it.</param>
    public static SaoleiItem Make(SaoleiDialog dialog, int place, int partsAround, bool isFirst)
    {
        var item = new SaoleiItem { saoleiDialog = dialog, place = place, level = partsAround }.Name($"cell{place}");
        item.img_bk.TakesPointer = true;
        item.Show(Plate);
        var (x, y) = LampInside.Squares[place];
        item.WithChildren(
            item.img_bk.Fill(),
            item.img_icon.Fill(margin: 6),
            item.txt_level.Fill()).At(x * Size, -y * Size, Size, Size);
        if (isFirst) item.Shine();
        return item;
    }

    void Shine()
    {
        var light = Picture("Tools/Lamp/light").Name("light").At(0, 0, 2.5f * Size, 2.5f * Size);
        Object.Add(light);
        light.Object.ToBack();
        light.Object.Alpha = 0.7f;
        light.Object.FadeTo(1, 0.8f).With(Eases.InOutQuad).Loop(backAndForth: true);
    }

    void Show(string back, string icon = "")
    {
        img_bk.Source = "Tools/Lamp/" + back;
        img_icon.Source = icon == "" ? "" : "Tools/Lamp/" + icon;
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
            Show(GlowingHollow, icon: Part);
            return;
        }
        Show(Hollow);
        txt_level.Content = level.ToString();
        txt_level.Color = colors[Math.Min(level, colors.Length - 1)];
    }

    public void Mark(bool isMarked)
    {
        isprotect = isMarked;
        if (isMarked) Show(Marked, icon: Flag); else Show(Plate);
    }

    /// <summary>Shows the hidden part, if there is one, because the round is over.</summary>
    public void Reveal()
    {
        if (HasPart && !isopen) Show(Hollow, icon: Part);
    }
}
