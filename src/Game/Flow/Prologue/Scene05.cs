using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: a lamp on a telephone asks how the night is. The answer is typed and replaced.</summary>
public sealed class Scene05 : PrologueCanvas
{
    readonly SceneObject caption = Subtitle("^prologue_phone");
    readonly Text question = MakeLine("^prologue_ad2", new(0xFF103444)), answer = MakeLine("^prologue_fine", Theme.Ink);

    [Template("Canvas/Canvas05")]
    Scene05()
    {
        var phone = new Scenery(
            Piece("Canvas/phone"),
            question.InDrawing(1280, 616, 400, 60),
            answer.InDrawing(1280, 802, 400, 60));
        this.Fill().WithChildren(phone, caption);
    }

    static Text MakeLine(string key, SKColor color) => OneLine(key, 32, color, TextAlign.Center);

    protected override void Started()
    {
        ShowBetween(caption, from: 1, until: 4);
        Run(TypeChat());
        Delay(5.5f, () => OpenNext("Canvas06"));
    }

    /// <summary>Types the question and an answer, which is then deleted and replaced by another one.</summary>
    Routine TypeChat()
    {
        question.VisibleCharacters = 0;
        answer.VisibleCharacters = 0;
        yield return 1;
        yield return question.Type(0.9f);
        yield return 0.7f;
        yield return answer.Type(0.5f);
        yield return 0.7f;
        for (var remaining = answer.Layout.Plain.Length - 1; remaining >= 0; remaining--)
        {
            answer.VisibleCharacters = remaining;
            yield return 0.07f;
        }
        yield return 0.3f;
        answer.SetText("^prologue_awake");
        yield return answer.Type(0.8f);
    }
}
