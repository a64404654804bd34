using static Game.Theme;

namespace Game;

/// <summary>Asks before a film whether clues should be underlined. The film begins after the answer.</summary>
public sealed class RedLineQuestion : Component
{
    Action? onAnswered;
    bool isAnswered;

    [Sample(Chapter = "110004")]
    static void Sample() => Samples.StartChapter();

    [Template("Canvas/event4alert")]
    RedLineQuestion()
    {
        var question = Label("^redline_ask", Head, Ink, TextAlign.Center).Serif();
        var yes = Button("^redline_yes", () => Answer(underline: true));
        var no = Button("^redline_no", () => Answer(underline: false));
        Object.Fill().With(new QuestionKeys(yes, no)).With(new MenuSounds()).WithChildren(
            Scenery.FillScreen(Ground),
            Avatar("Rir", radius: 90).At(0, 210, 180, 180),
            question.At(0, 30, 800, 130),
            yes.At(-160, -130, 280, 64),
            no.At(160, -130, 280, 64));
        Object.FadeIn(0.6f);
    }

    /// <param name="onAnswered">Starts the film.</param>
    public static void Ask(SceneObject parent, Action onAnswered) =>
        Templates.Create<RedLineQuestion>(parent).onAnswered = onAnswered;

    internal void Answer(bool underline)
    {
        if (isAnswered) return;
        isAnswered = true;
        gameManager.IsShowRedTip = underline;
        // These two decide about the achievement for a chapter that is played without underlining.
        playerdata.HasDeclinedUnderlining = !underline;
        playerdata.HasUsedUnderlining = false;      // becomes true as soon as the desktop shows underlined clues
        gameManager.saveManager.SavePlayerData();
        Object.FadeTo(0, 0.6f);
        Delay(1.2f, () =>
        {
            Object.Destroy();
            onAnswered?.Invoke();
        });
    }
}
