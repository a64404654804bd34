using Engine;
using SkiaSharp;
using static Game.Theme;
using static Game.ZhuizongDialog;

namespace Game;

partial class ShenzhuizongPanel
{
    const float Breadth = 1240, Height = 700, StreetHeight = 340;

    SceneObject crowd = null!, codeLines = null!, img_bigerror = null!, wanted = null!;
    Text[] codetextlist = [];
    Text txt_content = null!, instruction = null!;
    Button btn_sure = null!;
    Lens lens = null!;

    [Sample(Chapter = "110002")]
    static void Sample() =>
        Windows.Open<ShenzhuizongPanel>(radar => radar.data36id = gameManager.dataManager.GetSurveillanceItems(Chapter.Current.Code)[0].ID.ToString());

    [Template("Dialog/shenzhuizongPanel")]
    static SceneObject Look()
    {
        var radar = new ShenzhuizongPanel { crowd = Group("dotpanel"), wanted = Group("wanted"), lens = new Lens() };
        radar.txt_content = OneLine("^zhuizong17", Head, Brand.Ink, bold: true);
        radar.instruction = OneLine("^tracking_wait", Body, Brand.Soft);
        radar.codetextlist = [.. Enumerable.Range(0, 4).Select(_ => OneLine("", Small, Brand.Accent.WithAlpha(150), font: "mono"))];
        radar.codeLines = Column(6, radar.codetextlist.Select(line => line.At(0, 0, 420, 26).Object)).FromBottomLeft(40, 18, 420, 122);
        radar.img_bigerror = Icon("close", 190, Trail).Name("img_bigerror").Hide();
        radar.btn_sure = MainButton("^tracking_this", radar.Sure, brand: Brand).Name("btn_sure");

        var street = Block(Brand.Ground).WithChildren(
            Rule(Brand.Line).AlongTop(height: 1),
            Rule(Brand.Line).AlongBottom(height: 1),
            radar.crowd,
            radar.lens.At(0, 0, 330, 330),
            radar.img_bigerror).Name("street");
        street.Object.ClipRadius = 0;
        var card = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 16, Shadow = 40 }.Name("radar").WithChildren(
            radar.wanted.FromTopLeft(40, 32, 210, 140),
            radar.txt_content.AlongTop(top: 48, height: 56, left: 278, right: 80),
            radar.instruction.AlongTop(top: 106, height: 34, left: 278, right: 80),
            IconButton("close", radar.Object.Destroy, brand: Brand).FromTopRight(14, 14).Name("btn_back"),
            street.AlongTop(top: 204, height: StreetHeight, sides: 1),
            radar.codeLines.Hide(),
            radar.btn_sure.FromBottom(46, 320, 64));
        return radar.Object.Fill().With(new Panel { Color = SKColors.Black.WithAlpha(170) }).WithChildren(card.At(-245, -HomeScene.Bar / 2, Breadth, Height));
    }

    void ShowWanted(string clue) =>
        wanted.Add(new Panel { Color = new(0xFFF1EEE6), Radius = 3, Shadow = 14, TakesPointer = false }.Fill().WithChildren(Portrait(clue, radius: 2).Fill(margin: 7)));

    void SetStatus(string words, bool isBad)
    {
        txt_content.SetText(words);
        txt_content.Color = isBad ? Trail : Brand.Ink;
    }

    /// <summary>
    /// Shows that the face is being compared, until <see cref="HideComparing"/>.
    /// The button stays disabled until the result has been shown.
    /// </summary>
    void ShowComparing()
    {
        SetStatus("^zhuizong19", isBad: false);
        codeLines.Active = lens.IsBusy = true;
        btn_sure.Interactable = instruction.Object.Active = false;
        gameManager.soundManager.PlayBackgroundLoop(Sounds.PictureIsAnalysed);
    }

    void HideComparing()
    {
        if (!lens.IsBusy) return;
        codeLines.Active = lens.IsBusy = false;
        instruction.Object.Active = true;
        gameManager.soundManager.StopLoop();
    }

    /// <summary>Shows that the face is the right one. The button now leads back to the map.</summary>
    void ShowMatch()
    {
        SetStatus("^zhuizong18", isBad: false);
        instruction.Object.Active = false;
        txt_content.Color = Brand.Accent;
        btn_sure.Caption().SetText("^tracking_goon");
        btn_sure.Interactable = lens.HasFound = true;
        Intrusion.PlaySound("right");
    }

    /// <summary>Shows the usual status line again after a delay.</summary>
    Routine ResetStatus(float delay = 1)
    {
        yield return delay;
        SetStatus("^zhuizong17", isBad: false);
    }

    /// <summary>Shows that the face is a stranger's.</summary>
    Routine ShowError()
    {
        SetStatus("^zhuizong21", isBad: true);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        img_bigerror.Active = true;
        for (var i = 0; i < 3; i++)
        {
            yield return img_bigerror.FadeTo(0.2f, 0.5f);
            yield return img_bigerror.FadeTo(1, 0.5f);
        }
        img_bigerror.Active = false;
        btn_sure.Interactable = true;
    }
}

/// <summary>Two rings that turn against each other around the middle, faster while a face is compared.</summary>
sealed class Lens : Graphic
{
    bool busy, found;
    float turn;

    public bool IsBusy { get => busy; set => Set(ref busy, value); }

    /// <summary>True when the right face was found: the rings close and stand still.</summary>
    public bool HasFound { get => found; set => Set(ref found, value); }

    protected override void Frame()
    {
        if (found) return;
        turn += Clock.Delta * (busy ? 240 : 24);
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var outer = SKRect.Inflate(rect, -8, -8);
        var inner = SKRect.Inflate(rect, -24, -24);
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeWidth = 4;
        Brush.Color = ZhuizongDialog.Brand.Accent.Fade(alpha);
        var arc = busy ? 92 : 58;
        if (found) arc = 120;
        for (var i = 0; i < 3; i++) canvas.DrawArc(outer, turn + i * 120, arc, false, Brush);
        Brush.StrokeWidth = 2;
        Brush.Color = ZhuizongDialog.Brand.Accent.Fade(alpha * 0.5f);
        for (var i = 0; i < 24; i++) canvas.DrawArc(inner, -turn * 0.7f + i * 15, 5, false, Brush);
        Brush.Style = SKPaintStyle.Fill;
    }
}
