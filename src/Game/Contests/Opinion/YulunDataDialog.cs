using System.Globalization;
using Engine;
using SkiaSharp;
using static Game.YulunDialog;

namespace Game;

/// <summary>The people of one city, counted: how many are calm, upset, or not listening. The figures follow the lights on the map.</summary>
sealed class YulunDataDialog : Component
{
    internal const float Height = 238;
    const float GroupHeight = 46;
    const int Segments = 24;

    readonly Panel[] bar = new Panel[Segments];
    readonly Text[] counts = new Text[3];
    readonly Text mapName = Words("", 30, Brand.Ink, bold: true, font: "serif");
    readonly Image picture = Picture("");
    readonly SceneObject content = Row(8);
    YulunMap parObj = null!;
    (float, float) shown;

    internal static YulunDataDialog Make()
    {
        var data = new YulunDataDialog();
        var segments = Group("bar").Top(18, 20, 92, 20);
        for (var i = 0; i < Segments; i++) segments.Add((data.bar[i] = Block(Brand.Line, 3)).Pin(0, 0.5f).At(i * 12.1f, 0, 9, 18));
        data.Name("yulunDataDialog").Holds(
            Block(Night, 30).Pin(0, 1).At(20, -18, 60, 60).Holds(data.picture.At(0, 2, 92, 70)),
            data.mapName.Top(44, 94, 26, 20), segments, data.content.Pin(0, 1).At(20, -240, 0, 34));
        (SKColor Color, string Word)[] moods = [(Calm, "^yulun_calm"), (Upset, "^yulun_upset"), (Brand.Line.Mix(Brand.Soft, 0.3f), "^yulun_deaf")];
        foreach (var (i, mood) in moods.Index())
            data.Holds(Block(mood.Color, 6).Pin(0, 1).At(20, -133 - 34 * i, 12, 12), Words(mood.Word, 20, Brand.Soft).Top(32, 42, 123 + 34 * i, 130),
                (data.counts[i] = Words("", 20, Brand.Ink, TextAlign.Right, bold: true)).Top(32, 160, 123 + 34 * i, 20));
        return data;
    }

    /// <summary>Shows another city.</summary>
    public void SetData(YulunMap city)
    {
        parObj = city;
        shown = default;
        mapName.Say(Country.NameOf(city.City.Name));
        picture.Source = "Country/" + city.City.Name;
        content.DestroyChildren();
        Object.Height = Height + (city.City.PenziList.Length > 0 ? GroupHeight : 0);
        foreach (var group in city.City.PenziList)
            content.Add(Block(Brand.Ground, 17).Holds(Icon(GroupIcons[group], 20, Brand.Accent).Pin(0, 0.5f).At(12, 0), Words(GroupName(group), 18, Brand.Soft).Fill(40, 0, 10)).At(0, 0, 190, 34));
    }

    protected override void Frame()
    {
        if (shown == (parObj.CalmPeople, parObj.UpsetPeople)) return;
        shown = (parObj.CalmPeople, parObj.UpsetPeople);
        float all = parObj.City.AllPerson, calm = parObj.CalmPeople, upset = parObj.UpsetPeople;
        foreach (var (i, count) in new[] { calm, upset, all - calm - upset }.Index()) counts[i].Content = MathF.Round(count).ToString("N0", CultureInfo.InvariantCulture);
        int green = (int)MathF.Round(calm / all * Segments), red = (int)MathF.Round(upset / all * Segments);
        for (var i = 0; i < Segments; i++) bar[i].Color = i < green ? Calm : i >= Segments - red ? Upset : Brand.Line;
    }
}
