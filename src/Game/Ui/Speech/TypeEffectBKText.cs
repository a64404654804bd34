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
        txt.Type(time).Then(() => { FrameWord(keyword); FrameWord(keyword2); });
        return time;
    }

    void FrameWord(string word)
    {
        if (word.Length == 0) return;
        word = I18N.Say(word);
        var start = txt.Layout.Plain.IndexOf(word, StringComparison.Ordinal);
        if (start < 0) return;
        var box = Object.Rect;
        foreach (var r in txt.Layout.RectsOf(start, word.Length, box))
        {
            var frame = new Panel { Color = Clear, Border = Danger, BorderWidth = 2, Radius = 6, TakesPointer = false };
            Object.Add(frame.FromTopLeft(r.Left - box.Left - 5, r.Top - box.Top, r.Width + 10, r.Height));
        }
    }
}
