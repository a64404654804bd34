using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>What can be read and seen on the screen just now, counted in small squares: so that something new hides as little of it as it can. <see cref="FreeCorner"/> finds a place by it for whoever speaks.</summary>
sealed class Sights
{
    const float Square = 12, Words = 1, Pictures = 0.15f, Faint = 0.3f;

    /// <summary>A picture that is wider is only the ground of the others: a wallpaper, a map.</summary>
    const float Ground = 1300;

    /// <summary>A picture that is no larger is a sign; what can be pressed or taken, and is no larger, has no free places.</summary>
    static readonly SKSize sign = new(64, 64), button = new(640, 96);

    readonly Vector2 half = Stage.Current.Root.Size / 2;
    readonly float[,] sums;         // of a square and all that lie above it and to its left

    /// <param name="except">Not counted, with all that is in them.</param>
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

        // In the order of drawing: what covers something takes its place.
        void Look(SceneObject o, SKMatrix outer, float alpha, SKRect clip, bool isLifted)
        {
            if (!o.Active || !o.Alive || Array.IndexOf(except, o) >= 0 || (alpha *= o.Alpha) < Faint) return;
            if (o.Layer is not null && !isLifted) { lifted.Add((o, outer)); return; }
            var matrix = outer.PreConcat(o.LocalMatrix);
            foreach (var component in o.Components)
            {
                if (component is not Graphic { Visible: true } graphic) continue;
                Fill(graphic.Solid(o.Rect), 0);
                if (graphic is Text { Content: not "" } text)
                    foreach (var line in text.Layout.RectsOf(0, text.Layout.Plain.Length, o.Rect)) Fill(line, Words);
                else if (graphic is Image) Fill(o.Rect, IsWithin(o, sign) ? Words : o.Width > Ground ? 0 : Pictures);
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

    /// <summary>How much would be hidden by something of this size there.</summary>
    public float Below(Vector2 middle, Vector2 size)
    {
        var (left, right) = (Column(middle.X - size.X / 2) - 1, Column(middle.X + size.X / 2));
        var (top, bottom) = (Row(-middle.Y - size.Y / 2) - 1, Row(-middle.Y + size.Y / 2));
        return sums[right, bottom] - sums[left, bottom] - sums[right, top] + sums[left, top];
    }
}
