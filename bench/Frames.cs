using System.Diagnostics;
using Engine;
using SkiaSharp;

static class Frames
{
    const int Count = 200;

    public static void Measure(Host host, BusyDesk desk)
    {
        var stage = new Stage(host);
        desk.Build(stage);

        void ByHand()
        {
            desk.DrawByHand(host.Surface.Canvas);
            host.Present();
        }
        void ByEngine() => stage.Draw(always: true);

        Console.WriteLine($"  {Difference(host, ByEngine, ByHand):P1} of the two pictures' points differ");
        var engine = new List<double>();
        var hand = new List<double>();
        for (var i = 0; i < Count; i++) // in turns, so that a busy machine slows both
        {
            engine.Add(Time(ByEngine));
            hand.Add(Time(ByHand));
        }
        double ours = Median(engine), bare = Median(hand);
        Console.WriteLine($"  frame            {ours:0.00} ms, bare calls {bare:0.00} ms: {ours / bare:0.00} times (at most 1.25)");

        var drawn = 0;
        stage.Step();
        stage.Draw();
        var still = Allocated(() => { stage.Step(); if (stage.Draw()) drawn++; });
        Console.WriteLine($"  still frame      {still} bytes allocated, {drawn} of {Count} drawn (none)");
        var moved = Allocated(() => { stage.Step(); stage.Scene.Children[3].X += 1; stage.Draw(); });
        var n = 0;
        var typed = Allocated(() => { stage.Step(); desk.Changing!.Content = "Line " + n++; stage.Draw(); });
        Console.WriteLine($"  busy frame       {moved} bytes allocated with a window moving, {typed} with a text changing");
    }

    static double Time(Action frame)
    {
        var start = Stopwatch.GetTimestamp();
        frame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static long Allocated(Action frame)
    {
        for (var i = 0; i < 50; i++) frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Count; i++) frame();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / Count;
    }

    static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);

    /// <summary>Shows that the same work is compared.</summary>
    static double Difference(Host host, Action one, Action other)
    {
        SKColor[] Points(Action draw)
        {
            draw();
            using var bitmap = new SKBitmap(new SKImageInfo(host.Width, host.Height));
            host.Surface.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
            return bitmap.Pixels;
        }
        static bool Far(SKColor a, SKColor b) => Math.Abs(a.Green - b.Green) > 12;
        return Points(one).Zip(Points(other)).Count(pair => Far(pair.First, pair.Second)) / (double)(host.Width * host.Height);
    }
}
