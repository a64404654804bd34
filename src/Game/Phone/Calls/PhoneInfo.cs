using Data;
using Engine;

namespace Game;

/// <summary>A talk on the telephone: lines with voices, the player's answers, and what comes of it.</summary>
sealed partial class PhoneInfo : Component
{
    // What follows a line.
    const int Choices = 0, GoesOn = 1, Ends = 2, Answers = 3;

    // How a talk ends; in any other way nothing comes of it.
    const int Good = 0, Failed = 1, Step = 2, SomebodyElse = 4;

    const float Breath = 1.2f, Before = 0.3f, Mine = 0.5f, HintAfter = 1, ElseAfter = 6;

    Contact contact = null!;
    PhoneCallDialog dialog = null!;
    Running? talk;
    string chosen = "";
    bool waits, taskSuccess;

    /// <summary>How long the last line takes to hear.</summary>
    float waitTime = 1;

    public bool IsTalking { get; private set; }

    /// <summary>The line is quiet, and the handset still in the hand.</summary>
    public bool IsOver => talk is not null && !IsTalking;

    /// <summary>When the handset is down, something else needs the desk.</summary>
    public bool LeadsOn { get; private set; }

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
        talk = Run(StartTalking(contact.reply.Ids()[0]));
    }

    Routine StartTalking(string id)
    {
        var said = new List<string>();
        while (true)
        {
            // Nobody says a thing twice: whoever would has nothing left to say.
            if (said.Contains(id)) { End(Good, said); yield break; }
            var line = data.dic38[id];
            said.Add(id);
            yield return Say(line);
            switch (line.replyType)
            {
                case Choices:
                    yield return Resume();
                    yield return Choose(line.replyBtn.Ids());
                    id = chosen;
                    break;
                case GoesOn:
                    yield return waitTime;
                    id = line.replyBtn.Ids()[0];
                    break;
                case Answers:
                    yield return Resume();
                    id = line.replyBtn.Ids()[0];
                    break;
                default:
                    End(line.replyType == Ends ? line.EndType : -1, said);
                    yield break;
            }
        }
    }

    Routine Say(PhoneLine line)
    {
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
        yield return Breath;
        row.Show();
        ToEnd();
        if (line.sound.Split(':') is [_, var number])
        {
            var clip = int.Parse(number);
            waitTime = gameManager.soundManager.PlayEventFinished(Chapter.Current.Code, clip, true) is > 0 and var spoken ? spoken : I18N.ReadingTime(line.frdreply);
        }
        yield return Before;
    }

    static bool IsMine(PhoneLine line) => string.IsNullOrWhiteSpace(line.frdreply);

    /// <summary>Waits for the player, who may listen in peace.</summary>
    Routine Resume()
    {
        waits = true;
        var hint = Delay(waitTime + HintAfter, () => mouse.Active = true);
        yield return Until(() => !waits);
        hint.Cancel();
        mouse.Active = false;
    }

    public void GoOn() => waits = false;

    Routine Choose(string[] replies)
    {
        chosen = "";
        Offer([.. replies.Select(id => data.dic38[id].title is { Length: > 0 } title ? title : data.dic38[id].content)], number => chosen = replies[number]);
        yield return Until(() => chosen != "");
        CloseOffer();
    }

    // --- the end -----------------------------------------------------------------------------------------------

    void End(int how, List<string> said)
    {
        IsTalking = false;
        taskSuccess = how != Failed;
        LeadsOn = how is Failed or SomebodyElse || Consequences.Of("rung", contact.ID.ToString()).Length > 0;
        switch (how)
        {
            case Failed:
                PhoneCallDialog.Failed = contact;
                TaskFailed.Talk = new(PaperKind.Messages, [new(ProofKind.Title, contact.name),
                    .. said.Select(id => data.dic38[id]).Select(line => new ProofLine(ProofKind.Text, IsMine(line) ? line.content : line.frdreply, Mine: IsMine(line)))]);
                break;
            case Good:
                PhoneBook.Keep(contact, said);
                if (Named("porter").Contains(contact.ID.ToString())) playerdata.canPlayHideGame = true;
                playerdata.camFailedTime["phone"] = 0;
                break;
            case Step when contact.Chain() != "":
                PhoneBook.Keep(contact, said);
                break;
            case SomebodyElse:
                // The desktop keeps the time: the player may hang up first, and even ring again.
                gameManager.homeScene!.Delay(ElseAfter, () =>
                {
                    var telephone = Windows.Find<PhoneCallDialog>();
                    telephone?.conversation.FreeCalls();
                    Consequences.Follow("cut", contact.ID.ToString());
                    telephone?.Close();
                });
                break;
        }
        gameManager.saveManager.SavePlayerData(true);
        ShowEnd();
        dialog.conversation.End();
    }

    /// <summary>The player hangs up, and the world goes on.</summary>
    public void HangUp()
    {
        talk?.Stop();
        gameManager.musicManager.ResumeVol();
        var home = gameManager.homeScene!;
        if (!IsTalking && !taskSuccess)
        {
            home.ReleaseCalls(dialog);
            if (Chapter.Current.HearsTelephone) home.StartVideoDialog(Talks.OnFailure, "phone"); else Consequences.Do("failed phone");
            return;
        }
        dialog.conversation.FreeCalls();
        if (taskSuccess && talk is not null) home.Delay(0.3f, () => Consequences.Follow("rung", contact.ID.ToString()));
    }
}
