using static Game.PublicCalm;

namespace Game;

/// <summary>
/// A city on the map, drawn as dots that stand for its people. Moods differ by colour and shape:
/// calm dots lie still, upset ones jump, and neutral ones are small. A ring marks the selected city.
/// </summary>
sealed class YulunMap : Graphic, IClick
{
    const int PersonsPerDot = 8000;
    const float DotSize = 2.5f, JumpHeight = 7;
    const float PopSeconds = 0.6f, RippleSeconds = 1.6f, RingSeconds = 0.3f, RepaintSeconds = 1 / 15f;

    internal enum Mood : byte { Neutral, Calm, Upset }

    /// <summary>Colours of the moods, in the order of <see cref="Mood"/>.</summary>
    static readonly SKColor[] colors = [new(0xFFC9B98E), Calm, Upset];

    // The dots: their places, their moods, and when each mood has changed.
    readonly Vector2[] places;
    readonly Mood[] moods;
    readonly float[] changedAt;

    Tween? moodTween;
    float sinceRepaint;
    float ringAlpha;        // of the ring around the selected city

    /// <summary>How far the ripple after a card has spread, from 0 to 1.</summary>
    float ripple = 1;
    SKColor rippleColor;

    public YulunMap(YulunCity city)
    {
        City = city;
        CalmPeople = city.CalmPeople;
        UpsetPeople = city.UpsetPeople;
        // Seeded with the name, so that the dots of a city have the same places every time.
        var random = new Random(city.Name.Sum(character => character));
        places = [.. Enumerable.Range(0, (int)(city.AllPerson / PersonsPerDot)).Select(_ => RandomPlace(random))];
        moods = new Mood[places.Length];
        changedAt = new float[places.Length];
        Array.Fill(changedAt, -PopSeconds);     // long enough ago that neutral dots don't pop at the start
        sinceRepaint = random.NextSingle() * RepaintSeconds;       // spreads the repaints of the cities over several frames
        UpdateMoods();      // the calm and upset dots do pop
        TakesPointer = true;
    }

    public YulunCity City { get; }

    /// <summary>How many calm people are shown now. During a turn this and <see cref="UpsetPeople"/> change gradually.</summary>
    public float CalmPeople { get; private set; }
    public float UpsetPeople { get; private set; }

    public event Action? Clicked;

    public bool IsSelected
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Tween.Value(Object, ringAlpha, value ? 1 : 0, RingSeconds, SetRingAlpha);
        }
    }

    void SetRingAlpha(float alpha)
    {
        ringAlpha = alpha;
        Repaint();
    }

    /// <summary>Returns a random place for a dot: more of them in the middle, and in a flat ellipse, like the map.</summary>
    static Vector2 RandomPlace(Random random)
    {
        const float minDistance = 14, maxDistance = 80, flatness = 0.66f, middleY = 4;
        const float density = 0.7f;     // 0.5 would spread the dots evenly; more puts more of them in the middle
        var distance = minDistance + (maxDistance - minDistance) * MathF.Pow(random.NextSingle(), density);
        var angle = random.NextSingle() * MathF.Tau;
        return new(distance * MathF.Cos(angle), distance * MathF.Sin(angle) * flatness + middleY);
    }

    /// <summary>Animates the moods to the numbers after a card, with a ripple in the colour of its effect.</summary>
    public void AnimateMoods((float Calm, float Upset) to, bool calms, float time)
    {
        rippleColor = calms ? Calm : Upset;
        ripple = 0;
        // Read before an old animation is ended, which jumps to its last values: the new one goes on from here.
        var (calm, upset) = (CalmPeople, UpsetPeople);
        moodTween?.Finish();
        moodTween = Tween.Run(Object, time, ShowMoods).With(Eases.InOutQuad);

        void ShowMoods(float share)
        {
            CalmPeople = calm + (to.Calm - calm) * share;
            UpsetPeople = upset + (to.Upset - upset) * share;
            UpdateMoods();
        }
    }

    /// <summary>Number of dots for so many people, at least one if there are any.</summary>
    static int DotCount(float people) => people <= 0 ? 0 : Math.Max(1, (int)(people / PersonsPerDot));

    /// <summary>Gives each dot its mood: the first ones are calm, the last ones upset, and those between them neutral.</summary>
    void UpdateMoods()
    {
        var calmEnd = DotCount(CalmPeople);
        var upsetStart = places.Length - DotCount(UpsetPeople);
        for (var i = 0; i < places.Length; i++)
        {
            var otherMood = i >= upsetStart ? Mood.Upset : Mood.Neutral;
            var mood = i < calmEnd ? Mood.Calm : otherMood;
            if (moods[i] == mood) continue;
            moods[i] = mood;
            changedAt[i] = (float)Clock.Now;
        }
    }

    protected override void Frame()
    {
        if (ripple < 1) ripple = MathF.Min(1, ripple + Clock.Delta / RippleSeconds);
        sinceRepaint += Clock.Delta;
        if (sinceRepaint < RepaintSeconds) return;
        sinceRepaint = 0;
        Repaint();
    }

    public void Click(PointerEvent e) => Clicked?.Invoke();

    public override SKRect DrawBounds(SKRect rect) => SKRect.Inflate(rect, 28, 8);

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        canvas.Translate(rect.MidX, rect.MidY);
        var calmShare = CalmPeople / City.AllPerson;
        var upsetShare = UpsetPeople / City.AllPerson;
        DrawGlow(canvas, Calm, calmShare * alpha);
        DrawGlow(canvas, Upset, upsetShare * alpha);
        if (ringAlpha > 0) DrawRing(canvas, SKColors.White, radius: 88, ringAlpha * 0.75f * alpha, width: 2);
        if (ripple < 1) DrawRipple(canvas, alpha);
        for (var i = 0; i < places.Length; i++) DrawDot(canvas, i, alpha);
    }

    void DrawRipple(SKCanvas canvas, float alpha)
    {
        var strength = 1 - ripple;
        DrawRing(canvas, rippleColor, radius: 30 + 80 * ripple, strength * alpha, width: 5 * strength + 1);
    }

    void DrawDot(SKCanvas canvas, int index, float alpha)
    {
        var place = places[index];
        var mood = moods[index];
        var now = (float)Clock.Now;
        // When its mood changes, a dot pops up to 2.6 times its size, and shrinks back.
        var secondsSinceChange = now - changedAt[index];
        var pop = MathF.Max(0, 1 - secondsSinceChange / PopSeconds);
        var size = DotSize * (1 + 1.6f * pop);
        var moodAlpha = mood == Mood.Neutral ? 0.5f : 1;
        Brush.Color = colors[(int)mood].Fade(alpha * moodAlpha);
        switch (mood)
        {
            case Mood.Neutral: canvas.DrawCircle(place.X, place.Y, size * 0.65f, Brush); break;
            case Mood.Calm: canvas.DrawCircle(place.X, place.Y, size, Brush); break;
            case Mood.Upset:
                var jump = JumpHeight * MathF.Abs(MathF.Sin(now * 3.4f + index * 1.7f));
                canvas.DrawOval(place.X, place.Y - jump, size * 0.8f, size * 1.5f, Brush);
                break;
        }
    }

    static void DrawRing(SKCanvas canvas, SKColor color, float radius, float alpha, float width)
    {
        Brush.Color = color.Fade(alpha);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = width;
        canvas.DrawOval(0, 4, radius, radius * 0.7f, Brush);
        Brush.Style = SKPaintStyle.Fill;
    }

    /// <summary>The soft light of each colour, as a picture: a gradient in every frame would be too slow.</summary>
    static readonly Dictionary<SKColor, SKImage> glows = [];

    /// <summary>Draws a soft light behind the dots.</summary>
    static void DrawGlow(SKCanvas canvas, SKColor color, float alpha)
    {
        if (!glows.TryGetValue(color, out var glow))
        {
            glow = MakeGlow(color);
            glows[color] = glow;
        }
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.DrawImage(glow, SKRect.Create(-118, -82, 236, 172), new SKSamplingOptions(SKFilterMode.Linear), Brush);
    }

    static SKImage MakeGlow(SKColor color)
    {
        const int size = 96, radius = size / 2;
        SKColor[] colors = [color.WithAlpha(190), color.WithAlpha(70), color.WithAlpha(0)];
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        SKPoint center = new(radius, radius);
        using var fading = SKShader.CreateRadialGradient(center, radius, colors, [0, 0.5f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fading };
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }

    // Old names.
    public bool choiced => IsSelected;
    public void ChangePointVal((float Calm, float Upset) to, bool calms, float time) => AnimateMoods(to, calms, time);
}
