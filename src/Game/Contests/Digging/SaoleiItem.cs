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

    readonly SaoleiDialog dialog;
    readonly int place;
    readonly Image groundImage = Picture("");
    readonly Image signImage = Picture("");
    readonly Text number = OneLine("", 26, align: TextAlign.Center, bold: true, font: "mono");

    /// <summary>Number of parts next to the square; -1 if it has a part itself.</summary>
    public int PartsAround { get; }

    public bool HasPart => PartsAround < 0;
    public bool IsOpen { get; private set; }

    /// <summary>True if the square is marked, so that a click doesn't open it.</summary>
    public bool IsMarked { get; private set; }

    /// <param name="partsAround">Number of parts next to the square; -1 if it has a part itself.</param>
    public SaoleiItem(SaoleiDialog dialog, int place, int partsAround)
    {
        this.dialog = dialog;
        this.place = place;
        PartsAround = partsAround;
        groundImage.TakesPointer = true;
        Show(Plate);
        this.Name($"cell{place}").WithChildren(
            groundImage.Fill(),
            signImage.Fill(margin: 6),
            number.Fill());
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
        groundImage.Source = "Tools/Lamp/" + ground;
        signImage.Source = sign == "" ? "" : "Tools/Lamp/" + sign;
    }

    bool IsPlain => !IsOpen && !IsMarked;

    public void PointerEnter()
    {
        if (IsPlain && dialog.CanPlay) Show(Over);
    }

    public void PointerExit()
    {
        if (IsPlain) Show(Plate);
    }

    public void Click(PointerEvent e) => dialog.Click(place);
    public void RightClick(PointerEvent e) => dialog.Mark(place);

    public void Open()
    {
        IsOpen = true;
        Object.Find("light")?.Destroy();
        if (HasPart)
        {
            Show(GlowingHollow, Part);
            return;
        }
        Show(Hollow);
        number.Content = PartsAround.ToString();
        number.Color = colors[Math.Min(PartsAround, colors.Length - 1)];
    }

    public void Mark(bool isMarked)
    {
        IsMarked = isMarked;
        if (isMarked) Show(Marked, Flag); else Show(Plate);
    }

    /// <summary>Shows the hidden part, if there is one, because the round is over.</summary>
    public void Reveal()
    {
        if (HasPart && !IsOpen) Show(Hollow, Part);
    }

    // Old names.
    public int level => PartsAround;
    public bool isopen => IsOpen;
    public bool isprotect => IsMarked;
}
