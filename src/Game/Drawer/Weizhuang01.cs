using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A person the player can write to, and the disguises for it.</summary>
sealed record WeizhuangTarget(string Name, string Photo, DisguiseRow[] Faces)
{
    /// <summary>
    /// The persons of a chapter, each with one disguise. Where a name or a photo is "0", the chapter's false one is used.
    /// </summary>
    public static WeizhuangTarget[] Of(ChapterRow chapter)
    {
        var names = WithFallback(chapter.name, chapter.fakename);
        var photos = WithFallback(chapter.photo, chapter.fakephoto);
        var disguises = chapter.lyingchat.Ids().Select(id => Tables.Disguises[id]);
        return [.. names.Zip(photos, disguises).Select(MakeTarget)];

        static WeizhuangTarget MakeTarget((string Name, string Photo, DisguiseRow Disguise) person) =>
            new(person.Name, person.Photo, Faces: [person.Disguise]);
    }

    /// <summary>Replaces each "0" in a list by the element at the same place in the other one.</summary>
    static IEnumerable<string> WithFallback(string list, string fallbackList)
    {
        var fallbacks = fallbackList.Split(';');
        return list.TrimStart('#').Split(';').Select((element, i) => element == "0" ? fallbacks.ElementAtOrDefault(i) ?? "" : element);
    }

    /// <summary>The persons of all chapters, for samples.</summary>
    internal static WeizhuangTarget[] All =>
        [.. Tables.Chapters.Values.Where(chapter => chapter.lyingchat.Ids().Length > 0).SelectMany(Of)];

    /// <summary>Opens the chat in this disguise, and answers the questions of the case that belong to it.</summary>
    public static void StartChat(CustomDialog window, DisguiseRow face)
    {
        Windows.Open<ChatLogin>().DirectLogin(face.log.Ids()[0]);
        window.Hide();
        Consequences.Do(face.missionID.Ids().Select(question => new Consequence(ConsequenceKind.Goals, question)));
    }
}

/// <summary>The card of a disguise.</summary>
sealed class WeizhuangPerson : Component
{
    internal const float Breadth = 250, Height = 360;

    readonly Panel box = new() { Radius = 12 };
    readonly Text name;

    public DisguiseRow Face { get; }

    /// <param name="choose">Called when the card is pressed.</param>
    /// <param name="putOn">Called when its button is pressed, to use the disguise.</param>
    public WeizhuangPerson(DisguiseRow face, Action<WeizhuangPerson> choose, Action putOn)
    {
        (Face, name) = (face, OneLine(face.name, Body, Ink, TextAlign.Center, bold: true));
        Object.Name("person" + face.ID).With(box).OnClick(() => choose(this)).At(0, 0, Breadth, Height).WithChildren(
            Avatar(face.head, 12).FromTop(20, 120, 120),
            name.AlongTop(top: 152, height: 32, sides: 12),
            Label(face.describe, Small, Soft, TextAlign.Top).AlongTop(top: 188, height: 84, sides: 16),
            Button("^txt_camouflagedialog04", putOn).Name("choice_btn").AlongBottom(bottom: 20, height: 48, sides: 20));
        Highlight(false);
    }

    public void Highlight(bool on)
    {
        (box.Color, box.Border) = on ? (Ground.Mix(Accent, 0.16f), Accent) : (Ground, Line);
        name.Color = on ? Accent : Ink;
    }
}

/// <summary>The oldest form of the disguise tool: all disguises side by side.</summary>
sealed class Weizhuang01 : CustomDialog
{
    readonly SceneObject choicePerson = Row(20);

    [Sample]
    static void Sample() => Windows.Open<Weizhuang01>(tool => tool.Fill(WeizhuangTarget.All.SelectMany(person => person.Faces)));

    [Template("Dialog/weizhuang01")]
    static SceneObject Look()
    {
        var tool = new Weizhuang01 { width = 880, height = TitleBarHeight + WeizhuangPerson.Height + 56 };
        return Window(tool, "^cam_title", icon: "tool-disguise", content: [tool.choicePerson.Pin(0.5f, 0.5f).At(0, 0, 0, WeizhuangPerson.Height)]);
    }

    /// <summary>Shows the disguises if the player has the clues that the chapter requires; otherwise none.</summary>
    public void Fill(IEnumerable<DisguiseRow> faces)
    {
        if (!playerdata.ContainItemList(Chapter.Current.Row.camcondition.Ids())) return;
        choicePerson.WithChildren(faces.Select(face => new WeizhuangPerson(face, ChangeBoxType, () => WeizhuangTarget.StartChat(this, face)).Object));
    }

    void ChangeBoxType(WeizhuangPerson chosen)
    {
        foreach (var person in choicePerson.GetBelow<WeizhuangPerson>()) person.Highlight(person == chosen);
    }
}

/// <summary>
/// The second form of the disguise tool: the player picks a person, then a disguise. An earlier chat can be read again.
/// </summary>
sealed class Weizhuang02 : CustomDialog
{
    readonly SceneObject choiceTarget = Row(12), personParent = Row(20);
    readonly Button recordBtn;
    DisguiseRow? usedFace;

    Weizhuang02() =>
        recordBtn = Button("^search_chat", () => WeizhuangTarget.StartChat(this, usedFace!), "comment").Name("recordBtn");

    [Sample]
    static void Sample() => Windows.Open<Weizhuang02>(tool => tool.Fill(WeizhuangTarget.All));

    [Template("Dialog/weizhuang02")]
    static SceneObject Look()
    {
        var tool = new Weizhuang02 { width = 880, height = TitleBarHeight + WeizhuangPerson.Height + 150 };
        return Window(tool, "^cam_title", icon: "tool-disguise", content: [
            Label("^cam_label01", Small, Soft, wrap: false).FromTopLeft(32, 30, 110, 28), tool.choiceTarget.FromTopLeft(150, 20, 0, 48),
            tool.personParent.FromBottomLeft(32, 28, 0, WeizhuangPerson.Height), tool.recordBtn.FromBottomRight(32, 28, 300, 52)]);
    }

    public void Fill(WeizhuangTarget[] people)
    {
        var group = new ToggleGroup();
        foreach (var (i, person) in people.Index()) choiceTarget.Add(Choice(person.Name, group, i == 0, () => ChoiceGuy(person, i)).Name("target" + i));
        ChoiceGuy(people[0], 0);
    }

    /// <summary>Shows the disguises for this person.</summary>
    void ChoiceGuy(WeizhuangTarget person, int pos)
    {
        playerdata.weizhuangpos = pos;
        SaveDisguises(person);
        personParent.DestroyChildren();
        personParent.WithChildren(person.Faces.Select(face => new WeizhuangPerson(face, one => one.Highlight(true), () => WeizhuangTarget.StartChat(this, face)).Object));
        usedFace = person.Faces.FirstOrDefault(HasChatted);
        recordBtn.Interactable = usedFace is not null;

        // The save lists the disguises that were offered, as with the newer form of this tool. Nothing reads the list.
        static void SaveDisguises(WeizhuangTarget person)
        {
            const int notUsed = 0;
            playerdata.weizhuang.TryAdd(person.Name, []);
            foreach (var face in person.Faces) playerdata.weizhuang[person.Name].TryAdd(face.ID.ToString(), notUsed);
        }

        static bool HasChatted(DisguiseRow face)
        {
            var accountId = face.log.Ids()[0];
            var account = Tables.Accounts[accountId];
            return account.discussid.Ids().Any(playerdata.camChatInfo.ContainsKey);
        }
    }
}
