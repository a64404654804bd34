/*
 * Lays out two tilted sample trays on a dark ground, above a button that runs the compare
 * callback. Everything is built once in the constructor, and the class keeps no state: moving on
 * to the comparison is left to whoever passed the callback.
 */
using static Game.DNADialog;
using static Game.Theme;

namespace Game;

/// <summary>Shows the two samples that were found, and the button that compares them.</summary>
sealed class DNAStep02 : Component
{
    internal DNAStep02(Action compare)
    {
        var title = OneLine("^dna_found", Title, Store.Ink, TextAlign.Center);
        // The trays stand 464 apart and are 410 wide, which leaves 54 between them before the
        // tilt.
        var ground = new Panel { Color = Store.Ground }.WithChildren(
            title.AlongTop(top: 52, height: 44, sides: Margin),
            MakeSample("^livename40", "1997-02-11", tilt: -4).At(-232, 6, 410, 220),
            MakeSample("^name_ht0519", "1997-02-12", tilt: 3).At(232, 6, 410, 220),
            MainButton("^dna_compare", compare, brand: Store).Name("btn_start").FromBottom(44, 300, 60));
        this.WithChildren(ground.Fill());
    }

    /// <summary>Makes a tray with blood and hair, and the person's name.</summary>
    static Panel MakeSample(string person, string day, float tilt)
    {
        var name = OneLine(person, Title, Ward.Ink, TextAlign.Center, bold: true);
        var date = OneLine(day, Small, Ward.Soft, TextAlign.Center, font: "mono");
        var tray = new Panel { Color = Ward.Sheet, Radius = 14, Shadow = 30, TakesPointer = false };
        // The tilt is set on the tray itself, so the pictures, name and date inside it turn along.
        tray.Object.Rotation = tilt;
        return tray.WithChildren(
            Picture("Tools/Samples/blood").Pin(0.5f, 1).At(-96, -30, 184, 92),
            Picture("Tools/Samples/hair").Pin(0.5f, 1).At(96, -30, 184, 92),
            name.AlongBottom(bottom: 42, height: 38, sides: 16),
            date.AlongBottom(bottom: 16, height: 26, sides: 16));
    }
}
