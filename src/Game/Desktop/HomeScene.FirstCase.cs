using Engine;

namespace Game;

// The way on for players of a version whose tutorial has no lessons yet.
partial class HomeScene
{
    /// <summary>Nobody leads through the tutorial yet, and not all of its tools are there: the player may go on to the first case.</summary>
    internal void OfferFirstCase()
    {
        var offer = Card().Pin(0.5f, 0).At(-24, 24, 660, 124).Name("FirstCase").Holds(
            Paragraph("^first_case_offer", Theme.Small, Theme.Soft).Top(0, 24, 16, 24),
            MainButton("^first_case", GoToFirstCase).Pin(1, 0).At(-24, 20, 280, 48));
        offer.Object.Alpha = 0;
        panels.Add(offer);
        offer.Object.FadeTo(1, 0.3f);
    }

    void GoToFirstCase()
    {
        eventsystem.Off(this);
        playerdata.SetCourse(1);
        gameManager.player.AddEventID(true);
        gameManager.ShowFloatBox("black");
        Delay(0.5f, () => Stage.Current.Load("homego"));
    }
}
