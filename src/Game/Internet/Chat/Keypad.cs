/*
 * Draws a small keyboard and reports each press through the callback, keeping no typed text
 * itself. Look builds the rows, Letter adds each character key's label to a list, and Shift uses
 * that list to change the case shown.
 */
using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>Letters and figures to press, for passwords that the player knows by heart.</summary>
/// <param name="touched">Takes a character, or null for one to be taken back.</param>
sealed class Keypad(Action<string?> touched) : Component
{
    const float Key = 46, Apart = 6;

    readonly List<Text> letters = [];
    bool capitals;

    internal Keypad Look()
    {
        string[] rows = ["1234567890", "qwertyuiop", "asdfghjkl", "zxcvbnm"];
        var column = new SceneObject("rows").With(new LayoutGroup { Hugs = true, Spacing = Apart, Across = 0.5f, Left = 16, Right = 16, Top = 16, Bottom = 16 });
        foreach (var row in rows)
        {
            var keys = Row(Apart, row.Select(Letter));
            keys.Height = Key;
            // The last row has only seven letters, which leaves room for the shift and back keys.
            if (row == rows[^1]) keys.Holds(Sign("arrow-up", Shift), Sign("back", () => touched(null)));
            column.Add(keys);
        }
        // Ten keys with nine gaps take 514, and margins of 16 on both sides make 546, which is 10
        // * 52 + 26. The height is likewise 234.
        return this.Name("keyCode").Holds(new Panel { Color = Night.Sheet, Radius = 14, Border = Night.Line }.At(0, 0, 10 * (Key + Apart) + 26, 4 * (Key + Apart) + 26), column);
    }

    SceneObject Letter(char letter)
    {
        // The case is decided at the press, so Shift also affects keys already built; figures stay
        // the same.
        var key = Kit.Button(letter.ToString(), () => touched(capitals ? char.ToUpperInvariant(letter).ToString() : letter.ToString()), brand: Night).At(0, 0, Key, Key);
        var label = key.Object.GetBelow<Text>().First().Fill();
        label.Ellipsis = false;
        letters.Add(label);
        return key.Name("key" + letter);
    }

    static SceneObject Sign(string icon, Action action) => IconButton(icon, action, Key, Night.Ink, Night).Name("key-" + icon);

    /// <summary>
    /// Capitals stay on until the next press of shift.
    /// </summary>
    void Shift()
    {
        capitals = !capitals;
        foreach (var letter in letters) letter.Say(capitals ? letter.Content.ToUpperInvariant() : letter.Content.ToLowerInvariant());
    }
}
