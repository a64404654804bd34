using static Game.Theme;

namespace Game;

/// <summary>Types an explanation into the text on its object, and then frames its keywords in red.</summary>
public sealed class TypeEffectBKText : Component
{
    const float SecondsPerCharacter = 0.02f;

    Text text = null!;

    public string key = "", keyword = "", keyword2 = "";

    protected override void Created() => text = Object.Get<Text>()!;

    /// <summary>Starts typing and returns the seconds that it takes.</summary>
    public float Init()
    {
        text.SetText(key);
        var seconds = text.Layout.Plain.Length * SecondsPerCharacter;
        text.Type(seconds).Then(FrameKeywords);
        return seconds;
    }

    void FrameKeywords()
    {
        FrameWord(keyword);
        FrameWord(keyword2);
    }

    /// <summary>Frames a keyword, if it occurs in the text: one frame for each line that the word spans.</summary>
    /// <param name="wordKey">Text key of the keyword; "" for none.</param>
    void FrameWord(string wordKey)
    {
        if (wordKey == "") return;
        var word = I18N.Say(wordKey);
        var start = text.Layout.Plain.IndexOf(word, StringComparison.Ordinal);
        if (start < 0) return;
        const float margin = 5;     // beside the word
        var textArea = SKRect.Create(Object.Width, Object.Height);
        foreach (var part in text.Layout.RectsOf(start, word.Length, textArea))
        {
            var frame = new Panel { Color = Clear, Border = Danger, BorderWidth = 2, Radius = 6, TakesPointer = false };
            Object.Add(frame.FromTopLeft(part.Left - margin, part.Top, part.Width + 2 * margin, part.Height));
        }
    }
}
