using System.Globalization;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Shows the questions from calls and the player's answers as a form. Its answers can be opened but not changed.</summary>
sealed class AnwserReport : Component
{
    const float Breadth = 1128, RowHeight = 76, OptionHeight = 56;

    ReportQuestion[] asked = [];
    SceneObject sheet = null!, alert = null!;
    SceneObject? choiceBox;

    /// <param name="sheet">The paper on which the form is printed.</param>
    internal static SceneObject Make(ReportQuestion[] questions, SceneObject sheet)
    {
        var report = new AnwserReport { asked = questions, sheet = sheet };
        return Group("answers", questions.Select((_, i) => report.Question(i).At(0, -i * (RowHeight + 8), Breadth, RowHeight))).At(0, 0, Breadth, questions.Length * (RowHeight + 8)).With(report);
    }

    SceneObject Question(int i)
    {
        var brand = Wellnigh.Brand;
        var question = asked[i];
        var givenAnswers = playerdata.cioAnwser;
        // The answer may come from an older version of the game, which had others.
        var answerIndex = givenAnswers.GetValueOrDefault(question.Text, -1);
        var answer = question.Answers.ElementAtOrDefault(answerIndex);
        const string questionLabel = "^houtai134", answerLabel = "^houtai135", notAsked = "^houtai137";
        Text Line(string label, string text, bool bold)
        {
            var line = OneLine("", 22, brand.Ink, bold: bold);
            line.SetText(() => $"<color=#4E727B>{I18N.Say(label)}</color>{I18N.Say(text)}");
            return line;
        }
        var ground = new Panel { Color = Clear, Radius = 4 };
        var button = new Button { Face = ground, Colors = [Clear, Wellnigh.Amber.WithAlpha(40), Wellnigh.Amber.WithAlpha(70), Clear] };
        var row = new SceneObject("question" + (i + 1)).With(ground).With(button).Pin(0, 1);
        button.Clicked += () => ShowAnwser(row, question);
        return row.WithChildren(
            OneLine($"({(i + 1).ToString(CultureInfo.InvariantCulture)})", 22, brand.Soft).FromTopLeft(8, 5, 50, 32),
            Line(questionLabel, question.Text, bold: false).AlongTop(top: 5, height: 32, left: 60, right: 12),
            Line(answerLabel, answer ?? notAsked, bold: true).AlongTop(top: 38, height: 32, left: 60, right: 12),
            Rule(brand.Line).AlongBottom(height: 1));
    }

    /// <summary>Opens the list of possible answers below a question. The form is filed already: a click on any of them only says that it can't be changed.</summary>
    void ShowAnwser(SceneObject row, ReportQuestion question)
    {
        if (choiceBox is { Alive: true }) return;
        var brand = Wellnigh.Brand;
        var height = question.Answers.Length * OptionHeight + 20;
        var list = new Panel { Color = SkiaSharp.SKColors.White, Border = brand.Accent, Radius = 8, Shadow = 24 }.Name("choicelist").WithChildren(
            Column(0, question.Answers.Select(answer => (SceneObject)QuietButton(answer, ShowCannotChange, brand: brand).At(0, 0, 0, OptionHeight))).Fill(margin: 10));
        choiceBox = Group("choicebox", new Area().Fill().Object.OnClick(HideChoiceBox), list).Fill();
        sheet.Add(choiceBox);
        var rowCenter = choiceBox.FromScreen(new(row.ScreenRect.MidX, row.ScreenRect.MidY));
        var lowestY = height / 2 - sheet.Height / 2 + 20;      // the list stays on the sheet
        list.At(300, MathF.Max(rowCenter.Y, lowestY), 480, height);
        choiceBox.Alpha = 0;
        choiceBox.FadeTo(1, 0.2f);
    }

    void ShowCannotChange()
    {
        alert = WebNotice(Wellnigh.Brand, "^houtai136", "^btn_close", radius: 14, onClose: HideAlert);
        alert.Active = true;
        sheet.Add(alert);
    }

    void HideAlert()
    {
        alert.Destroy();
        HideChoiceBox();
    }

    void HideChoiceBox() => choiceBox?.FadeTo(0, 0.2f).Then(choiceBox.Destroy);
}
