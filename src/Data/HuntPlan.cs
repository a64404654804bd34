namespace Data;

/// <summary>
/// The hunt for lamps that are about to explode. Each letter begins a stage, in which the player types names into a console.
/// </summary>
/// <param name="Comments">What Vididu types from time to time: three
/// comments for much time left, three for less, and so on.</param>
public sealed record HuntPlan(HuntCalls Calls, HuntStage[] Stages, HuntVan[] Vans, HuntPoint[] Points, HuntComment[] Comments);

/// <summary>The calls of a hunt.</summary>
/// <param name="Dark">When the time is up.</param>
/// <param name="Silence">When the lamp that must not hear silence has heard it.</param>
/// <param name="Pulse">When a pulse has stopped that lamp.</param>
/// <param name="Minute">When the last minute begins; <paramref name="MinuteSealed"/>
/// if the player has found the hidden server.</param>
/// <param name="MinuteOver">When the last minute is over.</param>
public sealed record HuntCalls(string Dark, string Silence, string Pulse, string Minute, string MinuteSealed, string MinuteOver);

/// <summary>A part of the hunt, with a clock of its own.</summary>
/// <param name="Letter">The letter that begins the stage.</param>
/// <param name="Time">Date of the letter.</param>
/// <param name="Seconds">Time until the lamp explodes; 0 for what is left from the stage before.</param>
/// <param name="Servers">Finding the last one ends the stage. A stage without servers is ended by a call.</param>
/// <param name="Hidden">An optional one among them, or "".</param>
/// <param name="Hints">What to do next, in this order; the last one is shown until the stage is over.</param>
/// <param name="HiddenHints">Hints about the hidden server, shown while
/// <paramref name="Hints"/> point at another lamp; the last one says that it is done.</param>
/// <param name="Room">Where Vididu calls from when the stage is lost; "" for the usual place.</param>
/// <param name="Clues">Clues that are taken back when the stage restarts, like its talks, calls and traces.</param>
public sealed record HuntStage(
    string Letter, string Time, int Seconds, string[] Servers, string Hidden, HuntLine[] Lines, Hint[] Hints,
    Hint[] HiddenHints, string[] Clues, string[] Talks, string[] Calls, string[] Traces, string Room);

/// <summary>What follows when the player types a name.</summary>
/// <param name="Call">Call that comes first, or "".</param>
/// <param name="After">Works only after this has happened, and only until <paramref name="Before"/> happens.</param>
public sealed record HuntLine(string Name, string Call, Consequence[] Then, Fact? After, Fact? Before);

/// <param name="Lamp">The server of the van's lamp, or the letter of the stage if the lamp has none.</param>
/// <param name="City">Where the van is once its lamp is harmless.</param>
/// <param name="Spared">Line below the map if the lamp proves harmless before the player has been there, or "".</param>
public sealed record HuntVan(string Lamp, string City, string Spared);

/// <param name="IsHelp">True for a comment that helps a player who can't find the next line; it isn't shown otherwise.</param>
public sealed record HuntComment(string Text, bool IsHelp);

/// <summary>What a clue shows on the map.</summary>
/// <param name="Hides">Clues whose points it replaces.</param>
/// <param name="Road">Cities through which the van drives there; none if it is parked.</param>
public sealed record HuntPoint(string Clue, string City, string[] Hides, string[] Road);
