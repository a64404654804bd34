namespace Data;

/// <summary>
/// A deduction board: its evidence, its pages with questions, and what follows when it is solved. Texts are keys.
/// </summary>
public sealed record Board(string Id, BoardClue[] Clues, BoardPage[] Pages)
{
    /// <summary>Id of the question of the case that the board answers.</summary>
    public string Goal { get; set; } = "";

    /// <summary>Text of that question.</summary>
    public string Title { get; set; } = "";

    /// <summary>Call that introduces the board, or "".</summary>
    public string Before { get; set; } = "";

    /// <summary>Call that follows when the board is solved, or "".</summary>
    public string After { get; set; } = "";

    /// <summary>Call that follows instead if the player has never rung <see cref="Contact"/>.</summary>
    public string AfterUncalled { get; set; } = "";

    /// <summary>A person in the player's telephone book.</summary>
    public string Contact { get; set; } = "";

    /// <summary>What is said after a wrong answer.</summary>
    public string Wrong { get; set; } = "";

    /// <summary>What is said when the board is solved.</summary>
    public string Solved { get; set; } = "";

    // The same as clips of the chapter's voices; -1 for none.
    public int WrongClip { get; set; } = -1;
    public int SolvedClip { get; set; } = -1;

    /// <summary>Picture of the verdict, below Image/.</summary>
    public string Picture { get; set; } = "";

    /// <summary>The persons whom the question is about. Their photographs are pinned beside it.</summary>
    public BoardPiece[] About { get; set; } = [];

    /// <summary>The culprits: shadows beside the question, whose faces the verdict reveals.</summary>
    public BoardPiece[] People { get; set; } = [];
}

/// <summary>A piece of evidence. The label doesn't reveal what it proves; the player can read its source again.</summary>
public sealed record BoardClue(string Clue, string Label, ProofPaper[] Source);

/// <summary>The kind of paper on which a source is printed. Boards name it by the same word.</summary>
public enum PaperKind
{
    Letter, Statement, Chat, Page, News, Photograph, Forum, Card, Messages, Diary, Recording, Log, Grumbly, Call,
}

/// <summary>A sheet of paper with a part of the source.</summary>
public sealed record ProofPaper(PaperKind Kind, ProofLine[] Lines);

public enum ProofKind { Text, Title, Name, Notice, Picture, Searched }

/// <summary>
/// A line of a source: a text, a heading, a speaker with a date, or a
/// picture by its path. A searched picture also shows what was found in it.
/// </summary>
/// <param name="Mark">The clue's phrase, which is underlined in the text.</param>
/// <param name="Face">Portrait of the speaker.</param>
/// <param name="IsByOwner">True if the owner of the paper says it.</param>
public sealed record ProofLine(
    ProofKind Kind, string Text, string Date = "", string Mark = "", string Face = "", bool IsByOwner = false);

/// <summary>What the player does with the pieces of a page. In a board's file, the page begins with the same word.</summary>
public enum BoardTask { Choose, Place, Connect, Order, Set, Spell, Slide, Trace, Match, Write, Turn }

/// <summary>
/// How a page reacts to a wrong answer; boards name it by the same word. Stays: the chosen pieces flash red and
/// stay chosen. All: all pieces flash and stay as they are. Clears: the chosen ones flash and are then deselected;
/// Wipes does it sooner, and Locks blocks all clicks meanwhile. Drops: they are deselected before they flash.
/// </summary>
public enum BoardMistake { Stays, All, Clears, Wipes, Locks, Drops }

/// <summary>One page of a board.</summary>
public sealed record BoardPage(BoardTask Task, string Question, BoardPiece[] Pieces)
{
    /// <summary>Places for the pieces, if the page has any.</summary>
    public string[] Places { get; set; } = [];

    /// <summary>Only for pages on which answers are chosen.</summary>
    public BoardMistake Mistake { get; set; }

    /// <summary>Says what kind of thing is wrong, instead of how many answers are right; or "".</summary>
    public string Wrong { get; set; } = "";

    /// <summary>Sums up what is known now; not needed if only one piece is right.</summary>
    public string Found { get; set; } = "";

    /// <summary>A conversation on which the pieces are laid.</summary>
    public BoardTalk[] Talks { get; set; } = [];

    /// <summary>
    /// Two pictures that are laid over each other when the page is solved, or strip by strip on a page to trace.
    /// </summary>
    public string[] Overlay { get; set; } = [];

    /// <summary>Labels for the two sides of the cards, if the player has to turn them.</summary>
    public BoardPiece[] Sides { get; set; } = [];

    /// <summary>The word to spell.</summary>
    public string Word { get; set; } = "";

    /// <summary>All characters that are offered for the word.</summary>
    public string Letters { get; set; } = "";

    /// <summary>What is revealed when the page is solved, and stays visible on the following pages.</summary>
    public BoardDetail[] Uncovers { get; set; } = [];
}

/// <summary>Something that was said to a person, and the answer.</summary>
public sealed record BoardTalk(string Who, string Said, string Answer);

/// <summary>A part of a picture: its caption, the picture's path, and the area in fractions of the picture's size.</summary>
public sealed record BoardDetail(string Caption, string Picture, float Left, float Top, float Width, float Height);

/// <summary>Something on a page that the player can choose, move or turn.</summary>
/// <param name="Right">True if it belongs to the answer.</param>
/// <param name="Place">Index of the place where the piece belongs; for a
/// wheel the right number, on a page to slide the piece's row.</param>
/// <param name="Picture">Path below Image/.</param>
/// <param name="Face">Name of a portrait.</param>
/// <param name="Clue">The clue that reveals who this person is.</param>
/// <param name="MaxNumber">Highest number on a wheel.</param>
/// <param name="CardLabel">Short label such as "A". If there is one, the player moves
/// a card with only this label, while the text stays readable in its place.</param>
/// <param name="Turned">True if the card has to show its second side.</param>
public sealed record BoardPiece(
    string Text, bool Right = false, int Place = -1, string Picture = "", string Face = "",
    int MaxNumber = 12, string CardLabel = "", bool Turned = false, string Clue = "");
