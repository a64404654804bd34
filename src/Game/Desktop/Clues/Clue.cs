// Plain names for what can be a clue on a page.
global using PhraseMark = Game.MultiplyTextRedImage;
global using PagePicture = Game.HighLightPic;
using System.Globalization;

namespace Game;

/// <summary>
/// What is known about a clue, and what can be done with it: find it on the screen, highlight it, give it to the player.
/// </summary>
static class Clue
{
    public static ClueRow? Row(string id) => Tables.Clues.GetValueOrDefault(id);

    /// <summary>Id of the clue that is found in this text or picture; "" for none.</summary>
    public static string In(string text) => gameManager.dataManager.FindClue(text);

    /// <summary>Ids of the owned clues of the live show and the hunt. The save keeps them apart from the others.</summary>
    internal static List<string> OwnedInLiveRoom => playerdata.temporaryhopelist;

    public static bool IsOwned(string id) => playerdata.itemlist.Contains(id) || OwnedInLiveRoom.Contains(id);

    /// <summary>True for clues of the live show when the show has been won: nothing needs them any more.</summary>
    public static bool IsObsolete(string id)
    {
        var hasWonLiveShow = playerdata.iszhiboover;
        return hasWonLiveShow && Row(id) is { } clue && IsOfLiveShow(clue);
    }

    /// <summary>True if the player can still take the clue.</summary>
    public static bool IsUntaken(string id) => Row(id) is not null && !IsObsolete(id) && !IsOwned(id);

    /// <summary>
    /// Highlights these clues wherever they are shown, until they are taken. The
    /// player may have read the page without knowing that the phrase matters.
    /// </summary>
    public static void Highlight(params string[] ids)
    {
        playerdata.sought.UnionWith(ids);
        RefreshMarks();
    }

    /// <summary>
    /// Finds the phrase, picture or record on an open page that gives one of these
    /// clues, or the picture in which one can be found. Null if there is none.
    /// </summary>
    /// <param name="window">The window in which to look; null for the whole screen.</param>
    public static Component? FindMark(string[] ids, SceneObject? window = null)
    {
        string[] untaken = [.. ids.Where(IsUntaken)];
        if (untaken.Length == 0) return null;
        var searchedArea = window ?? Stage.Current.Scene;
        return FindOnPage<PhraseMark>(phrase => phrase.IsUntaken && untaken.Contains(phrase.ClueId))
            ?? FindOnPage<PagePicture>(picture => picture.IsUntaken && untaken.Contains(picture.ClueId))
            ?? FindOnPage<SqlItem>(record => record.HasAny(untaken))
            ?? FindOnPage<PagePicture>(picture => picture.HasHidden(untaken));     // last, because it has to be searched

        Component? FindOnPage<T>(Func<T, bool> givesClue) where T : Component =>
            searchedArea.GetBelow<T>().FirstOrDefault(mark => givesClue(mark) && IsOnOpenPage(mark));
    }

    /// <summary>
    /// True if the page with the clue is open. A brochure has its pages side
    /// by side, and shows the one that is between the edges of its window.
    /// </summary>
    static bool IsOnOpenPage(Component mark)
    {
        if (!mark.Object.ActiveInTree) return false;
        if (mark.Object.GetAbove<CustomDialog>() is not { } window) return true;        // only windows have several pages
        var x = mark.Object.ScreenRect.MidX;
        return x > window.ScreenArea.Left && x < window.ScreenArea.Right;
    }

    /// <summary>Seconds that it takes to read the page from its top down to the clue.</summary>
    public static float ReadingTimeTo(Component mark)
    {
        var scrolledPage = mark.Object.GetAbove<ScrollView>()?.Content;
        var window = mark.Object.GetAbove<CustomDialog>()?.Object;
        var page = scrolledPage ?? window ?? mark.Object;
        var textOrPicture = mark is PhraseMark phrase ? phrase.Paragraph : mark.Object;
        var top = textOrPicture.ScreenRect.Top;
        var textsDownToClue = page.GetBelow<Text>().Where(IsBefore).Select(text => text.Content);
        return I18N.ReadingTime(string.Concat(textsDownToClue));

        bool IsBefore(Text text) => text.Object.ActiveInTree && text.Object.ScreenRect.Top <= top;
    }

    /// <summary>Scrolls until the clue and its surroundings are in view.</summary>
    public static void ScrollTo(Component mark)
    {
        if (mark.Object.GetAbove<ScrollView>() is not { } page) return;
        var target = mark.Object;
        if (mark is PhraseMark phrase)
        {
            // First the whole paragraph, and then the phrase, in case the paragraph is higher than the page.
            page.BringIntoView(phrase.Paragraph, ScrollMargin);
            target = phrase.FirstLine;
        }
        page.BringIntoView(target, ScrollMargin);
    }

    const float ScrollMargin = 60;

    public static bool IsHighlighted(string id) => playerdata.sought.Contains(id);

    /// <summary>True if the clue is on an open server and has to be downloaded.</summary>
    public static bool NeedsDownload(string id) => gameManager.homeScene?.invadeDialog?.DownloadsClue(id) == true;

    /// <summary>True while the clue is being downloaded.</summary>
    public static bool IsDownloading(string id) => NeedsDownload(id) && !IsOwned(id) && Intrusion.IsFound(id);

    /// <summary>Number of clues that the player owns, as shown in the results.</summary>
    public static int OwnedCount => CountOwnedBy(playerdata);

    /// <summary>Number of clues in a save. The clue that leads backstage doesn't count as evidence.</summary>
    public static int CountOwnedBy(PlayerData player) => player.itemlist.Count(id => !LeadsBackstage(id));

    static bool LeadsBackstage(string id) => FindIds(RowName.Backstage).Contains(id);

    /// <summary>Clues of this case that the player doesn't own yet.</summary>
    public static IEnumerable<ClueRow> Missing => gameManager.dataManager.GetAllItems(Chapter.Current.Code).Where(IsMissing);

    static bool IsMissing(ClueRow clue)
    {
        var id = clue.ID.ToString();
        return !IsOwned(id) && !IsOfLiveRoom(clue) && !LeadsBackstage(id);
    }

    /// <summary>The questions that the clue helps to answer, with its percentage for each.</summary>
    public static IEnumerable<(string Goal, float Percent)> Goals(ClueRow clue)
    {
        // Both columns have a list such as "#1;2", in the same order.
        var goals = clue.missionID.Ids();
        var percentages = clue.aimspercent.Ids().Select(ToNumber);
        return goals.Zip(percentages);

        static float ToNumber(string percent) =>
            float.TryParse(percent, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    /// <summary>True for clues of the live show and the hunt, which have their own list and evidence box.</summary>
    public static bool IsOfLiveRoom(ClueRow clue) => IsOfLiveShow(clue) || BelongsTo(clue, RowName.Hunt);

    static bool IsOfLiveShow(ClueRow clue) => BelongsTo(clue, RowName.Wishes, RowName.Boss);

    /// <summary>True if the clue is filed under one of these people.</summary>
    static bool BelongsTo(ClueRow clue, params RowName[] people) => people.Any(name => FindIds(name).Contains(PersonOf(clue)));

    /// <summary>Id of the person under whom the clue is filed; "" for none.</summary>
    public static string PersonOf(ClueRow clue) => clue.role.Ids().FirstOrDefault("");

    /// <summary>True if the player knows whose face this is. Some faces are a secret until a certain clue is found.</summary>
    public static bool KnowsFace(string photo)
    {
        var people = Tables.People.Values.Where(person => person.eventid.ToString() == Chapter.Current.Code);
        var secretPerson = people.FirstOrDefault(person => HasSecretFace(person) && person.photo == photo);
        if (secretPerson is null) return true;
        var ownedClues = playerdata.itemlist.Select(Row).OfType<ClueRow>();
        return ownedClues.Any(clue => RevealsFace(clue) && PersonOf(clue) == secretPerson.ID.ToString());
    }

    /// <summary>True if the person is shown as a shadow until a clue reveals the face.</summary>
    internal static bool HasSecretFace(PersonRow person) => person.fakephoto == 1;

    public static bool RevealsName(ClueRow clue) => clue.changename == 1;

    /// <summary>The real name of the clue's person, which is the text of a clue that reveals it; null for other clues.</summary>
    internal static string? RevealedName(ClueRow clue) => RevealsName(clue) ? clue.message : null;

    /// <summary>True if the clue reveals the real face of its person, alone or together with the name.</summary>
    public static bool RevealsFace(ClueRow clue) => RevealsName(clue) || clue.changeavatar == 1;

    /// <summary>True if the clue is a picture; most others are texts.</summary>
    public static bool IsPicture(ClueRow clue) => clue.form is 3 or 4;

    // Sections of a person's notes.
    public static bool IsName(ClueRow clue) => clue.sign == 0;
    public static bool IsPassword(ClueRow clue) => clue.sign == 6;

    /// <summary>True for a first and last name; nicknames have one word.</summary>
    public static bool IsWholeName(ClueRow clue) => IsName(clue) && Text(clue).Trim().Contains(' ');

    /// <summary>Title and text of the clue, as on its note.</summary>
    public static string FullText(ClueRow clue) => Title(clue) + Text(clue);

    /// <summary>Ids of the tools that can use a clue of this kind.</summary>
    internal static IEnumerable<int> ToolsFor(ClueRow clue) => clue.label.Ids().Select(int.Parse);

    /// <summary>The title with a colon, so that the text can follow.</summary>
    public static string Title(ClueRow clue) => I18N.Say(clue.title) + (I18N.IsChinese ? "：" : ": ");
    public static string Text(ClueRow clue) => I18N.Say(clue.message);

    /// <summary>Refreshes the marks on open pages after clues have been taken, lost or highlighted.</summary>
    public static void RefreshMarks()
    {
        foreach (var phrase in Stage.Current.Scene.GetBelow<PhraseMark>()) phrase.RefreshColours();
        foreach (var picture in Stage.Current.Scene.GetBelow<PagePicture>()) picture.Refresh();
        // In an array, because a notice without clues removes itself from the scene.
        foreach (var notice in Stage.Current.Scene.GetBelow<UntakenCluesNotice>().ToArray()) notice.Refresh();
    }

    /// <summary>Puts clues into the right evidence box, or starts the download if they are on an open server.</summary>
    /// <param name="raisesBox">True to show the box above an enlarged page, which would cover it.</param>
    public static void Give(string[] ids, bool raisesBox = false)
    {
        if (gameManager.homeScene is not { } home) return;
        if (Row(ids[0]) is not { } firstClue) return;
        var isDownloading = home.invadeDialog?.TryDownload(ids[0]) == true;
        if (isDownloading) return;
        var isOwnedAlready = ids is [var onlyClue] && IsOwned(onlyClue);        // of several, the box files those that are new
        if (isOwnedAlready) return;
        // Clues that are given together belong to the same box.
        var box = IsOfLiveRoom(firstClue) ? home.LiveEvidence : home.CaseEvidence;
        box?.Give(ids, raisesBox);
    }
}
