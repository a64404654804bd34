using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A map of the visible text and pictures on the screen, in small cells. <see cref="FreeCorner"/> uses it to cover as little as possible.</summary>
sealed class Sights
{
    const float Square = 12, Words = 1, Pictures = 0.15f, Faint = 0.3f;

    /// <summary>Wider pictures are backgrounds, such as a wallpaper or a map, and don't count.</summary>
    const float Ground = 1300;

    /// <summary>Largest size of an icon, which counts as text; and of a clickable object that counts as text as a whole.</summary>
    static readonly SKSize sign = new(64, 64), button = new(640, 96);

    readonly Vector2 half = Stage.Current.Root.Size / 2;
    readonly float[,] sums;         // summed-area table

    /// <param name="except">Objects that don't count, with everything in them.</param>
    public Sights(params SceneObject?[] except)
    {
        var (columns, rows) = ((int)(2 * half.X / Square) + 2, (int)(2 * half.Y / Square) + 2);
        sums = new float[columns, rows];
        var screen = SKRect.Create(-half.X, -half.Y, 2 * half.X, 2 * half.Y);
        var lifted = new List<(SceneObject Object, SKMatrix Outer)>();
        foreach (var o in Stage.Current.Root.Children) Look(o, SKMatrix.Identity, 1, screen, false);
        for (var i = 0; i < lifted.Count; i++)
        {
            var next = lifted.Skip(i).MinBy(one => one.Object.Layer);
            lifted.Remove(next);
            lifted.Insert(i, next);
            Look(next.Object, next.Outer, 1, screen, true);
        }
        for (var x = 1; x < columns; x++)
            for (var y = 1; y < rows; y++) sums[x, y] += sums[x - 1, y] + sums[x, y - 1] - sums[x - 1, y - 1];

        // Visits objects in drawing order: opaque ones delete what is behind them.
        void Look(SceneObject o, SKMatrix outer, float alpha, SKRect clip, bool isLifted)
        {
            alpha *= o.Alpha;
            if (!o.Active || !o.Alive || Array.IndexOf(except, o) >= 0 || alpha < Faint) return;
            if (o.Layer is not null && !isLifted) { lifted.Add((o, outer)); return; }
            var matrix = outer.PreConcat(o.LocalMatrix);
            foreach (var component in o.Components)
            {
                if (component is not Graphic { Visible: true } graphic) continue;
                Fill(graphic.Solid(o.Rect), 0);
                if (graphic is Text { Content: not "" } text)
                    foreach (var line in text.Layout.RectsOf(0, text.Layout.Plain.Length, o.Rect)) Fill(line, Words);
                else if (graphic is Image)
                {
                    var weight = o.Width > Ground ? 0 : Pictures;
                    Fill(o.Rect, IsWithin(o, sign) ? Words : weight);
                }
            }
            if (IsWithin(o, button) && o.Components.Any(part => part is IClick or IBeginDrag)) Fill(o.Rect, Words);
            if (o.Clip is not null) clip = SKRect.Intersect(clip, matrix.MapRect(o.Rect));
            foreach (var child in o.Children) Look(child, matrix, alpha, clip, false);

            void Fill(SKRect rect, float weight)
            {
                rect = SKRect.Intersect(matrix.MapRect(rect), clip);
                if (rect.IsEmpty) return;
                for (var x = Column(rect.Left); x <= Column(rect.Right); x++)
                    for (var y = Row(rect.Top); y <= Row(rect.Bottom); y++) sums[x, y] = weight;
            }
        }
    }

    static bool IsWithin(SceneObject o, SKSize size) => o.Width <= size.Width && o.Height <= size.Height;

    int Column(float x) => (int)(Math.Clamp(x + half.X, 0, 2 * half.X) / Square) + 1;
    int Row(float y) => (int)(Math.Clamp(y + half.Y, 0, 2 * half.Y) / Square) + 1;

    /// <summary>Amount of text and pictures in a rectangle.</summary>
    public float Below(Vector2 middle, Vector2 size)
    {
        var (left, right) = (Column(middle.X - size.X / 2) - 1, Column(middle.X + size.X / 2));
        var (top, bottom) = (Row(-middle.Y - size.Y / 2) - 1, Row(-middle.Y + size.Y / 2));
        return sums[right, bottom] - sums[left, bottom] - sums[right, top] + sums[left, top];
    }
}
