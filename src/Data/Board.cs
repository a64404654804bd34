namespace Data;

/// <summary>A deduction board: the evidence that lies on it, its questions, and what solving it brings. Texts are keys.</summary>
public sealed record Board(string Id, BoardClue[] Clues, BoardStep[] Steps)
{
    /// <summary>Goal that the board completes; its title is the board's question.</summary>
    public string Goal { get; set; } = "";
    public string Title { get; set; } = "";

    /// <summary>Call that introduces the board, or empty.</summary>
    public string Before { get; set; } = "";

    /// <summary>Call that follows; another one if the player never rang a contact.</summary>
    public string After { get; set; } = "";
    public string AfterUncalled { get; set; } = "";
    public string Contact { get; set; } = "";

    /// <summary>What is said to a wrong answer, and when all is solved: texts, and clips of the chapter's voices, or -1.</summary>
    public string Wrong { get; set; } = "";
    public string Solved { get; set; } = "";
    public int WrongClip { get; set; } = -1;
    public int SolvedClip { get; set; } = -1;

    /// <summary>The verdict's picture, below Image/.</summary>
    public string Picture { get; set; } = "";

    /// <summary>Whom the question is about: their photographs are pinned beside it.</summary>
    public BoardPiece[] About { get; set; } = [];

    /// <summary>Who it was: shadows beside the question, and in the verdict they become faces.</summary>
    public BoardPiece[] People { get; set; } = [];
}

/// <summary>A piece of evidence. Its label never says what it proves; its source can be read again.</summary>
public sealed record BoardClue(string Clue, string Label, ProofPaper[] Source);

/// <summary>What a source is printed on. Its word in a board's file is the same.</summary>
public enum PaperKind { Letter, Statement, Chat, Page, News, Photograph, Forum, Card, Messages, Diary, Recording, Log, Grumbly, Call }

/// <summary>A sheet with a part of the source.</summary>
public sealed record ProofPaper(PaperKind Kind, ProofLine[] Lines);

public enum ProofKind { Text, Title, Name, Notice, Picture, Searched }

/// <summary>A line of a source: a text, a heading, who speaks and when, or a picture by its path; one that was searched shows what a closer look has found.</summary>
/// <param name="Mark">The phrase that is the clue, underlined where it stands.</param>
/// <param name="Face">Portrait of who speaks.</param>
/// <param name="Mine">Said by the one whose paper it is.</param>
public sealed record ProofLine(ProofKind Kind, string Text, string Date = "", string Mark = "", string Face = "", bool Mine = false);

/// <summary>What the player does with the pieces of a page. Its source begins with the same word.</summary>
public enum BoardTask { Choose, Place, Connect, Order, Set, Spell, Slide, Trace, Match, Write, Turn }

/// <summary>
/// What a wrong answer does to the chosen ones; its word in a board's file is the same. They flash red and stay chosen; or all flash, also
/// what isn't chosen; or afterwards none is chosen (Wipes: sooner; Locks: and nothing on the screen can be clicked meanwhile); or none is chosen
/// at once, before they flash.
/// </summary>
public enum BoardMistake { Stays, All, Clears, Wipes, Locks, Drops }

/// <summary>One page of a board.</summary>
public sealed record BoardStep(BoardTask Task, string Ask, BoardPiece[] Pieces)
{
    /// <summary>Where pieces go, if the page has places of its own.</summary>
    public string[] Places { get; set; } = [];

    /// <summary>On a page with answers to choose.</summary>
    public BoardMistake Mistake { get; set; }

    /// <summary>What kind of thing is wrong, where the page doesn't count what is right; or empty.</summary>
    public string Wrong { get; set; } = "";

    /// <summary>What is now known; a page with a single right piece needs none.</summary>
    public string Found { get; set; } = "";

    /// <summary>What people said to each other, for the pieces to be laid on.</summary>
    public BoardTalk[] Talks { get; set; } = [];

    /// <summary>Two pictures that are laid on each other when the page is solved; on a page to trace, strip by strip.</summary>
    public string[] Overlay { get; set; } = [];

    /// <summary>What the two faces of each card say, if it counts which one is up.</summary>
    public BoardPiece[] Sides { get; set; } = [];

    /// <summary>Letters that make a word, and all that lie there to make it of.</summary>
    public string Word { get; set; } = "";
    public string Letters { get; set; } = "";

    /// <summary>What comes to light when the page is solved, and stays in sight on those that follow.</summary>
    public string Caption { get; set; } = "";
    public BoardDetail[] Uncovers { get; set; } = [];
}

/// <summary>Two lines of a talk: what was said to somebody, and what they answered.</summary>
public sealed record BoardTalk(string Who, string Said, string Answer);

/// <summary>Part of a picture, by its path; where, in shares of its size.</summary>
public sealed record BoardDetail(string Picture, float Left, float Top, float Width, float Height);

/// <param name="Right">Belongs to the answer.</param>
/// <param name="Place">Number of the place where the piece belongs, from 0; the number that a wheel should show; the row in which it lies.</param>
/// <param name="Picture">Below Image/.</param>
/// <param name="Face">Whose portrait it shows.</param>
/// <param name="Clue">Until it is found nobody has told the player who that is.</param>
/// <param name="Of">The highest number on a wheel.</param>
/// <param name="Letter">It alone is moved, while the words stay where they can be read.</param>
/// <param name="Turned">The card belongs on its face: its second side is up.</param>
public sealed record BoardPiece(string Text, bool Right = false, int Place = -1, string Picture = "", string Face = "", int Of = 12, string Letter = "", bool Turned = false, string Clue = "");
