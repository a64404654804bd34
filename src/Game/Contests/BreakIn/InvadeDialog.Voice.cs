using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

// Some servers also check a voice: the player adjusts two sliders until the wave matches the owner's.
partial class InvadeDialog
{
    const float CheckSeconds = 2.5f;
    const int MissesBeforeHelp = 2;

    /// <summary>How far a slider is outside the accepted range; 0 within it.</summary>
    static float PitchError(Slider slider) => (float)(slider.Value - Math.Clamp(slider.Value, 0.78, 0.81));

    /// <inheritdoc cref="PitchError"/>
    static float StrengthError(Slider slider) => slider.Value - Math.Clamp(slider.Value, 0.75f, 1);

    /// <summary>Key of the text that says what is wrong with the voice, pitch before strength; "" if it matches.</summary>
    static string FaultText(float pitchError, float strengthError)
    {
        if (pitchError < 0) return "^invade_soundlow";
        if (pitchError > 0) return "^invade_soundhigh";
        return strengthError < 0 ? "^invade_soundsoft" : "";
    }

    Routine AskForVoice()
    {
        RingAt(machine, BreakInMoment.Voice);
        var wave = new Waveform(target.name) { Color = Brand.Accent };
        var ownerWave = new Waveform(target.name) { Color = Brand.Soft };        // the owner's voice, in the background
        ownerWave.Object.Scale = WaveScale(0, 0);
        var checkProgress = Meter(8, Brand);
        var statusText = OneLine("", Theme.Body, Brand.Ink, TextAlign.Center);
        var isResultShown = false;
        Slider pitchSlider = Slider(0.3f, brand: Brand), strengthSlider = Slider(0.3f, brand: Brand);
        pitchSlider.Changed += _ => UpdateWave();
        strengthSlider.Changed += _ => UpdateWave();
        var btn_sound = MainButton("^invade_speak", icon: "microphone", brand: Brand).Name("btn_sound");
        var isSpeaking = false;
        btn_sound.Clicked += () => isSpeaking = true;
        var panel = new Panel { Color = Brand.Ground }.Name("soundpassword").Fill(32, 124, 32, 100).WithChildren(
            new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8, TakesPointer = false }.Top(280).Object,
            Group("wave", ownerWave.Fill(), wave.Fill()).Pin(0.5f, 1).At(0, -30, 900, 220),
            OneLine("^invade_soundpitch", Theme.Body, Brand.Soft).At(-380, -22, 200, 40), pitchSlider.Name("slider_hor").At(80, -22, 680, 32),
            OneLine("^invade_soundstrength", Theme.Body, Brand.Soft).At(-380, -76, 200, 40), strengthSlider.Name("slider_ver").At(80, -76, 680, 32),
            statusText.At(0, -128, 700, 40), checkProgress.At(0, -162, 700, 8), btn_sound.At(0, -220, 300, 56));
        door.Add(panel);
        console.Object.Active = false;      // nothing can be typed now
        UpdateWave();
        gameManager.LightShow(panel);
        var misses = 0;
        while (true)
        {
            isSpeaking = false;
            yield return Until(() => isSpeaking);
            btn_sound.Interactable = false;
            checkProgress.Level = 0;
            checkProgress.Bar.Color = statusText.Color = Brand.Accent;
            yield return Tween.Value(checkProgress.Object, 0, 1, CheckSeconds, share =>
            {
                checkProgress.Level = share;
                statusText.Content = $"{I18N.Say("^invade_soundlabel01")}{(int)(share * 100)}%";
            }).With(Eases.Linear);
            var fault = FaultText(PitchError(pitchSlider), StrengthError(strengthSlider));
            var isMatch = fault == "";
            statusText.SetText(isMatch ? "^invade_soundlabel03" : fault);
            isResultShown = true;
            if (!isMatch) checkProgress.Bar.Color = statusText.Color = Alarm;
            gameManager.soundManager.PlaySound(isMatch ? Sounds.LockClicks : Sounds.LockStaysShut);
            yield return 1;
            if (isMatch) break;
            btn_sound.Interactable = true;
            misses++;
            if (misses == MissesBeforeHelp) RingAt(machine, BreakInMoment.Help);
        }
        panel.Object.Destroy();
        console.Object.Active = true;

        void UpdateWave()
        {
            wave.Object.Scale = WaveScale(PitchError(pitchSlider), StrengthError(strengthSlider));
            if (isResultShown) statusText.Content = "";     // the result belongs to the wave before
            isResultShown = false;
        }

        // An accepted voice covers the owner's wave exactly. Any other differs visibly, even if it is almost right.
        static System.Numerics.Vector2 WaveScale(float pitchError, float strengthError) => new(0.82f + VisibleOffset(pitchError), 0.9f + VisibleOffset(strengthError));
        static float VisibleOffset(float error) => 0.8f * error + 0.07f * MathF.Sign(error);        // at least 0.07 for any error
    }
}
