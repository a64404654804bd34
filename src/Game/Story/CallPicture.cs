using static Game.Theme;

namespace Game;

/// <summary>The picture of a caller: the speaker's face in a room. Photographs hang over the edge of its frame.</summary>
sealed class CallPicture(Talk talk) : Panel
{
    internal const float FullWidth = 1080, FullHeight = 680;

    /// <summary>Space above the caller's head.</summary>
    internal const float HeadRoom = 40;

    const float PhotographWidth = 520;

    /// <summary>How far the face moves to the right, to make room for a photograph on the left.</summary>
    const float FaceShift = 215;

    /// <summary>The part of the room that fills the frame: how much it is enlarged, and where its middle is.</summary>
    readonly record struct Shot(float Zoom, float CenterX, float CenterY);

    // The whole room, a closer shot for a quiet line, and the lantern.
    static readonly Shot far = new(1, 0, 0), quiet = new(1.32f, 0, 20), lantern = new(1.85f, -130, 60);

    readonly Image room = VideoDialog.Room(talk);
    readonly SceneObject placeOfFace = Group("face");
    readonly SceneObject roomWithFace = Group("view");      // larger than the frame in closer shots
    readonly SceneObject nameTag = MakeNameTag(VideoDialog.Caller(talk));
    readonly Dictionary<string, SceneObject> photographs = [];      // those that the caller holds up, by path

    /// <summary>The face of the current speaker.</summary>
    internal SpriteAnimation Face { get; private set; } = null!;

    /// <summary>True while Van speaks.</summary>
    internal bool ShowsVan => !room.Visible;

    internal IEnumerable<SceneObject> Photographs => photographs.Values;

    /// <summary>Arranges the picture in a frame of this size, with the caller's name and hidden photographs.</summary>
    internal void LayOut(float width, float height)
    {
        Color = Ground;
        Radius = 16;
        Border = Line;
        Shadow = 28;
        var paths = talk.AllLines().Select(line => line.Picture).Where(path => path != "").Distinct();
        foreach (var path in paths) photographs[path] = MakePhotograph(path);

        var insideFrame = Group("picture",
            roomWithFace.Fill().WithChildren(room.Fill(), PlaceFace(placeOfFace, height)),
            nameTag.FromTopLeft(20, 20));
        insideFrame.ClipChildren(cornerRadius: 15);
        this.At(0, 0, width, height).WithChildren([insideFrame.Fill(margin: 1), .. Photographs]);
    }

    /// <summary>Arranges the picture as a small card with the text beside it.</summary>
    internal void LayOutAsCard(Text text)
    {
        this.At(0, 0, Remark.Width, Remark.Height);
        Remark.LayOutCard(this, room, placeOfFace, VideoDialog.Caller(talk), text);
    }

    /// <summary>Places a speaker's square face on the lower edge of a picture, with some space above the head.</summary>
    internal static SceneObject PlaceFace(SceneObject face, float pictureHeight = FullHeight)
    {
        var faceSize = pictureHeight - HeadRoom;
        return face.FromBottom(0, faceSize, faceSize);
    }

    /// <summary>Makes the dark label with the caller's name.</summary>
    static SceneObject MakeNameTag(string caller)
    {
        var dot = Block(Accent, radius: 5);
        var name = OneLine(caller, Small, Ink);
        name.Fit = Fit.Both;
        var tag = Block(Ground.WithAlpha(190), radius: 18);
        tag.Object.With(new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f, Spacing = 10, Left = 14, Right = 16, Top = 7, Bottom = 7,
        });
        return tag.WithChildren(dot.At(0, 0, 10, 10), name);
    }

    /// <summary>Makes a hidden photograph, which hangs a little over the left edge of the picture.</summary>
    static SceneObject MakePhotograph(string path)
    {
        const float overhang = 30, leftEdge = -FullWidth / 2 - overhang;
        const float centerX = leftEdge + PhotographWidth / 2, centerY = -10;
        var picture = Picture(path, Framing.Cover);
        var height = picture.Sprite is { } sprite ? PhotographWidth * sprite.Height / sprite.Width : PhotographWidth;
        var photograph = Snapshot(picture, tilt: -3, border: 12);
        photograph.At(centerX, centerY, PhotographWidth, height).Hide();
        photograph.Alpha = 0;       // ShowPhotograph activates it and fades it in
        return photograph;
    }

    /// <summary>Shows the face with this name instead of the one before.</summary>
    internal void ShowFace(string who)
    {
        placeOfFace.DestroyChildren();
        Face = Portraits.For(who);
        placeOfFace.Add(Face.Fill());
        var isVan = who == "Van";
        // Van's face has no room and no frame, only a glow.
        room.Visible = !isVan;
        Visible = !isVan;       // hides only the frame, not what is in it
        if (isVan) nameTag.FromTop(0);        // above his face; it stays there, because he speaks last
    }

    /// <summary>Shows the photograph with this path beside the face, and hides all others; "" hides all.</summary>
    internal void ShowPhotograph(string shownPath)
    {
        foreach (var (path, photograph) in photographs)
        {
            photograph.KillTweens();
            if (path == shownPath)
            {
                photograph.Active = true;
                photograph.FadeTo(1, 0.25f);
            }
            else if (photograph.Active) photograph.FadeTo(0, 0.2f).Then(() => photograph.Active = false);
        }
        placeOfFace.MoveXTo(shownPath == "" ? 0 : FaceShift, 0.3f);
    }

    /// <summary>Chooses the part of the room that is shown during a line.</summary>
    Shot ShotFor(TalkLine line)
    {
        var showsPhotograph = line.Picture != "";
        if (showsPhotograph || ShowsVan) return far;
        if (line.Shows == TalkLine.Lantern) return lantern;
        var isQuiet = line.Shows == TalkLine.Near || line.Face == SpriteAnimation.Normal;
        return isQuiet ? quiet : far;
    }

    /// <summary>Cuts to the shot for a line, once the pictures are ready in that size.</summary>
    internal Routine CutToShotFor(TalkLine line)
    {
        var shot = ShotFor(line);
        if (roomWithFace.Scale.X != shot.Zoom) yield return Image.Prepare(roomWithFace, shot.Zoom);
        roomWithFace.Scale = new(shot.Zoom);
        // Moves the middle of the shot to the middle of the frame.
        roomWithFace.Position = new Vector2(-shot.CenterX, -shot.CenterY) * shot.Zoom;
    }
}
