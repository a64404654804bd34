using static Game.Theme;
using static Game.Toothbook;

namespace Game;

/// <summary>A comment on a post, with its replies.</summary>
public sealed class DiscussItem : Component
{
    const float FaceSize = 44, TextLeft = FaceSize + 14, ReplyLeft = 50, LineSpacing = 1.25f;

    public uint ID { get; }

    internal DiscussItem(CommentRow comment, float width)
    {
        ID = comment.ID;
        var face = Face(comment.avatar, FaceSize).Object.With(new LayoutIgnored());
        Object.With(new LayoutGroup { Stretches = true, Left = TextLeft, Spacing = 8 });
        this.At(0, 0, width, 0).WithChildren(face.Pin(0, 1), MakeBubble(comment));
        var replyIds = comment.discussid;
        var shownReplies = FindComments(replyIds).Where(IsShown);
        this.WithChildren(shownReplies.Select(MakeReply));

        // The replies are listed in "discussid". The similar column "disscuss" is "#0" for a reply that is shown.
        static bool IsShown(CommentRow reply) => reply.disscuss == "#0";
    }

    static SceneObject MakeBubble(CommentRow comment)
    {
        // The name can be taken as a clue if the comment ends with a signature that is one.
        var author = AuthorName(comment.nickname, signedTexts: [Passage.Of(comment)], Brand, Small, bold: true);
        var head = Group("line",
            author.Name("txt_name").AlongTop(height: 26, right: 130),
            OneLine(comment.date, Small, Brand.Soft, TextAlign.Right).Fill());
        var text = ClueParagraph(Passage.Of(comment), Brand, Body, LineSpacing);
        var ground = Block(Brand.Ground.Mix(Brand.Sheet, 0.35f), radius: 12);
        var layout = new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 10, Bottom = 12, Spacing = 2 };
        return new SceneObject("bubble").With(ground).With(layout).WithChildren(head.At(0, 0, 0, 26), text);
    }

    /// <summary>Makes a reply, such as "Nora to Old Mill Bakery: ...".</summary>
    static SceneObject MakeReply(CommentRow reply)
    {
        var face = Face(reply.avatar, 34).Object.With(new LayoutIgnored());
        var text = ClueParagraph(Passage.Of(reply), Brand, Body, LineSpacing, before: Names);
        var layout = new LayoutGroup { Stretches = true, Left = ReplyLeft, Top = 4 };
        return new SceneObject("reply").With(layout).WithChildren(face.FromTopLeft(4, 4), text);

        string Names() => $"{MakeSoft(reply.nickname)} {I18N.Say("^txt_reply")} {MakeSoft(reply.Replyname)}  ";
    }

    static string MakeSoft(string name)
    {
        var rgb = (uint)Brand.Soft & 0xFFFFFF;
        return $"<color=#{rgb:X6}>{I18N.Say(name)}</color>";
    }
}
