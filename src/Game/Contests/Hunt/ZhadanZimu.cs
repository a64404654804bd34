using Engine;

namespace Game;

/// <summary>The line below the map. She can only type here: what is on the map, and, every now and then, how she feels about the time.</summary>
sealed class ZhadanZimu : Component
{
    const float Comment = 3;

    /// <summary>How much of the time is left, at least, for each three of the comments.</summary>
    static readonly float[] bands = [0.8f, 0.5f, 0.3f, 0.1f, 0];

    readonly Text zimu = Words("", Theme.Body, NewZhadanDialog.Brand.Ink);
    readonly Func<float> share;

    /// <param name="share">Of the time that is left; 1 while no clock runs.</param>
    public ZhadanZimu(Func<float> share)
    {
        this.share = share;
        this.Holds(zimu.Fill());
    }

    /// <summary>What there is to say from now on.</summary>
    public void Init(string hint)
    {
        StopRoutines();
        Run(Talk());

        Routine Talk()
        {
            while (true)
            {
                Show(hint);
                yield return 3 * (3 + 8 * Random.Shared.NextSingle());
                Show(HuntState.Plan.Comments[Pick()]);
                yield return Comment;
            }
        }
    }

    int Pick() => share() == 1 ? 0 : 3 * Array.FindIndex(bands, least => share() >= least) + Random.Shared.Next(3);

    void Show(string text)
    {
        zimu.Say(text);
        zimu.Type(0.4f);
    }
}
