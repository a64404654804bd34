using static Game.Theme;

namespace Game;

/// <summary>A reply on Toothbook, made of fixed texts.</summary>
sealed class SocialReplyBox : Component
{
    /// <summary>Key of the author's name.</summary>
    public required string user;

    /// <summary>Keys of the texts before and after the word "to".</summary>
    public required string reply, content;

    /// <summary>Writes one sentence, such as "Ann at 21:04 to chair 7: I was there." The name and "to" are blue.</summary>
    protected override void Started()
    {
        var words = Paragraph("", Body, Toothbook.Brand.Ink);
        words.SetText(() => InBlue(user) + I18N.Say(reply) + InBlue("^txt_reply") + I18N.Say(content));
        Object.With(new LayoutGroup { Stretches = true }).WithChildren(words.Name("replybox"));

        static string InBlue(string key) => $"<color=#4267B2>{I18N.Say(key)}</color>";
    }

    [Template("kit-social-pieces")]
    static SceneObject Look()
    {
        var reply = new SocialReplyBox { user = "^c1_forum_name1", reply = "^social_reply_when", content = "^social_reply_what" };
        var numberOfReaders = new Tbitem1600165 { count = 250_000 };
        var sheet = new Panel { Color = Toothbook.Brand.Sheet, Radius = Corner, Shadow = 30 }.WithChildren(
            reply.AlongTop(top: 32, height: 80, sides: 32),
            numberOfReaders.AlongBottom(bottom: 24, height: 40, sides: 32));
        return Group("pieces", sheet.At(0, 0, 760, 200)).Fill();
    }
}

/// <summary>The number of readers of a post.</summary>
sealed class Tbitem1600165 : Component
{
    public required int count;

    protected override void Started()
    {
        var readerCount = OneLine("", Small, Toothbook.Brand.Soft);
        readerCount.SetText(() => Toothbook.ShortCount(count.ToString()));
        Object.WithChildren(
            Icon("eye", 20, Toothbook.Brand.Soft).Pin(0, 0.5f),
            readerCount.Name("txt_read").Fill(left: 30));
    }
}
