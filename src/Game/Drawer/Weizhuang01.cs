using static Game.Theme;

namespace Game;

/// <summary>A person the player can write to, and the disguises for it.</summary>
sealed record WeizhuangTarget(string Name, string Photo, DisguiseRow[] Disguises)
{
    /// <summary>The persons of a chapter, each with one disguise. "0" stands for the chapter's false name or photo.</summary>
    public static WeizhuangTarget[] Of(ChapterRow chapter)
    {
        var names = WithFallback(chapter.name, chapter.fakename);
        var photos = WithFallback(chapter.photo, chapter.fakephoto);
        var disguises = chapter.lyingchat.Ids().Select(id => Tables.Disguises[id]);     // of the player, one for each person
        return [.. names.Zip(photos, disguises).Select(MakeTarget)];

        static WeizhuangTarget MakeTarget((string Name, string Photo, DisguiseRow Disguise) person) =>
            new(person.Name, person.Photo, Disguises: [person.Disguise]);
    }

    /// <summary>Replaces each "0" in a list by the element at the same place in the other one.</summary>
    static IEnumerable<string> WithFallback(string list, string fallbackList)
    {
        var fallbacks = fallbackList.Split(';');
        return list.TrimStart('#').Split(';').Select(ElementOrFallback);        // lists in tables begin with "#"

        string ElementOrFallback(string element, int i) => element != "0" ? element : fallbacks.ElementAtOrDefault(i) ?? "";
    }

    /// <summary>The persons of all chapters, for samples.</summary>
    internal static WeizhuangTarget[] All =>
        [.. Tables.Chapters.Values.Where(chapter => chapter.lyingchat.Ids().Length > 0).SelectMany(Of)];

    /// <summary>Opens the chat in this disguise, and answers the questions of the case that belong to it.</summary>
    public static void StartChat(CustomDialog window, DisguiseRow disguise)
    {
        var chatAccount = disguise.log.Ids()[0];
        var questions = disguise.missionID.Ids();
        Windows.Open<ChatLogin>().DirectLogin(chatAccount);
        window.Hide();
        Consequences.Do(questions.Select(question => new Consequence(ConsequenceKind.Goals, question)));
    }
}

/// <summary>A card with a disguise, and a button that uses it.</summary>
sealed class WeizhuangPerson : Component
{
    internal const float Breadth = 250, Height = 360;

    readonly Panel box = new() { Radius = 12 };
    readonly Text name;

    public DisguiseRow Disguise { get; }

    /// <param name="choose">Called when the card is pressed.</param>
    /// <param name="putOn">Called when its button is pressed, to use the disguise.</param>
    public WeizhuangPerson(DisguiseRow disguise, Action<WeizhuangPerson> choose, Action putOn)
    {
        Disguise = disguise;
        name = OneLine(disguise.name, Body, Ink, TextAlign.Center, bold: true);
        var description = Label(disguise.describe, Small, Soft, TextAlign.Top);
        var useButton = Button("^txt_camouflagedialog04", putOn);
        Object.With(box).OnClick(() => choose(this));
        this.Name("person" + disguise.ID).At(0, 0, Breadth, Height).WithChildren(
            Avatar(disguise.head, radius: 12).FromTop(20, 120, 120),
            name.AlongTop(top: 152, height: 32, sides: 12),
            description.AlongTop(top: 188, height: 84, sides: 16),
            useButton.Name("choice_btn").AlongBottom(bottom: 20, height: 48, sides: 20));
        Highlight(false);
    }

    public void Highlight(bool on)
    {
        box.Color = on ? Ground.Mix(Accent, 0.16f) : Ground;
        box.Border = on ? Accent : Line;
        name.Color = on ? Accent : Ink;
    }
}

/// <summary>The oldest form of the disguise tool: all disguises side by side.</summary>
sealed class Weizhuang01 : CustomDialog
{
    readonly SceneObject disguiseCards = Row(20);

    [Template("Dialog/weizhuang01"), Sample]
    static SceneObject Look() => new Weizhuang01(WeizhuangTarget.All.SelectMany(person => person.Disguises));

    /// <param name="disguises">They are hidden until the player has the clues that the chapter requires.</param>
    internal Weizhuang01(IEnumerable<DisguiseRow> disguises)
    {
        width = 880;
        height = TitleBarHeight + WeizhuangPerson.Height + 56;
        var hasClues = playerdata.ContainItemList(Chapter.Current.Row.camcondition.Ids());
        if (hasClues) disguiseCards.WithChildren(disguises.Select(MakeCard));
        Window(this, "^cam_title", icon: "tool-disguise", content:
        [
            disguiseCards.Pin(0.5f, 0.5f).At(0, 0, 0, WeizhuangPerson.Height),
        ]);
    }

    SceneObject MakeCard(DisguiseRow disguise) =>
        new WeizhuangPerson(disguise, ChangeBoxType, putOn: () => WeizhuangTarget.StartChat(this, disguise));

    void ChangeBoxType(WeizhuangPerson chosen)
    {
        foreach (var person in disguiseCards.GetBelow<WeizhuangPerson>()) person.Highlight(person == chosen);
    }
}

/// <summary>The second disguise tool: the player picks a person, then a disguise, or reads an earlier chat again.</summary>
sealed class Weizhuang02 : CustomDialog
{
    readonly SceneObject targetRow = Row(12);
    readonly SceneObject cardsOfTarget = Row(20);
    readonly Button recordButton;

    /// <summary>A disguise of the chosen person in which the player has chatted already.</summary>
    DisguiseRow? usedDisguise;

    [Template("Dialog/weizhuang02")]
    Weizhuang02()
    {
        width = 880;
        height = TitleBarHeight + WeizhuangPerson.Height + 150;
        var caption = OneLine("^cam_label01", Small, Soft);
        recordButton = Button("^search_chat", () => WeizhuangTarget.StartChat(this, usedDisguise!), "comment");
        Window(this, "^cam_title", icon: "tool-disguise", content:
        [
            caption.FromTopLeft(32, 30, 110, 28),
            targetRow.FromTopLeft(150, 20, 0, 48),
            cardsOfTarget.FromBottomLeft(32, 28, 0, WeizhuangPerson.Height),
            recordButton.Name("recordBtn").FromBottomRight(32, 28, 300, 52),
        ]);
        OfferTargets(WeizhuangTarget.All);
    }

    void OfferTargets(WeizhuangTarget[] people)
    {
        var group = new ToggleGroup();
        foreach (var (i, person) in people.Index())
        {
            var choice = Choice(person.Name, group, on: i == 0, chosen: () => ChoiceGuy(person, i));
            targetRow.Add(choice.Name("target" + i));
        }
        ChoiceGuy(people[0], 0);
    }

    /// <summary>Shows the disguises for this person.</summary>
    void ChoiceGuy(WeizhuangTarget person, int pos)
    {
        playerdata.weizhuangpos = pos;      // the tool chooses the same person when it opens again
        SaveDisguises(person);
        cardsOfTarget.DestroyChildren();
        cardsOfTarget.WithChildren(person.Disguises.Select(MakeCard));
        usedDisguise = person.Disguises.FirstOrDefault(HasChatted);
        recordButton.Interactable = usedDisguise is not null;

        SceneObject MakeCard(DisguiseRow disguise) =>
            new WeizhuangPerson(disguise, card => card.Highlight(true), putOn: () => WeizhuangTarget.StartChat(this, disguise));

        // The save lists the disguises that were offered, as with the newer form of this tool. Nothing reads the list.
        static void SaveDisguises(WeizhuangTarget person)
        {
            const int notUsed = 0;
            playerdata.weizhuang.TryAdd(person.Name, []);
            foreach (var disguise in person.Disguises) playerdata.weizhuang[person.Name].TryAdd(disguise.ID.ToString(), notUsed);
        }

        static bool HasChatted(DisguiseRow disguise)
        {
            var chatAccount = Tables.Accounts[disguise.log.Ids()[0]];
            var chats = chatAccount.discussid.Ids();
            return chats.Any(playerdata.camChatInfo.ContainsKey);
        }
    }
}
