using Data;
using Engine;

namespace Game;

/// <summary>The site of Grumbly, where people complain: pages of grumbles, which can quote each other.</summary>
public sealed partial class ReaditBrowser : Component
{
    GrumblyPage board = null!;
    int crtPage;

    int pageNum => (board.Grumbles.Length + board.PerPage - 1) / board.PerPage;

    void GoTo(int page)
    {
        if (page < 0 || page >= pageNum) return;
        crtPage = page;
        InitList();
        RefreshBtn();
        scroll.ScrollTo(0, 0.2f);
    }

    void InitList()
    {
        grumbles.DestroyChildren();
        foreach (var grumble in board.Grumbles.Skip(board.PerPage * crtPage).Take(board.PerPage))
            grumbles.Add(ReadPinglunList.Make(board, grumble));
    }

    protected override void Started()
    {
        InitList();
        RefreshBtn();
    }
}
