/*
 * Tests the animation of a face on a bare stage of its own, without a desktop or a robot. Face
 * builds an animation from frames that Sprites makes and names, and Watch steps the stage and
 * turns the names of the shown frames into a text such as "00@0 01@2", which the tests compare.
 * The stage and the names are shared by these helpers, so frames have to come from Sprites to be
 * readable in Watch.
 */
using Engine;
using SkiaSharp;

namespace Game.Tests;

public class SpriteAnimationTests
{
    /// <summary>
    /// xUnit creates a new instance for each test, so the stage, the log and the names start
    /// afresh.
    /// </summary>
    readonly Stage stage = new(new HeadlessHost(100, 100));
    readonly List<string> seen = [];
    readonly Dictionary<Sprite, string> names = [];

    SpriteAnimation Face(int delay = 0, bool loop = true)
    {
        // A frame is named after its state and its place: "61" is the second frame of state 6.
        // State 2 has no frames, state 1 has two and the others four.
        var lists = Enumerable.Range(0, 9).Select(state => Sprites($"{state}", state == 2 ? 0 : state == 1 ? 2 : 4)).ToArray();
        var glitch = Sprites("glitch", 5);
        var face = new SpriteAnimation { ImageSource = new Image(), Frames = (state, voice) => voice == "" ? lists[state] : [], abnormal_ani = () => glitch, wake_ani = () => Sprites("wake", 3), delay = delay, Loop = loop };
        stage.Scene.Add(face.ImageSource.Object.With(face));
        return face;
    }

    List<Sprite> Sprites(string name, int count)
    {
        var list = new List<Sprite>();
        for (var i = 0; i < count; i++)
        {
            using var recorder = new SKPictureRecorder();
            recorder.BeginRecording(SKRect.Create(1, 1));
            var drawing = recorder.EndRecording().Serialize();
            list.Add(Sprite.From(() => SKPicture.Deserialize(drawing))!);
            // Each frame gets a sprite of its own, though all the pictures are empty. With a
            // shared one, the later name would replace the earlier.
            names[list[^1]] = name + i;
        }
        return list;
    }

    /// <summary>The frames that were shown, each with the tenth of a second at which it came.</summary>
    string Watch(SpriteAnimation face, double seconds)
    {
        var last = "";
        seen.Clear();
        for (var t = 0.0; t < seconds; t += 0.1 / 5)
        {
            stage.Step(0.1 / 5);
            var now = names[face.ImageSource.Sprite!];
            if (now != last) seen.Add($"{now}@{Math.Round(t * 10)}");
            last = now;
        }
        return string.Join(' ', seen);
    }

    [Fact]
    public void The_mouth_moves_with_the_voice_and_rests_when_it_is_over()
    {
        var face = Face();
        var soft = Sprites("soft", 4);
        var loud = Sprites("loud", 4);
        var rest = face.Frames;
        face.Frames = (state, voice) => voice == "soft" ? soft : voice == "loud" ? loud : rest(state, voice);
        face.Lips = new(null, 1);
        var spoken = Watch(face, 1);
        Assert.Contains("soft", spoken);
        Assert.Contains("loud", spoken);
        Assert.DoesNotMatch("soft|loud", Watch(face, 1));
    }

    /// <summary>
    /// A frame lasts 0.2 s. In the second round the first frame stays from 0.9 to 1.4 s, so the
    /// pause lies on it and not on the last frame.
    /// </summary>
    [Fact]
    public void Frames_follow_each_other_and_begin_again_after_the_pause() =>
        Assert.Equal("00@0 01@2 02@4 03@6 00@9 01@14", Watch(Face(delay: 3), 1.5));

    [Fact]
    public void Without_a_loop_the_last_frame_stays()
    {
        var face = Face(loop: false);
        Watch(face, 2);
        Assert.False(face.IsPlaying);
        Assert.Equal("03", names[face.ImageSource.Sprite!]);
    }

    [Fact]
    public void A_mood_without_frames_shows_the_normal_face()
    {
        var face = Face();
        face.SetState(SpriteAnimation.Hate);
        // Hate has the empty list, so the frames of state 0 are shown.
        Assert.StartsWith("00@0 01@2", Watch(face, 0.5));
    }

    [Fact]
    public void The_abnormal_face_comes_after_its_glitch()
    {
        var face = Face();
        face.Pause();
        face.SetState(SpriteAnimation.Abnormal);
        // The paused face starts again with the new state. Two glitch frames change so quickly
        // that both round to 15, and the abnormal face then starts with its second frame, not its
        // first.
        Assert.Equal("glitch0@0 glitch1@1 glitch2@2 glitch3@15 glitch4@15 61@34", Watch(face, 3.4));
    }

    [Fact]
    public void The_woken_face_sleeps_until_the_next_mood()
    {
        var face = Face();
        face.SetState(SpriteAnimation.Wake);
        face.Stop();
        // Stop doesn't keep the three frames from playing once. Then the first one returns and
        // stays until another state is set.
        Assert.Equal("wake0@0 wake1@2 wake2@4 wake0@6", Watch(face, 0.7));
        face.SetState(SpriteAnimation.Speak);
        Assert.DoesNotContain("wake1", Watch(face, 1));
    }

    [Fact]
    public void Expressions_fade_into_each_other_and_stay_when_the_voice_is_over()
    {
        var images = Enumerable.Range(0, 7).Select(_ => new Image()).ToArray();
        // The first image is entered twice, so expressions 0 and 1 share it.
        var van = new Van([images[0], .. images]);
        var face = Face();
        (face.Expressions, face.ImageSource) = (van, van.expression[0]);
        face.SetSprite(0);
        foreach (var image in images) stage.Scene.Add(image);
        // Lists the active images with the state of their frame and their opacity: "4:1" is state
        // 4, fully visible.
        string Shown() =>
            string.Join(' ', images.Where(image => image.Object.Active).Select(image => $"{names[image.Sprite!][0]}:{image.Object.Alpha:0.#}"));

        face.SetState(SpriteAnimation.Speak);
        Watch(face, 0.1);
        face.SetState(SpriteAnimation.Angry);
        Watch(face, 0.1);
        Assert.Equal(2, Shown().Split(' ').Length);
        face.SetState(SpriteAnimation.Happy);       // the player clicks on before the animation is over
        Watch(face, 0.6);
        Assert.Equal("4:1", Shown());
        face.StopSpeaking();
        Watch(face, 0.6);
        // The end of the voice leaves Happy as it is. Only after Speak, below, does the face go
        // back to state 0.
        Assert.Equal("4:1", Shown());
        face.SetState(SpriteAnimation.Speak);
        face.StopSpeaking();
        Watch(face, 0.6);
        Assert.Equal("0:1", Shown());
    }
}
