/*
 * Builds the window of a cracker run and changes its look as the run goes on. The constructor lays
 * out three scrambled fields, a box of tubes, a hidden failure box in the same place, and the
 * progress display. The run's routines call StartScramble, whose timers keep the random parts
 * moving, then ShowPercent, and at the end EndScramble followed by ShowResult or ShowFailed.
 * EndScramble has to come before either result, because a running timer would overwrite what they
 * show. Light combines isFound, isHovered and the ownership of the clue into the highlight of the
 * box.
 */
using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

partial class PasswordDialog2
{
    const int TubeCount = 8;
    const float Edge = 36, TubeGap = 14, TubeBreadth = 92;
    /// <summary>
    /// Gaps lie only between tubes, so there is one fewer than tubes: 8 * 92 + 7 * 14 = 834.
    /// </summary>
    const float TubesWidth = TubeCount * TubeBreadth + (TubeCount - 1) * TubeGap;

    readonly Scramble[] scrambles = [new(), new(), new()];
    readonly Tube[] tubes = Tube.MakeRow(TubeCount, TubeBreadth);
    readonly PasswordNumUI symbolStrip = new();
    readonly Panel tubeBox = new() { Color = Brand.Sheet, Radius = 18, Border = Brand.Line };
    readonly SceneObject failureBox;
    readonly Text reason = Paragraph("", Body, Brand.Ink, TextAlign.Top);
    readonly Meter slider = Meter(10, Brand);
    readonly Text status = OneLine("^password_trying", brand: Brand);
    readonly Text percentage = OneLine("0%", align: TextAlign.Right, brand: Brand);
    readonly Panel[] dots = [.. Enumerable.Range(0, 9).Select(_ => Block(Brand.Line, radius: 5).At(0, 0, 10, 10))];
    /// <summary>
    /// Index into dots of the one that is lit; MoveDot keeps it within the array.
    /// </summary>
    int litDot;
    bool isHovered;

    [Sample(After = 8)]
    static void Sample()
    {
        var clueToPassword = Samples.Clue(clue => clue.passwordID != "");
        var password = Clue.Row(PasswordOf(clueToPassword))!;
        Windows.Open(new PasswordDialog2(Clue.Text(password), password.ID.ToString(), knownPercent: 100));
    }

    /// <summary>
    /// An empty password can't be solved, so this run fails, and 30 percent leads to the "not yet"
    /// reason.
    /// </summary>
    [Sample(":failed")]
    static void Failed() => Windows.Open(new PasswordDialog2(password: "", passwordClue: "", knownPercent: 30));

    [Template("Dialog/passwordDialog2")]
    static SceneObject Empty() => new PasswordDialog2(password: "", passwordClue: "", knownPercent: 0);

    /// <summary>
    /// The boxes must be filled before Window is called, since its content list places them. The
    /// width comes from the tubes: 834 + 2 * 36 + 48 = 954, which leaves the tube box 882 wide, 48
    /// more than its row.
    /// </summary>
    internal PasswordDialog2(string password, string passwordClue, float knownPercent)
    {
        Password = password;
        this.passwordClue = passwordClue;
        this.knownPercent = knownPercent;
        width = TubesWidth + 2 * Edge + 48;
        height = 620;
        FillTubeBox();
        failureBox = MakeFailureBox();
        Window(this, "^password_title", icon: "tool-password", color: Brand.Ground, content:
        [
            Row(20, scrambles.Select(field => field.Object)).FromTopLeft(Edge, 32, width - 2 * Edge, 92),
            tubeBox.Fill(left: Edge, top: 152, right: Edge, bottom: 152),
            failureBox.Fill(left: Edge, top: 152, right: Edge, bottom: 152).Hide(),
            slider.AlongBottom(bottom: 104, height: 10, sides: Edge),
            status.AlongBottom(bottom: 52, height: 34, left: Edge, right: 220),
            percentage.FromBottomRight(Edge, 52, 180, 34),
            Row(12, dots.Select(dot => dot.Object)).FromBottomLeft(Edge, 24, 200, 10),
        ]);
        this.At(-240, -20);
    }

    /// <summary>Adds the tubes and the strip of symbols. A click on the box takes the password.</summary>
    void FillTubeBox()
    {
        // A pressed button counts as hovered too, so the highlight doesn't go out during a click.
        var button = new Button { ShowState = state => Hover(state is ButtonState.Hovered or ButtonState.Pressed) };
        // Clicks before the password is found do nothing, because GetPassword checks that itself.
        button.Clicked += GetPassword;
        tubeBox.Name("imgBk").Object.With(button).WithChildren(
            Row(TubeGap, tubes.Select(tube => tube.Object)).At(-TubesWidth / 2, 26, TubesWidth, TubeBreadth * 1.7f),
            symbolStrip.AlongBottom(bottom: 16, height: 44, sides: 20));
    }

    SceneObject MakeFailureBox()
    {
        var title = OneLine("^password_failed", Title, Brand.Ink, TextAlign.Center, bold: true);
        var box = new Panel { Color = Danger.Mix(Brand.Sheet, 0.82f), Radius = 18, Border = Danger };
        return box.Name("passwordFailed").WithChildren(
            Icon("lock", 44, Danger).FromTop(28),
            title.AlongTop(top: 82, height: 40, sides: 24),
            reason.AlongTop(top: 130, height: 0, sides: 60));
    }

    /// <summary>
    /// Takes 0 to 100, while the slider takes 0 to 1: after 2 of 8 tubes, 25 gives "25%" and 0.25.
    /// </summary>
    void ShowPercent(float percent)
    {
        percentage.SetText($"{percent:0}%");
        slider.AnimateTo(percent / 100, 0.4f);
    }

    // --- while the run lasts -----------------------------------------------------------------------------------

    void StartScramble()
    {
        // The three fields start at different delays, so they don't all begin to flicker at once.
        // These timers run until EndScramble stops them.
        Repeat(first: 0.1f, every: 0.03f, scrambles[0].Change);
        Repeat(first: 0.5f, every: 0.03f, scrambles[1].Change);
        Repeat(first: 0.3f, every: 0.03f, scrambles[2].Change);
        Repeat(first: 0.1f, every: 0.5f, MoveDot);
        Repeat(first: 0.1f, every: 0.06f, Roll);
        symbolStrip.Begin();
    }

    /// <summary>Stops everything that changes at random, and highlights the password's characters in the three fields.</summary>
    void EndScramble(string password)
    {
        // Must come first: a later tick of Change could overwrite a mixed-in character or drop the
        // highlights.
        StopTimers();
        symbolStrip.End();
        // The fields get characters 1 to 3, 4 and 5, and the rest, so eight characters split 3, 2,
        // 3. After a failure the password is empty, and each call just clears the last highlight.
        scrambles[0].MixIn(password.Take(3));
        scrambles[1].MixIn(password.Skip(3).Take(2));
        scrambles[2].MixIn(password.Skip(5));
    }

    void MoveDot()
    {
        dots[litDot].Color = Brand.Line;
        // The remainder wraps the index from 8 back to 0 with nine dots.
        litDot = (litDot + 1) % dots.Length;
        dots[litDot].Color = Brand.Accent;
    }

    /// <summary>
    /// Evaluated anew at each use, so a tube drops out of Roll as soon as the run has lit it.
    /// </summary>
    IEnumerable<Tube> UnsolvedTubes => tubes.Where(tube => !tube.IsLit);

    /// <summary>Shows random characters in the tubes that aren't solved yet.</summary>
    void Roll()
    {
        foreach (var tube in UnsolvedTubes) tube.Show(Scramble.RandomCharacter().ToString(), lit: false);
    }

    // --- after the run -----------------------------------------------------------------------------------------

    void ShowResult()
    {
        // Tubes beyond the end of a short password were never lit and still show a random
        // character, so they are blanked.
        foreach (var tube in UnsolvedTubes) tube.Show("", lit: false);
        status.SetText(IsPasswordTaken ? "^getitem" : "^password_result");
        // Needs isFound, which the run sets just before; without it Light would return at once.
        Light();
    }

    void ShowFailed()
    {
        tubeBox.Object.Active = false;
        failureBox.Active = true;
        status.Object.Active = false;
        reason.SetText(FailureReason);
    }

    /// <summary>
    /// The order of the cases matters. At 100 percent no clue is lacking, so the cause is called
    /// unknown. At 0 with no missing clues, the slots' own reason is given. Otherwise, for example
    /// at 30, the text names the percentage and adds a hint if MissingFacts has one.
    /// </summary>
    string FailureReason()
    {
        if (knownPercent == 100) return I18N.Say("^password_failed_unknown");
        if (knownPercent == 0 && MissingFacts is null) return I18N.Say(UselessReason);
        var percentReached = I18N.Say("^password_failed_notyet", $"{knownPercent:0}");
        return I18N.JoinSentences(percentReached, MissingFacts?.NextHint(tried: true) ?? "");
    }

    void Hover(bool over)
    {
        // Stored even during the run, so that ShowResult highlights the box at once if the pointer
        // is already on it.
        isHovered = over;
        Light();
    }

    /// <summary>Highlights the password that was found while it is hovered, and for good once the player has taken it.</summary>
    void Light()
    {
        if (!isFound) return;
        var lit = isHovered || IsPasswordTaken;
        tubeBox.Color = lit ? Brand.Accent.Mix(Brand.Sheet, 0.85f) : Brand.Sheet;
        tubeBox.Border = Brand.Accent;
        foreach (var tube in tubes) tube.Color = lit ? new(0xFF2A1A0C) : Tube.Glass;
    }

    /// <summary>A field of characters that change at random.</summary>
    sealed class Scramble : Panel
    {
        const string chars = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
        const int Length = 25, Lines = 3;

        /// <summary>
        /// All lines in one flat array of 25 * 3 = 75 characters; line breaks are added only when
        /// the text is built.
        /// </summary>
        readonly char[] field = [.. Enumerable.Range(0, Length * Lines).Select(_ => RandomCharacter())];
        readonly Text words = new()
        {
            Style = new()
            {
                Font = "mono", Size = Small, Color = Brand.Soft.WithAlpha(120), Align = TextAlign.Center,
                Rich = false, Wrap = false, LineSpacing = 1.1f,
            },
        };

        public static char RandomCharacter() => chars[RandomSource.Shared.Next(chars.Length)];

        public Scramble()
        {
            Color = Brand.Sheet;
            Radius = 10;
            TakesPointer = false;
            Object.SizeDelta = new(280, 92);
            Object.ClipChildren(cornerRadius: Radius);
            this.WithChildren(words.Fill());
            Refresh([]);
        }

        /// <summary>Replaces one character, which sometimes lights up.</summary>
        public void Change()
        {
            var place = RandomSource.Shared.Next(field.Length);
            field[place] = RandomCharacter();
            // One change in ten lights the new character. The next change replaces the tints, so
            // the flash lasts one tick.
            Refresh(RandomSource.Shared.Next(10) == 9 ? [place] : []);
        }

        /// <summary>Shows these characters at random places, highlighted and in their order.</summary>
        public void MixIn(IEnumerable<char> characters)
        {
            var kept = characters.ToArray();
            var allPlaces = Enumerable.Range(0, field.Length);
            // Shuffling all indexes and taking the first few gives distinct places, so no
            // character overwrites another. Sorting them keeps the reading order: "abc" at 40, 7
            // and 61 becomes a at 7, b at 40, c at 61.
            var places = allPlaces.OrderBy(_ => RandomSource.Shared.Next()).Take(kept.Length).Order().ToArray();
            foreach (var (place, character) in places.Zip(kept)) field[place] = character;
            Refresh(places);
        }

        /// <param name="bright">Indexes of the characters to highlight.</param>
        void Refresh(int[] bright)
        {
            words.Content = string.Join('\n', field.Chunk(Length).Select(line => new string(line)));
            words.Tints = [.. bright.Select(place => new Tint(IndexInText(place), 1, SKColors.White))];

            static int IndexInText(int place)
            {
                // The text has one line break more than the field for each full line before the
                // place: 24 stays 24, 25 becomes 26, and 74 becomes 76.
                var lineBreaksBefore = place / Length;
                return place + lineBreaksBefore;
            }
        }
    }
}
