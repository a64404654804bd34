using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>What all clue texts, pictures, notes and boxes ask about a clue.</summary>
static class Clue
{
    public static ClueRow? Row(string id) => gameManager.dataManager.dic1.GetValueOrDefault(id);

    /// <summary>The clue that lies in a text, wherever it shows; "" for none.</summary>
    public static string In(string text) => gameManager.dataManager.ClueIn(text);

    public static bool Owned(string id) => playerdata.itemlist.Contains(id) || playerdata.temporaryhopelist.Contains(id);

    /// <summary>It could only be used in the live show, and that is won: nobody needs it any more.</summary>
    public static bool IsPast(string id) => playerdata.iszhiboover && Row(id) is { } clue && IsOf(clue, RowName.Wishes, RowName.Boss);

    /// <summary>It can still be taken.</summary>
    public static bool IsLeft(string id) => Row(id) is not null && !IsPast(id) && !Owned(id);

    /// <summary>From now on these shine where they stand: whoever has read that page may not know that a sentence of it is wanted.</summary>
    public static void Seek(params string[] ids)
    {
        playerdata.sought.UnionWith(ids);
        ShowAgain();
    }

    /// <summary>What one takes to have one of these, on a page, in a letter or in a record that is open, or the picture in which it can be found; null when none is.</summary>
    public static Component? MarkOf(string[] ids)
    {
        string[] left = [.. ids.Where(IsLeft)];
        var scene = Stage.Current.Scene;
        return left.Length == 0 ? null
            : (Component?)scene.GetBelow<MultiplyTextRedImage>().FirstOrDefault(mark => left.Contains(mark.itemid) && mark.IsUntaken && IsThere(mark))
            ?? (Component?)scene.GetBelow<HighLightPic>().FirstOrDefault(picture => left.Contains(picture.itemid) && picture.IsUntaken && IsThere(picture))
            ?? (Component?)scene.GetBelow<SqlItem>().FirstOrDefault(record => record.Has(left) && IsThere(record))
            ?? scene.GetBelow<HighLightPic>().FirstOrDefault(picture => picture.Hides(left) && IsThere(picture));

        // The pages of a brochure lie side by side.
        static bool IsThere(Component mark) => mark.Object.ActiveInTree
            && (mark.Object.GetAbove<CustomDialog>()?.Area is not { } window || mark.Object.ScreenRect.MidX is var x && x > window.Left && x < window.Right);
    }

    /// <summary>Seconds in which somebody who reads from the top comes by it.</summary>
    public static float TimeTo(Component mark)
    {
        var page = mark.Object.GetAbove<ScrollView>()?.Content ?? mark.Object.GetAbove<CustomDialog>()?.Object ?? mark.Object;
        var top = ((mark as MultiplyTextRedImage)?.multiplyText.Object ?? mark.Object).ScreenRect.Top;
        return I18N.ReadingTime(string.Concat(page.GetBelow<Text>().Where(text => text.Object.ActiveInTree && text.Object.ScreenRect.Top <= top).Select(text => text.Content)));
    }

    /// <summary>Scrolls until it can be seen, with what stands around it.</summary>
    public static void TurnTo(Component mark)
    {
        if (mark.Object.GetAbove<ScrollView>() is not { } page) return;
        if (mark is MultiplyTextRedImage phrase) page.Reveal(phrase.multiplyText.Object, Around);
        page.Reveal(mark is MultiplyTextRedImage { Object: { Children: [var first, ..] } } ? first : mark.Object, Around);
    }

    const float Around = 60;

    public static bool IsSought(string id) => playerdata.sought.Contains(id);

    /// <summary>A clue on an open server that has to be downloaded; and one whose download is under way.</summary>
    public static bool Loads(string id) => gameManager.homeScene?.invadeDialog?.Loads(id) == true;
    public static bool IsLoading(string id) => Loads(id) && !Owned(id) && Intrusion.IsFound(id);

    /// <summary>How many clues of the case are owned; one is none of its evidence.</summary>
    public static int Found => FoundBy(playerdata);
    public static int FoundBy(PlayerData player) => player.itemlist.Count(id => !Named(RowName.Backstage).Contains(id));

    /// <summary>Those of the case that are not the player's yet.</summary>
    public static IEnumerable<ClueRow> Missing => gameManager.dataManager.GetAllItems(Chapter.Current.Code)
        .Where(clue => !Owned(clue.ID.ToString()) && !IsOfLiveRoom(clue) && !Named(RowName.Backstage).Contains(clue.ID.ToString()));

    /// <summary>The goals that a clue helps, with the percentage for each.</summary>
    public static IEnumerable<(string Goal, float Percent)> Goals(ClueRow clue) =>
        clue.missionID.Ids().Zip(clue.aimspercent.Ids(), (goal, percent) => (goal, float.TryParse(percent, CultureInfo.InvariantCulture, out var p) ? p : 0));

    /// <summary>Clues of the live stream and the hunt have an evidence box and a list of their own.</summary>
    public static bool IsOfLiveRoom(ClueRow clue) => IsOf(clue, RowName.Wishes, RowName.Boss, RowName.Hunt);

    static bool IsOf(ClueRow clue, params RowName[] persons) => clue.role.Ids().Any(person => persons.Any(name => Named(name).Contains(person)));

    /// <summary>The player knows whose face this is, as far as this case makes a secret of it.</summary>
    public static bool KnowsFace(string photo) =>
        gameManager.dataManager.dic31.Values.FirstOrDefault(person => person.fakephoto == 1 && person.photo == photo && person.eventid.ToString() == Chapter.Current.Code)?.ID.ToString() is not { } secret
        || playerdata.itemlist.Any(id => Row(id) is { } clue && (clue.changename == 1 || clue.changeavatar == 1) && clue.role.Ids().Contains(secret));

    // Two of the sections in which notes are filed.
    public static bool IsName(ClueRow clue) => clue.sign == 0;
    public static bool IsPassword(ClueRow clue) => clue.sign == 6;

    /// <summary>First and last name; a nickname is one word.</summary>
    public static bool IsWholeName(ClueRow clue) => IsName(clue) && Text(clue).Trim().Contains(' ');

    /// <summary>Title and text of a clue as its note says them.</summary>
    public static string Words(ClueRow clue) => Title(clue) + Text(clue);

    public static string Title(ClueRow clue) => I18N.Say(clue.title) + (I18N.IsChinese ? "：" : ": ");
    public static string Text(ClueRow clue) => I18N.Say(clue.message);

    /// <summary>Open pages show anew which of their clues are owned, or can be.</summary>
    public static void ShowAgain()
    {
        foreach (var mark in Stage.Current.Scene.GetBelow<MultiplyTextRedImage>()) mark.RefreshColours();
        foreach (var picture in Stage.Current.Scene.GetBelow<HighLightPic>()) picture.Refresh();
        foreach (var notice in Stage.Current.Scene.GetBelow<WorthKeeping>().ToArray()) notice.Look();
    }

    /// <summary>Puts clues into the evidence box of their person.</summary>
    public static void Give(string[] ids, bool highlight)
    {
        if (gameManager.homeScene is not { } home || Row(ids[0]) is not { } first) return;
        if (home.invadeDialog?.Take(ids[0]) == true) return;
        var box = IsOfLiveRoom(first) ? home.zhibojiannotebook : home.notebook;
        if (ids.Length == 1) box?.AddNewItem(ids[0], highlight);
        else box?.AddNewItems(ids, highlight);
    }
}
