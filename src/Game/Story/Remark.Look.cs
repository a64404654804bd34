using static Game.Theme;

namespace Game;

partial class Remark
{
    internal const float Width = 530, Height = 176;
    const float Padding = 14, PictureSize = Height - 2 * Padding, FaceSize = 236, TextLeft = PictureSize + 2 * Padding + 4;

    /// <summary>Seconds without a free corner after which the card covers something.</summary>
    const float MaxHiddenSeconds = 10;

    readonly SpriteAnimation face;
    readonly Text words = Paragraph();
    FreeCorner? corner;     // null while the card is hidden
    double shownAt;         // when the card appeared at its place
    double lastFree = Clock.Now;        // when a corner was free

    bool IsVisible => corner is not null;

    [Sample("Talk/remark", After = 2)]
    static void Sample()
    {
        playerdata.PlayedCalls.Clear();
        var call = new Consequence(ConsequenceKind.Call, Samples.Call().ID.ToString());
        var talk = Talks.For(call)! with { Until = null };      // never outdated
        var remark = new Remark(talk, call);
        Home.Remark = remark;
        Home.Object.Add(remark);
    }

    /// <summary>The card is invisible until it finds a free corner.</summary>
    internal Remark(Talk talk, Consequence pendingCall)
    {
        this.talk = talk;
        this.pendingCall = pendingCall;
        face = Portraits.For(VideoDialog.Speaker(talk));
        var card = new Panel();
        Object.With(card);
        Object.Name = "remark";
        Object.Layer = ZOrder.Remark;
        Object.TakesPointer = false;
        Object.Alpha = 0;
        LayOutCard(card, VideoDialog.Room(talk), face.Object, VideoDialog.Caller(talk), words);
    }

    /// <summary>Arranges a face and its words as a small card, for remarks and for calls without room for a picture.</summary>
    internal static void LayOutCard(Panel card, Image room, SceneObject face, string name, Text words)
    {
        card.Color = Theme.Panel.WithAlpha(246);
        card.Radius = Corner;
        card.Border = Line;
        card.Shadow = 24;
        // The face is larger than the picture, so that only its upper part is visible.
        const float overhangAbove = 16, shiftToLeft = 12;
        face.FromTop(-overhangAbove, FaceSize, FaceSize);
        face.X = -shiftToLeft;
        var picture = Group("picture", room.Fill(), face);
        picture.ClipChildren(cornerRadius: 8);
        words.Style = words.Style with { LineSpacing = 1.2f };
        card.WithChildren(
            picture.FromLeft(Padding, PictureSize, PictureSize),
            OneLine(name, Small, Soft).AlongTop(top: 12, height: 26, left: TextLeft, right: Padding),
            words.AlongTop(top: 42, height: 0, left: TextLeft, right: Padding));       // the text sets its own height
    }

    void ShowLine(TalkLine line, AudioClip? clip)
    {
        face.SetState(line.Face);
        face.Lips = new(clip, clip?.Length ?? 0);
        words.SetText(line.Text, playerdata.nickname);
    }

    /// <summary>
    /// Shrinks the card into the caller's face in the dock, where the remark can be read again. It counts as unread
    /// if the player has missed a part of it, unless the player has already done what the remark is about.
    /// </summary>
    void FoldIntoDock()
    {
        if (wasMissed && !isUnderstood) playerdata.unread.Add(talk.Summary);
        gameManager.saveManager.SavePlayerData();
        foreach (var part in Object.Children) part.Active = part.Name == "picture";     // hides the text
        var caller = Home.Dock.caller;
        Object.ClipChildren(cornerRadius: Corner);
        Object.SizeTo(caller.Width, caller.Height, 0.3f);
        Object.MoveWorldTo(caller.WorldPosition, 0.3f);
        FadeOut();
    }

    void FadeOut()
    {
        phase = Phase.Leaving;
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.3f).With(Eases.InCubic).Then(Object.Destroy);
    }

    /// <summary>
    /// Moves the card to a corner where it covers nothing. If there is none the card is hidden, but for
    /// <see cref="MaxHiddenSeconds"/> at most: then it covers as little as possible, until a corner is free.
    /// </summary>
    void FindCorner()
    {
        var best = FreeCorner.Find(Width, Height, near: corner?.Center, except: Object);
        if (best.IsFree)
        {
            lastFree = Clock.Now;
            MoveTo(best);
            return;
        }
        var mayCoverSomething = Clock.Now - lastFree > MaxHiddenSeconds;
        if (!mayCoverSomething) MoveTo(place: null);       // hides the card
        else if (!IsVisible) MoveTo(best);      // and stays there until a corner is free
    }

    /// <summary>Fades the card in at another place, or hides it if the place is null.</summary>
    void MoveTo(FreeCorner? place)
    {
        if (place?.Center == corner?.Center) return;
        corner = place;
        shownAt = Clock.Now;
        Object.KillTweens();
        Object.Alpha = 0;
        if (place is not { } shown) return;
        Object.Pin(shown.Side.X, shown.Side.Y).At(shown.Offset.X, shown.Offset.Y, Width, Height);
        Object.FadeTo(1, 0.3f);
    }
}
