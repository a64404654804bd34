/*
 * Builds a page that shows the papers side by side, for comparing their looks: Look gathers the
 * sources of all clues, keeps the first of each kind, and MakeCell draws each with Print.Make and
 * places it in a grid.
 */
namespace Game;

/// <summary>A test page with one paper of each kind that the boards use.</summary>
static class PapersPage
{
    [Template("kit-papers")]
    static SceneObject Look()
    {
        const int across = 7;
        const float breadth = 400, height = 620, zoom = 0.65f, columnDistance = 271, rowDistance = 500;
        var clues = WindowFile.ReadAll<Board>(Resources.Root).SelectMany(board => board.Content.Clues);
        var papers = clues.SelectMany(clue => clue.Source).DistinctBy(paper => paper.Kind);
        var page = new SceneObject("papers").Fill().WithChildren(Picture("Board/table", Framing.Cover).Fill());
        return page.WithChildren(papers.Select(MakeCell));

        static SceneObject MakeCell(ProofPaper paper, int i)
        {
            var (column, row) = (i % across, i / across);
            var cell = Group(paper.Kind.ToString(), Print.Make(paper, breadth, 20).FromTop(0));
            // A paper is as high as its content, so whatever exceeds the cell's 620 is cut off.
            cell.ClipChildren();
            cell.Scale = new(zoom);
            // Columns run from -3 to 3. A cell is 260 wide after scaling, which leaves 11 between
            // neighbours. Paper 9 gets column 2 and row 1, so it lies at -271, -250.
            var columnsFromMiddle = column - (across - 1) / 2f;
            var rowsAboveMiddle = 0.5f - row;       // there are two rows
            return cell.At(columnsFromMiddle * columnDistance, rowsAboveMiddle * rowDistance, breadth, height);
        }
    }
}
