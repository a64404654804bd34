/*
 * Checks a scrolling list that makes cells only for visible rows, and then a bench window that
 * tries out missions, sparks and an orbiting camera. The list tests share NewList, whose third
 * result collects the number of each row the list fills; they move the view's offset and compare
 * that log. Rows are counted from 1 in the log and in UpdateCell, but cells are named from 0, so
 * row 101 is the cell "100".
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

public sealed class TestPiecesTests
{
    /// <summary>Makes a list with rows of 50 and gaps of 10, in a view that is 200 high.</summary>
    static (BaseLoopList List, ScrollView View, List<int> Filled) NewList(int across = 1)
    {
        var list = new BaseLoopList { MakeCell = () => new SceneObject().At(0, 0, 50, 50), m_Spacing = 10, m_Row = across };
        var view = Kit.Scroll(new SceneObject("content"), bar: false).At(0, 0, 300, 200);
        view.Object.With(list);
        Stage.Current.Scene.Add(view);
        var filled = new List<int>();
        // The callback only logs the row, so a test can clear the log and see exactly what one
        // step has filled.
        list.Init((_, row) => filled.Add(row));
        return (list, view, filled);
    }

    /// <summary>
    /// Hidden cells stay among the children, so only active ones count. Names are sorted as
    /// numbers, or "10" would come before "2".
    /// </summary>
    static string[] Shown(ScrollView view) =>
        [.. view.Content.Children.Where(cell => cell.Active).Select(cell => cell.Name).OrderBy(int.Parse)];

    [Fact]
    public void A_list_has_as_many_cells_as_can_be_seen()
    {
        using var robot = new Robot();
        var (list, view, filled) = NewList();
        list.ShowList(1000);
        Assert.Equal([1, 2, 3, 4], filled);         // the fourth row begins above the lower edge
        // 1000 rows of 50 + 10, with the gap after the last row counted too.
        Assert.Equal(60_000, view.Content.Height);
        filled.Clear();
        // The lower edge is at 39 + 200 = 239 and the fifth row begins at 4 * 60 = 240, so one
        // unit decides.
        view.Offset = 39;
        Assert.Empty(filled);
        view.Offset = 40;                           // the fifth row touches the lower edge
        Assert.Equal([5], filled);
        view.Offset = 6000;
        Assert.Contains("100", Shown(view));
        // After a jump over 100 rows the cells are used again; their number follows the view's
        // height and not the list's length.
        Assert.InRange(view.Content.Children.Count, 4, 6);
        filled.Clear();
        list.UpdateCell(1);
        // Row 101 begins at 6000 and is in view, so it is filled again. Row 1 has no cell any more
        // and is passed over.
        list.UpdateCell(101);
        Assert.Equal([101], filled);
    }

    [Fact]
    public void A_longer_list_begins_at_its_top_and_one_as_long_stays()
    {
        using var robot = new Robot();
        var (list, view, filled) = NewList();
        list.ShowList(10);
        var first = view.Content.Children.First(cell => cell.Name == "0" && cell.Active);
        view.Offset = 30;
        filled.Clear();
        // A new length sends the view back to 0 and fills the rows from the top; the same length,
        // further down, leaves the offset at 30.
        list.ShowList(12);
        Assert.Equal(0, view.Offset);
        Assert.Equal([1, 2, 3, 4], filled);
        Assert.Equal("0", first.Name);
        view.Offset = 30;
        list.ShowList(12);
        Assert.Equal(30, view.Offset);
        list.ShowList(0);
        Assert.Empty(Shown(view));
        // An empty list is still as high as its view, not 0.
        Assert.Equal(200, view.Content.Height);
    }

    [Fact]
    public void Cells_lie_side_by_side()
    {
        using var robot = new Robot();
        var (list, view, _) = NewList(across: 3);
        list.ShowList(5);
        // Three across, the cell "4" is in the second column of the second row: one step of 60 to
        // the right and one down, where down is negative.
        Assert.Equal(new Vector2(60, -60), view.Content.Children.Single(cell => cell.Name == "4").Position);
    }

    [Fact]
    public void The_bench_works()
    {
        using var robot = Open(state: player => player.isstarttask = true);
        Windows.Open<TestPieces>();
        robot.Wait(0.5).Click("btn_sure");
        // With no number typed yet, the button must leave the mission as it was.
        Assert.Equal("0", playerdata.GetMissionItemStatus("2000002"));
        robot.Click(robot.See("Field")).Type("2000002").Click("btn_sure");
        Assert.Equal("1", playerdata.GetMissionItemStatus("2000002"));

        robot.Click("left").Click("big");
        var sparks = robot.Find<UserGui>()!;
        // "left" gives the wind its sign, and "big" multiplies size and life by 1.11.
        Assert.Equal((-0.5f, 5 * 1.11f, 2 * 1.11f), (sparks.Wind, sparks.Size, sparks.Life));

        robot.Hover(robot.See("left"));
        var eye = robot.Find<OrbitCam>()!;
        robot.Drag(new Vector2(960, 100), new Vector2(960, 1000));
        Assert.Equal(80, eye.y);
        Assert.Equal(10, eye.Position.Length(), 0.01f);
        // 390 is first turned back by 360 to 30. Clamping alone would give 90.
        Assert.Equal(30, OrbitCam.ClampAngle(390, -90, 90));
        Assert.True(eye.Project(default).Length() < 0.01f);     // the camera looks at its target from any position
    }
}
