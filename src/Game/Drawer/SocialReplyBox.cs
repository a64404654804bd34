using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A reply on Toothbook, made of fixed texts.</summary>
sealed class SocialReplyBox : Component
{
    /// <summary>Key of the author's name.</summary>
    public required string user;

    /// <summary>Keys of the texts before and after the word "to".</summary>
    public required string reply, content;

    protected override void Started()
    {
        var words = Paragraph("", Body, Toothbook.Brand.Ink);
        words.SetText(() => $"<color=#4267B2>{I18N.Say(user)}</color>{I18N.Say(reply)}<color=#4267B2>{I18N.Say("^txt_reply")}</color>{I18N.Say(content)}");
        Object.With(new LayoutGroup { Stretches = true }).WithChildren(words.Name("replybox"));
    }

    [Template("kit-social-pieces")]
    static SceneObject Look() =>
        new SceneObject("pieces").Fill().WithChildren(new Panel { Color = Toothbook.Brand.Sheet, Radius = Corner, Shadow = 30 }.At(0, 0, 760, 200).WithChildren(
        new SocialReplyBox { user = "^c1_forum_name1", reply = "^social_reply_when", content = "^social_reply_what" }.AlongTop(top: 32, height: 80, sides: 32),
        new Tbitem1600165 { count = 250_000 }.AlongBottom(bottom: 24, height: 40, sides: 32)));
}

/// <summary>The number of readers of a post.</summary>
sealed class Tbitem1600165 : Component
{
    public required int count;

    protected override void Started()
    {
        var txt_read = OneLine("", Small, Toothbook.Brand.Soft);
        txt_read.SetText(() => Toothbook.ShortCount(count.ToString()));
        Object.WithChildren(
            Icon("eye", 20, Toothbook.Brand.Soft).Pin(0, 0.5f),
            txt_read.Name("txt_read").Fill(left: 30));
    }
}
