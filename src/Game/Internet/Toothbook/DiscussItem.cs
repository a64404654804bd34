using Data;
using Engine;
using static Game.Theme;
using static Game.Toothbook;

namespace Game;

/// <summary>A comment on a post, with its replies.</summary>
public sealed class DiscussItem : Component
{
    const float FaceSize = 44, TextLeft = FaceSize + 14;

    public uint ID { get; private init; }

    internal static DiscussItem Make(CommentRow comment, float width)
    {
        var item = new DiscussItem { ID = comment.ID };
        // Can be taken as a clue if the signature below can.
        var author = AuthorName(comment.nickname, signedTexts: [Passage.Of(comment)], Brand, Small, bold: true);
        var name = new SceneObject("line").WithChildren(author.Name("txt_name").AlongTop(height: 26, right: 130),
            OneLine(comment.date, Small, Brand.Soft, TextAlign.Right).Fill()).At(0, 0, 0, 26);
        var bubble = new SceneObject("bubble").With(Block(Brand.Ground.Mix(Brand.Sheet, 0.35f), 12))
            .With(new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 10, Bottom = 12, Spacing = 2 })
            .WithChildren(name, ClueParagraph(Passage.Of(comment), Brand, Body, 1.25f));
        item.Object.With(new LayoutGroup { Stretches = true, Left = TextLeft, Spacing = 8 })
            .WithChildren(Face(comment.avatar, FaceSize).Pin(0, 1).Object.With(new LayoutIgnored()), bubble);
        // The column hides a reply with any other value.
        var shownReplies = FindComments(comment.discussid).Where(reply => reply.disscuss == "#0");
        item.WithChildren(shownReplies.Select(Reply));
        item.Object.SizeDelta = new(width, 0);
        return item;
    }

    /// <summary>Creates a reply, such as "Nora to Old Mill Bakery: ...".</summary>
    static SceneObject Reply(CommentRow reply)
    {
        static string Name(string key) => $"<color=#{(uint)Brand.Soft & 0xFFFFFF:X6}>{I18N.Say(key)}</color>";
        var text = ClueParagraph(Passage.Of(reply), Brand, Body, 1.25f, before: () => $"{Name(reply.nickname)} {I18N.Say("^txt_reply")} {Name(reply.Replyname)}  ");
        return new SceneObject("reply").With(new LayoutGroup { Stretches = true, Left = 50, Top = 4 })
            .WithChildren(Face(reply.avatar, 34).FromTopLeft(4, 4).Object.With(new LayoutIgnored()), text);
    }
}
