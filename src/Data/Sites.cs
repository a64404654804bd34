namespace Data;

// Pages of the fictional web that were left by people of the story. Texts are keys; a clue names the text
// or the picture in which it is found. What people say is a list of texts and pictures, see Passage.Read.

/// <summary>A folder on TwoDrive.</summary>
/// <param name="Door">Label of the password field.</param>
/// <param name="Word">The password: a clue whose phrase it is, or a text key.</param>
/// <param name="Recording">The recording in the folder, which is the first of the files.</param>
/// <param name="After">What follows when the recording has ended, or its window is closed.</param>
public sealed record Drive(string Title, string Door, string Word, string Recording, string[] Files, Consequence[] After);

/// <summary>A person on MeetAgain.</summary>
/// <param name="Chapter">Chapter in which this page is found. One of "common"
/// is found wherever there is no other page with the same name.</param>
/// <param name="Id">End of the page's address.</param>
/// <param name="Picture">Picture of objects instead of a face; the site is anonymous.</param>
/// <param name="Lines">Lines of the profile. A clue has a line of its own.</param>
public sealed record Reunion(string Chapter, string Name, string Id, string Picture, string Since, string[] Lines);

/// <summary>A page of Grumbly, where people complain about something.</summary>
/// <param name="Line">Line below the title.</param>
/// <param name="Picture">Picture beside the title, or "".</param>
/// <param name="PerPage">Number of grumbles that are shown at a time.</param>
public sealed record GrumblyPage(string Title, string Line, string Picture, int PerPage, Grumble[] Grumbles);

/// <param name="Stars">Number of stars; 0 for a discussion without stars.</param>
/// <param name="Quotes">Index of the grumble that is quoted, or -1.</param>
/// <param name="Answer">Reply of the accused, or "".</param>
/// <param name="Hidden">True if it is folded away as unhelpful.</param>
/// <param name="Paint">The colour that the grumble is about, such as #2F6B58, or "".</param>
public sealed record Grumble(
    string User, string Time, string Text, int Stars, int Quotes, string Answer, bool Hidden, string Paint);

/// <summary>Vurodev's forum: its open entries, those behind a password, and deleted ones that only its mirror has kept.</summary>
public sealed record Forum(string Word, ForumEntry[] Open, ForumEntry[] Protected, ForumEntry[] Deleted);

/// <param name="Title">Title, which is also the end of the address.</param>
/// <param name="Text">Texts and pictures; "" for an entry that can't be opened.</param>
/// <param name="Link">Label of a link, which opens <paramref name="Page"/> in <paramref name="Tab"/>.</param>
public sealed record ForumEntry(
    string Title, string User, string Time, string Text, ForumAnswer[] Answers, string Link, string Page, string Tab);

public sealed record ForumAnswer(string User, string Text);
