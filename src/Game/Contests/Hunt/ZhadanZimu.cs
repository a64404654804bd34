using Engine;

namespace Game;

/// <summary>
/// The line below the map. She can only type here: what to do next, behind a lens, and, every now and then, how she feels about the time. That is
/// paler, and has the sign of a chat.
/// </summary>
sealed class ZhadanZimu : Component
{
    const float Comment = 3, Sign = 24;

    /// <summary>How much of the time is left, at least, for each three of the comments.</summary>
    static readonly float[] bands = [0.8f, 0.5f, 0.3f, 0.1f, 0];

    readonly Text zimu = Label("", Theme.Body, NewZhadanDialog.Brand.Ink);
    readonly Image sign = Icon("search", Sign, NewZhadanDialog.Brand.Accent);
    readonly Func<float> share;

    /// <param name="share">Of the time that is left; 1 while no clock runs.</param>
    public ZhadanZimu(Func<float> share)
    {
        this.share = share;
        this.Holds(sign.Pin(0, 0.5f).At(0, 0), zimu.Fill(Sign + 16));
    }

    /// <summary>It makes room for open evidence.</summary>
    protected override void Frame() => zimu.Fill(Sign + 16, right: gameManager.homeScene!.Evidence.isshow ? ItemBox.Breadth - 16 : 0);

    /// <summary>What there is to say from now on.</summary>
    public void Init(string hint)
    {
        StopRoutines();
        Run(Talk());

        Routine Talk()
        {
            while (true)
            {
                Show(hint, isHint: true);
                yield return 3 * (3 + 8 * Random.Shared.NextSingle());
                if (share() == 1) continue;     // no clock runs, and there is nothing to be uneasy about
                Show(HuntState.Plan.Comments[Pick()], isHint: false);
                yield return Comment;
            }
        }
    }

    int Pick() => 3 * Array.FindIndex(bands, least => share() >= least) + Random.Shared.Next(3);

    void Show(string text, bool isHint)
    {
        (sign.Source, sign.Color) = isHint ? ("Icon/search", NewZhadanDialog.Brand.Accent) : ("Icon/comment", NewZhadanDialog.Brand.Soft);
        zimu.Color = isHint ? NewZhadanDialog.Brand.Ink : NewZhadanDialog.Brand.Soft;
        sign.Object.Active = text != "";
        if (zimu.Content == I18N.Say(text)) return;
        zimu.Say(text);
        zimu.Type(0.4f);
    }
}
