/*
 * Builds the clue panel's objects: a backdrop that reports to the panel, and a card that holds the
 * single button.
 */
using Engine;

namespace Game;

partial class CluePanel
{
    public const float Height = 60;

    Button btn_add = null!;
    Area backdrop = null!;

    static CluePanel Make(string label, string icon)
    {
        var text = Label(label, Theme.Body, wrap: false, bold: true);
        // The text is measured in the label's own style, so the panel fits any wording: a text 100
        // wide gives a button of 176 and a panel of 188, with 6 on each side.
        var buttonWidth = TextLayout.MeasureWidth(text.Content, text.Style) + 76;       // with the icon and margins
        var panel = new CluePanel { btn_add = Button(label, icon: icon), backdrop = new Area() };
        var face = Card(radius: 12, shadow: 18);
        panel.Name("buttons").FromBottomLeft(0, 0, buttonWidth + 12, Height);
        panel.Object.With(new MenuSounds(Sounds.ClueTaken)).Layer = ZOrder.Offer;
        // Larger than any screen.
        panel.backdrop.Name("img_notclick").At(0, 0, 8000, 8000).Object.With(new Backdrop { Panel = panel });
        return panel.WithChildren(panel.backdrop, face.Fill().WithChildren(panel.btn_add.Name("btn_add").Fill(margin: 6)));
    }
}
