using System.Numerics;
using Engine;

namespace Game;

/// <summary>A list of any length in the scroll view beside it. Cells that scroll out of view are reused for the next rows. Call <see cref="Init"/> first, then <see cref="ShowList"/>.</summary>
sealed class BaseLoopList : Component
{
    /// <summary>Number of cells in a line.</summary>
    public int m_Row { get; init; } = 1;

    /// <summary>Gap after each cell, in both directions.</summary>
    public float m_Spacing { get; init; }

    /// <summary>True if a new list takes back all cells first, instead of keeping those of its first rows.</summary>
    public bool m_IsClearList { get; init; }

    /// <summary>Creates an empty cell. All have the size of the first.</summary>
    public required Func<SceneObject> MakeCell { get; init; }

    readonly Stack<SceneObject> poolsObj = [];
    (Vector2 pos, SceneObject? obj)[] m_CellInfos = [];
    Action<SceneObject, int>? m_CallBackFunc;
    ScrollView m_ScrollRect = null!;
    Vector2 cellSize;

    SceneObject m_Content => m_ScrollRect.Content;
    bool m_IsVertical => !m_ScrollRect.Horizontal;

    /// <param name="fill">Fills a cell; gets the number of its row, from 1.</param>
    public void Init(Action<SceneObject, int> fill)
    {
        m_CallBackFunc = fill;
        if (m_ScrollRect is not null) return;       // a second call only changes how cells are filled
        m_ScrollRect = Object.Get<ScrollView>()!;
        m_ScrollRect.Scrolled += () => UpdateVisible(refill: false);
        var first = MakeCell();
        cellSize = first.SizeDelta;
        SetPoolsObj(first);
    }

    public void ShowList(int count)
    {
        var lineCount = (count + m_Row - 1) / m_Row;
        var length = lineCount * (cellSize + new Vector2(m_Spacing));
        m_Content.Size = m_IsVertical ? new(m_Content.Width, MathF.Max(length.Y, Object.Height)) : new(MathF.Max(length.X, Object.Width), m_Content.Height);
        var old = m_CellInfos;
        if (count != old.Length) m_ScrollRect.ScrollToTop();
        var kept = m_IsClearList ? 0 : Math.Min(count, old.Length);
        foreach (var (_, obj) in old.Skip(kept)) SetPoolsObj(obj);
        m_CellInfos = [.. Enumerable.Range(0, count).Select(i => (PositionOf(i), i < kept ? old[i].obj : null))];
        UpdateVisible(refill: true);
    }

    /// <summary>Refills all visible cells.</summary>
    public void UpdateList()
    {
        for (var row = 1; row <= m_CellInfos.Length; row++) UpdateCell(row);
    }

    public void UpdateCell(int row)
    {
        if (m_CellInfos[row - 1].obj is { } obj) m_CallBackFunc?.Invoke(obj, row);
    }

    Vector2 PositionOf(int i)
    {
        var (line, column) = (i / m_Row, i % m_Row);
        return (cellSize + new Vector2(m_Spacing)) * (m_IsVertical ? new Vector2(column, -line) : new(line, -column));
    }

    /// <summary>Moves cells from rows that are out of view to those that have come into view.</summary>
    void UpdateVisible(bool refill)
    {
        foreach (ref var info in m_CellInfos.AsSpan())
        {
            if (info.obj is null || !IsOutRange(info.pos)) continue;
            SetPoolsObj(info.obj);
            info.obj = null;
        }
        for (var i = 0; i < m_CellInfos.Length; i++)
        {
            ref var info = ref m_CellInfos[i];
            var isFilled = info.obj is not null && !refill;
            if (isFilled || IsOutRange(info.pos)) continue;
            info.obj ??= GetPoolsObj();
            info.obj.Name = i.ToString();
            info.obj.Position = info.pos;
            UpdateCell(i + 1);
        }
    }

    bool IsOutRange(Vector2 pos)
    {
        var at = m_Content.Position + pos;
        return m_IsVertical ? at.Y > cellSize.Y || at.Y < -Object.Height : at.X < -cellSize.X || at.X > Object.Width;
    }

    /// <summary>Takes an unused cell from the pool, or makes a new one.</summary>
    SceneObject GetPoolsObj()
    {
        if (!poolsObj.TryPop(out var obj))
        {
            obj = MakeCell().Pin(0, 1);
            m_Content.Add(obj);
        }
        obj.Active = true;
        return obj;
    }

    /// <summary>Hides a cell and puts it into the pool.</summary>
    void SetPoolsObj(SceneObject? obj)
    {
        if (obj is null) return;
        if (obj.Parent is null) m_Content.Add(obj.Pin(0, 1));
        obj.Active = false;
        poolsObj.Push(obj);
    }
}
