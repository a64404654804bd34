using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class ZhuizongDialog
{
    /// <summary>Colours of a city at night.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF0A111D), Sheet: new(0xFF101A2A), Line: new(0xFF2C3E5A), Ink: new(0xFFE9EFF8), Soft: new(0xFF9DB0CB), Accent: new(0xFFFFC765));

    /// <summary>Colour of the hunted telephone; nothing else on the map has it.</summary>
    internal static readonly SKColor Trail = new(0xFFFF5D5D);

    const float Breadth = 1240, Height = 816, Side = 320, PrintWidth = 372, PrintHeight = 248;

    SceneObject picturePage = null!, mapPage = null!, tabs = null!, prints = null!, littlepics = null!, facts = null!;
    Button btn_sure = null!;
    Text txt_title = null!, txt_title0 = null!, obstacle = null!, txt_address = null!, txt_city = null!, txt_post = null!, txt_country = null!, txt_time = null!;
    Panel img_longline = null!;
    Zhuizongmap? img_map;

    [Sample(":map", Chapter = "110002", After = 15)]
    static void Hunting()
    {
        var tracker = Windows.Open<ZhuizongDialog>();
        Samples.Wait(4);
        tracker.Sure();
    }

    [Template("Dialog/zhuizongDialog"), Sample(Chapter = "110002", After = 5)]
    static SceneObject Look()
    {
        var window = new ZhuizongDialog { width = Breadth + 2, height = Height + TitleBarHeight };
        window.picturePage = window.MakePicturePage();
        window.mapPage = Group("step2").Fill().Hide();
        return Window(window, "^surveillance01", icon: "tool-tracking", color: Brand.Ground, content: [window.picturePage, window.mapPage]).At(-245, -HomeScene.Bar / 2);
    }

    // --- pictures ----------------------------------------------------------------------------------------------

    /// <summary>Builds the first page: the pictures of the person, and the button that starts the tracking.</summary>
    SceneObject MakePicturePage()
    {
        txt_title0 = OneLine("^surveillance01", Small, Brand.Accent, bold: true);
        txt_title = OneLine("^zhuizong01", Head, Brand.Ink, bold: true);
        img_longline = Block(Brand.Accent);
        tabs = Row(12);
        prints = Row(48);
        obstacle = Label("^tracking_missing", Body, Brand.Soft, TextAlign.Center);
        btn_sure = MainButton("^tracking_follow", Sure, "tool-tracking", Brand).Name("btn_sure");
        return Group("step1",
            txt_title0.AlongTop(top: 56, height: 28, sides: 72),
            txt_title.AlongTop(top: 84, height: 56, sides: 72),
            img_longline.FromTopLeft(72, 152, 0, 2),
            tabs.FromTopLeft(72, 176, 0, 44),
            prints.Pin(0.5f, 0.5f).At(0, -36, 0, PrintHeight + 70),
            obstacle.FromBottom(134, 1100, 64),
            btn_sure.FromBottom(60, 380, 60)).Fill();
    }

    /// <param name="owned">For each picture of the person, whether the player has it.</param>
    void FillPicturePage(bool[] owned)
    {
        var map = Picture("Tools/" + route.Map, Framing.Cover).Fill().Object;
        var shade = Block(Brand.Ground.WithAlpha(196)).Fill().Object;
        picturePage.Add(map, shade);
        map.ToBack();
        shade.Index = 1;
        foreach (var person in knownPeople) tabs.Add(Tab(person));
        var pictures = Pictures(target);
        for (var i = 0; i < pictures.Length; i++) prints.Add(MakePrint(pictures[i], owned[i], i));
        prints.Width = pictures.Length * (PrintWidth + 28) + (pictures.Length - 1) * 48;
        prints.Scale = new(MathF.Min(1, (Breadth - 96) / prints.Width));
        btn_sure.Interactable = CanFollow;
        obstacle.Object.Active = !btn_sure.Interactable;
        var hasAllPictures = owned.All(has => has);
        if (hasAllPictures) obstacle.SetText(route.Early);      // the only obstacle left: the person hasn't set out yet
        else Repeat(0, 1, SayWhatIsMissing);
        // ShowPicturePage lets the parts appear one after the other.
        foreach (var part in new[] { btn_sure.Object, txt_title.Object, txt_title0.Object, obstacle.Object }.Concat(tabs.Children))
            part.Alpha = 0;
        foreach (var place in prints.Children) PrintAt(place).Scale = default;
    }

    /// <summary>The photograph, or empty frame, at a place in the row. It can be scaled; the place keeps its size.</summary>
    static SceneObject PrintAt(SceneObject place) => place.Children[0];

    /// <summary>Shows which picture is missing and where it can be found, or what has to come first.</summary>
    void SayWhatIsMissing() =>
        obstacle.SetText(() => $"{I18N.Say("^tracking_missing")}\n{Advice.For(Pictures(target).Where(clue => !PlayerOwns(clue)))}".TrimEnd());

    SceneObject Tab(TrackedRow person)
    {
        var name = OneLine(person.rolename, Theme.Title, person == target ? Brand.Accent : Brand.Soft, bold: true);
        return name.At(0, 0, TextLayout.MeasureWidth(name.Content, name.Style) + 20, 44);
    }

    /// <summary>A photograph, or an empty frame if the player doesn't have it.</summary>
    static SceneObject MakePrint(string clue, bool isOwned, int number)
    {
        var print = new Panel { Color = isOwned ? new(0xFFF1EEE6) : Brand.Sheet.WithAlpha(150), Border = isOwned ? null : Brand.Line, BorderWidth = 2, Radius = 4, Shadow = isOwned ? 28 : 0, TakesPointer = false };
        print.Fill();
        print.Object.Rotation = number % 2 == 0 ? 1.6f : -1.2f;
        if (!isOwned) print.WithChildren(Icon("question", 72, Brand.Line));
        else
            print.WithChildren(Portrait(clue, radius: 2).AlongTop(top: 14, height: PrintHeight, sides: 14),
                OneLine(Clue.Row(clue)!.message, Small, new(0xFF3A4352), TextAlign.Center).AlongBottom(bottom: 11, height: 34, sides: 14));
        return Group("picture" + clue, print).At(0, 0, PrintWidth + 28, PrintHeight + 70);
    }

    internal static Image Portrait(string clue, float radius) =>
        Picture(StoryPicturePath(Clue.Row(clue)!.image + "_zz"), Framing.Cover, radius);

    Routine ShowPicturePage()
    {
        yield return 0.1f;
        var (heading, lineAbove) = (txt_title, txt_title0);
        heading.Object.Alpha = lineAbove.Object.Alpha = 1;
        heading.Type(0.7f);
        yield return 0.2f;
        lineAbove.Type(0.5f);
        yield return img_longline.Object.SizeTo(Breadth - 144, 2, 0.6f).With(Eases.InOutCirc);
        foreach (var place in prints.Children)
        {
            PrintAt(place).ScaleTo(1, 0.5f).With(Eases.OutBack);
            gameManager.soundManager.PlaySound(Sounds.CardDropped);
            yield return 0.3f;
        }
        foreach (var part in tabs.Children.Append(obstacle.Object).Append(btn_sure.Object)) part.FadeTo(1, 0.3f);
        yield return 0.6f;
        // The call is a remark: the player can start the tracking meanwhile.
        if (route.Call != "" && CanFollow) gameManager.homeScene?.CallSoon(route.Call);
    }

    // --- hunt --------------------------------------------------------------------------------------------------

    /// <summary>Builds the second page: the map, and beside it the person's file.</summary>
    void FillMapPage()
    {
        var pictures = Pictures(target);
        littlepics = Row(12);
        var pictureWidth = (Side - 48 - 12 * (pictures.Length - 1)) / pictures.Length;
        foreach (var clue in pictures) littlepics.Add(Portrait(clue, radius: 6).At(0, 0, pictureWidth, 92));
        Text Fact() => OneLine("", Small, Brand.Soft);
        txt_city = Fact();
        txt_post = Fact();
        txt_country = Fact();
        txt_time = Fact();
        txt_address = Paragraph("", Body, Brand.Ink, bold: true);
        facts = Column(8, [txt_city, txt_post, txt_country, txt_time]);
        foreach (var fact in facts.Children) fact.Height = 26;
        img_map = Zhuizongmap.Make(this, target, route, IsTraced(target));
        var file = new Panel { Color = Brand.Ground.WithAlpha(226), Border = Brand.Line, Radius = 12, Shadow = 20 };
        mapPage.Add(img_map.Fill(), file.FromTopLeft(20, 20, Side, 444).Name("file").WithChildren(
            littlepics.FromTopLeft(24, 24, Side - 48, 92),
            OneLine(target.rolename, Title, Brand.Ink, bold: true).AlongTop(top: 128, height: 40, sides: 24),
            facts.AlongTop(top: 176, height: 136, sides: 24),
            Rule(Brand.Line).AlongTop(top: 324, height: 1, sides: 24),
            txt_address.AlongTop(top: 340, height: 80, sides: 24)));
        picturePage.Active = false;
        mapPage.Active = true;
    }

    Routine ShowMapPage()
    {
        foreach (var picture in littlepics.Children) picture.Scale = default;
        img_map!.Object.Alpha = 0;
        img_map.Object.FadeTo(1, 0.8f);
        foreach (var picture in littlepics.Children)
        {
            picture.ScaleTo(1, 0.3f);
            yield return 0.15f;
        }
        yield return 0.4f;
        Type(txt_city, "^zhuizong10", target.city);
        Type(txt_post, "^zhuizong11", target.postcode);
        Type(txt_country, "^zhuizong12", target.country);
        UpdateTime();
        if (!IsTraced(target)) Repeat(0.3f, 0.3f, UpdateTime);
    }

    static void Type(Text text, string label, string value)
    {
        text.SetText(() => I18N.Say(label) + I18N.Say(value));
        text.Type(0.3f);
    }

    /// <summary>Shows a random response time of the telephone.</summary>
    void UpdateTime()
    {
        var delay = 0.2f + 0.8f * RandomSource.Shared.NextSingle();
        txt_time.SetText(() => $"{I18N.Say("^zhuizong13")}{delay:0.00} ms");
    }

    /// <summary>Shows the address that the telephone has reached.</summary>
    internal void UpdateAddress(string place) => Type(txt_address, "^zhuizong09", place);
}
