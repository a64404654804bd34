using Engine;

namespace Game;

// What is special about each chapter, in their order.
partial class Chapter
{
    static readonly Chapter[] all =
    [
        new ThreeNights { Voices = "teach", TenseMusic = Tracks.SideBySide },
        new NineOClock { Film = new("event1video", 22), TenseMusic = Tracks.SideBySide, Reunions = new Dictionary<string, string> { ["lisasnyder"] = "imeet" } },
        new QuietRoom { Film = new("event2video", 28), Reunions = new Dictionary<string, string> { ["masontoney"] = "imeet02" } },
        new QuietHours { Film = new("event3video", 17), DeskMusic = Tracks.QuietHours, LeadsOn = true, Reunions = new Dictionary<string, string> { ["masontoney"] = "imeet02_no" } },
        new PublicCalm { Film = new("event4video", 60, English: 68), OffersToUnderline = true, DeskMusic = Tracks.QuietHours, LeadsOn = true, MusicReturns = false, HandsInAgain = true, PagesHaveGoneOn = true, LastMail = "1500083", PasswordHint = "^toothbook_hint" },
        new LampNight { Film = new("event5video", 20, ClosesIn: false), DeskMusic = Tracks.LampNight, TenseMusic = Tracks.LampNightTense, HandsInAgain = true },
    ];

    /// <summary>The tutorial.</summary>
    sealed class ThreeNights() : Chapter("110000")
    {
        public override bool KnowsAFace => playerdata.ContainItemList(["10064", "10065"]);     // who he is, and where he chats
        public override void HandIn(HomeScene home) => LastCall(home);
    }

    sealed class NineOClock() : Chapter("110001")
    {
        public override void CanBeHandedIn(HomeScene home) => home.notebook.Delay(7, () => Consequences.Do("call 3700011"));
        public override void PasswordIsReset() => Consequences.Do("call 3700009");
    }

    sealed class QuietRoom() : Chapter("110002")
    {
        public override void HandIn(HomeScene home) => LastCall(home);
    }

    /// <summary>It ends with an attack on the player's own computer.</summary>
    sealed class QuietHours() : Chapter("110003")
    {
        public override void HandIn(HomeScene home)
        {
            Windows.Open("Hacker/img_bk");
            Windows.Open("Dialog/Hacker/hackervideoDialog01");
        }
    }

    sealed class PublicCalm() : Chapter("110004")
    {
        const uint Lamp = 2000021;

        /// <summary>What stands behind the lamp is seen with one's own eyes.</summary>
        public override bool Knows(uint goal, int line, string clue) =>
            goal != Lamp ? base.Knows(goal, line, clue) : line == 0 ? playerdata.isenterhoutai : line == 1 && playerdata.isopenreport;
    }

    /// <summary>Who calls at the end depends on whether the porter was rung.</summary>
    sealed class LampNight() : Chapter("110005")
    {
        public override void HandIn(HomeScene home)
        {
            var call = playerdata.phoneCall.Contains("3700012") ? "3700081" : "3700082";
            if (playerdata.videotiplist.Contains(call)) home.computerButtonBox.FrontTool(ComputerButtonBox.Phone);
            else home.ShowVideoTip(call);
        }

        public override void Close(Player player)
        {
            player.ClearEvent();
            player.playerdata.islast4 = true;
            gameManager.saveManager.SavePlayerData();
        }

        public override void ContinueAfterEnd(Player player) => player.playerdata.GoToEventID(gameManager.maxChapter, true);
    }

    static void LastCall(HomeScene home) => home.StartVideoDialog($"videoDialog{Current.Code}last");
}
