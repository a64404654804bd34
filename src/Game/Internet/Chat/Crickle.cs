using System.Globalization;

namespace Game;

/// <summary>Whose chats are open: those of a disguise, of a person in the story, or the player's own.</summary>
public enum ChatType { Disguise, Story, Own }

/// <summary>Crickle, the chat application: its colours, light for the conversation and dark around it, and its faces.</summary>
static class Crickle
{
    public static readonly Palette Page = new(Ground: new(0xFFF0F5E6), Sheet: new(0xFFFFFFFF), Line: new(0xFFDCE6CC),
        Ink: new(0xFF1D2A20), Soft: new(0xFF5C6D5C), Accent: new(0xFF2F7A3A));
    public static readonly Palette Night = new(Ground: new(0xFF1E3B2C), Sheet: new(0xFF14291F), Line: new(0xFF2F5740),
        Ink: new(0xFFF1F7E4), Soft: new(0xFF9DBBA4), Accent: new(0xFFF6D36B));
    public static readonly SKColor OwnBubble = new(0xFFCFEBB2), Rust = new(0xFF9C4A1D);

    /// <summary>Makes the round picture of a person, or the first character of the name if there is none.</summary>
    public static SceneObject Face(string avatar, string name, float size)
    {
        var pictureName = avatar.WithoutPointZero();        // a table may store a name such as "12" as the number 12.0
        if (VorlaResources.instance.LoadAvatar(pictureName) is { } sprite)
        {
            var picture = new Image { Sprite = sprite, Radius = size / 2, Framing = Framing.Cover };
            return picture.Name("avatar").At(0, 0, size, size);
        }
        var initial = OneLine("", size * 0.44f, Night.Ink, TextAlign.Center, bold: true);
        initial.SetText(() => I18N.EscapeInput(StringInfo.GetNextTextElement(I18N.Say(name))));
        return Block(Night.Line, radius: size / 2).Name("avatar").WithChildren(initial.Fill()).At(0, 0, size, size);
    }
}
