/*
 * Spoils the game's story in one place per test case and checks that the builder reports it. The
 * constructor copies the YAML files of `ContentFixture.Source` into a temporary folder,
 * `Is_refused` swaps one piece of text in one copied file, builds a `Story` from the folder and
 * looks for the expected message among its errors, and `Dispose` removes the folder. xUnit makes a
 * new instance of the class for each row of data, so a row starts from an unspoiled copy, and the
 * source itself is only read.
 */
using ContentBuilder;

namespace Game.Tests;

/// <summary>
/// The game's own story with one mistake in it. The builder refuses
/// whatever would leave the player stuck, and its message names the place.
/// </summary>
public sealed class WrongContentTests : IDisposable
{
    /// <summary>
    /// "story" is only a prefix: the runtime adds random characters to it, so rows and test runs
    /// that overlap in time don't write into each other's files.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("story");

    /// <summary>
    /// Runs once per row, before `Is_refused`, so the edit of one row can't reach another. Four
    /// rows, for example, replace the same `reset 1400001` in chapters/110001/rules; with a shared
    /// copy the second of them would no longer find its text. The price is a full copy of the YAML
    /// files for each row.
    /// </summary>
    public WrongContentTests()
    {
        // Goes through the subfolders too, because the story's files refer to each other: `file:
        // zhadan07` in chapters/110005/targets is refused because there is no
        // circuits/zhadan07.yaml. Pictures and sounds aren't YAML and stay behind; `Is_refused`
        // points `Media.Check` to them.
        foreach (var file in Directory.EnumerateFiles(ContentFixture.Source, "*.yaml", SearchOption.AllDirectories))
        {
            // Keeps the path below the source, since the rows address files by it. The same name,
            // such as rules.yaml, occurs in several chapters, so in a flat folder the copies would
            // collide and `File.Copy`, which doesn't overwrite here, would throw.
            var copy = Path.Combine(folder.FullName, Path.GetRelativePath(ContentFixture.Source, file));
            // `File.Copy` doesn't create folders. This makes the whole chain, such as chapters and
            // then 110001, and does nothing where it exists, so it can run for each file.
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>
    /// xUnit calls this after each row, passed or failed. The folder is full by then, and without
    /// `recursive` the deletion would throw.
    /// </summary>
    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// A row gives a file without its extension, a text that stands in it, the text put in its
    /// place and a part of the expected message. An empty `wrong` takes the text out; a `wrong`
    /// that repeats `right` adds to it. Some numbers can be checked by hand: `percent: 40` lowered
    /// to 10 takes 30 from 100, hence "70 %"; "Tidewater Savings" has 17 characters with its space,
    /// one more than the 16 of a mailbox, while "Tidewater Bank" has 14; "Works Seven" has 11, and
    /// a tab holds 8.
    /// </summary>
    [Theory]
    [InlineData("chapters/110001/calls", "  voice: 9\n", "  voice: 9\n  first: -1\n", "would never begin")]
    [InlineData("chapters/110001/calls", "  summary: { en: Edwin posts at nine, cn: Edwin总在九点发帖 }\n", "", "`log` notes")]
    [InlineData("talks/videoDialog3700036", "end: [played, log]\n", "", "only a call that is logged has a `summary`")]
    [InlineData("chapters/110002/persons", "name: Elsie Marrow, sign: [0, 5]", "name: Elsie Marrow, sign: [0, 4]", "which person 3100012 doesn't use")]
    [InlineData("talks/videoDialog3700077", "console: 1\n    effect: music 10\n    replies:", "console: 1\n    effect: music 10\n    answers:", "one of two `replies`")]
    [InlineData("talks/videoDialog110001", "voice: 0", "voice: 0\nitemid: 10001", "end: [clues 10001]")]
    [InlineData("chapters/110002/mails", "{ picture: c2_pass*, clue: 10109 }", "{ picture: c2_pass*, clue: [10109, 10097] }", "a picture gives one clue")]
    [InlineData("chapters/110000/posts", "imagehighlight: 10058", "imagehighlight: [10058, 10002]", "a picture gives one clue")]
    [InlineData("chapters/110001/mails", "en: Tidewater Bank (", "en: Tidewater Savings (", "\"Tidewater Savings\" is cut after 16 letters in a mailbox")]
    [InlineData("chapters/110005/pages", "en: Works 7,", "en: Works Seven,", "\"Works Seven\" is cut after 8 letters on its tab")]
    [InlineData("chapters/110001/clues", "  role: 3100003\n", "", "clue 10001 is nobody's")]
    [InlineData("chapters/110001/clues", "  passwordID: 10010\n", "", "for a password")]
    [InlineData("chapters/110001/clues", "percent: 40\n", "percent: 10\n", "the facts about Edwin Snyder for password 10010 add up to 70 %, not to 100")]
    [InlineData("boards/4003", ", at: 1 }", " }", "no piece belongs to place 1: at: 1")]
    [InlineData("chapters/110002/serverfiles", "files: c2_vault_accounts", "del: 10114, files: c2_vault_accounts", "only a recording can be deleted")]
    [InlineData("machines/3300002", "lines: [^c2_vault_mirela]", "lines: []", "needs its title")]
    [InlineData("chapters/110002/serverfiles", ", del: 10114", "", "only delete it")]
    [InlineData("guides/110002", "until: 10104", "until: 10096", "nobody is told where clue 10104 is")]
    [InlineData("guides/110002", "after: 10095", "after: opened 1500024", "nobody is told how to come to that: some hint has 1500024")]
    [InlineData("guides/110001", "say: { en: \"Read the letter \\\"My father\\\".\", cn: 看看《我父亲》那封信。 }", "say: Read the letter.", "where does one look? say: { en: ..., cn: ... }")]
    [InlineData("guides/110002", "until: 10104\n  after: 10096", "until: 10100\n  after: 10095", "never appears")]
    [InlineData("guides/110002", "at: page 20150", "at: pages 20150", "a hint leads back to a place: page, mail, tool")]
    [InlineData("guides/110002", "at: page 20150", "at: board 20150", "20150 is not in boards")]
    [InlineData("guides/110004", "after: 10348\n  at: mail 1500063", "after: 10341\n  at: mail 1500063", "leads to letter 1500063, and nobody has it then")]
    [InlineData("chapters/110004/opinion", "city: dreg", "city: drag", "there is no city drag")]
    [InlineData("shows/110005", "right: { en: That's it. Yes.", "rigt: { en: That's it. Yes.", "right is missing")]
    [InlineData("shows/110005", "  - ID: 4\n", "  - ID: 3\n", "`wishes` are missing: 4")]
    [InlineData("shows/110005", "  lost:", "  over:", "the scene `lost`")]
    [InlineData("circuits/zhadan04", "last: 1", "", "the hunt never ends")]
    [InlineData("terminals/110005", "  - { en: closing the book, cn: 正在把书合上 }\n", "", "`ends` are two lines")]
    [InlineData("chapters/110005/targets", "file: zhadan01", "file: zhadan07", "there is no circuits/zhadan07.yaml")]
    [InlineData("circuits/zhadan04", "[12, 7, 12, 2]", "[12, 9, 12, 2]", "leaves the board")]
    [InlineData("circuits/zhadan04", "open: [12, 5]", "open: [5]", "places are whole numbers")]
    [InlineData("waterpipes/waterpipepanel01", "┌───┐", "┌──╷┐", "the water doesn't reach")]
    [InlineData("chapters/110004/calls", "contest Digging", "contest Dogging", "there is no contest Dogging")]
    [InlineData("chapters/110004/pages", "condition: 10341\n  type: 1\n  Jump: 1400054", "condition: 10344\n  type: 1\n  Jump: 1400054", "posts 1600150, which needs accounts 1400054, which needs pages 20285, which needs clues 10344")]
    [InlineData("chapters/110001/accounts", "password: Nine1950", "password: not a word of this at nine", "accounts 1400002 needs clues 10006")]
    [InlineData("chapters/110001/accounts", "password: Quota142", "password: Quota143", "no clue says \"Quota143\", so nobody could log in here")]
    [InlineData("chapters/110001/pages", "tab: { en: Forum, cn: 论坛 }", "tab: Vurodev", "the game opens a tab \"vurodev\" by itself")]
    [InlineData("grumbly/110003", "quotes: 0", "quotes: 7", "quotes must be a number from 0 to ")]
    [InlineData("grumbly/110003", "picture: halcourt", "picture: halcort", "there is no portrait halcort")]
    [InlineData("boards/4001", "right: 1", "right: 1, clue: 10004", "clue means nothing here")]
    [InlineData("chapters/110004/phonebook", "condition: 4007", "condition: 4008", "which needs boards 4008")]
    [InlineData("talks/videoDialog3700077", "window Dialog/badend/badendvan", "window Dialog/badend/badendvon", "there is no window Dialog/badend/badendvon")]
    [InlineData("talks/videoDialog3700077", "effect: lastword", "effect: tool 3", "there is no tool 3")]
    [InlineData("talks/videoDialog3700077", "effect: lastword", "effect: failed lure", "one fails at")]
    [InlineData("chapters/110001/pages", "Jump: defoss", "Jump: defos", "there is no site defos")]
    [InlineData("chapters/110001/accounts", "password: Nine1950", "password: Tide.050", "nobody could type this one")]
    [InlineData("chapters/110001/news", "picname: ", "picnam: ", "needs its picture")]
    [InlineData("machines/3300001", "password: { en: gannet, cn: 塘鹅 }, ", "", "the calendar never comes in")]
    [InlineData("machines/3300001", "hint: { en: \"C as in choir, from the top\", cn: \"合唱团开嗓的那个C，从上面起笔\" }", "hint: { picture: c2_box }", "only a code or a password")]
    [InlineData("boards/4001", "  - choose: { en: \"Who deleted", "  - found: Yes.\n    choose: { en: \"Who deleted", "or none does")]
    [InlineData("boards/4003", "at: 1 }", "at: first }", "at must be a number, not \"first\"")]
    [InlineData("boards/4003", "左右是反的。, right: 1", "左右是反的。, right: 0", "no piece is right")]
    [InlineData("boards/4001", "right: 1", "right: true", "right is 1 for yes or 0 for no, not \"true\"")]
    [InlineData("circuits/zhadan04", "last: 1", "last: 0", "the hunt never ends")]
    [InlineData("boards/4003", "mistake: locks", "mistake: looks", "there is no mistake looks, only stays")]
    [InlineData("boards/4006", "face: john, at: 3", "at: 3", "or the page two `sides`")]
    [InlineData("boards/4009", "9月11日起的\\n照片上都亮着\", picture: event05/c5_window", "9月11日起的\\n照片上都亮着\"", "each card shows something: picture")]
    [InlineData("boards/4009", "  - set:", "  - mistake: clears\n    set:", "only a page to `choose`")]
    [InlineData("chapters/110001/mails", "  title: { en: \"173 evenings!\", cn: 173个晚上！ }\n", "", "letter 1500005 needs its title")]
    [InlineData("chapters/110005/rules", "  porter: {", "  portier: {", "no row called portier: ")]
    [InlineData("chapters/110005/rules", "  old light: { news: 1300167 }", "", "no row is called old light")]
    [InlineData("chapters/110005/rules", "won Hunt", "won Hant", "there is no contest Hant: Attack, Digging, Duel, Hunt, Opinion, Stream")]
    [InlineData("chapters/110005/rules", "won Hunt", "handin Hunt", "leave out \"Hunt\"")]
    [InlineData("talks/videoDialog3700068", "tell open", "tell opan", "nobody listens for \"opan\"; there is tear")]
    [InlineData("chapters/110001/chats", "drawnWay", "drawnWey", "there is no window Chat/drawnWey")]
    [InlineData("chapters/110002/serverfiles", "type: 0", "type: 0, del: 10114", "only a recording can be deleted")]
    [InlineData("machines/3300001", "code: \"0419\"", "code: 04l9", "nobody could type 04l9 on a pad of digits")]
    [InlineData("machines/3300001", "    code: \"0419\"\n", "", "nobody could open this: lock: code needs a `code` of 1 to 9 digits")]
    [InlineData("machines/3300001", "wallpaper: c2_lure_choir", "wallpaper: c2_lure_chior", "there is no picture Image/c2_lure_chior")]
    [InlineData("machines/3300001", "hint: ^c2_phone_diary_hint", "hint: { picture: c2_bax }", "there is no picture Image/c2_bax")]
    [InlineData("chapters/110002/targets", "method: 0", "method: 2", "2 is none of 0 telephone, 1 server")]
    [InlineData("chapters/110002/serverfiles", "type: 0", "type: 3", "3 is none of 0 folder, 1 file")]
    [InlineData("machines/3300002", "seconds: 120", "seconds: 0", "seconds must be a number of at least 30, not \"0\"")]
    [InlineData("machines/3300002", "left: 90", "left: 190", "left must be a number from 1 to 120, not \"190\"")]
    [InlineData("machines/3300002", "look: accounts", "look: account", "there is no look account, only wave, accounts, letters, log")]
    [InlineData("machines/3300001", "app: settings", "app: alarms", "there is no app alarms, only messages, diary, calendar, pictures, music, settings, browser")]
    [InlineData("machines/3300001", "lock: code", "lock: cod", "there is no lock cod, only none, never, code, password, pattern, questions")]
    [InlineData("machines/3300001", ", track: 19", "", "which piece plays in it?")]
    [InlineData("chapters/110001/chats", "infoType: 3.0", "infoType: 5.0", "5.0 is none of 0 text, 1 picture, 2 sticker, 3 card")]
    [InlineData("chapters/110004/opinion", "type: 6.0", "type: 5.0", "5.0 is none of 0 everyday, 4 vorla, 6 cities, 8 publiccalm")]
    [InlineData("chapters/110004/opinion", "newslv: 1", "newslv: 7", "7 is no number from 1 to 6")]
    [InlineData("chapters/110004/opinion", "group: 5", "group: 6", "6 is no number from 0 to 5")]
    [InlineData("chapters/110001/messages", "chatType: 1", "chatType: 2", "2 is no chatType: 0, 1")]
    [InlineData("chapters/110001/clues", "passwordnumber: 1", "passwordnumber: 8", "8 is no passwordnumber")]
    [InlineData("chapters/110001/clues", "percent: 40\n", "percent: -40\n", "-40 is no number from 1 to 100")]
    [InlineData("chapters/110000/posts", "imagehighlight: 10058", "imagetype: 1\n  imagehighlight: 10058", "posts have no imagetype")]
    [InlineData("chapters/110003/mails", "info: nineMinutes", "info: nineMinuts", "there is no window Email/nineMinuts")]
    [InlineData("chapters/110003/mails", "  reasoningID: 10225\n", "", "nobody could open this letter")]
    [InlineData("chapters/110004/rules", "achievement zuvedov", "achievement zuvedof", "there is no achievement zuvedof")]
    [InlineData("chapters/110001/rules", "after opened 1500011", "after opened 1500003", "letter 1500003 never comes to the player's own mailbox")]
    [InlineData("chapters/110001/rules", "3700009", "3700101", "the game looks for it in talks/videoDialog3700101.yaml")]
    [InlineData("chapters/110001/rules", "reset 1400001", "allread", "the reports lie in another chapter")]
    [InlineData("chapters/110001/rules", "reset 1400001", "won Opinion", "nothing in this chapter begins Opinion")]
    [InlineData("chapters/110001/rules", "reset 1400001", "lamp", "nothing listens in the lamp")]
    [InlineData("chapters/110001/rules", "reset 1400001", "visit 1400022", "1400022 belongs to chapter 110002")]
    [InlineData("chapters/110003/rules", "code 1500045", "code 1500040", "letter 1500040 has no lock")]
    [InlineData("talks/videoDialog3700063", "after: contest Hunt", "after: contest Duel", "nothing in this chapter begins Hunt")]
    [InlineData("chapters/110001/calls", "  voice: 9\n", "  voice: nine\n", "voice must be a number, not \"nine\"")]
    [InlineData("talks/videoDialog110004", "press: 1", "pace: -5", "pace is a number of seconds, 60 at most")]
    [InlineData("talks/videoDialog110004", "bank: event04", "bank: evnt04", "there is no voice bank evnt04: teach, event01")]
    [InlineData("chapters/110001/accounts", "  type: 2\n", "", "what is this? type: 1 social page, 2 mailbox, 3 chat")]
    [InlineData("chapters/110001/mails", "  type: 4\n", "", "the links of this letter open nothing")]
    [InlineData("chapters/110005/phonelines", "EndType: 4", "EndType: 0", "no talk with 3700011 ends with EndType: 4")]
    [InlineData("chapters/110005/rules", "silence ^c5_cody_gone", "silence ^c5_cody_gne", "there is no text ^c5_cody_gne")]
    [InlineData("backstage/wellnigh", "number: 1", "number: 99", "number must be a number from 1 to 14, not \"99")]
    [InlineData("forum/110001", "page: anwang", "page: anwong", "there is no site anwong")]
    [InlineData("routes/3600002", "map: ", "map: x", "there is no picture Tools/x")]
    [InlineData("talks/videoDialog3700064", "effect: tell pulse", "effect: tell dark much", "nobody listens for \"dark much\"")]
    [InlineData("talks/videoDialog110004", "emailid: 1500060\n", "", "`task` hands over a letter")]
    [InlineData("chapters/110004/rules", "clue 10349: achievement manyyearrecord", "clue 10349: result 5", "leave out \"5\"")]
    [InlineData("chapters/110004/rules", "clue 10349: achievement manyyearrecord", "clue 10349: silence ^c5_cody_gone", "only whoever is rung can keep silence")]
    [InlineData("chapters/110001/chapter", "tbnum: [1400001]", "tbnum: [1400002]", "1400002 has no social page")]
    public void Is_refused(string file, string right, string wrong, string message)
    {
        var path = Path.Combine(folder.FullName, file + ".yaml");
        // Read as one string, so that `right` can span several lines. The rows write a bare `\n`
        // for the end of a line, so in a file saved with `\r\n` such a text wouldn't be found.
        var text = File.ReadAllText(path);
        // Guards the row itself: once the story is reworded and `right` is gone, the test fails
        // here and shows the missing text. Otherwise `IndexOf` would return -1 and the slice below
        // would throw without naming the cause.
        Assert.Contains(right, text);
        // If `right` stands in the file several times, the first place is spoiled. A row that
        // means a later one needs a longer text, as `condition: 10341\n  type: 1\n  Jump: 1400054`
        // finds its entry by the neighbouring lines. Ordinal comparison doesn't depend on the
        // machine's culture.
        var at = text.IndexOf(right, StringComparison.Ordinal);
        // Joins the text before, the new piece and the text after, so further occurrences of
        // `right` stay as they are; `Replace` would change them too. If `right: 1`, 8 characters
        // long, is found at 100, the tail begins at 108.
        File.WriteAllText(path, text[..at] + wrong + text[(at + right.Length)..]);
        // A mistake doesn't end the reading with an exception: it is gathered in `story.Problems`,
        // which the last step searches. The whole folder is read, so rules that join several files
        // are tried too.
        var story = new Story(folder.FullName);
        // The media lie outside the copied folder, so this path starts from the real source. The
        // call has to come before the assertion: what it finds is reported through
        // `Problems.Error`, like the story's own mistakes, and a row needn't say which of the two
        // refuses it.
        Media.Check(story, Path.Combine(ContentFixture.Source, "../build/data/Resources"), new HashSet<string>(), story.Problems.Error);
        // One error with the fragment in it is enough, since a single mistake may bring others
        // after it. Letters and case must match exactly. A fragment may stop early: "quotes must
        // be a number from 0 to " leaves out the upper limit, so the row holds whatever that
        // number is.
        Assert.Contains(story.Problems.Errors, error => error.Contains(message));
    }
}
