using Data;
using Engine;

namespace Game;

/// <summary>One question of the case, with how much of the answer the player has.</summary>
public sealed partial class GoalItem : Component, IClick
{
    LastGoalDialog panel = null!;
    DATA20 data20 = null!;
    float sum;
    GoalRise? rise;

    const int Names = 2;

    public string goalid => data20.ID.ToString();

    string Question => I18N.Say(data20.title);

    /// <summary>0 to 100.</summary>
    public float percent => Math.Min(sum, 100);

    public bool IsComplete { get; private set; }

    string Board => data20.renwu.Ids().FirstOrDefault("");
    bool BoardIsSolved => playerdata.reasoninglist.Contains(Board);

    /// <summary>Only its board can answer the question.</summary>
    internal bool IsOpenQuestion => Board != "" && !BoardIsSolved;

    /// <summary>All clues are there, and the deduction board waits.</summary>
    public bool isred => !IsComplete && percent >= 100 && Board != "";

    public void AddPercent(float p)
    {
        var isNew = p > 0 && gameManager.homeScene is { notebook.IsRestored: true };
        var (isFirst, from) = (sum == 0 && isNew, percent);
        sum += p;
        if (isNew && percent > from && (gameManager.homeScene!.Evidence.isshow || panel.IsInTheWay))
            (rise = rise.IfAlive() ?? GoalRise.Show(data20.title, from)).To(percent);
        UpdatePercent();
        if (isFirst && IsOpenQuestion && !isred) Run(Glow());
    }

    /// <summary>Clues are taken back. A reached goal stays reached.</summary>
    public void MinusPercent(float p)
    {
        var wasRed = isred;
        AddPercent(-p);
        if (!wasRed || isred) return;
        DeleteHighLight();
        gameManager.reasoningManager?.WithdrawPreVideo(Board);
    }

    internal void UpdatePercent()
    {
        if (Board != "" ? BoardIsSolved : percent >= 100) CompeleteMission();
        OfferSubmit();
        ShowPercent();
        if (isred) gameManager.reasoningManager?.ShowReasonPreVideo(Board);
    }

    void OfferSubmit()
    {
        if (IsComplete && data20.last == 1 && percent >= 100) gameManager.homeScene?.notebook.ShowSubmit();
    }

    /// <summary>The question is answered.</summary>
    public void CompeleteMission()
    {
        if (IsComplete) return;
        IsComplete = true;
        panel.RefreshCount();
        ShowPercent();
        OfferSubmit();
    }

    public void Click(PointerEvent e) => Open();

    /// <summary>To the deduction board, also to see which pieces are missing. Where there is none, the question itself says what is.</summary>
    void Open()
    {
        DeleteHighLight();
        if (IsOpenQuestion) gameManager.reasoningManager?.ShowReasoningPanel(Board, isred);
        else if (!IsComplete)
        {
            Seek();
            ShowMissing();
        }
    }

    /// <summary>For whoever hands in the case: the question, and what it lacks, which shines from now on. Where there is a board, that tells more.</summary>
    internal string StillOpen()
    {
        if (IsOpenQuestion) return Question;
        Seek();
        return $"{Question}\n{Missing()}";
    }

    void Seek() => Clue.Seek([.. PassedOver, .. Shines ? ToBeFound : []]);

    /// <summary>For what a board brings, the player needs what that board lacks. If it lacks nothing, there is nothing to look for.</summary>
    string[] PassedOver
    {
        get
        {
            string[] wanted = [.. ToBeFound, .. Boards.SelectMany(board => board.Clues).Select(clue => clue.Clue).Where(Clue.IsLeft)];
            return wanted.Length == 0 && Boards.Length > 0 ? [] : Clue.PassedOver(wanted);
        }
    }

    /// <summary>Half of the answer is the player's own: the rest may be shown where it stands.</summary>
    bool Shines => percent >= 50;

    ClueRow[] MissingClues => [.. Clue.Missing.Where(clue => Clue.Goals(clue).Any(goal => goal.Goal == goalid))];
    IEnumerable<string> MissingIds => MissingClues.Select(clue => clue.ID.ToString());

    /// <summary>Boards that bring some of it when they are solved: that stands nowhere.</summary>
    Board[] Boards => [.. MissingIds.Select(BoardBefore).OfType<Board>().Distinct()];
    string[] ToBeFound => [.. MissingIds.Where(clue => BoardBefore(clue) is null)];

    static Board? BoardBefore(string clue) => gameManager.reasoningManager?.BoardBefore(clue);

    /// <summary>How many clues are missing, which board brings them, and where else the answer lies.</summary>
    string Missing()
    {
        var clues = MissingClues;
        var where = Boards.Length > 0 ? I18N.Join([.. Boards.Select(board => I18N.Say("^goal_board", I18N.Say(board.Title)))]) : I18N.Say(data20.beizhu1);
        var missing = clues.Length == 0 ? "" : CountMissing(clues, where == "" ? "^goal_nobody" : "^goal_missing");
        var shine = PassedOver.Length > 0 ? I18N.Say("^goal_passed") : Shines && ToBeFound.Length > 0 ? I18N.Say("^goal_shines") : "";
        return I18N.Join(missing, where, shine);
    }

    /// <summary>How many there are, and about whom of those whom the player has met.</summary>
    /// <param name="otherwise">Says it when the player has met none of them.</param>
    internal static string CountMissing(ClueRow[] clues, string otherwise = "^goal_nobody")
    {
        var people = gameManager.homeScene!.notebook.alltablist
            .Where(tab => clues.Any(clue => clue.role.Ids().Contains(tab.playerid))).Select(tab => tab.Name).ToArray();
        return people.Length > 0 ? I18N.Say("^goal_about", $"{clues.Length}", string.Join(I18N.IsChinese ? "、" : ", ", people.Take(Names))) : I18N.Say(otherwise, $"{clues.Length}");
    }
}
