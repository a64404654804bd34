namespace Data;

// Pages of sites that show what somebody has left there. Texts are keys; a clue in them is found by its text or picture.
// What people say is lines and pictures, see Passage.Read.

/// <summary>A folder on TwoDrive.</summary>
/// <param name="Door">What the field before it says.</param>
/// <param name="Word">The clue whose text opens it, or the key of a text.</param>
/// <param name="Recording">What can be heard in it; the first of the files.</param>
/// <param name="After">What follows when the recording was heard, or its window closed.</param>
public sealed record Drive(string Title, string Door, string Word, string Recording, string[] Files, Consequence[] After);

/// <summary>A person on MeetAgain.</summary>
/// <param name="Chapter">Where this page is found; one of "common" is found wherever no other of the same name is.</param>
/// <param name="Id">The end of its address.</param>
/// <param name="Picture">What lies on the photograph: nobody here shows a face.</param>
/// <param name="Lines">Those that are clues stand alone.</param>
public sealed record Reunion(string Chapter, string Name, string Id, string Picture, string Since, string[] Lines);

/// <summary>A page of Grumbly: something, and what people have against it.</summary>
/// <param name="Line">Stands below the title.</param>
/// <param name="Picture">Beside the title; "" for none.</param>
/// <param name="PerPage">How many grumbles are shown at a time.</param>
public sealed record GrumblyPage(string Title, string Line, string Picture, int PerPage, Grumble[] Grumbles);

/// <param name="Stars">0 for a talk, in which nobody counts stars.</param>
/// <param name="Quotes">Index of the grumble that it answers, or -1.</param>
/// <param name="Answer">What the accused reply, or "".</param>
/// <param name="Hidden">Someone has found it unhelpful.</param>
/// <param name="Paint">A colour that it is about, such as #2F6B58, or "".</param>
public sealed record Grumble(string User, string Time, string Text, int Stars, int Quotes, string Answer, bool Hidden, string Paint);

/// <summary>Vurodev: what lies on the forum, what lies behind it for whoever knows the word, and what only its mirror has kept.</summary>
public sealed record Forum(string Word, ForumEntry[] Open, ForumEntry[] Behind, ForumEntry[] Kept);

/// <param name="Title">Also the end of its address.</param>
/// <param name="Text">"" for what nobody opens tonight.</param>
/// <param name="Link">What its link says, and the page that it opens, in which tab.</param>
public sealed record ForumEntry(string Title, string User, string Time, string Text, ForumAnswer[] Answers, string Link, string Page, string Tab);

public sealed record ForumAnswer(string User, string Text);
