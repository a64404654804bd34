/*
 * Shows the people of one city in a side panel: name, picture, a count for each mood, a bar of
 * their shares and notes on its groups. ShowCity, which YulunDialog calls when it selects a city,
 * sets up what belongs to the city itself. The figures take another path: Frame compares the
 * people of selectedMap with shownPeople, and ShowPeople rewrites labels and marks when they
 * differ. ShowCity has to run before the first frame, because Frame reads selectedMap without a
 * check.
 */
using System.Globalization;
using static Game.PublicCalm;

namespace Game;

/// <summary>How many people of the selected city are calm, upset or neutral. The figures change together with the map.</summary>
sealed class YulunDataDialog : Component
{
    /// <summary>
    /// Leaves 15 below the last row, which covers 191 to 223. Rows that are added or moved need a
    /// new value here.
    /// </summary>
    internal const float Height = 238;
    const float GroupHeight = 46;
    const int MarkCount = 24;

    readonly Image picture = Picture("");
    readonly Text cityName = OneLine("", 30, Brand.Ink, bold: true, font: "serif");

    /// <summary>The marks of the bar, which shows the shares of the moods.</summary>
    readonly MoodMark[] marks = [.. Enumerable.Range(0, MarkCount).Select(_ => new MoodMark())];

    readonly Text calmCount = MakeCount();
    readonly Text upsetCount = MakeCount();
    readonly Text neutralCount = MakeCount();
    readonly SceneObject groupList = Row(8);

    YulunMap selectedMap = null!;       // set at once by YulunDialog
    (float Calm, float Upset) shownPeople;

    internal YulunDataDialog()
    {
        // The picture is larger than its frame of 60 by 60. Clipping with a radius of half the
        // side cuts it to a circle.
        var cityPicture = Block(Night, radius: 30).WithChildren(picture.At(0, 2, 92, 70)).Object;
        cityPicture.ClipChildren(cornerRadius: 30);
        // The last of the 24 marks ends at 23 * 12.1 + 9 = 287.3. That just fits the bar, which is
        // 288 wide: 328 for the panel, less 20 at both sides.
        const float markDistance = 12.1f;
        var bar = Group("bar");
        foreach (var (i, mark) in marks.Index()) bar.Add(mark.FromLeft(i * markDistance, 9, 18));
        this.Name("yulunDataDialog").WithChildren(
            cityPicture.FromTopLeft(20, 18, 60, 60),
            cityName.AlongTop(top: 26, height: 44, left: 94, right: 20),
            bar.AlongTop(top: 92, height: 18, sides: 20),
            groupList.FromTopLeft(20, 240, 0, 34),
            MakeRow(YulunMap.Mood.Calm, "^yulun_calm", calmCount).AlongTop(top: 123, height: 32, sides: 20),
            MakeRow(YulunMap.Mood.Upset, "^yulun_upset", upsetCount).AlongTop(top: 157, height: 32, sides: 20),
            // The player reads "not listening".
            MakeRow(YulunMap.Mood.Neutral, "^yulun_deaf", neutralCount).AlongTop(top: 191, height: 32, sides: 20));
    }

    static Text MakeCount() => OneLine("", 20, Brand.Ink, TextAlign.Right, bold: true);

    /// <summary>
    /// The mark has the same size and drawing as those in the bar, so the rows also serve as its
    /// legend.
    /// </summary>
    static SceneObject MakeRow(YulunMap.Mood mood, string name, Text count) => Group("mood",
        new MoodMark { Mood = mood }.FromTopLeft(1, 7, 9, 18),
        OneLine(name, 20, Brand.Soft).Fill(left: 22, right: 110),
        count.Fill(left: 140));

    /// <summary>Shows the data of a city.</summary>
    public void ShowCity(YulunMap map)
    {
        selectedMap = map;
        shownPeople = default;      // lets the next frame write the figures of this city
        var city = map.City;
        cityName.SetText(Country.NameOf(city.Name));
        picture.Source = "Country/" + city.Name;
        // The panel is used again for the next city, so the notes of the previous one have to go
        // first.
        groupList.DestroyChildren();
        // The list of groups begins at 240, below the plain height of 238. With groups the panel
        // grows to 238 + 46 = 284.
        Object.Height = Height + (city.Groups.Length > 0 ? GroupHeight : 0);
        foreach (var group in city.Groups)
        {
            var name = OneLine(GroupName(group), 18, Brand.Soft);
            groupList.Add(GroupNote(group, name.Fill(left: 40, right: 10)).At(0, 0, 190, 34));
        }
    }

    /// <summary>
    /// Asks the map for its people instead of waiting for an event, so the figures keep up while a
    /// card changes the moods. The comparison saves the work while nothing changes.
    /// </summary>
    protected override void Frame()
    {
        var people = (selectedMap.CalmPeople, selectedMap.UpsetPeople);
        if (shownPeople == people) return;
        shownPeople = people;
        ShowPeople(selectedMap.CalmPeople, selectedMap.UpsetPeople, selectedMap.City.AllPerson);
    }

    void ShowPeople(float calm, float upset, float all)
    {
        ShowCount(calmCount, calm);
        ShowCount(upsetCount, upset);
        // Neutral is whatever the other two leave. Each count is rounded by itself, so the sum can
        // be off by one: 33.4, 33.4 and 33.2 of 100 are shown as three times 33.
        ShowCount(neutralCount, all - calm - upset);
        // Needs a total above zero. A share below half a mark, about 2 percent, gets no mark.
        // Halves go to the even number, so 10.5 and 13.5 marks become 10 and 14, which still fill
        // the 24.
        var calmMarks = (int)MathF.Round(calm / all * MarkCount);
        var upsetMarks = (int)MathF.Round(upset / all * MarkCount);
        foreach (var (i, mark) in marks.Index())
        {
            // Calm fills the bar from the left and upset from the right. With 7 calm and 11 upset
            // marks, 0 to 6 are calm, 13 to 23 are upset, and 7 to 12 between them stay neutral.
            var isUpset = i >= MarkCount - upsetMarks;
            var otherMood = isUpset ? YulunMap.Mood.Upset : YulunMap.Mood.Neutral;
            mark.Mood = i < calmMarks ? YulunMap.Mood.Calm : otherMood;
        }
    }

    /// <summary>
    /// The invariant culture groups digits with commas whatever the language of the system: 12345.6
    /// becomes "12,346".
    /// </summary>
    static void ShowCount(Text label, float people) =>
        label.Content = MathF.Round(people).ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>One part of the bar, told apart without colours: calm is filled, upset is split, neutral is an outline.</summary>
    sealed class MoodMark : Graphic
    {
        const float CornerRadius = 2.5f, OutlineWidth = 1.4f;

        static readonly SKColor calmColor = Calm.Mix(Brand.Accent, 0.4f);
        static readonly SKColor upsetColor = Upset.Mix(Brand.Ink, 0.12f);
        static readonly SKColor neutralColor = Brand.Soft.Mix(Brand.Sheet, 0.35f);

        public YulunMap.Mood Mood { get; set => Set(ref field, value); }

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            switch (Mood)
            {
                case YulunMap.Mood.Calm:
                    Brush.Color = calmColor.Fade(alpha);
                    canvas.DrawRoundRect(rect, CornerRadius, CornerRadius, Brush);
                    break;
                case YulunMap.Mood.Upset:
                    Brush.Color = upsetColor.Fade(alpha);
                    DrawHalves(canvas, rect);
                    break;
                case YulunMap.Mood.Neutral:
                    Brush.Color = neutralColor.Fade(alpha);
                    DrawOutline(canvas, rect);
                    break;
            }
        }

        static void DrawHalves(SKCanvas canvas, SKRect rect)
        {
            // Two blocks of 36 percent leave a gap of 28 percent: in a mark 18 high, 6.48 each and
            // about 5 between them.
            var height = rect.Height * 0.36f;
            canvas.DrawRect(SKRect.Create(rect.Left, rect.Top, rect.Width, height), Brush);
            canvas.DrawRect(SKRect.Create(rect.Left, rect.Bottom - height, rect.Width, height), Brush);
        }

        static void DrawOutline(SKCanvas canvas, SKRect rect)
        {
            // A stroke lies half on either side of its path. Moving the path inwards by half the
            // width keeps the outline within the mark, as large as a filled one.
            rect.Inflate(-OutlineWidth / 2, -OutlineWidth / 2);
            Brush.Style = SKPaintStyle.Stroke;
            Brush.StrokeWidth = OutlineWidth;
            canvas.DrawRoundRect(rect, CornerRadius, CornerRadius, Brush);
            // The brush is shared, and the other moods set only its colour. Without this line they
            // would be drawn as outlines too.
            Brush.Style = SKPaintStyle.Fill;
        }
    }

    public void SetData(YulunMap map) => ShowCity(map);      // old name
}
