using static Game.Theme;
using static Game.Toothbook;

namespace Game;

/// <summary>A post with its comments.</summary>
public sealed class SocailItem1 : Component
{
    const float Padding = 26, FaceSize = 52, NameX = FaceSize + 16;

    readonly PostRow post;
    readonly bool isowner;
    readonly float width;

    internal SocailItem1(PostRow post, bool isowner, float width)
    {
        this.post = post;
        this.isowner = isowner;
        this.width = width;
        var paper = new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line };
        var layout = new LayoutGroup { Stretches = true, Left = Padding, Right = Padding, Top = 22, Bottom = 20, Spacing = 16 };
        Object.With(paper).With(layout);
        this.At(0, 0, width, 0);
        Build();
    }

    /// <summary>The post's number.</summary>
    public string itemid => post.ID.ToString();

    bool IsHidden => post.IsPrivate && !isowner;
    float InnerWidth => width - 2 * Padding;

    /// <summary>Rebuilds the post, so that it shows the clues taken from its enlarged copy.</summary>
    public void RefreshContent()
    {
        Object.DestroyChildren();
        Build();
    }

    void Enlarge() => ScalePanel.Open(width, copy: () => new SocailItem1(post, isowner, width), onClose: RefreshContent);

    void Build()
    {
        this.WithChildren(MakeHeading().At(0, 0, 0, FaceSize), MakeText());
        if (MakePhoto() is { } photo) Object.Add(photo);
        Object.Add(MakeCounts().At(0, 0, 0, 26));
        AddComments();
    }

    SceneObject MakeText()
    {
        if (IsHidden) return Paragraph("^socialPanel01", Body, PrivateColor);
        // Unlike the post, a stack doesn't stretch its parts: a link is only as wide as its text.
        return Stack(InnerWidth, 16, Passages(Passage.Of(post), Brand, InnerWidth, "Social/"));
    }

    void AddComments()
    {
        // Without replies: each is shown below the comment that it answers.
        var comments = FindComments(post.discussid).Where(comment => !IsReply(comment)).ToArray();
        if (comments.Length == 0) return;
        Object.Add(Rule(Brand.Line).At(0, 0, 0, 1));
        foreach (var (i, comment) in comments.Index()) Object.Add(new DiscussItem(comment, InnerWidth).Name("discussitem" + i));

        static bool IsReply(CommentRow comment) => comment.Replyname.Trim() != "";
    }

    // --- heading -----------------------------------------------------------------------------------------------

    SceneObject MakeHeading()
    {
        var author = OneLine(post.nickname, Body, Brand.Ink, bold: true);
        var heading = Group("heading",
            Face(post.avatar, FaceSize).Pin(0, 0.5f),
            author.Name("txt_name").AlongTop(height: 30, left: NameX, right: 180),
            MakeDate().Name("txt_date").FromTopLeft(NameX, 31, 300, 0),
            IconButton("search", Enlarge, brand: Brand).Tooltip("^zoom", Side.Left).Name("btn_zoom").FromRight(-8));
        if (isowner && post.IsPrivate) heading.Add(MakePrivateMark().FromRight(44));
        return heading;
    }

    /// <summary>Makes the date, which can be a clue as a whole.</summary>
    MultiplyText MakeDate()
    {
        var clue = post.datehighlight.Ids().FirstOrDefault("");
        var date = new Passage(post.date, clue, Phrase: post.date);
        return ClueParagraph(date, Brand with { Ink = Brand.Soft }, Small, spacing: 1.1f);
    }

    /// <summary>Makes the mark of a private post, which only its owner can see.</summary>
    static Panel MakePrivateMark()
    {
        var words = OneLine("^socialPanel02", Small, PrivateColor);
        const float left = 38, right = 14, spare = 2;       // around the words
        var width = left + right + spare + TextLayout.MeasureWidth(words.Content, words.Style);
        return Block(PrivateColor.WithAlpha(28), radius: 14).Name("txt_jiami").At(0, 0, width, 32).WithChildren(
            Icon("lock", 18, PrivateColor).FromLeft(12),
            words.Fill(left: left, right: right));
    }

    // --- photo -------------------------------------------------------------------------------------------------

    /// <summary>Makes the post's picture. Of a private post, visitors see a blurred copy.</summary>
    SceneObject? MakePhoto()
    {
        if (!post.HasImage) return null;
        var path = "Social/" + post.ImageName;
        var isTemplate = post.imagetype == 1;       // built from parts instead of loaded from a file
        if (isTemplate) return Templates.Create(path, Object);
        var photo = IsHidden ? MakeBlurredPicture(path) : MakePicture(path);
        if (photo.Object.Get<Image>()!.Sprite is not { } sprite) return null;
        var isPortrait = sprite.Height > sprite.Width;
        var breadth = isPortrait ? 320 : 560;
        var height = breadth * sprite.Height / sprite.Width;
        return Group("photo", photo.Name("img_content").FromTopLeft(0, 0, breadth, height)).At(0, 0, 0, height);
    }

    PagePicture MakePicture(string path)
    {
        var picture = CluePicture(path, radius: 10);
        picture.SetClue(post.imagehighlight.ToString());
        return picture;
    }

    /// <summary>Makes a blurred copy with a lock, which can't be clicked.</summary>
    static PagePicture MakeBlurredPicture(string path)
    {
        const string noClue = "0";
        var picture = CluePicture(path + "b", radius: 10);
        picture.SetClue(noClue);
        picture.Object.Get<Image>()!.TakesPointer = false;
        var lockSign = Block(SKColors.Black.WithAlpha(120), radius: 36).WithChildren(Icon("lock", 34, SKColors.White));
        return picture.WithChildren(lockSign.Name("img_lock").At(0, 0, 72, 72));
    }

    // --- counts ------------------------------------------------------------------------------------------------

    SceneObject MakeCounts() => Row(18,
        MakeCount("heart", () => ShortCount(post.hotcount)).At(0, 0, 96, 26),
        MakeCount("eye", () => ShortCount(post.read)).At(0, 0, 110, 26),
        MakeCount("comment", CommentCount).At(0, 0, 330, 26));

    static SceneObject MakeCount(string icon, Func<string> words)
    {
        var label = OneLine("", Small, Brand.Soft);
        label.SetText(words);
        return Group(icon,
            Icon(icon, 20, Brand.Soft).Pin(0, 0.5f),
            label.Fill(left: 28));
    }

    string CommentCount()
    {
        // Such as "12;3", or "12" if there are no replies. The text may contain both numbers.
        var counts = post.discusscount.Split(';');
        var comments = counts[0];
        var replies = counts.ElementAtOrDefault(1) ?? "0";
        return I18N.Say("^txt_social01", ShortCount(comments), ShortCount(replies));
    }
}
