using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>
/// A scene of the prologue: a lamp on a telephone asks how the night is. The answer is typed, deleted and replaced.
/// </summary>
public sealed class Scene05 : PrologueCanvas
{
    readonly SceneObject caption = Subtitle("^prologue_phone");
    Text question = null!, answer = null!;

    protected override void Started()
    {
        ShowBetween(caption, 1, 4);
        Run(TypeChat());
        Delay(5.5f, () => OpenNext("Canvas06"));
    }

    Routine TypeChat()
    {
        question.VisibleCharacters = answer.VisibleCharacters = 0;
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

    [Template("Canvas/Canvas05")]
    static SceneObject Look()
    {
        static Text Line(string key, SkiaSharp.SKColor color, float y) =>
            Label(key, 32, color, TextAlign.Center, wrap: false).Anchor(0, 1).At(1280, -y, 400, 60);
        var scene = new Scene05 { question = Line("^prologue_ad2", new(0xFF103444), 616), answer = Line("^prologue_fine", Theme.Ink, 802) };
        return scene.Fill().WithChildren(new Scenery(Piece("Canvas/phone"), scene.question, scene.answer), scene.caption);
    }
}
