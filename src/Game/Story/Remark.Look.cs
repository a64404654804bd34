using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class Remark
{
    internal const float Width = 530, Height = 176;
    const float Inside = 14, Face = Height - 2 * Inside, Near = 236, Beside = Face + 2 * Inside + 4;

    SpriteAnimation face = null!;
    Text words = null!;
    FreeCorner? place;

    [Sample("Talk/remark", After = 2)]
    static void Sample()
    {
        playerdata.videotiplist.Clear();
        var call = new Consequence(Outcome.Call, Samples.Call().ID.ToString());
        Home.Object.Add(Home.Remark = Look(Talks.Of(call)!, call));
    }

    internal static Remark Look(Talk talk, Consequence due)
    {
        var remark = new Remark { talk = talk, due = due, face = Portraits.Of(VideoDialog.Speaker(talk)), words = Paragraph() };
        remark.Object.With(new Panel());
        Card(remark.Name("remark").Object, VideoDialog.Room(talk), remark.face.Object, VideoDialog.Caller(talk), remark.words);
        (remark.Object.Layer, remark.Object.TakesPointer, remark.Object.Alpha) = (Above.Remark, false, 0);
        return remark;
    }

    /// <summary>A face, and what it says. Calls take this shape, too, where there is no room for their picture.</summary>
    internal static void Card(SceneObject card, Image room, SceneObject face, string name, Text words)
    {
        var frame = card.Get<Panel>()!;
        (frame.Color, frame.Radius, frame.Border, frame.Shadow) = (Theme.Panel.WithAlpha(246), Corner, Line, 24);
        var picture = Group("picture", room.Fill(), face.Pin(0.5f, 1).At(-12, 16, Near, Near)).Pin(0, 0.5f).At(Inside, 0, Face, Face);
        picture.Clip = 8;
        words.Style = words.Style with { LineSpacing = 1.2f };
        card.Holds(picture, Words(name, Small, Soft).Top(26, Beside, 12, Inside), words.Top(0, Beside, 42, Inside));
    }

    void Show(TalkLine line, AudioClip? clip)
    {
        face.SetState(line.Face);
        face.Lips = new(clip, clip?.Length ?? 0);
        words.Say(line.Text, playerdata.nickname);
    }

    /// <summary>What she said is to be found in the dock from now on: there her picture goes. Who has clicked it away has read it.</summary>
    void Fold()
    {
        if (isSkimmed || !Object.HasPointer()) playerdata.unread.Add(talk.Summary);
        gameManager.saveManager.SavePlayerData();
        foreach (var part in Object.Children) part.Active = part.Name == "picture";
        var caller = Home.computerButtonBox.caller;
        Object.Clip = Corner;
        Object.SizeTo(caller.Width, caller.Height, 0.3f);
        Object.MoveWorldTo(caller.WorldPosition, 0.3f);
        Leave();
    }

    void Leave()
    {
        (isGoing, Object.TakesPointer) = (true, false);
        Object.FadeTo(0, 0.3f).With(Eases.InCubic).Then(Object.Destroy);
    }

    /// <summary>To a corner where nothing is read or pressed now. While there is none she can only be heard.</summary>
    void FindPlace()
    {
        var corner = FreeCorner.For(Width, Height, now: place?.Middle, except: Object);
        FreeCorner? free = corner.IsFree ? corner : null;
        if (free?.Middle == place?.Middle) return;
        (place, came) = (free, Clock.Now);
        Object.KillTweens();
        (Object.Alpha, Object.TakesPointer) = (0, false);
        if (free is null) return;
        Object.Pin(corner.Side.X, corner.Side.Y).At(corner.Place.X, corner.Place.Y, Width, Height);
        Object.FadeTo(1, 0.3f);
    }
}
