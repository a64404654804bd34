using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Types an explanation into the text on its object, and then frames its keywords in red.</summary>
public sealed class TypeEffectBKText : Component
{
    const float SecondsPerCharacter = 0.02f;

    Text txt = null!;

    public string key = "", keyword = "", keyword2 = "";

    protected override void Created() => txt = Object.Get<Text>()!;

    /// <summary>Starts typing and returns the seconds that it takes.</summary>
    public float Init()
    {
        txt.SetText(key);
        var time = txt.Layout.Plain.Length * SecondsPerCharacter;
        txt.Type(time).Then(() =>
        {
            FrameWord(keyword);
            FrameWord(keyword2);
        });
        return time;
    }

    /// <summary>Frames the keyword with this text key, if it occurs in the text.</summary>
    void FrameWord(string wordKey)
    {
        if (wordKey == "") return;
        const float margin = 5;     // beside the word
        var word = I18N.Say(wordKey);
        var start = txt.Layout.Plain.IndexOf(word, StringComparison.Ordinal);
        if (start < 0) return;
        var box = Object.Rect;
        foreach (var part in txt.Layout.RectsOf(start, word.Length, box))      // one for each line that the word spans
        {
            var frame = new Panel { Color = Clear, Border = Danger, BorderWidth = 2, Radius = 6, TakesPointer = false };
            var left = part.Left - box.Left - margin;
            Object.Add(frame.FromTopLeft(left, part.Top - box.Top, part.Width + 2 * margin, part.Height));
        }
    }
}
