using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>What an open application of a telephone shows, each in its own way.</summary>
static class PhonePage
{
    const float Bar = 96;

    internal static readonly Palette Chat = new(Ground: new(0xFF101820), Sheet: new(0xFF25323E), Line: new(0xFF33424F), Ink: new(0xFFF0F4F8), Soft: new(0xFF9DB0C0), Accent: new(0xFF3FB86B));
    static readonly Palette Mine = Chat with { Sheet = new(0xFF1F6B46) };
    internal static readonly Palette Paper = new(Ground: new(0xFFF3EAD6), Sheet: new(0xFFFBF5E8), Line: new(0xFFD9CBB0), Ink: new(0xFF3A3340), Soft: new(0xFF7D6F66), Accent: new(0xFFB0522E)) { Raised = new(0xFF8E4427) };

    public static SceneObject Of(InvadePhoneDialog phone, PhoneApp app) => app.Kind switch
    {
        "messages" => Messages(phone, app),
        "diary" => Diary(phone, app),
        "calendar" => PhoneNet.Calendar(phone, app),
        "music" => InvadeMusicPlayer.Make(phone, app),
        _ => PhoneNet.Settings(phone, app),     // pictures stay shut
    };

    public static Button Back(Action action) => IconButton("chevron-left", action, 44, SKColors.White).Name("back");

    /// <summary>The page under its title, with the way back.</summary>
    internal static SceneObject Frame(Palette look, string title, Action back, params IEnumerable<SceneObject> content) =>
        new Panel { Color = look.Ground }.Fill().Holds([
            .. content, Block(look.Raised).Top(Bar),
            Words(title, Body, SKColors.White, TextAlign.Center, bold: true).Top(40, 70, 48, 70), Back(back).Pin(0, 1).At(12, -46)]).Object;

    internal static ScrollView List(float spacing, float edge, Palette look, params IEnumerable<SceneObject> rows) =>
        Scroll(new SceneObject("list").With(new LayoutGroup { Stretches = true, Spacing = spacing, Left = edge, Right = edge, Top = 18, Bottom = 24 }).Holds(rows), brand: look).Fill(0, Bar);

    // --- messages ----------------------------------------------------------------------------------------------

    static SceneObject Messages(InvadePhoneDialog phone, PhoneApp app)
    {
        void Back() => phone.Open(Messages(phone, app));
        return Frame(Chat, app.Name, phone.ShowHome, List(0, 0, Chat, app.Entries.Select((entry, i) =>
        {
            var face = new Panel { Color = Chat.Ground };
            var button = new Button { Face = face, Colors = [Chat.Ground, Chat.Sheet, Chat.Line, Chat.Ground] };
            button.Clicked += () => phone.Open(Conversation(entry, Back));
            face.Object.With(button);
            var last = entry.Lines[^1];
            var initial = Words("", Title, SKColors.White, TextAlign.Center, bold: true);
            initial.Say(() => I18N.Say(entry.Name)[..1].ToUpperInvariant());
            return face.Name("entry" + i).Holds(
                Block(SKColor.FromHsl(205 + i * 65 % 360, 38, 46), 29).Pin(0, 0.5f).At(20, 0, 58, 58).Holds(initial.Fill()),
                Words(entry.Name, Body, Chat.Ink, bold: true).Top(30, 94, 16, 20),
                Words(last.Text, Small, Chat.Soft).Top(28, 94, 48, 20), Rule(Chat.Line).Bottom(1, 94)).At(0, 0, 0, 94).Object;
        })));
    }

    static SceneObject Conversation(PhoneEntry entry, Action back)
    {
        return Frame(Chat, entry.Name, back, List(8, 18, Chat, entry.Lines.SelectMany(line => new[]
        {
            Words(line.Head, Small, Chat.Soft, TextAlign.Center).At(0, 0, 0, 34), Bubble(line),
        }.Where((_, i) => i > 0 || line.Head != ""))));
    }

    static SceneObject Bubble(MachineLine line)
    {
        var look = line.Mine ? Mine : Chat;
        var said = ClueParagraph(new Passage(line.Text, line.Clue), look, spacing: 1.2f);
        said.AudoWidth(InvadePhoneDialog.Screen - 110);
        var bubble = new Panel { Color = look.Sheet, Radius = 20 };
        bubble.Object.With(new LayoutGroup { Hugs = true, Left = 18, Right = 18, Top = 10, Bottom = 12 });
        return new SceneObject("line").With(new LayoutGroup { Across = line.Mine ? 1 : 0 }).Holds(bubble.Holds(said));
    }

    // --- diary -------------------------------------------------------------------------------------------------

    static SceneObject Diary(InvadePhoneDialog phone, PhoneApp app) =>
        Frame(Paper, app.Name, phone.ShowHome, List(18, 32, Paper, app.Entries.SelectMany(entry => new[] { Words(entry.Name, Head, Paper.Accent, font: "serif").At(0, 0, 0, 62).Object }
            .Concat(entry.Lines.Select(line => ClueParagraph(new Passage(line.Text, line.Clue), Paper, spacing: 1.45f).Object)))));
}
