using Engine;
using SkiaSharp;
using static Game.Posthorn;

namespace Game;

partial class MailCode
{
    DragInputField input = null!;
    Text txt_title = null!;
    Panel img_bk = null!;

    [Template("Browser/mail_code")]
    static SceneObject Look()
    {
        var code = new MailCode
        {
            img_bk = new Panel { Radius = 10 },
            txt_title = OneLine("", brand: Brand),
            input = DropField(brand: Brand),
        };
        code.ShowPrompt();
        code.input.Filled += _ =>
        {
            code.ShowPrompt();
            code.CanSearch();       // despite its name: refuses the word if the story doesn't allow it yet
        };
        code.input.TryExplainMissingNote = code.TryExplainBoard;
        var lockIcon = Icon("lock", 28, Brand.Accent);
        return new SceneObject("mail_code").With(code.img_bk).With(code).WithChildren(
            lockIcon.FromTopLeft(32, 30),
            code.txt_title.AlongTop(top: 28, height: 34, left: 76, right: 32),
            code.input.AlongTop(top: 84, height: 56, left: 32, right: 232),
            MainButton("^email_code03", code.Sure, brand: Brand).Name("btn_sure").FromTopRight(32, 84, 184, 56))
            .At(0, 0, MailInfo.TextWidth, 172);
    }

    /// <summary>True while the prompt says where to find the word, which is outdated once the player has it.</summary>
    bool mentionsBoard;

    protected override void Frame()
    {
        if (mentionsBoard && HasWord) ShowPrompt();
    }

    void ShowPrompt()
    {
        mentionsBoard = false;
        SetPrompt("^email_code01", Brand.Ink, Brand.Ground, Brand.Line);
    }

    void ShowWrong()
    {
        mentionsBoard = !HasWord;
        SetPrompt(HasWord ? "^email_code04" : "^email_code02", Brand.Accent, Brand.Sheet.Mix(Brand.Accent, 0.08f), Brand.Accent);
        TryLeadToBoard();
    }

    /// <summary>
    /// Says that a board gives the word, and leads there. Returns false
    /// if the player has the word already, or if no board gives it.
    /// </summary>
    bool TryExplainBoard()
    {
        if (!TryLeadToBoard()) return false;
        mentionsBoard = true;
        SetPrompt("^email_code05", Brand.Ink, Brand.Ground, Brand.Line);
        return true;
    }

    bool TryLeadToBoard() => !HasWord && gameManager.reasoningManager?.GuideToBoard(WordClue) == true;

    bool HasWord => Clue.IsOwned(WordClue);

    void SetPrompt(string words, SKColor ink, SKColor ground, SKColor border)
    {
        txt_title.SetText(words);
        txt_title.Color = ink;
        img_bk.Color = ground;
        img_bk.Border = border;
    }
}
