using Engine;

namespace Game;

/// <summary>MeetAgain, where people look for people. A whole name leads to what somebody has left there.</summary>
public sealed partial class ImeetDialog : Component
{
    const string Address = "https://meetagain.nine";
    const float Fade = 0.5f, Reading = 3;

    // Who can be found in every chapter, unless that knows better.
    static readonly Dictionary<string, string> always = new() { ["lisasnyder"] = "imeet_no", ["kapilmodi"] = "imeet03" };

    static readonly Dictionary<string, string> ids = new() { ["lisasnyder"] = "LisaSnyder", ["kapilmodi"] = "KapilModi", ["masontoney"] = "RarerDovid" };

    void Search()
    {
        var name = searchBox.Content.Replace(" ", "").Trim().ToLowerInvariant();
        if (name == "") { searchBox.Explain(); return; }
        if (Chapter.Current.Reunions.TryGetValue(name, out var page) || always.TryGetValue(name, out page)) GoTo(page, $"{Address}/id={ids[name]}");
        else TellNobody();
    }

    void TellNobody()
    {
        CancelCalls();
        noResult.KillTweens();
        (noResult.Active, noResult.Alpha) = (true, 0);
        noResult.FadeTo(1, Fade);
        Delay(Fade + Reading, () => noResult.FadeTo(0, Fade).Then(() => noResult.Active = false));
    }

    void BakIndex() => GoTo("imeethome", Address);

    void GoTo(string page, string address) => gameManager.homeScene!.newbrowserDialog!.RefreshTab(Object, page, address);
}
