using Data;
using Engine;
using static Game.Theme;
using static Game.Toothbook;

namespace Game;

/// <summary>A post with its comments.</summary>
public sealed class SocailItem1 : Component
{
    const float Padding = 26, FaceSize = 52;

    PostRow post = null!;
    bool isowner;
    float width;

    /// <summary>The post's number.</summary>
    public string itemid => post.ID.ToString();

    bool IsHidden => post.IsPrivate && !isowner;

    internal static SocailItem1 Make(PostRow post, bool isowner, float width)
    {
        var item = new SocailItem1 { post = post, isowner = isowner, width = width };
        item.Object.With(new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line })
            .With(new LayoutGroup { Stretches = true, Left = Padding, Right = Padding, Top = 22, Bottom = 20, Spacing = 16 });
        item.Object.SizeDelta = new(width, 0);
        item.Build();
        return item;
    }

    /// <summary>Rebuilds the post, so that it shows the clues taken from its enlarged copy.</summary>
    public void RefreshContent()
    {
        Object.DestroyChildren();
        Build();
    }

    void Build()
    {
        var innerWidth = width - 2 * Padding;
        Object.WithChildren(Heading());
        if (IsHidden) Object.WithChildren(Paragraph("^socialPanel01", Body, PrivateColor));
        else
        {
            var passages = Passages(Passage.Of(post), Brand, innerWidth, "Social/");
            // Unlike the post, a stack doesn't stretch its parts: a link is only as wide as its text.
            Object.WithChildren(Stack(innerWidth, 16, passages));
        }
        if (Photo() is { } photo) Object.WithChildren(photo);
        Object.WithChildren(Counts());
        // Replies are shown below the comment that they answer.
        static bool IsReply(CommentRow comment) => comment.Replyname.Trim() != "";
        var comments = FindComments(post.discussid).Where(comment => !IsReply(comment)).ToArray();
        if (comments.Length == 0) return;
        Object.WithChildren(Rule(Brand.Line).At(0, 0, 0, 1));
        Object.WithChildren(comments.Select((comment, i) => DiscussItem.Make(comment, innerWidth).Name("discussitem" + i).Object));
    }

    SceneObject Heading()
    {
        var clue = post.datehighlight.TrimStart('#');
        if (clue == "0") clue = "";
        var wholeDate = post.date;
        var date = ClueParagraph(new Passage(post.date, clue, Phrase: wholeDate), Brand with { Ink = Brand.Soft }, Small, 1.1f);
        var heading = Group("heading",
            Face(post.avatar, FaceSize).Pin(0, 0.5f),
            OneLine(post.nickname, Body, Brand.Ink, bold: true).Name("txt_name").AlongTop(height: 30, left: FaceSize + 16, right: 180),
            date.Name("txt_date").FromTopLeft(FaceSize + 16, 31, 300, 0)).At(0, 0, 0, FaceSize);
        heading.WithChildren(IconButton("search", Enlarge, brand: Brand).Tooltip("^zoom", Side.Left).Name("btn_zoom").FromRight(-8));
        if (isowner && post.IsPrivate) heading.WithChildren(PrivateMark().FromRight(44));
        return heading;
    }

    /// <summary>Creates the mark of a private post, which only its owner can see.</summary>
    static Panel PrivateMark()
    {
        var words = OneLine("^socialPanel02", Small, PrivateColor);
        var width = 54 + TextLayout.MeasureWidth(words.Content, words.Style);
        return Block(PrivateColor.WithAlpha(28), 14).Name("txt_jiami").At(0, 0, width, 32)
            .WithChildren(Icon("lock", 18, PrivateColor).FromLeft(12), words.Fill(left: 38, right: 14));
    }

    void Enlarge() => ScalePanel.Open(width, () => Make(post, isowner, width), refreshOriginal: RefreshContent);

    /// <summary>Creates the post's picture. Of a private post, visitors see a blurred copy.</summary>
    SceneObject? Photo()
    {
        if (!post.HasImage) return null;
        var path = "Social/" + post.ImageName;
        var isTemplate = post.imagetype == 1;
        if (isTemplate) return Templates.Create(path, Object);
        var photo = CluePicture(IsHidden ? path + "b" : path, radius: 10).Name("img_content");
        if (photo.Object.Get<Image>()!.Sprite is not { } sprite) return null;
        const string noClue = "0";
        photo.SetContent(IsHidden ? noClue : post.imagehighlight.ToString());
        photo.Object.Get<Image>()!.TakesPointer = !IsHidden;
        var breadth = sprite.Width >= sprite.Height ? 560 : 320;
        var height = breadth * sprite.Height / sprite.Width;
        if (IsHidden)
            photo.WithChildren(Block(SkiaSharp.SKColors.Black.WithAlpha(120), 36).Name("img_lock").At(0, 0, 72, 72).WithChildren(Icon("lock", 34, SkiaSharp.SKColors.White)));
        return Group("photo", photo.FromTopLeft(0, 0, breadth, height)).At(0, 0, 0, height);
    }

    SceneObject Counts()
    {
        SceneObject Count(string icon, Func<string> words, float width)
        {
            var label = OneLine("", Small, Brand.Soft);
            label.SetText(words);
            return Group(icon,
                Icon(icon, 20, Brand.Soft).Pin(0, 0.5f),
                label.Fill(left: 28)).At(0, 0, width, 26);
        }
        // Such as "12;3": comments and replies. Both are passed to the text, which contains only the first today.
        var commentCounts = post.discusscount.Split(';');
        return Row(18,
            Count("heart", () => Toothbook.ShortCount(post.hotcount), 96),
            Count("eye", () => Toothbook.ShortCount(post.read), 110),
            Count("comment", () => I18N.Say("^txt_social01", Toothbook.ShortCount(commentCounts[0]), Toothbook.ShortCount(commentCounts.ElementAtOrDefault(1) ?? "0")), 330)).At(0, 0, 0, 26);
    }
}
