using Data;
using Engine;

namespace Game;

/// <summary>A talk on the telephone: lines with voices, the player's answers, and what comes of it.</summary>
sealed partial class PhoneInfo() : Dialogue(Margin, Foot, apart: 18)
{
    // How a talk ends; in any other way nothing comes of it.
    const int Good = 0, Failed = 1, Step = 2, SomebodyElse = 4;

    const float Breath = 1.2f, Before = 0.3f, Mine = 0.5f, HintAfter = 1, ElseAfter = 6;

    Contact contact = null!;
    PhoneCallDialog dialog = null!;
    Running? talk;
    bool taskSuccess;

    /// <summary>How long the last line takes to hear.</summary>
    float waitTime = 1;

    public bool IsTalking { get; private set; }

    /// <summary>The line is quiet, and the handset still in the hand.</summary>
    public bool IsOver => talk is not null && !IsTalking;

    /// <summary>When the handset is down, something else needs the desk.</summary>
    public bool LeadsOn { get; private set; }
    Consequence[] follows = [];

    static DataManager data => gameManager.dataManager;

    /// <summary>Shows a talk that is over.</summary>
    public void Read(List<string> lines)
    {
        taskSuccess = true;
        ShowOrig(lines);
        ShowEnd(isRead: true);
    }

    /// <summary>Somebody has answered.</summary>
    public void Call()
    {
        IsTalking = true;
        gameManager.musicManager.LowerVol(0.15f);
        if (contact.GoesOn() && playerdata.phoneRecord.GetValueOrDefault(contact.Chain()) is { } before) ShowOrig(before);
        dialog.conversation.Begin();
        talk = Run(Tell(contact.reply.Ids()[0]));
    }

    protected override (float Next, float Hint) Pause => (waitTime, waitTime + HintAfter);

    protected override Line Read(string id)
    {
        var line = data.dic38[id];
        return new(line.replyType, line.replyBtn, line.EndType, line.title != "" ? line.title : line.content);
    }

    protected override Routine Say(string id)
    {
        var line = data.dic38[id];
        gameManager.soundManager.Stop();
        var row = Add(line);
        if (IsMine(line))
        {
            waitTime = 1;
            yield return Mine;
            yield break;
        }
        row.Think();
        ToEnd();
        yield return Rest(Breath);
        row.Show();
        ToEnd();
        if (line.sound.Split(':') is [_, var number])
        {
            var clip = int.Parse(number);
            waitTime = gameManager.soundManager.PlayEventFinished(Chapter.Current.Code, clip, true) is > 0 and var spoken ? spoken : I18N.SpeakingTime(line.frdreply);
        }
        yield return Before;
    }

    static bool IsMine(PhoneLine line) => string.IsNullOrWhiteSpace(line.frdreply);

    // --- the end -----------------------------------------------------------------------------------------------

    protected override Routine End(int how)
    {
        IsTalking = false;
        taskSuccess = how != Failed;
        LeadsOn = how is Failed or SomebodyElse || Consequences.Of(Occasion.Rung, contact.ID.ToString()).Length > 0;
        switch (how)
        {
            case Failed:
                TaskFailed.Talk = (new(PaperKind.Messages, [new(ProofKind.Title, contact.name),
                    .. said.Select(id => data.dic38[id]).Select(line => new ProofLine(ProofKind.Text, IsMine(line) ? line.content : line.frdreply, Mine: IsMine(line)))]), "^talk_lost");
                Delay(waitTime + HintAfter, dialog.HangUp);      // she says so, or the failure shows, as soon as the last word is heard
                break;
            case Good:
                PhoneBook.Keep(contact, said);
                if (Named(RowName.Porter).Contains(contact.ID.ToString())) playerdata.canPlayHideGame = true;
                playerdata.camFailedTime["phone"] = 0;
                break;
            case Step when contact.Chain() != "":
                PhoneBook.Keep(contact, said);
                break;
            case SomebodyElse:
                // The desktop keeps the time: the player may hang up first, and even ring again.
                var home = gameManager.homeScene!;
                var cut = home.due.Hold(Consequences.Of(Occasion.Cut, contact.ID.ToString()));
                home.Delay(ElseAfter, () =>
                {
                    var telephone = Windows.Find<PhoneCallDialog>();
                    telephone?.HoldsCalls = false;
                    home.due.Happen(cut);
                    telephone?.Close();
                });
                break;
        }
        if (taskSuccess) follows = gameManager.homeScene!.due.Hold(Consequences.Of(Occasion.Rung, contact.ID.ToString()));
        gameManager.saveManager.SavePlayerData();
        ShowEnd();
        dialog.conversation.End();
        yield break;
    }

    /// <summary>The player hangs up, and the world goes on.</summary>
    public void HangUp()
    {
        talk?.Stop();
        gameManager.musicManager.ResumeVol();
        var home = gameManager.homeScene!;
        dialog.HoldsCalls = false;
        if (!IsTalking && !taskSuccess)
        {
            Consequences.Do(Chapter.Current.HearsPlayer ? "comment phone" : "failed phone");
            return;
        }
        home.Delay(0.3f, () => home.due.Happen(follows));
    }
}
