using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>A message that covers part of a window until the player presses OK.</summary>
sealed class InvadeAlert : Component
{
    /// <param name="over">The object that the message covers.</param>
    /// <param name="then">Called when the player has pressed OK.</param>
    public static void Show(SceneObject over, string words, Action? then = null)
    {
        var alert = new InvadeAlert();
        var btnOk = MainButton("^btn_ok", brand: Brand).Name("btnOk");
        btnOk.Clicked += () =>
        {
            btnOk.Interactable = false;
            alert.Object.FadeTo(0, 0.3f).Then(alert.Object.Destroy);
            then?.Invoke();
        };
        alert.Object.With(new Panel { Color = Brand.Ground.WithAlpha(200) }).With(new QuestionKeys(btnOk) { EscapeAnswer = btnOk });
        alert.Fill().WithChildren(new Panel { Color = Brand.Sheet, Border = Brand.Accent, Radius = 12, Shadow = 30 }.At(0, 30, 680, 220).WithChildren(
            Label(words, Theme.Title, Brand.Ink, TextAlign.Center).Fill(left: 40, top: 24, right: 40, bottom: 92),
            btnOk.FromBottom(28, 240, 52)));
        over.Add(alert);
        alert.Object.Alpha = 0;
        alert.Object.FadeTo(1, 0.3f);
    }
}
