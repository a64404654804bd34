using static Game.Intrusion;

namespace Game;

// Some servers also check a voice.
partial class InvadeDialog
{
    const int MissesBeforeHelp = 2;

    /// <summary>Asks for the owner's voice until it matches. A call helps after the second miss.</summary>
    Routine AskForVoice()
    {
        StartCallFor(BreakInMoment.Voice, machine);
        var check = new VoiceCheck(target.name);
        door.Add(check.Fill(left: 32, top: 124, right: 32, bottom: 100));
        console.Object.Active = false;      // nothing can be typed now
        FlickerIn(check.Object);
        for (var misses = 0; !check.IsPassed; misses++)
        {
            if (misses == MissesBeforeHelp) StartCallFor(BreakInMoment.Help, machine);
            yield return check.HearVoice();
        }
        check.Object.Destroy();
        console.Object.Active = true;
    }

    /// <summary>Two sliders that change the pitch and strength of a voice, until its wave covers the owner's.</summary>
    sealed class VoiceCheck : Component
    {
        const float CheckSeconds = 2.5f;

        readonly Waveform wave;
        readonly Slider pitchSlider = Slider(0.3f, brand: Brand);
        readonly Slider strengthSlider = Slider(0.3f, brand: Brand);
        readonly Text statusText = OneLine("", Theme.Body, Brand.Ink, TextAlign.Center);
        readonly Meter progress = Meter(8, Brand);
        readonly Button speakButton = MainButton("^invade_speak", icon: "microphone", brand: Brand);
        bool isSpeaking, isResultShown;

        public bool IsPassed { get; private set; }

        /// <summary>How far the pitch is outside the accepted range; 0 within it.</summary>
        float PitchError => (float)(pitchSlider.Value - Math.Clamp(pitchSlider.Value, 0.78, 0.81));

        /// <summary>How far the strength is outside the accepted range; 0 within it.</summary>
        float StrengthError => strengthSlider.Value - Math.Clamp(strengthSlider.Value, 0.75f, 1);

        /// <summary>Key of the text that says what is wrong with the voice, pitch before strength; "" if it matches.</summary>
        string FaultText
        {
            get
            {
                if (PitchError < 0) return "^invade_soundlow";
                if (PitchError > 0) return "^invade_soundhigh";
                return StrengthError < 0 ? "^invade_soundsoft" : "";
            }
        }

        public VoiceCheck(string owner)
        {
            wave = new(owner) { Color = Brand.Accent };
            var ownerWave = new Waveform(owner) { Color = Brand.Soft };
            ownerWave.Object.Scale = WaveScale(pitchError: 0, strengthError: 0);
            var waves = Group("wave",
                ownerWave.Fill(),       // in the background
                wave.Fill());
            pitchSlider.Changed += _ => UpdateWave();
            strengthSlider.Changed += _ => UpdateWave();
            speakButton.Clicked += () => isSpeaking = true;
            var pitchLabel = OneLine("^invade_soundpitch", Theme.Body, Brand.Soft);
            var strengthLabel = OneLine("^invade_soundstrength", Theme.Body, Brand.Soft);
            Object.With(new Panel { Color = Brand.Ground });
            this.Name("soundpassword").WithChildren(
                MakeSheet().AlongTop(height: 280),
                waves.FromTop(30, 900, 220),
                pitchLabel.At(-380, -22, 200, 40),
                pitchSlider.Name("slider_hor").At(80, -22, 680, 32),
                strengthLabel.At(-380, -76, 200, 40),
                strengthSlider.Name("slider_ver").At(80, -76, 680, 32),
                statusText.At(0, -128, 700, 40),
                progress.At(0, -162, 700, 8),
                speakButton.Name("btn_sound").At(0, -220, 300, 56));
            UpdateWave();
        }

        /// <summary>Waits until the player speaks, checks the voice, and shows the result for a second.</summary>
        public Routine HearVoice()
        {
            isSpeaking = false;
            yield return Until(() => isSpeaking);
            speakButton.Interactable = false;
            ShowColor(Brand.Accent);
            ShowProgress(0);
            yield return Tween.Value(progress.Object, 0, 1, CheckSeconds, ShowProgress).With(Eases.Linear);
            var fault = FaultText;
            var isMatch = fault == "";
            ShowResult(isMatch ? "^invade_soundlabel03" : fault, isMatch);
            yield return 1;
            IsPassed = isMatch;
            speakButton.Interactable = !isMatch;
        }

        void ShowProgress(float share)
        {
            progress.Level = share;
            statusText.Content = $"{I18N.Say("^invade_soundlabel01")}{(int)(share * 100)}%";
        }

        void ShowResult(string words, bool isMatch)
        {
            isResultShown = true;
            statusText.SetText(words);
            if (!isMatch) ShowColor(Alarm);
            gameManager.soundManager.PlaySound(isMatch ? Sounds.LockClicks : Sounds.LockStaysShut);
        }

        void ShowColor(SKColor color)
        {
            progress.Bar.Color = color;
            statusText.Color = color;
        }

        void UpdateWave()
        {
            wave.Object.Scale = WaveScale(PitchError, StrengthError);
            if (isResultShown) statusText.Content = "";     // the result belongs to the wave before
            isResultShown = false;
        }

        /// <summary>Scale of a wave. An accepted voice covers the owner's wave exactly; any other differs visibly.</summary>
        static Vector2 WaveScale(float pitchError, float strengthError) =>
            new(0.82f + VisibleOffset(pitchError), 0.9f + VisibleOffset(strengthError));

        /// <summary>Returns by how much an error changes the scale: by at least 0.07, or 0 without an error.</summary>
        static float VisibleOffset(float error) => 0.8f * error + 0.07f * MathF.Sign(error);
    }
}
