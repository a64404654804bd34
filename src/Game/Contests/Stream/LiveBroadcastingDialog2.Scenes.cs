namespace Game;

// Scenes that the player only watches. A click skips to the next line.
partial class LiveBroadcastingDialog2
{
    const float RingSeconds = 5.5f, MinReadingSeconds = 2;

    /// <summary>Plays the beginning: ORZ goes on air, and an unknown caller interrupts him.</summary>
    internal Routine PlayOpening()
    {
        yield return ShowLarge();
        yield return WaitOrClick(1);
        GoOnAir();
        ShowOrz(Idle);
        yield return WaitOrClick(1.5f);
        yield return PlayLines("call", ..2);
        yield return ReceiveCall();
        yield return PlayLines("call", 2..);
        yield return WaitOrClick(1);
        CommentList = "between";
        yield return HideVan();
        ShowOrz(Idle);
        yield return WaitOrClick(3);
    }

    /// <summary>Plays the scene after three granted wishes, in which Van asks for the last answer.</summary>
    internal Routine ShowLastQuestion()
    {
        yield return ShowLarge();
        yield return 0.5f;
        yield return ShowVan();
        yield return PlayLines("question");
        yield return HideVan();
        ShowOrz(Idle);
    }

    /// <summary>Plays the scene after the right answer to Van's question, at the end of the show.</summary>
    internal Routine ShowLastAnswer()
    {
        yield return ShowLarge();
        yield return ShowVan();
        yield return PlayLines("answer", ..4);
        gameManager.soundManager.PlaySound(Sounds.VanVanishes);
        yield return HideVan();
        ShowOrz(Caught);
        yield return 3;
        yield return PlayLines("answer", 4..);
        yield return 0.5f;
        GoOffAir();
        yield return 1;
    }

    /// <summary>Plays Van's comment after a wrong answer, or after none in time.</summary>
    internal Routine ShowFailure()
    {
        yield return ShowVan();
        yield return PlayLines("lost");
        yield return 1;
    }

    /// <summary>Lets ORZ read out the player's answer, for as long as speaking takes, even without a voice clip.</summary>
    internal Routine ReadAnswer(Wish wish, SentAnswer answer)
    {
        yield return ShowLarge();
        yield return 1;
        var clipSeconds = gameManager.soundManager.PlayLiveOrzQuestion(answer.Clip);
        var speakingSeconds = clipSeconds > 0 ? Math.Max(MinReadingSeconds, clipSeconds) : I18N.SpeakingTime(wish.Reading);
        yield return SpeakLine(() => I18N.Say(wish.Reading, answer.Text), byHost: true, speakingSeconds);
        yield return 1;
        var isLast = wish == show.Wishes[^1];
        CommentList = isLast ? "last reading" : "reading";
        yield return 1;
        ClearSubtitle();
    }

    // --- steps -------------------------------------------------------------------------------------------------

    Routine PlayLines(string scene) => PlayLines(scene, ..);

    Routine PlayLines(string scene, Range range)
    {
        foreach (var line in show.Scenes[scene].Lines[range])
        {
            if (line.Comments != "") CommentList = line.Comments;
            gameManager.soundManager.Stop();        // stops the voice of the line before, if the player has skipped it
            var clipSeconds = gameManager.soundManager.PlayLiveVan(line.Clip);
            var speakingSeconds = clipSeconds > 0 ? clipSeconds : I18N.SpeakingTime(line.Text);
            yield return SpeakLine(() => I18N.Say(line.Text), line.ByHost, speakingSeconds);
            yield return WaitOrClick(1);
        }
        ClearSubtitle();
    }

    /// <param name="byHost">True if ORZ says the line, false if Van does.</param>
    Routine SpeakLine(Func<string> words, bool byHost, float seconds)
    {
        ShowSpeaker(byHost);
        subtitle.SetText(words);
        var typing = subtitle.Type(seconds);
        var speaker = byHost ? orz : van;
        speaker.Lips = new(gameManager.soundManager.LastLine, seconds);
        if (byHost) ShowOrz(Speaking);
        else van.SetState(SpriteAnimation.Speak);
        yield return WaitOrClick(seconds);
        typing.Finish();
        var restingState = vanWindow.Active ? Caught : Idle;        // ORZ isn't at ease while Van is there
        if (byHost) ShowOrz(restingState);
        else van.SetState(SpriteAnimation.Normal);
    }

    void ShowSpeaker(bool isHost)
    {
        speakerName.SetText(isHost ? "ORZ" : "^live_caller");
        speakerName.Color = isHost ? Theme.Lamp : Theme.Accent;
    }

    void ClearSubtitle()
    {
        subtitle.SetText("");
        speakerName.SetText("");
    }

    internal static Func<bool> WaitOrClick(float seconds)
    {
        var endTime = Clock.Now + seconds;
        var firstFrame = Clock.Frame;
        return Until(() => Clock.Now >= endTime || IsClicked());

        // In the first frame, the click that has ended the wait before is still there.
        bool IsClicked() => Clock.Frame > firstFrame && Stage.Current.Input.Released;
    }

    /// <summary>Shows a ringing call beside ORZ. He doesn't answer, and Van appears anyway.</summary>
    Routine ReceiveCall()
    {
        yield return MoveOrz(aside: true);
        callWindow.Active = true;
        callWindow.FadeTo(1, 0.2f);
        ShowOrz(Flustered);
        gameManager.soundManager.PlaySound(Sounds.CallRingsOnStream);
        yield return WaitOrClick(RingSeconds);
        gameManager.soundManager.Stop();
        callWindow.Alpha = 0;
        callWindow.Active = false;
        yield return ShowVan();
        yield return 0.5f;
    }

    Routine ShowVan()
    {
        fanPanel.FadeTo(0, 0.2f);
        MoveOrz(aside: true);
        vanWindow.Active = true;
        vanWindow.KillTweens();
        ShowOrz(Caught);
        yield return vanWindow.FadeTo(1, 0.2f);
        yield return 0.5f;
    }

    Routine HideVan()
    {
        MoveOrz(aside: false);
        yield return vanWindow.FadeTo(0, 0.2f);
        vanWindow.Active = false;
        fanPanel.FadeTo(1, 0.2f);
    }

    /// <summary>Moves ORZ aside for a caller, or back.</summary>
    Tween MoveOrz(bool aside) => orz.Object.MoveXTo(aside ? WithCallerX : AloneX, 0.3f);

    internal void GoOnAir() => Run(ShowRoom());

    Routine ShowRoom()
    {
        yield return Image.Prepare(studio);      // so that the room appears without a delay
        studio.Active = true;
        breakScreen.Active = false;
    }

    /// <summary>Replaces the room by a dark picture that says that the show is over.</summary>
    internal void GoOffAir()
    {
        studio.Active = false;
        breakScreen.Active = true;
        breakText.SetText("^live_over");
    }
}
