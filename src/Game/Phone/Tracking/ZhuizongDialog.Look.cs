using static Game.Theme;

namespace Game;

partial class ZhuizongDialog
{
    /// <summary>Colours of a city at night.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF0A111D), Sheet: new(0xFF101A2A), Line: new(0xFF2C3E5A),
        Ink: new(0xFFE9EFF8), Soft: new(0xFF9DB0CB), Accent: new(0xFFFFC765));

    /// <summary>Colour of the hunted telephone; nothing else on the map has it.</summary>
    internal static readonly SKColor Trail = new(0xFFFF5D5D);

    const float Breadth = 1240, Height = 816, Margin = 72;
    const float PrintWidth = 400, PrintHeight = 318, PrintGap = 48;

    readonly SceneObject picturePage;
    readonly Text toolName = OneLine("^surveillance01", Small, Brand.Accent, bold: true);
    readonly Text title = OneLine("^zhuizong01", Head, Brand.Ink, bold: true);
    readonly SceneObject underline = Block(Brand.Accent);
    readonly SceneObject tabs = Row(12);        // the names of the people
    readonly SceneObject[] prints;      // photographs of the person, or empty frames
    readonly Text obstacle = Label("^tracking_missing", Body, Brand.Soft, TextAlign.Center);
    readonly Button followButton;
    readonly SceneObject mapPage = Group("step2");
    PersonFile? file;

    [Sample(":map", Chapter = "110002", After = 15)]
    static void Hunting()
    {
        var tracker = Windows.Open<ZhuizongDialog>();
        Samples.Wait(4);
        tracker.StartTracking();
    }

    [Template("Dialog/zhuizongDialog"), Sample(Chapter = "110002", After = 5)]
    ZhuizongDialog()
    {
        knownPeople = gameManager.dataManager.GetShowSurveillanceItems(Chapter.Current.Code);
        target = knownPeople[0];        // there is only one in each case
        route = WindowFile.Read<Route>(Resources.Root, target.ID.ToString());
        followButton = MainButton("^tracking_follow", StartTracking, "tool-tracking", Brand);
        followButton.Interactable = CanFollow;
        prints = Array.ConvertAll(Pictures(target), MakePrint);
        foreach (var person in knownPeople) tabs.Add(MakeTab(person, isTarget: person == target));
        picturePage = MakePicturePage();
        ExplainObstacle();
        HideForOpening();

        width = Breadth + 2;
        height = Height + TitleBarHeight;
        Window(this, "^surveillance01", icon: "tool-tracking", color: Brand.Ground, content:
        [
            picturePage.Fill(),
            mapPage.Fill().Hide(),
        ]);
        this.At(-245, -HomeScene.BarHeight / 2);
    }

    // --- pictures ----------------------------------------------------------------------------------------------

    /// <summary>Makes the first page: the pictures of the person, and the button that starts the tracking.</summary>
    SceneObject MakePicturePage()
    {
        var map = Picture("Tools/" + route.Map, Framing.Cover);
        return Group("step1",
            map.Fill(),
            Block(Brand.Ground.WithAlpha(196)).Fill(),
            toolName.AlongTop(top: 56, height: 28, sides: Margin),
            title.AlongTop(top: 84, height: 56, sides: Margin),
            underline.FromTopLeft(Margin, 152, 0, 2),
            tabs.FromTopLeft(Margin, 176, 0, 44),
            MakeRowOfPrints(),
            obstacle.FromBottom(134, 1100, 64),
            followButton.Name("btn_sure").FromBottom(60, 380, 60));
    }

    static Text MakeTab(TrackedRow person, bool isTarget)
    {
        var name = OneLine(person.rolename, Theme.Title, isTarget ? Brand.Accent : Brand.Soft, bold: true);
        var width = TextLayout.MeasureWidth(name.Content, name.Style) + 20;
        return name.At(0, 0, width, 44);
    }

    /// <summary>Makes the row of photographs, which shrinks if it is too wide.</summary>
    SceneObject MakeRowOfPrints()
    {
        var row = Row(PrintGap);
        foreach (var (i, clue) in Pictures(target).Index())
        {
            // The print is scaled when it appears. Its place in the row keeps the same size.
            var place = Group("picture" + clue, prints[i].Fill());
            row.Add(place.At(0, 0, PrintWidth, PrintHeight));
            prints[i].Rotation = i % 2 == 0 ? 1.6f : -1.2f;
        }
        const float maxWidth = Breadth - 96;
        var rowWidth = prints.Length * PrintWidth + (prints.Length - 1) * PrintGap;
        if (rowWidth > maxWidth) row.Scale = new(maxWidth / rowWidth);
        return row.Pin(0.5f, 0.5f).At(0, -36, rowWidth, PrintHeight);
    }

    /// <summary>Makes a photograph, or an empty frame if the player doesn't have it.</summary>
    static SceneObject MakePrint(string clue)
    {
        if (!PlayerOwns(clue))
        {
            var frame = Block(Brand.Sheet.WithAlpha(150), radius: 4);
            frame.Border = Brand.Line;
            frame.BorderWidth = 2;
            return frame.WithChildren(Icon("question", 72, Brand.Line));
        }
        var paper = new Panel { Color = new(0xFFF1EEE6), Radius = 4, Shadow = 28, TakesPointer = false };
        var caption = OneLine(Clue.Row(clue)!.message, Small, new(0xFF3A4352), TextAlign.Center);
        return paper.WithChildren(
            Portrait(clue, radius: 2).AlongTop(top: 14, height: 248, sides: 14),
            caption.AlongBottom(bottom: 11, height: 34, sides: 14));
    }

    internal static Image Portrait(string clue, float radius) =>
        Picture(StoryPicturePath(Clue.Row(clue)!.image + "_zz"), Framing.Cover, radius);

    /// <summary>Says why the tracking can't start yet.</summary>
    void ExplainObstacle()
    {
        obstacle.Object.Active = !followButton.Interactable;
        var hasAllPictures = Pictures(target).All(PlayerOwns);
        if (hasAllPictures) obstacle.SetText(route.Early);      // the only obstacle left: the person hasn't set out yet
        else Repeat(first: 0, every: 1, SayWhatIsMissing);      // the advice changes with what the player finds meanwhile
    }

    /// <summary>Shows which picture is missing and where it can be found, or what has to come first.</summary>
    void SayWhatIsMissing() => obstacle.SetText(() =>
    {
        var missingPictures = Pictures(target).Where(clue => !PlayerOwns(clue));
        return $"{I18N.Say("^tracking_missing")}\n{Advice.For(missingPictures)}".TrimEnd();
    });

    /// <summary>Hides what <see cref="ShowPicturePage"/> shows, one part after the other.</summary>
    void HideForOpening()
    {
        SceneObject[] parts = [followButton, title, toolName, obstacle, .. tabs.Children];
        foreach (var part in parts) part.Alpha = 0;
        foreach (var print in prints) print.Scale = default;
    }

    Routine ShowPicturePage()
    {
        yield return 0.1f;
        title.Object.Alpha = 1;
        toolName.Object.Alpha = 1;
        title.Type(0.7f);
        yield return 0.2f;
        toolName.Type(0.5f);
        yield return underline.SizeTo(Breadth - 2 * Margin, 2, 0.6f).With(Eases.InOutCirc);
        foreach (var print in prints)
        {
            print.ScaleTo(1, 0.5f).With(Eases.OutBack);
            gameManager.soundManager.PlaySound(Sounds.CardDropped);
            yield return 0.3f;
        }
        SceneObject[] lastParts = [.. tabs.Children, obstacle, followButton];
        foreach (var part in lastParts) part.FadeTo(1, 0.3f);
        yield return 0.6f;
        // The call is a remark: the player can start the tracking meanwhile.
        if (route.Call != "" && CanFollow) gameManager.homeScene?.CallSoon(route.Call);
    }

    // --- hunt --------------------------------------------------------------------------------------------------

    /// <summary>Shows the second page: the map, and beside it the person's file.</summary>
    void ShowMapPage()
    {
        file = new PersonFile(target, isReachable: !IsTraced(target));
        var map = new Zhuizongmap(this, target, route, IsTraced(target));
        mapPage.Add(
            map.Fill(),
            file.FromTopLeft(20, 20, PersonFile.Width, 444));
        picturePage.Active = false;
        mapPage.Active = true;
        map.Object.FadeIn(0.8f);
    }

    internal void UpdateAddress(string place) => file!.ShowAddress(place);

    /// <summary>What is known about the person, and where the telephone is now.</summary>
    sealed class PersonFile : Component
    {
        internal const float Width = 320;
        const float Edge = 24, PictureGap = 12, FactHeight = 26;

        readonly TrackedRow person;
        readonly bool isReachable;
        readonly SceneObject pictures = Row(PictureGap);
        readonly Text city = MakeFact(), postcode = MakeFact(), country = MakeFact(), responseTime = MakeFact();
        readonly Text address = Paragraph("", Body, Brand.Ink, bold: true);

        /// <param name="isReachable">True if the telephone still answers, each time in another time.</param>
        internal PersonFile(TrackedRow person, bool isReachable)
        {
            this.person = person;
            this.isReachable = isReachable;
            AddPictures();
            var name = OneLine(person.rolename, Title, Brand.Ink, bold: true);
            var facts = Column(8, city, postcode, country, responseTime);
            Object.With(new Panel { Color = Brand.Ground.WithAlpha(226), Border = Brand.Line, Radius = 12, Shadow = 20 });
            this.Name("file").WithChildren(
                pictures.FromTopLeft(Edge, 24, Width - 2 * Edge, 92),
                name.AlongTop(top: 128, height: 40, sides: Edge),
                facts.AlongTop(top: 176, height: 136, sides: Edge),
                Rule(Brand.Line).AlongTop(top: 324, height: 1, sides: Edge),
                address.AlongTop(top: 340, height: 80, sides: Edge));
        }

        static Text MakeFact() => OneLine("", Small, Brand.Soft).At(0, 0, 0, FactHeight);

        void AddPictures()
        {
            var clues = Pictures(person);
            var width = (Width - 2 * Edge - PictureGap * (clues.Length - 1)) / clues.Length;
            foreach (var clue in clues)
            {
                var picture = Portrait(clue, radius: 6).At(0, 0, width, 92);
                picture.Object.Scale = default;
                pictures.Add(picture);
            }
        }

        protected override void Started() => Run(Appear());

        Routine Appear()
        {
            foreach (var picture in pictures.Children)
            {
                picture.ScaleTo(1, 0.3f);
                yield return 0.15f;
            }
            yield return 0.4f;
            Type(city, "^zhuizong10", person.city);
            Type(postcode, "^zhuizong11", person.postcode);
            Type(country, "^zhuizong12", person.country);
            ShowResponseTime();
            if (isReachable) Repeat(first: 0.3f, every: 0.3f, ShowResponseTime);
        }

        static void Type(Text text, string label, string value)
        {
            text.SetText(() => I18N.Say(label) + I18N.Say(value));
            text.Type(0.3f);
        }

        internal void ShowAddress(string place) => Type(address, "^zhuizong09", place);

        void ShowResponseTime()
        {
            var milliseconds = 0.2f + 0.8f * RandomSource.Shared.NextSingle();
            responseTime.SetText(() => $"{I18N.Say("^zhuizong13")}{milliseconds:0.00} ms");
        }

        /// <summary>Keeps the last response time, because the telephone has reached its last place.</summary>
        internal void StopClock() => StopTimers(ShowResponseTime);
    }
}
