using Engine;
using SkiaSharp;
using static Game.PasswordDialog1;
using static Game.Theme;

namespace Game;

partial class PasswordDialog2
{
    const float Edge = 36, TubeGap = 14, TubeBreadth = 92;

    Tube[] tubes = null!;
    Scramble[] scrambles = null!;
    readonly PasswordNumUI symbolStrip = new();
    Panel[] dots = null!;
    Panel tubeBox = null!;
    SceneObject failureBox = null!;
    Meter slider = null!;
    Text status = null!, percentage = null!, reason = null!;
    int litDot;
    bool isHovered;

    [Sample(After = 8)]
    static void Sample()
    {
        var password = Clue.Row(Samples.Clue(clue => clue.passwordID != "").passwordID[1..])!;
        Windows.Open<PasswordDialog2>(run => (run.pw, run.trueCode, run.knownPercent) = (Clue.Text(password), password.ID.ToString(), 100));
    }

    [Sample(":failed")]
    static void Failed() => Windows.Open<PasswordDialog2>(run => run.knownPercent = 30);

    [Template("Dialog/passwordDialog2")]
    static SceneObject Look()
    {
        const float breadth = 8 * TubeBreadth + 7 * TubeGap;
        var run = new PasswordDialog2 { width = breadth + 2 * Edge + 48, height = 620 };
        run.tubes = [.. Enumerable.Range(0, 8).Select(_ => new Tube(TubeBreadth))];
        run.scrambles = [.. Enumerable.Range(0, 3).Select(_ => new Scramble())];
        run.dots = [.. Enumerable.Range(0, 9).Select(_ => new Panel { Radius = 5, Color = Brand.Line, TakesPointer = false }.At(0, 0, 10, 10))];
        run.status = OneLine("^password_trying", brand: Brand);
        run.percentage = OneLine("0%", align: TextAlign.Right, brand: Brand);
        run.slider = Kit.Meter(10, Brand);

        var press = new Button { ShowState = state => run.Hover(state is ButtonState.Hovered or ButtonState.Pressed) };
        press.Clicked += run.GetPassword;
        run.tubeBox = new Panel { Color = Brand.Sheet, Radius = 18, Border = Brand.Line };
        run.tubeBox.Name("imgBk").Object.With(press).WithChildren(
            Row(TubeGap, run.tubes.Select(tube => tube.Object)).At(-breadth / 2, 26, breadth, TubeBreadth * 1.7f),
            run.symbolStrip.AlongBottom(bottom: 16, height: 44, sides: 20));

        run.reason = Paragraph("", Body, Brand.Ink, TextAlign.Top);
        run.failureBox = new Panel { Color = Danger.Mix(Brand.Sheet, 0.82f), Radius = 18, Border = Danger }.Name("passwordFailed").WithChildren(
            Icon("lock", 44, Danger).FromTop(28),
            OneLine("^password_failed", Title, Brand.Ink, TextAlign.Center, bold: true).AlongTop(top: 82, height: 40, sides: 24),
            run.reason.AlongTop(top: 130, height: 0, sides: 60)).Fill(left: Edge, top: 152, right: Edge, bottom: 152).Hide();
        return Window(run, "^password_title", icon: "tool-password", color: Brand.Ground, content:
        [
            Row(20, run.scrambles.Select(ani => ani.Object)).FromTopLeft(Edge, 32, run.width - 2 * Edge, 92),
            run.tubeBox.Fill(left: Edge, top: 152, right: Edge, bottom: 152), run.failureBox,
            run.slider.AlongBottom(bottom: 104, height: 10, sides: Edge), run.status.AlongBottom(bottom: 52, height: 34, left: Edge, right: 220), run.percentage.FromBottomRight(Edge, 52, 180, 34),
            Row(12, run.dots.Select(dot => dot.Object)).FromBottomLeft(Edge, 24, 200, 10),
        ]).At(-240, -20);
    }

    void ShowPercent(float percent)
    {
        percentage.SetText($"{percent:0}%");
        slider.AnimateTo(percent / 100, 0.4f);
    }

    // --- while the run lasts -----------------------------------------------------------------------------------

    /// <summary>Starts all parts of the window that change at random.</summary>
    void StartScramble()
    {
        Repeat(first: 0.1f, every: 0.03f, scrambles[0].Change);
        Repeat(first: 0.5f, every: 0.03f, scrambles[1].Change);
        Repeat(first: 0.3f, every: 0.03f, scrambles[2].Change);
        Repeat(first: 0.1f, every: 0.5f, MoveDot);
        Repeat(first: 0.1f, every: 0.06f, Roll);
        symbolStrip.Begin();
    }

    /// <summary>
    /// Stops everything that changes at random. The three fields then
    /// show the password's characters, highlighted among the random ones.
    /// </summary>
    void EndScramble(string password)
    {
        StopTimers();
        symbolStrip.End();
        scrambles[0].MixIn(password.Take(3));
        scrambles[1].MixIn(password.Skip(3).Take(2));
        scrambles[2].MixIn(password.Skip(5));
    }

    void MoveDot()
    {
        dots[litDot].Color = Brand.Line;
        litDot = (litDot + 1) % dots.Length;
        dots[litDot].Color = Brand.Accent;
    }

    /// <summary>Shows random characters in the tubes that aren't solved yet.</summary>
    void Roll()
    {
        foreach (var tube in tubes) if (!tube.IsLit) tube.Show(Scramble.RandomCharacter().ToString(), lit: false);
    }

    // --- after the run -----------------------------------------------------------------------------------------

    void ShowResult()
    {
        foreach (var tube in tubes) if (!tube.IsLit) tube.Show("", lit: false);
        status.SetText(IsPasswordTaken ? "^getitem" : "^password_result");
        Light();
    }

    void ShowFailed()
    {
        tubeBox.Object.Active = false;
        failureBox.Active = true;
        status.Object.Active = false;
        reason.SetText(FailureReason);
    }

    string FailureReason()
    {
        if (knownPercent == 100) return I18N.Say("^password_failed_unknown");
        if (knownPercent == 0 && missingFacts is null) return I18N.Say(uselessReason);
        return I18N.JoinSentences(I18N.Say("^password_failed_notyet", $"{knownPercent:0}"), missingFacts?.NextHint(tried: true) ?? "");
    }

    void Hover(bool over)
    {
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

        readonly char[] field = [.. Enumerable.Range(0, Length * Lines).Select(_ => RandomCharacter())];
        readonly Text words = new() { Style = new() { Font = "mono", Size = Small, Color = Brand.Soft.WithAlpha(120), Align = TextAlign.Center, Rich = false, Wrap = false, LineSpacing = 1.1f } };

        public static char RandomCharacter() => chars[RandomSource.Shared.Next(chars.Length)];

        public Scramble()
        {
            (Color, Radius, TakesPointer) = (Brand.Sheet, 10, false);
            this.WithChildren(words.Fill()).Object.SizeDelta = new(280, 92);
            Object.ClipRadius = Radius;
            Refresh([]);
        }

        /// <summary>Replaces one character, which sometimes lights up.</summary>
        public void Change()
        {
            var place = RandomSource.Shared.Next(field.Length);
            field[place] = RandomCharacter();
            Refresh(RandomSource.Shared.Next(10) == 9 ? [place] : []);
        }

        /// <summary>Shows these characters at random places, highlighted and in their order.</summary>
        public void MixIn(IEnumerable<char> characters)
        {
            var kept = characters.ToArray();
            var places = Enumerable.Range(0, field.Length).OrderBy(_ => RandomSource.Shared.Next()).Take(kept.Length).Order().ToArray();
            foreach (var (place, character) in places.Zip(kept)) field[place] = character;
            Refresh(places);
        }

        /// <param name="bright">Indexes of the characters to highlight.</param>
        void Refresh(int[] bright)
        {
            words.Content = string.Join('\n', field.Chunk(Length).Select(line => new string(line)));
            // A line break follows each row.
            words.Tints = [.. bright.Select(place => new Tint(place + place / Length, 1, SKColors.White))];
        }
    }
}
