using Data;
using Engine;

namespace Game;

/// <summary>A test page with one paper of each kind that the boards use.</summary>
static class PapersPage
{
    [Template("kit-papers")]
    static SceneObject Look()
    {
        const int across = 7;
        const float breadth = 400, height = 620, zoom = 0.65f;
        var papers = WindowFile.ReadAll<Board>(Resources.Root).SelectMany(board => board.Content.Clues).SelectMany(clue => clue.Source).DistinctBy(paper => paper.Kind);
        return new SceneObject("papers").Fill().WithChildren(Picture("Board/table", Framing.Cover).Fill()).WithChildren(papers.Select((paper, i) =>
        {
            var print = Print.Make(paper, breadth, 20);
            print.Pivot = new(0.5f, 1);
            var (column, row) = (i % across, i / across);
            var cell = Group(paper.Kind.ToString(),
                print.Anchor(0.5f, 1).At(0, 0)).At((column - (across - 1) / 2f) * 271, (0.5f - row) * 500, breadth, height);
            cell.ClipRadius = 0;
            cell.Scale = new(zoom);
            return cell;
        }));
    }
}
