using Data;
using Engine;

namespace Game;

/// <summary>One line of a recorded talk.</summary>
/// <param name="Side">0 says the left speaker, 1 the right one.</param>
sealed record Spoken(int Side, Passage Text);

/// <summary>A talk that somebody recorded and left on a drive.</summary>
/// <param name="Chapter">Whose bank of voices holds the clip.</param>
/// <param name="Speakers">Left and right.</param>
sealed record Recording(string Chapter, int Clip, string[] Speakers, Spoken[] Lines)
{
    // What speech takes: between two lines there is a breath.
    const float Breath = 0.38f, Reading = 3;

    /// <summary>What sets in when the transcript has been closed.</summary>
    public string Then { get; init; } = "";

    public AudioClip? Sound => gameManager.soundManager.GetEventSound(Clip, Chapter);

    /// <summary>Without a sound, time enough to read it.</summary>
    public float Length => Sound?.Length ?? Lines.Length * Reading;

    /// <summary>When each line begins, in seconds: long lines take longer.</summary>
    public float[] Starts()
    {
        var letters = Lines.Select(line => I18N.instance.getValue(line.Text.Text).Length + 3f).ToArray();
        var (speech, at) = (Length - Breath * Lines.Length, 0f);
        return [.. letters.Select(count => { var start = at; at += Breath + speech * count / letters.Sum(); return start; })];
    }
}
