using static Game.Theme;
using static Game.ZhuizongDialog;

namespace Game;

partial class ShenzhuizongPanel
{
    const float Breadth = 1240, Height = 700, StreetHeight = 340;

    const string SearchingText = "^zhuizong17";

    readonly Text status = OneLine(SearchingText, Head, Brand.Ink, bold: true);
    readonly Text instruction = OneLine("^tracking_wait", Body, Brand.Soft);
    readonly SceneObject crowd = Group("dotpanel");
    readonly Lens lens = new();
    readonly SceneObject errorSign = Icon("close", 190, Trail);
    readonly SceneObject codeBox = Column(6);       // shown while a face is compared
    readonly Text[] codeLines = new Text[4];
    readonly Button sureButton;

    [Template("Dialog/shenzhuizongPanel"), Sample(Chapter = "110002")]
    static SceneObject Look() =>
        new ShenzhuizongPanel(gameManager.dataManager.GetSurveillanceItems(Chapter.Current.Code)[0].ID.ToString());

    internal ShenzhuizongPanel(string data36id, int face = 0, Zhuizongmap? map = null)
    {
        this.data36id = data36id;
        this.face = face;
        zhuizongmap = map;
        pictures = Tables.TrackedPeople[data36id].itemids.Ids();
        sureButton = MainButton("^tracking_this", ConfirmChoice, brand: Brand);
        AddCodeLines();
        Object.With(new Panel { Color = SKColors.Black.WithAlpha(170) });
        this.Fill().WithChildren(MakeCard().At(-245, -HomeScene.BarHeight / 2, Breadth, Height));
    }

    void AddCodeLines()
    {
        for (var i = 0; i < codeLines.Length; i++)
        {
            codeLines[i] = OneLine("", Small, Brand.Accent.WithAlpha(150), font: "mono");
            codeBox.Add(codeLines[i].At(0, 0, 420, 26));
        }
    }

    Panel MakeCard()
    {
        const float textLeft = 278, textRight = 80;
        var closeButton = IconButton("close", Object.Destroy, brand: Brand);
        var card = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 16, Shadow = 40 };
        return card.Name("radar").WithChildren(
            MakeWantedPrint().FromTopLeft(40, 32, 210, 140),
            status.AlongTop(top: 48, height: 56, left: textLeft, right: textRight),
            instruction.AlongTop(top: 106, height: 34, left: textLeft, right: textRight),
            closeButton.Name("btn_back").FromTopRight(14, 14),
            MakeStreet().AlongTop(top: 204, height: StreetHeight, sides: 1),
            codeBox.FromBottomLeft(40, 18, 420, 122).Hide(),
            sureButton.Name("btn_sure").FromBottom(46, 320, 64));
    }

    /// <summary>Makes the photograph of the wanted man, with the face that is in the crowd.</summary>
    Panel MakeWantedPrint()
    {
        var clue = pictures[Math.Min(face, pictures.Length - 1)];       // the last one if there are fewer pictures than faces
        var paper = new Panel { Color = new(0xFFF1EEE6), Radius = 3, Shadow = 14, TakesPointer = false };
        return paper.WithChildren(Portrait(clue, radius: 2).Fill(margin: 7));
    }

    Panel MakeStreet()
    {
        var street = Block(Brand.Ground);
        street.Object.ClipChildren();
        return street.Name("street").WithChildren(
            Rule(Brand.Line).AlongTop(height: 1),
            Rule(Brand.Line).AlongBottom(height: 1),
            crowd,
            lens.At(0, 0, 330, 330),
            errorSign.Name("img_bigerror").Hide());
    }

    void SetStatus(string words, bool isBad)
    {
        status.SetText(words);
        status.Color = isBad ? Trail : Brand.Ink;
    }

    /// <summary>Shows that the face is being compared, until <see cref="HideComparing"/>.</summary>
    void ShowComparing()
    {
        SetStatus("^zhuizong19", isBad: false);
        instruction.Object.Active = false;
        codeBox.Active = true;
        lens.IsBusy = true;
        sureButton.Interactable = false;
        gameManager.soundManager.PlayBackgroundLoop(Sounds.PictureIsAnalysed);
    }

    void HideComparing()
    {
        if (!lens.IsBusy) return;
        instruction.Object.Active = true;
        codeBox.Active = false;
        lens.IsBusy = false;
        gameManager.soundManager.StopLoop();
    }

    /// <summary>Shows that the face is the right one. The button now leads back to the map.</summary>
    void ShowMatch()
    {
        SetStatus("^zhuizong18", isBad: false);
        status.Color = Brand.Accent;
        instruction.Object.Active = false;
        lens.HasFound = true;
        sureButton.Caption().SetText("^tracking_goon");
        sureButton.Interactable = true;
        Intrusion.PlaySound("right");
    }

    /// <summary>Shows the usual status line again after a delay.</summary>
    Routine ResetStatus(float delay = 1)
    {
        yield return delay;
        SetStatus(SearchingText, isBad: false);
    }

    /// <summary>Shows that the face is a stranger's.</summary>
    Routine ShowError()
    {
        SetStatus("^zhuizong21", isBad: true);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        errorSign.Active = true;
        for (var i = 0; i < 3; i++)
        {
            yield return errorSign.FadeTo(0.2f, 0.5f);
            yield return errorSign.FadeTo(1, 0.5f);
        }
        errorSign.Active = false;
        sureButton.Interactable = true;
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
        // Length of each arc in degrees.
        var arc = busy ? 92 : 58;
        if (found) arc = 120;       // the three arcs close the ring
        var outer = SKRect.Inflate(rect, -8, -8);
        var inner = SKRect.Inflate(rect, -24, -24);
        Brush.Style = SKPaintStyle.Stroke;
        DrawRing(canvas, outer, arcCount: 3, startAngle: turn, arc, width: 4, Brand.Accent.Fade(alpha));
        DrawRing(canvas, inner, arcCount: 24, startAngle: -turn * 0.7f, arc: 5, width: 2, Brand.Accent.Fade(alpha * 0.5f));
        Brush.Style = SKPaintStyle.Fill;
    }

    /// <summary>Draws arcs at equal distances around the middle.</summary>
    /// <param name="arc">Length of each arc in degrees.</param>
    static void DrawRing(SKCanvas canvas, SKRect ring, int arcCount, float startAngle, float arc, float width, SKColor color)
    {
        var distance = 360 / arcCount;
        Brush.StrokeWidth = width;
        Brush.Color = color;
        for (var i = 0; i < arcCount; i++) canvas.DrawArc(ring, startAngle + i * distance, arc, useCenter: false, Brush);
    }
}
