namespace Game;

// The values of each chapter, in order.
partial class Chapter
{
    static readonly Chapter[] all =
    [
        new ThreeNights
        {
            CallRoom = "Call/110000",
            VoiceBank = "teach",
            TenseMusic = Tracks.SideBySide,
        },
        new NineOClock
        {
            CallRoom = "Call/110001",
            Film = new("event1video", 22),
            DeskMusic = Tracks.NineOClock,
            TenseMusic = Tracks.SideBySide,
        },
        new QuietRoom
        {
            CallRoom = "Call/110002",
            Film = new("event2video", 28),
            DeskMusic = Tracks.QuietRoom,
        },
        new QuietHours
        {
            Film = new("event3video", 17),
            DeskMusic = Tracks.QuietHours,
            OpensNextAfterEnd = true,
            UnlocksFollowing = true,
        },
        new PublicCalm
        {
            Film = new("event4video", 60, EnglishLength: 68),
            LastFilm = "endvideo",
            DeskMusic = Tracks.PublicCalm,
            ResumesMusic = false,
            OffersToUnderline = true,
            HasNewerPosts = true,
            PasswordHint = "^toothbook_hint",
            CanHandInAgain = true,
            OpensNextAfterEnd = true,
        },
        new LampNight
        {
            Film = new("event5video", 20, ZoomsAtEnd: false),
            DeskMusic = Tracks.LampNight,
            TenseMusic = Tracks.LampNightTense,
            HasLiveRoom = true,
            CanHandInAgain = true,
        },
    ];

    /// <summary>The tutorial.</summary>
    sealed class ThreeNights() : Chapter("110000")
    {
        public override bool AllowsDisguise => Lessons.CanDisguise;
    }

    sealed class NineOClock() : Chapter("110001");

    sealed class QuietRoom() : Chapter("110002");

    /// <summary>Ends with an attack on the player's own computer.</summary>
    sealed class QuietHours() : Chapter("110003")
    {
        public override void HandIn(HomeScene home) => new Attack().Begin();
    }

    sealed class PublicCalm() : Chapter("110004")
    {
        public override string MailBeforeEnd => FindId(RowName.LastLetter);
        public override string NewsCutting => FindId(RowName.Correction);

        /// <summary>The tiny lamp spies until the player has dug out its listener, which is saved as a clue.</summary>
        public override bool IsWiretapped => !playerdata.itemlist.Contains(FindId(RowName.Listener));
        public override bool CallerHearsPlayer => IsWiretapped;

        /// <summary>The opinion game takes a week in the story.</summary>
        public override string DayKey => playerdata.isYulunGameOver ? "^c4_week_later" : base.DayKey;

        /// <summary>Warns the player as long as the last letter hasn't arrived, and then of reports that weren't read.</summary>
        public override string HandInQuestion
        {
            get
            {
                if (EndsTooSoon) return "^c4_submit";
                return playerdata.Isallreportopen() ? base.HandInQuestion : "^c4_reports";
            }
        }

        /// <summary>The two lines about who is behind the lamp depend on what the player has opened, not on clues.</summary>
        public override bool RevealsAnswer(uint goal, int line, string clue)
        {
            var isAboutLamp = goal.ToString() == FindId(RowName.BehindTheLamp);
            if (!isAboutLamp) return base.RevealsAnswer(goal, line, clue);
            var hasEnteredBackstage = playerdata.isenterhoutai;
            var hasOpenedReport = playerdata.isopenreport;
            return line switch { 0 => hasEnteredBackstage, 1 => hasOpenedReport, _ => false };
        }
    }

    /// <summary>
    /// Its last call asks the player to use the telephone. After that
    /// call, the button that hands in the case opens the telephone.
    /// </summary>
    sealed class LampNight() : Chapter("110005")
    {
        const long WholeDay = 24 * 60 * 60 * 1000;

        /// <summary>A quieter track between the hunt and the duel.</summary>
        public override int DeskMusic => playerdata.IsDuelAhead ? Tracks.NightPorter : base.DeskMusic;

        /// <summary>True once the case was handed in and the calls that follow were heard.</summary>
        static bool HasHeardLastCalls
        {
            get
            {
                var lastCalls = Consequences.For(StoryEvent.HandIn).Where(consequence => consequence.IsCall);
                return lastCalls.All(Talks.IsHeard);
            }
        }

        /// <summary>Warns if the porter, who can't be called afterwards, hasn't been called yet.</summary>
        public override string HandInQuestion
        {
            get
            {
                if (HasHeardLastCalls) return "";
                var hasCalledPorter = FindIds(RowName.Porter).Any(playerdata.phoneCall.Contains);
                return hasCalledPorter ? base.HandInQuestion : "^c5_submit_cody";
            }
        }

        public override string HandInLabel => HasHeardLastCalls ? "^c5_to_phone" : base.HandInLabel;

        /// <summary>True once the usual caller is free: she has then called and shown her true face.</summary>
        static bool IsCallerFree => FindIds(RowName.TrueFace).Any(playerdata.PlayedCalls.Contains);

        public override bool CallerHearsPlayer => IsCallerFree;
        public override string CallRoom => IsCallerFree ? "Call/bus" : base.CallRoom;

        /// <summary>News about the lighthouse, unless the player has found its hidden lamp in the hunt and put it out.</summary>
        public override string NewsCutting => HuntState.IsHiddenLampSealed ? "" : FindId(RowName.OldLight);

        public override void HandIn(HomeScene home)
        {
            if (HasHeardLastCalls) home.Dock.FrontTool(ComputerButtonBox.Phone);
            else base.HandIn(home);
        }

        /// <summary>Closes the last case. No other chapter follows, but one more night.</summary>
        public override void Close(Player player)
        {
            player.ClearEvent();        // resets what belongs to the chapter
            player.playerdata.islast4 = true;       // the case is closed
            // A clock that is a day ahead means that another night follows, see PointAfterCase. Playing it sets the clock back.
            player.playerdata.startTime = Date + WholeDay;
            gameManager.saveManager.SavePlayerData();
        }
    }
}
