/*
 * Builds one clickable row, with the person on the left and the disguise on the right, and colours
 * it by two flags. A click only runs the callback given to the constructor; Weizhuang then calls
 * Light on each of its rows, which sets the chosen flag. The button's state sets the hover flag.
 * Both ways end in ShowState, which derives the colours from the flags alone.
 */
using static Game.Theme;

namespace Game;

/// <summary>A row of the disguise tool: a person to write to, and the disguise that the player uses for them.</summary>
sealed class Camlist : Component
{
    const float PersonWidth = 334, TextWidth = 230, TextTop = 52, BottomMargin = 16, MinHeight = 132;

    readonly Panel ground = new() { Color = Raised, Radius = 12, Border = Line };
    readonly Panel choiceDot = new() { Radius = 13, Color = Theme.Clear, Border = Soft, BorderWidth = 2, TakesPointer = false };
    bool isChosen, isHovered;

    /// <summary>Height of the row, which follows the longer of the two descriptions.</summary>
    public float Height { get; }

    public DisguisePartner Partner { get; }

    internal Camlist(DisguisePartner partner, Action<Camlist> choose)
    {
        Partner = partner;
        var disguise = partner.Disguise;
        var textHeight = MathF.Max(TextHeight(partner.Words), TextHeight(disguise.describe));
        // Has to be set before MakePerson runs, which takes the height of its text from it. A text
        // 60 high needs 52 + 60 + 16 = 128, so the row stays at 132; one 90 high makes it 158.
        Height = MathF.Max(MinHeight, TextTop + textHeight + BottomMargin);
        var button = new Button { ShowState = ShowHover };
        button.Clicked += () => choose(this);
        if (Weizhuang.HasUntakenClue(partner.Friends)) this.WithChildren(Badge("").Name("mark").FromTopRight(12, 12, 14, 14));
        Object.With(ground).With(button);
        this.Name("cam_list").At(0, 0, 0, Height).WithChildren(
            choiceDot.FromLeft(24, 26, 26),
            MakePerson(partner.Photo, partner.Name, partner.Words).FromLeft(74, PersonWidth, Height),
            Icon("tool-disguise", 30, Accent).At(12, 0),
            MakePerson(disguise.head, disguise.name, disguise.describe).FromLeft(466, PersonWidth, Height));

        static float TextHeight(string words) => HeightOf(words, Small, TextWidth, 1.1f);
    }

    SceneObject MakePerson(string avatar, string name, string words) => Group("person",
        Avatar(avatar, 12).FromLeft(0, 88, 88),
        OneLine(name, bold: true).FromTopLeft(104, 18, TextWidth, 32),
        Label(words, Small, Soft, TextAlign.TopLeft).FromTopLeft(104, TextTop, TextWidth, Height - TextTop - BottomMargin));

    /// <summary>Shows whether this row is the chosen one.</summary>
    public void Light(bool on)
    {
        isChosen = on;
        // Forgets the hover too, so that a row which loses the choice doesn't stay bright; the
        // button's next state sets it again.
        isHovered = false;
        ShowState();
    }

    void ShowHover(ButtonState state)
    {
        isHovered = state is ButtonState.Hovered or ButtonState.Pressed;
        ShowState();
    }

    void ShowState()
    {
        // Hovering brightens the ground and the edge of the dot; the accent border and the filled
        // dot are kept for the chosen row.
        var isBright = isChosen || isHovered;
        ground.Color = isBright ? Raised.Mix(Accent, 0.16f) : Raised;
        ground.Border = isChosen ? Accent : Line;
        choiceDot.Color = isChosen ? Accent : Theme.Clear;
        choiceDot.Border = isBright ? Accent : Soft;
    }
}
