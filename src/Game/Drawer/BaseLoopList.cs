using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A list of any length in the scroll view beside it, with only as many cells as can be seen: what scrolls out of view comes back as the next
/// row. Tell it how to fill a cell, then how many rows there are.
/// </summary>
sealed class BaseLoopList : Component
{
    /// <summary>Cells side by side in a line.</summary>
    public int m_Row { get; init; } = 1;

    /// <summary>Behind each cell, in both directions.</summary>
    public float m_Spacing { get; init; }

    /// <summary>A new list keeps none of the old one's cells.</summary>
    public bool m_IsClearList { get; init; }

    /// <summary>Makes an empty cell. All have the size of the first.</summary>
    public required Func<SceneObject> Cell { get; init; }

    readonly Stack<SceneObject> poolsObj = [];
    (Vector2 pos, SceneObject? obj)[] m_CellInfos = [];
    Action<SceneObject, int>? m_CallBackFunc;
    ScrollView m_ScrollRect = null!;
    Vector2 cell;

    SceneObject m_Content => m_ScrollRect.Content;
    bool m_IsVertical => !m_ScrollRect.Horizontal;

    /// <param name="fill">Gets a cell and the number of its row, from 1.</param>
    public void Init(Action<SceneObject, int> fill)
    {
        m_CallBackFunc = fill;
        if (m_ScrollRect is not null) return;
        m_ScrollRect = Object.Get<ScrollView>()!;
        m_ScrollRect.Scrolled += () => Fit(refill: false);
        var first = Cell();
        cell = first.SizeDelta;
        SetPoolsObj(first);
    }

    public void ShowList(int count)
    {
        var lines = (count + m_Row - 1) / m_Row * (cell + new Vector2(m_Spacing));
        m_Content.Size = m_IsVertical ? new(m_Content.Width, MathF.Max(lines.Y, Object.Height)) : new(MathF.Max(lines.X, Object.Width), m_Content.Height);
        var old = m_CellInfos;
        if (count != old.Length) m_ScrollRect.ToTop();
        var kept = m_IsClearList ? 0 : Math.Min(count, old.Length);
        foreach (var (_, obj) in old.Skip(kept)) SetPoolsObj(obj);
        m_CellInfos = [.. Enumerable.Range(0, count).Select(i => (Place(i), i < kept ? old[i].obj : null))];
        Fit(refill: true);
    }

    /// <summary>Fills all cells in view again.</summary>
    public void UpdateList()
    {
        for (var row = 1; row <= m_CellInfos.Length; row++) UpdateCell(row);
    }

    public void UpdateCell(int row)
    {
        if (m_CellInfos[row - 1].obj is { } obj) m_CallBackFunc?.Invoke(obj, row);
    }

    Vector2 Place(int i)
    {
        var (line, column) = (i / m_Row, i % m_Row);
        return (cell + new Vector2(m_Spacing)) * (m_IsVertical ? new Vector2(column, -line) : new(line, -column));
    }

    /// <summary>Takes the cells from rows that are out of view, and gives them to those that have come into it.</summary>
    void Fit(bool refill)
    {
        foreach (ref var info in m_CellInfos.AsSpan())
            if (info.obj is not null && IsOutRange(info.pos)) { SetPoolsObj(info.obj); info.obj = null; }
        for (var i = 0; i < m_CellInfos.Length; i++)
        {
            ref var info = ref m_CellInfos[i];
            if (IsOutRange(info.pos) || info.obj is not null && !refill) continue;
            info.obj ??= GetPoolsObj();
            info.obj.Name = i.ToString();
            info.obj.Position = info.pos;
            UpdateCell(i + 1);
        }
    }

    bool IsOutRange(Vector2 pos)
    {
        var at = m_Content.Position + pos;
        return m_IsVertical ? at.Y > cell.Y || at.Y < -Object.Height : at.X < -cell.X || at.X > Object.Width;
    }

    SceneObject GetPoolsObj()
    {
        if (!poolsObj.TryPop(out var obj)) m_Content.Add(obj = Cell().Pin(0, 1));
        obj.Active = true;
        return obj;
    }

    void SetPoolsObj(SceneObject? obj)
    {
        if (obj is null) return;
        if (obj.Parent is null) m_Content.Add(obj.Pin(0, 1));
        obj.Active = false;
        poolsObj.Push(obj);
    }
}
