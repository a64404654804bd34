using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class VideoTip
{
    /// <summary>Position from the upper edge while it rings.</summary>
    public const float RingingY = -160;

    const float Width = 700, Height = 160;

    Text txt_name = null!;
    Image avatar = null!;

    [Sample]
    static void Sample() => Home.RingFirst();

    internal static VideoTip Look()
    {
        var tip = new VideoTip();
        // While it rings, the scale of the notice changes between LargeScale and SmallScale, and
        // is never 1. The card inside is made smaller, so that it has its own size at LargeScale.
        var card = tip.MakeCard();
        card.Scale = new(1 / LargeScale);
        tip.Object.Name = "videoTip";
        tip.Anchor(0.5f, 1).At(0, 200, Width / LargeScale, Height / LargeScale).WithChildren(card);
        tip.Object.Alpha = 0;
        return tip.Hide();
    }

    /// <summary>Creates an incoming call outside of the desktop.</summary>
    internal static SceneObject MakeCard(string name, string face, Action answer)
    {
        var tip = new VideoTip();
        var card = tip.MakeCard();
        tip.Show(name, face);
        tip.btn_call.Clicked += answer;
        return card;
    }

    SceneObject MakeCard()
    {
        txt_name = Label("", Title, Ink, bold: true, wrap: false);
        avatar = new Image { Radius = 52, Framing = Framing.Cover };
        btn_call = MainButton("^call_answer", icon: "phone").PressedByKeys();
        return Kit.Card(radius: 20, shadow: 28).At(0, 0, Width, Height).WithChildren(
            new Ringing { Color = Accent }.FromLeft(28, 104, 104),
            avatar.FromLeft(28, 104, 104),
            txt_name.Pin(0, 0.5f).At(160, 18, 330, 40),
            Label("^call_incoming", Body, Soft, wrap: false).Pin(0, 0.5f).At(160, -20, 330, 32),
            btn_call.FromRight(28, 172, 60));
    }

    void Show(string name, string face)
    {
        txt_name.SetText(name);
        avatar.Sprite = VorlaResources.instance.LoadAvatar(face);
    }
}

/// <summary>Draws rings that spread from a portrait while a call comes in.</summary>
sealed class Ringing : Graphic
{
    const float Period = 1.5f;

    protected override void Frame() => Repaint();

    public override SKRect DrawBounds(SKRect rect) => SKRect.Inflate(rect, 24, 24);

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = 3;
        for (var i = 0; i < 2; i++)
        {
            var t = (float)((Clock.Now / Period + i * 0.5) % 1);
            Brush.Color = Color.Fade(alpha * (1 - t) * 0.8f);
            canvas.DrawCircle(rect.MidX, rect.MidY, rect.Width / 2 + t * 22, Brush);
        }
        Brush.Style = SKPaintStyle.Fill;
    }
}
