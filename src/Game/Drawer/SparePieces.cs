using static Game.SparePieces;
using static Game.Theme;

namespace Game;

/// <summary>Pieces of a board that no page uses: words that fill slots, a timeline, and a question with a list.</summary>
static class SparePieces
{
    const float Breadth = 1180, Margin = 40;

    /// <summary>Tag of the slots and hours on which something can be dropped.</summary>
    internal const string SlotTag = "itempanel";

    /// <summary>Colours of the paper on which the pieces lie.</summary>
    internal static Palette Sheet => Paper.SheetPalette;

    [Template("kit-spare-pieces")]
    static SceneObject Look()
    {
        var finalWords = Label("^spare_last", Title, Paper.Red, TextAlign.Center, bold: true);
        (string Key, int Number)[] answers = [("^spare_word1", 0), ("^spare_word2", 1)];
        var question = new ProcessItem("^spare_question", rightAnswer: 1, "^spare_result", answers);
        // The answers and the words are shuffled: their order gives nothing away.
        var sheet = new Panel { Color = Sheet.Ground, Radius = 6, Shadow = 30 }.WithChildren(
            Row(20, MakeTimeline(finalWords)).FromTopLeft(Margin, 36, 0, 200),
            finalWords.Name("laststep").FromTop(246, 800, 40).Hide(),
            MakeAnswer(1).At(-380, 110, 340, 84),
            MakeAnswer(0).At(0, 110, 340, 84),
            MakeAnswer(2).At(380, 110, 340, 84),
            Rule(Sheet.Line).At(0, 30, Breadth - 2 * Margin, 1),
            new SelectItem(0, "^spare_time1").At(-380, -60, 340, 64),
            new SelectItem(1, "^spare_time2").At(0, -60, 340, 64),
            new DragItem(1, "^spare_word2").At(-380, -160, 250, 52),
            new DragItem(0, "^spare_word1").At(0, -160, 250, 52),
            question.FromBottomLeft(Margin, Margin, Breadth - 2 * Margin, 170));
        return Group("pieces", sheet.At(0, 0, Breadth, 860)).Fill();

        static DragAnswer2 MakeAnswer(int id) => new(id, $"^spare_answer{id + 1}");
    }

    /// <summary>Makes the timeline. Each of its hours asks what happened then: a <see cref="QuestionPanel"/>.</summary>
    static List<SceneObject> MakeTimeline(Text finalWords)
    {
        List<SceneObject> hours = [];
        QuestionPanel? next = null;
        // From the last hour to the first, because each has to know the next one.
        for (var i = 2; i >= 0; i--)
        {
            var hour = new QuestionPanel(id: i, $"^spare_time{i + 1}", $"^spare_answer{i + 1}", next, finalWords)
            {
                isneedinit = i == 0,        // the first appears by itself
            };
            hours.Insert(0, hour.At(0, 0, QuestionPanel.Breadth, 200));
            next = hour;
        }
        return hours;
    }

    /// <summary>The slot or hour under the pointer, below the dragged object.</summary>
    internal static T? UnderPointer<T>(SceneObject dragged) where T : Component =>
        Stage.Current.Input.HitTag(Stage.Current.Input.Pixel, SlotTag, except: dragged)?.Get<T>();
}

/// <summary>A word that fills every slot it is dragged over, and then glides back.</summary>
sealed class DragItem : DragPiece
{
    readonly string key;

    public int id { get; }

    public DragItem(int id, string key)
    {
        this.id = id;
        this.key = key;
        var words = OneLine("", Body, Paper.White, TextAlign.Center, bold: true);
        words.SetText(() => "#" + I18N.Say(key).Trim());
        Surface = new Panel { Color = Paper.Blue, Radius = 26 };
        Object.With(Surface);
        this.Name("label" + id).WithChildren(words.Fill(left: 12, right: 12));
    }

    protected override bool AcceptsPointer => true;
    protected override void Started() => Home = Object.Position;
    protected override void OnDropped() => GlideHome();

    protected override void Frame()
    {
        if (IsHeld) UnderPointer<SelectItem>(dragged: Object)?.Refresh(id, key);
    }
}

sealed class SelectItem : Component
{
    readonly Panel frame = new() { Color = Paper.White, Border = Sheet.Line, BorderWidth = 2, Radius = 8 };
    readonly Text contentLabel;

    /// <summary>Id of the right word.</summary>
    readonly int rightWordId;

    /// <summary>Id of the last word that was dragged over the slot; -1 for none.</summary>
    public int answerid { get; private set; } = -1;

    /// <param name="hint">Key of the text in the empty slot.</param>
    public SelectItem(int rightWordId, string hint)
    {
        this.rightWordId = rightWordId;
        contentLabel = OneLine(hint, Body, Sheet.Soft, TextAlign.Center);
        Object.With(frame);
        this.Name("slot" + rightWordId).Tag(SlotTag).WithChildren(contentLabel.Fill(left: 12, right: 12));
    }

    public bool IsRight() => answerid == rightWordId;

    public void Refresh(int id, string key)
    {
        answerid = id;
        contentLabel.SetText(key);
        contentLabel.Color = Sheet.Ink;
        frame.Border = IsRight() ? Paper.Blue : Paper.Red;
    }
}

/// <summary>An answer to be dropped on its hour of the timeline.</summary>
sealed class DragAnswer2 : DragPiece
{
    readonly int id;

    public DragAnswer2(int id, string key)
    {
        this.id = id;
        var words = Label(key, Body, Sheet.Ink, TextAlign.Center);
        Surface = new Panel { Color = Paper.White, Radius = 4, Shadow = 8 };
        Object.With(Surface);
        this.Name("answer" + id).WithChildren(words.Fill(left: 14, right: 14));
    }

    protected override bool AcceptsPointer => true;
    protected override void Started() => Home = Object.Position;

    /// <summary>Gives the answer to the question under the pointer. If it isn't right there, it glides back.</summary>
    protected override void OnDropped()
    {
        var question = UnderPointer<QuestionPanel>(dragged: Object);
        var isAccepted = question is not null && question.TryAnswer(id);
        if (isAccepted) Object.Destroy();
        else GlideHome(0.2f);
    }
}

/// <summary>An hour of the timeline with a covered answer. The right one uncovers it and shows the next hour.</summary>
sealed class QuestionPanel : Component
{
    internal const float Breadth = 350;

    readonly Text dateLabel, answerText;
    readonly Panel answerCover = new() { Color = Sheet.Line, Radius = 6 };

    // A point on the timeline, and the line that leads on from it.
    readonly Panel point = new() { Color = Sheet.Line, Radius = 8, TakesPointer = false };
    readonly Panel line = Block(Sheet.Line);

    readonly SceneObject finalWords;

    public int id { get; }
    public QuestionPanel? nextquestionpanel { get; }

    /// <summary>True for the hour that appears by itself.</summary>
    public bool isneedinit { get; init; }

    bool hasAnswer, hasAppeared;
    public bool isok => hasAnswer;
    public bool iscanclick => hasAppeared;

    /// <param name="finalWords">Shown after the answer of the last hour.</param>
    public QuestionPanel(int id, string date, string answer, QuestionPanel? next, SceneObject finalWords)
    {
        this.id = id;
        nextquestionpanel = next;
        this.finalWords = finalWords;
        dateLabel = OneLine(date, Title, Sheet.Ink, font: "serif");
        answerText = Label(answer, Body, Sheet.Ink, TextAlign.Center);
        answerCover.Object.Alpha = 0;
        Object.With(new Area());
        this.Name("hour" + id).Tag(SlotTag).WithChildren(
            line.FromTopLeft(7, 24, 2, 0),
            point.FromTopLeft(0, 4, 16, 16),
            dateLabel.AlongTop(height: 40, left: 32).Hide(),
            answerCover.AlongTop(top: 56, height: 96, left: 32),
            answerText.AlongTop(top: 56, height: 96, left: 32).Hide());
    }

    protected override void Started()
    {
        if (isneedinit) Init();
    }

    public void Init() => Run(Appear());

    Routine Appear()
    {
        yield return line.Object.SizeTo(2, 130, 0.8f);
        point.Color = Paper.Blue;
        dateLabel.Object.Active = true;
        yield return answerCover.Object.FadeTo(1, 1);
        hasAppeared = true;
    }

    /// <summary>Takes the answer if it is the right one. Until the hour has appeared, it refuses all answers.</summary>
    public bool TryAnswer(int answer)
    {
        if (hasAnswer) return false;
        var isAccepted = hasAppeared && answer == id;
        if (isAccepted) ShowAnswer();
        else Run(FlashRed());
        return isAccepted;
    }

    /// <summary>Uncovers the answer, and shows the next hour or the final words.</summary>
    void ShowAnswer()
    {
        hasAnswer = true;
        answerCover.Object.FadeTo(0, 1);
        answerText.Object.Active = true;
        answerText.Object.FadeIn(0.3f).After(1);
        if (nextquestionpanel is not null) nextquestionpanel.Init();
        else finalWords.Active = true;
    }

    Routine FlashRed()
    {
        answerCover.Color = Paper.Red;
        yield return 0.2f;
        foreach (var alpha in new[] { 0.2f, 1, 0.2f, 1 }) yield return answerCover.Object.FadeTo(alpha, 0.15f);
        answerCover.Color = Sheet.Line;
    }
}

/// <summary>A question with a list of answers, which unfolds when its field is pressed. The right one shows the result.</summary>
sealed class ProcessItem : Component
{
    const float UnfoldTime = 0.3f;

    readonly Text questionText;

    /// <summary>The chosen answer.</summary>
    readonly Text contentLabel = OneLine("^spare_choose", Body, Sheet.Soft);
    readonly SceneObject answerList = Row(12);
    readonly Text resultText = Label("", Body, Paper.Blue);
    readonly int rightAnswer;
    readonly string resultKey;
    bool isListOpen;

    /// <summary>Number of the chosen answer; -1 for none.</summary>
    public int answerpos { get; private set; } = -1;

    /// <param name="rightAnswer">Number of the right answer.</param>
    public ProcessItem(string question, int rightAnswer, string resultKey, params (string Key, int Number)[] answers)
    {
        questionText = OneLine(question, Title, Sheet.Ink, bold: true);
        this.rightAnswer = rightAnswer;
        this.resultKey = resultKey;
        foreach (var (key, number) in answers)
            answerList.Add(Button(key, () => ClickSelectItem(key, number), brand: Sheet).At(0, 0, 230, 52));
        answerList.Scale = new(0, 1);       // folded
        this.Name("processitem").WithChildren(
            questionText.AlongTop(height: 40),
            MakeField().FromTopLeft(0, 50, 360, 52),
            answerList.FromTopLeft(380, 50, 0, 52),
            resultText.AlongTop(top: 116, height: 40));
    }

    /// <summary>Makes the field with the chosen answer. A click unfolds the list, or folds it.</summary>
    SceneObject MakeField()
    {
        var field = new Panel { Color = Paper.White, Border = Sheet.Line, Radius = 8 }.WithChildren(
            contentLabel.Fill(left: 16, right: 48),
            Icon("chevron-right", 24, Sheet.Ink).FromRight(14));
        return field.Name("inputField").Object.OnClick(ToggleAnswers);
    }

    void ToggleAnswers()
    {
        if (!IsRight()) ShowAnswers(!isListOpen);
    }

    void ShowAnswers(bool open)
    {
        isListOpen = open;
        answerList.ScaleTo(open ? 1 : 0, 1, UnfoldTime);
    }

    void ClickSelectItem(string key, int number)
    {
        answerpos = number;
        contentLabel.SetText(key);
        contentLabel.Type(1);
        questionText.Color = IsRight() ? Paper.Blue : Paper.Red;
        ShowAnswers(false);
        if (!IsRight()) return;
        resultText.SetText(resultKey);
        resultText.Type(1);
    }

    public bool IsRight() => answerpos == rightAnswer;
}
