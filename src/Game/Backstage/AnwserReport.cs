using static Game.Theme;
using static Game.Wellnigh;

namespace Game;

/// <summary>Shows the questions from calls and the player's answers as a form, which is filed and can't be changed.</summary>
sealed class AnwserReport : Component
{
    const float Breadth = 1128, RowHeight = 76, RowStep = RowHeight + 8;
    const float OptionHeight = 56, ListWidth = 480, ListMargin = 10;

    readonly SceneObject sheet;
    SceneObject? choiceBox;
    SceneObject? notice;

    /// <param name="sheet">The paper on which the form is printed.</param>
    internal AnwserReport(ReportQuestion[] questions, SceneObject sheet)
    {
        this.sheet = sheet;
        this.Name("answers").At(0, 0, Breadth, questions.Length * RowStep);
        foreach (var (i, question) in questions.Index())
        {
            var row = MakeRow(i + 1, question);
            Object.Add(row.FromTopLeft(0, i * RowStep, Breadth, RowHeight));
        }
    }

    /// <summary>Makes a row with a question and its answer. A click on it opens the list of all possible answers.</summary>
    SceneObject MakeRow(int number, ReportQuestion question)
    {
        var row = new SceneObject($"question{number}");
        var ground = new Panel { Color = Clear, Radius = 4 };
        var button = new Button { Face = ground, Colors = [Clear, Amber.WithAlpha(40), Amber.WithAlpha(70), Clear] };
        button.Clicked += () => ShowAnswers(row, question);

        var numberLabel = OneLine($"({number})", 22, Brand.Soft);
        var questionLine = MakeLine("^houtai134", question.Text);
        var answerLine = MakeLine("^houtai135", GivenAnswer(question), bold: true);
        return row.With(ground).With(button).WithChildren(
            numberLabel.FromTopLeft(8, 5, 50, 32),
            questionLine.AlongTop(top: 5, height: 32, left: 60, right: 12),
            answerLine.AlongTop(top: 38, height: 32, left: 60, right: 12),
            Rule(Brand.Line).AlongBottom(height: 1));
    }

    static Text MakeLine(string caption, string text, bool bold = false) =>
        OneLine("", 22, Brand.Ink, bold: bold).Saying(() => $"<color=#4E727B>{I18N.Say(caption)}</color>{I18N.Say(text)}");

    /// <summary>Returns the answer that the player has given, or a text which says that the question was never asked.</summary>
    static string GivenAnswer(ReportQuestion question)
    {
        const string notAsked = "^houtai137";
        var answerIndex = playerdata.cioAnwser.GetValueOrDefault(question.Text, -1);
        // The answer may come from an older version of the game, which had others.
        return question.Answers.ElementAtOrDefault(answerIndex) ?? notAsked;
    }

    /// <summary>Opens the list of possible answers beside a question.</summary>
    void ShowAnswers(SceneObject row, ReportQuestion question)
    {
        if (choiceBox is { Alive: true }) return;
        var list = MakeAnswerList(question);
        var surroundings = new Area().Object.OnClick(HideChoiceBox);
        choiceBox = Group("choicebox", surroundings.Fill(), list);
        sheet.Add(choiceBox.Fill());

        var height = question.Answers.Length * OptionHeight + 2 * ListMargin;
        var rowCenter = choiceBox.FromScreen(new(row.ScreenRect.MidX, row.ScreenRect.MidY));
        var lowestY = height / 2 - sheet.Height / 2 + 20;      // the list stays on the sheet
        list.At(300, MathF.Max(rowCenter.Y, lowestY), ListWidth, height);
        choiceBox.FadeIn(0.2f);
    }

    /// <summary>Makes the list of possible answers. A click on any of them only says that the form can't be changed.</summary>
    SceneObject MakeAnswerList(ReportQuestion question)
    {
        var options = Column(0);
        foreach (var answer in question.Answers)
        {
            var option = QuietButton(answer, ShowCannotChange, brand: Brand);
            options.Add(option.At(0, 0, 0, OptionHeight));
        }
        var paper = new Panel { Color = SkiaSharp.SKColors.White, Border = Brand.Accent, Radius = 8, Shadow = 24 };
        return paper.Name("choicelist").WithChildren(options.Fill(ListMargin));
    }

    void ShowCannotChange()
    {
        notice = WebNotice(Brand, "^houtai136", "^btn_close", radius: 14, onClose: HideNotice);
        notice.Active = true;
        sheet.Add(notice);
    }

    void HideNotice()
    {
        notice?.Destroy();
        HideChoiceBox();
    }

    void HideChoiceBox() => choiceBox?.FadeTo(0, 0.2f).Then(choiceBox.Destroy);
}
