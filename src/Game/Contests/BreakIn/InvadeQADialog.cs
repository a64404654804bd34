/*
 * Puts one question at a time on screen and keeps the picked answers in an array, so a page that
 * is opened again shows its earlier choice. Each move between questions empties the box and builds
 * the page anew. The last page's button compares the whole array with the right answers: a full
 * match calls the callback, anything else clears the array and returns to the first question.
 */
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

/// <summary>The lock that asks questions about the owner. Only after the last answer it says whether all were right.</summary>
sealed class InvadeQADialog : Component
{
    /// <summary>
    /// Matches no answer's index, so no choice starts switched on and the next button stays
    /// disabled.
    /// </summary>
    const int NoAnswer = -1;

    readonly PhoneQuestion[] questions;
    readonly int[] chosen;      // index of the answer to each question
    readonly Action opened;
    readonly SceneObject box = Group("questions");
    int current;

    bool IsLast => current == questions.Length - 1;

    /// <summary>
    /// Needs at least one question, because the first page is built right here.
    /// </summary>
    internal InvadeQADialog(PhoneQuestion[] questions, Action opened)
    {
        this.questions = questions;
        this.opened = opened;
        chosen = new int[questions.Length];
        this.WithChildren(box.Fill());
        StartOver();
    }

    void StartOver(bool afterMistake = false)
    {
        Array.Fill(chosen, NoAnswer);
        ShowQuestion(0, afterMistake);
    }

    /// <param name="afterMistake">True to say that an answer was wrong, in place of the question's number.</param>
    void ShowQuestion(int index, bool afterMistake = false)
    {
        box.DestroyChildren();
        // Must be set before the widgets are made, since IsLast, MakeStatus and MakeAnswers read
        // it.
        current = index;
        var question = questions[index];
        var questionText = Label(question.Text, Title, SKColors.White, TextAlign.Center);
        var nextButton = MainButton(IsLast ? "^btn_submit" : "^invade_phone0436", ContinueOrSubmit, brand: Brand);
        nextButton.DisabledReason("^phone_noanswer");
        nextButton.Interactable = chosen[index] != NoAnswer;
        var backButton = IconButton("back", () => ShowQuestion(index - 1), 52, SKColors.White);
        // On the first question, going back would ask for index -1.
        backButton.Object.Active = index > 0;
        box.WithChildren(
            MakeStatus(afterMistake).AlongTop(height: 40, sides: 20),
            questionText.AlongTop(top: 40, height: 90, sides: 30),
            MakeAnswers(question, nextButton).AlongTop(top: 150, height: 0, sides: 40),
            backButton.Name("btnBack").FromBottomLeft(40, 50),
            nextButton.Name("btnNext").FromBottomRight(40, 50, 230, 56));
    }

    Panel MakeStatus(bool afterMistake)
    {
        var words = OneLine("", Small, afterMistake ? Alarm : Brand.Soft, TextAlign.Center);
        if (afterMistake) words.SetText("^invade_phone0451");
        else words.SetText(() => $"{I18N.Say("^invade_phone0450")}({current + 1}/{questions.Length})");
        return new Panel { Color = Ground.WithAlpha(190), Radius = 8 }.WithChildren(words.Fill());
    }

    SceneObject MakeAnswers(PhoneQuestion question, Button nextButton)
    {
        var answers = Column(14);
        var group = new ToggleGroup();
        foreach (var (i, text) in question.Answers.Index())
        {
            var answer = Choice(text, group, on: chosen[current] == i, () =>
            {
                // Stored at once, so the choice survives the rebuilding of the page.
                chosen[current] = i;
                nextButton.Interactable = true;
            });
            answers.Add(answer.At(0, 0, 0, 58));
        }
        return answers;
    }

    void ContinueOrSubmit()
    {
        if (!IsLast)
        {
            ShowQuestion(current + 1);
            return;
        }
        // Compares by position: choices 2, 0, 1 against right answers 2, 0, 3 fail as a whole,
        // without telling which one was wrong.
        var isAllRight = chosen.SequenceEqual(questions.Select(question => question.Right));
        if (isAllRight)
        {
            opened();
            return;
        }
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        StartOver(afterMistake: true);
        // StartOver replaces only the children of the box, so the shake moves the new first page.
        Run(box.Shake());
    }
}
