using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Asks before a film whether clues should be underlined. The film begins after the answer.</summary>
public sealed class RedLineQuestion : Component
{
    Action onAnswered = null!;
    bool isAnswered;

    /// <param name="onAnswered">Starts the film.</param>
    public static void Ask(SceneObject parent, Action onAnswered) =>
        Templates.Create<RedLineQuestion>(parent).onAnswered = onAnswered;

    internal void Answer(bool underline)
    {
        if (isAnswered) return;
        isAnswered = true;
        gameManager.IsShowRedTip = underline;
        // There is an achievement for a chapter without underlining. If it
        // is switched on later, the settings set HasUsedUnderlining again.
        playerdata.HasDeclinedUnderlining = !underline;
        playerdata.HasUsedUnderlining = false;
        gameManager.saveManager.SavePlayerData();
        Object.FadeTo(0, 0.6f);
        Delay(1.2f, () =>
        {
            Object.Destroy();
            onAnswered();
        });
    }

    [Sample(Chapter = "110004")]
    static void Sample() => Samples.StartChapter();

    [Template("Canvas/event4alert")]
    static SceneObject Look()
    {
        var question = new RedLineQuestion();
        var words = Label("^redline_ask", Head, Ink, TextAlign.Center).Serif();
        Button yes = Button("^redline_yes", () => question.Answer(underline: true)), no = Button("^redline_no", () => question.Answer(underline: false));
        question.Object.Fill().With(new QuestionKeys(yes, no)).With(new MenuSounds()).WithChildren(
            Scenery.FillScreen(Ground),
            new Image { Sprite = VorlaResources.instance.LoadAvatar("Rir"), Radius = 90 }.At(0, 210, 180, 180),
            words.At(0, 30, 800, 130),
            yes.At(-160, -130, 280, 64),
            no.At(160, -130, 280, 64));
        question.Object.Alpha = 0;
        question.Object.FadeTo(1, 0.6f);
        return question;
    }
}
