namespace Data;

/// <summary>The hunt for lamps that are about to go off: one letter after the other brings a stage, and each stage has its lines to type.</summary>
/// <param name="Comments">What she says now and then while the clock runs: three for much time, three for less, and so on.</param>
public sealed record HuntPlan(HuntCalls Calls, HuntStage[] Stages, HuntVan[] Vans, HuntPoint[] Points, HuntComment[] Comments);

/// <summary>Who rings, and when.</summary>
/// <param name="Dark">The time is up.</param>
/// <param name="Silence">A lamp that must not hear silence has heard it.</param>
/// <param name="Pulse">A pulse has stopped that lamp.</param>
/// <param name="Minute">The last minute begins; <paramref name="MinuteSealed"/> for whoever has found the hidden server.</param>
/// <param name="MinuteOver">And is over.</param>
public sealed record HuntCalls(string Dark, string Silence, string Pulse, string Minute, string MinuteSealed, string MinuteOver);

/// <param name="Time">The date of the letter.</param>
/// <param name="Seconds">Until its lamp goes off; 0 = what the stage before has left.</param>
/// <param name="Servers">The last one ends the stage. Without any, somebody who calls does.</param>
/// <param name="Hidden">One of them that nobody has to find.</param>
/// <param name="Hints">What to do next, in this order; the last one holds until the stage is over.</param>
/// <param name="Beside">What there is to do about the hidden one, for whoever is sent after another lamp; the last says that it is done.</param>
/// <param name="Room">Where she is when she rings to say that it is lost; "" for where she usually is.</param>
/// <param name="Clues">What is taken back when it begins again; so are its talks, calls and traces.</param>
public sealed record HuntStage(string Letter, string Time, int Seconds, string[] Servers, string Hidden, HuntLine[] Lines, Hint[] Hints, Hint[] Beside, string[] Clues, string[] Talks, string[] Calls, string[] Traces, string Room);

/// <summary>What follows when a name is typed, letter by letter.</summary>
/// <param name="Call">Is heard first; "" for none.</param>
/// <param name="After">Only once this has happened, or, with <paramref name="Before"/>, as long as it hasn't.</param>
public sealed record HuntLine(string Name, string Call, Consequence[] Then, Fact? After, Fact? Before);

/// <param name="Lamp">Its server; or the letter of its stage, where it has none.</param>
/// <param name="City">Where the van stands once its lamp is only a lamp.</param>
/// <param name="Spared">What is typed below the map when the lamp turns out to be only a lamp before anybody has been there; "" for nothing.</param>
public sealed record HuntVan(string Lamp, string City, string Spared);

/// <param name="Seeks">It helps whoever looks for a line and gets no further, and is shown to nobody else.</param>
public sealed record HuntComment(string Text, bool Seeks);

/// <summary>What a clue shows on the map.</summary>
/// <param name="Hides">Clues whose places it takes.</param>
/// <param name="Road">Cities along which a van is on its way there; none when it stands.</param>
public sealed record HuntPoint(string Clue, string City, string[] Hides, string[] Road);
