/*
 * Builds the controls of a cracker slot and shows in them how its text is judged. Make assembles
 * the slot and draws it once; ShowState then redraws the lamp, the message and the clear button
 * from the entry and countedClue.
 */
using Engine;
using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

partial class PasswordItem
{
    /// <summary>
    /// The input field ends at 34 + 58 = 92, which leaves 6 below it.
    /// </summary>
    internal const float Height = 98;

    Panel lamp = null!;
    Text worth = null!;
    Button clear = null!;

    internal static PasswordItem Make(PasswordDialog1 machine, int type)
    {
        var slot = new PasswordItem { passwordDialog1 = machine, itemType = type, input = DropField(brand: Brand) };
        if (!IsNeeded(type)) slot.input.NotNeededReason = "^password_noslot";
        slot.lamp = new Panel { Radius = 6, TakesPointer = false };
        slot.worth = OneLine("", Small, align: TextAlign.Right);
        slot.clear = IconButton("close", slot.Clear, 36, brand: Brand).Name("clear");
        slot.input.Filled += _ => slot.Input_change();
        slot.Name("slot" + type).WithChildren(
            slot.lamp.FromTopLeft(2, 9, 12, 12),
            OneLine("^password_slot" + type, Small, Brand.Ink, bold: true).AlongTop(height: 30, left: 24),
            slot.worth.FromTopRight(0, 0, 280, 30),
            slot.input.AlongTop(top: 34, height: 58).WithChildren(slot.clear.FromRight(8)));
        // Has to come last, because it uses lamp, worth and clear, which are null until they are
        // assigned above.
        slot.ShowState();
        return slot;
    }

    /// <summary>Shows how much the text counts, or why it doesn't.</summary>
    internal void ShowState()
    {
        clear.Object.Active = Entry != "";
        // A problem outranks a counted clue, since a clue about somebody other than the suspect is
        // counted and still has one. While the text is changing there is no problem text, so the
        // slot doesn't complain during typing.
        var hasProblem = ProblemText() != "";
        var okColor = countedClue is null ? Brand.Line : Brand.Accent;
        lamp.Color = hasProblem ? Danger : okColor;
        worth.Color = hasProblem ? Warning : Brand.Accent;
        worth.SetText(() => hasProblem ? ProblemText() : PercentText());

        string PercentText()
        {
            if (countedClue is null) return "";
            var percent = PercentOf(countedClue);
            return percent > 0 ? $"+{percent}%" : I18N.Say("^password_nopart");
        }
    }
}
