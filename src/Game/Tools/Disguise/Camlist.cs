using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A row of the disguise tool: a person to write to, and the disguise that the player uses for them.</summary>
sealed class Camlist(int index, string name, string photo, string words, DisguiseRow face) : Component
{
    const float TextWidth = 230, TextTop = 52;

    /// <summary>Height of the row, which follows the longer of the two descriptions.</summary>
    public float Height { get; } = MathF.Max(132, TextTop + 16 + MathF.Max(HeightOf(words, Small, TextWidth, 1.1f), HeightOf(face.describe, Small, TextWidth, 1.1f)));

    readonly Panel ground = new() { Color = Raised, Radius = 12, Border = Line };
    readonly Panel choiceDot = new() { Radius = 13, Color = Theme.Clear, Border = Soft, BorderWidth = 2, TakesPointer = false };
    bool selected;

    public int index { get; } = index;
    public string name { get; } = name;
    public DisguiseRow disguise { get; } = face;

    /// <summary>The chat account of the disguise.</summary>
    public string Account => disguise.log.Ids()[0];

    /// <summary>True if the player has finished a chat in this disguise successfully.</summary>
    public bool HasTalked => Friends.Any(playerdata.camChatInfo.ContainsKey);

    /// <summary>The chat accounts that the disguise can write to.</summary>
    string[] Friends => Tables.Accounts[Account].discussid.Ids();

    internal Camlist Build(Action choose)
    {
        var button = new Button { ShowState = state => SetBright(selected || state is ButtonState.Hovered or ButtonState.Pressed) };
        button.Clicked += choose;
        var hasClueLeft = Weizhuang.HasUntakenClue(Friends);        // in a chat that was held in this disguise
        if (hasClueLeft) this.WithChildren(Badge("").Name("mark").FromTopRight(12, 12, 14, 14));
        this.Name("cam_list").Object.With(ground).With(button);
        return this.At(0, 0, 0, Height).WithChildren(
            choiceDot.FromLeft(24, 26, 26),
            Person(photo, name, words, 74),
            Icon("tool-disguise", 30, Accent).At(12, 0),
            Person(disguise.head, disguise.name, disguise.describe, 466));
    }

    SceneObject Person(string avatar, string name, string words, float x)
    {
        var about = Label(words, Small, Soft, TextAlign.TopLeft);
        return Group("person",
            Avatar(avatar, 12).FromLeft(0, 88, 88),
            Label(name, Body, Ink, bold: true, wrap: false).FromTopLeft(104, 18, TextWidth, 32),
            about.FromTopLeft(104, TextTop, TextWidth, Height - TextTop - 16))
.FromLeft(x, 334, Height);
    }

    /// <summary>Shows whether this row is the chosen one.</summary>
    public void Light(bool on)
    {
        selected = on;
        SetBright(on);
    }

    void SetBright(bool bright)
    {
        ground.Color = bright ? Raised.Mix(Accent, 0.16f) : Raised;
        ground.Border = selected ? Accent : Line;
        choiceDot.Color = selected ? Accent : Theme.Clear;
        choiceDot.Border = bright ? Accent : Soft;
    }
}
