using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>A letter on a piece of card.</summary>
sealed class LetterItem : Component, IClick, IEnter, IExit
{
    public const float Fly = 0.5f;
    const float Turn = 0.1f;
    static readonly SKColor brown = new(0xFFE2BE8A);

    ReasoningSpellStep page = null!;
    Panel card = null!;

    public string letter { get; private init; } = "";

    /// <summary>Where it lies until it is needed.</summary>
    public Vector2 Home { get; private init; }

    internal static LetterItem Make(string letter, Vector2 home, float size, ReasoningSpellStep page)
    {
        var item = new LetterItem { letter = letter, Home = home, page = page, card = Paper.Sheet(Paper.Strip, shadow: 7, radius: 4) };
        item.Name("letter" + letter).Object.With(item.card).Holds(Words(letter, 46, Paper.Ink, TextAlign.Center, font: "serif").Fill());
        return item.At(home.X, home.Y, size - 8, size - 8);
    }

    public void Click(PointerEvent e) => page.Click(this);
    public void PointerEnter() { if (page.iscanclick && !page.IsSolved) card.Shadow = 14; }
    public void PointerExit() => card.Shadow = 7;

    /// <summary>Flies to a place and turns over; in a box it is as brown as the parcels.</summary>
    public Routine Move(Vector2 to, bool isInBox)
    {
        Object.ToFront();
        card.Shadow = 7;
        yield return Object.MoveTo(to.X, to.Y, Fly).With(Eases.InOutQuad);
        yield return Object.ScaleTo(0, 1, Turn);
        card.Color = isInBox ? brown : Paper.Strip;
        Paper.Play(isInBox ? "pin" : "paper");
        yield return Object.ScaleTo(1, 1, Turn);
    }

    public void ResetPosition()
    {
        card.Color = Paper.Strip;
        Object.MoveTo(Home.X, Home.Y, Fly).With(Eases.InOutQuad);
    }

    /// <summary>The word is wrong; the letter stays where it is.</summary>
    public void ShowRed() => Run(Paper.Flash(card));
}
