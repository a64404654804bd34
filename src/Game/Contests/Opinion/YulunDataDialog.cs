using System.Globalization;
using Engine;
using SkiaSharp;
using static Game.YulunDialog;

namespace Game;

/// <summary>
/// The data panel: how many people of the selected city are calm, upset
/// or neutral. The figures change together with the dots on the map.
/// </summary>
sealed class YulunDataDialog : Component
{
    internal const float Height = 238;
    const float GroupHeight = 46;
    const int MarkCount = 24;

    readonly MoodMark[] marks = [.. Enumerable.Range(0, MarkCount).Select(_ => new MoodMark())];
    readonly Text[] counts = new Text[3];
    readonly Text cityName = OneLine("", 30, Brand.Ink, bold: true, font: "serif");
    readonly Image picture = Picture("");
    readonly SceneObject groupList = Row(8);
    YulunMap selectedMap = null!;
    (float Calm, float Upset) shownPeople;

    internal static YulunDataDialog Make()
    {
        var data = new YulunDataDialog();
        var markBar = Group("bar").AlongTop(top: 92, height: 18, sides: 20);
        for (var i = 0; i < MarkCount; i++) markBar.Add(data.marks[i].FromLeft(i * 12.1f, 9, 18));
        var cityPicture = Block(Night, 30).WithChildren(data.picture.At(0, 2, 92, 70)).FromTopLeft(20, 18, 60, 60);
        cityPicture.Object.ClipRadius = 30;
        data.Name("yulunDataDialog").WithChildren(
            cityPicture,
            data.cityName.AlongTop(top: 26, height: 44, left: 94, right: 20),
            markBar,
            data.groupList.FromTopLeft(20, 240, 0, 34));
        (YulunMap.Mood Mood, string Word)[] moods =
        [
            (YulunMap.Mood.Calm, "^yulun_calm"),
            (YulunMap.Mood.Upset, "^yulun_upset"),
            (YulunMap.Mood.Neutral, "^yulun_deaf"),     // the player reads "not listening"
        ];
        foreach (var (i, mood) in moods.Index())
        {
            var top = 123 + 34 * i;
            data.counts[i] = OneLine("", 20, Brand.Ink, TextAlign.Right, bold: true);
            data.WithChildren(
                new MoodMark { Mood = mood.Mood }.FromTopLeft(21, top + 7, 9, 18),
                OneLine(mood.Word, 20, Brand.Soft).AlongTop(top: top, height: 32, left: 42, right: 130),
                data.counts[i].AlongTop(top: top, height: 32, left: 160, right: 20));
        }
        return data;
    }

    /// <summary>Shows the data of a city.</summary>
    public void SetData(YulunMap map)
    {
        selectedMap = map;
        shownPeople = default;      // lets the next frame write the figures of this city
        var city = map.City;
        cityName.SetText(Country.NameOf(city.Name));
        picture.Source = "Country/" + city.Name;
        groupList.DestroyChildren();
        Object.Height = Height + (city.Groups.Length > 0 ? GroupHeight : 0);
        foreach (var group in city.Groups)
        {
            var icon = Icon(GroupIcons[group], 20, Brand.Accent).FromLeft(12);
            var name = OneLine(GroupName(group), 18, Brand.Soft).Fill(left: 40, right: 10);
            groupList.Add(Block(Brand.Ground, 17).WithChildren(icon, name).At(0, 0, 190, 34));
        }
    }

    protected override void Frame()
    {
        var people = (selectedMap.CalmPeople, selectedMap.UpsetPeople);
        if (shownPeople == people) return;
        shownPeople = people;
        var (calm, upset) = people;
        float all = selectedMap.City.AllPerson;
        float[] moodCounts = [calm, upset, all - calm - upset];
        foreach (var (i, count) in moodCounts.Index()) counts[i].Content = MathF.Round(count).ToString("N0", CultureInfo.InvariantCulture);
        int calmMarks = (int)MathF.Round(calm / all * MarkCount), upsetMarks = (int)MathF.Round(upset / all * MarkCount);
        for (var i = 0; i < MarkCount; i++)
        {
            var otherMood = i >= MarkCount - upsetMarks ? YulunMap.Mood.Upset : YulunMap.Mood.Neutral;
            marks[i].Mood = i < calmMarks ? YulunMap.Mood.Calm : otherMood;
        }
    }

    /// <summary>
    /// One part of the bar. Calm is filled, upset is split and neutral
    /// is an outline, so that the player doesn't depend on the colours.
    /// </summary>
    sealed class MoodMark : Graphic
    {
        static readonly SKColor calm = Calm.Mix(Brand.Accent, 0.4f), upset = Upset.Mix(Brand.Ink, 0.12f), neutral = Brand.Soft.Mix(Brand.Sheet, 0.35f);

        public YulunMap.Mood Mood { get; set => Set(ref field, value); }

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            var color = Mood switch { YulunMap.Mood.Calm => calm, YulunMap.Mood.Upset => upset, _ => neutral };
            Brush.Color = color.Fade(alpha);
            if (Mood == YulunMap.Mood.Upset)
            {
                var halfHeight = rect.Height * 0.36f;
                canvas.DrawRect(SKRect.Create(rect.Left, rect.Top, rect.Width, halfHeight), Brush);
                canvas.DrawRect(SKRect.Create(rect.Left, rect.Bottom - halfHeight, rect.Width, halfHeight), Brush);
                return;
            }
            if (Mood == YulunMap.Mood.Neutral)
            {
                (Brush.Style, Brush.StrokeWidth) = (SKPaintStyle.Stroke, 1.4f);
                rect.Inflate(-0.7f, -0.7f);
            }
            canvas.DrawRoundRect(rect, 2.5f, 2.5f, Brush);
            Brush.Style = SKPaintStyle.Fill;
        }
    }
}
