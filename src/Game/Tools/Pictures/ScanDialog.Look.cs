using static Game.Theme;

namespace Game;

/// <summary>The look of the picture analysis: a darkroom with a tray in which pictures develop.</summary>
partial class ScanDialog
{
    static readonly Palette Brand = new(Ground: new(0xFF1E0907), Sheet: new(0xFF150605), Line: new(0xFF6B2A1A),
        Ink: new(0xFFFFE3D6), Soft: new(0xFFD9A08C), Accent: new(0xFFFF7A52));

    const float PageWidth = 1230, Edge = 28, TrayTop = 84;
    const float Breadth = 828, Height = 552;        // of the tray
    const float Side = PageWidth - 3 * Edge - Breadth;      // width of the column beside the tray

    static readonly SKColor trayColor = Brand.Sheet.WithAlpha(215);

    readonly Panel tray = new() { Color = trayColor, Radius = 18, Border = Brand.Line, BorderWidth = 3, Shadow = 24 };
    readonly SceneObject emptyTray, pictureLayer = Group("scanpanel");
    readonly SceneObject analysisPanel, lines = Group("lines");
    readonly Text status = OneLine("", Title, Brand.Ink);
    readonly Panel failureMark = Block(Danger, 6);
    readonly AccuracyUI accuracyUI = CellMeter(50, Brand);
    readonly SceneObject questionPanel;

    Panel? cover;       // covers a picture that develops
    SceneObject? loupe;
    SceneObject? nothingMark;     // the cross where nothing was found
    Vector2 clickedPlace;

    [Sample(":picture", Chapter = "110002", After = 14)]
    static void Developed()
    {
        var clue = Samples.Clue(clue => gameManager.dataManager.GetCloseUps(clue.image).Length > 0);
        Windows.Open<ScanDialog>().StartScan(clue.ID.ToString());
    }

    [Template("Dialog/scanDialog")]
    ScanDialog()
    {
        width = 1232;
        height = 820;
        emptyTray = MakeEmptyTray();
        analysisPanel = MakeAnalysisPanel();
        questionPanel = MakeQuestionPanel();
        tray.Name("tray").Tag("scandialog").WithChildren(emptyTray.Fill(), pictureLayer.Fill());
        Window(this, "^btntool05", icon: "tool-picture", color: Brand.Ground, content:
        [
            Picture("Tools/darkroom", Framing.Cover).Fill(),
            tray.FromTopLeft(Edge, TrayTop, Breadth, Height),
            analysisPanel.Fill().Hide(),
            questionPanel.At(0, 0, 276, 112).Hide(),
        ]);
        this.At(-240, 0);
    }

    /// <summary>Makes the invitation to drop a picture. A click on it opens the evidence box.</summary>
    static SceneObject MakeEmptyTray()
    {
        var invitation = OneLine("^scandialog01", Title, Brand.Ink, TextAlign.Center);
        var explanation = OneLine("^scandialog02", Small, Brand.Soft, TextAlign.Center);
        return Group("dragPanel",
            Icon("picture", 72, Brand.Accent).At(0, 54),
            invitation.At(0, -20, Breadth - 80, 44),
            explanation.At(0, -58, Breadth - 80, 28)).OnClick(() => Home.Evidence.Show());
    }

    /// <summary>Makes what surrounds the tray while a picture lies in it: the state, the meter, and what was found.</summary>
    SceneObject MakeAnalysisPanel() => Group("doingPanel",
        status.AlongTop(top: 26, height: 40, left: Edge + 24, right: Side + 2 * Edge),
        failureMark.FromTopLeft(Edge + 2, 32, 8, 28).Name("img_red").Hide(),
        lines.FromTopRight(Edge, 204, Side, 440),
        accuracyUI.Object.FromBottomLeft(Edge, 32),
        Button("^analy_out", ClosePic, "back", Brand).FromBottomRight(Edge, 24, Side, 56).Name("btn_close_picture"));

    /// <summary>Makes the question whether to look closer at the place that was clicked.</summary>
    SceneObject MakeQuestionPanel() =>
        new Panel { Color = Brand.Ground, Radius = 12, Border = Brand.Accent, Shadow = 20 }.Name("clickPanel").WithChildren(
            OneLine("^analy_here", align: TextAlign.Center, brand: Brand).AlongTop(top: 10, height: 40, sides: 12),
            MainButton("^btn_yes", Yes, brand: Brand).Name("btn_look").FromBottomLeft(12, 12, 120, 46),
            Button("^btn_no", No, brand: Brand).Name("btn_leave").FromBottomRight(12, 12, 120, 46));

    // --- the tray ----------------------------------------------------------------------------------------------

    void HighlightTray(bool on)
    {
        tray.Border = on ? Brand.Accent : Brand.Line;
        tray.Color = on ? Brand.Accent.Mix(Brand.Sheet, 0.8f) : trayColor;
    }

    void ShowEmptyTray()
    {
        ClearTray();
        emptyTray.Active = true;
        analysisPanel.Active = false;
    }

    /// <summary>Removes the picture, what was found in it, and the question about a place in it.</summary>
    void ClearTray()
    {
        pictureLayer.DestroyChildren();
        lines.DestroyChildren();
        HideAsk();
    }

    /// <summary>Shows a picture in the tray, below a cover that fades while it develops.</summary>
    void ShowPicture(string image)
    {
        const float margin = 12, scrollBarWidth = 12;
        ClearTray();
        emptyTray.Active = false;
        analysisPanel.Active = true;
        var room = new Vector2(Breadth - 2 * margin, Height - 2 * margin);
        shownPicture = new SearchedPicture(image, Brand, room, textWidth: Side - scrollBarWidth);
        lines.Add(Scroll(shownPicture.Lines, brand: Brand).Fill());     // the descriptions of what is found, beside the tray
        pictureLayer.Add(shownPicture);
        cover = Block(Brand.Sheet, 6);
        shownPicture.Picture.WithChildren(cover.Fill()).Object.With(new PictureClick { Clicked = ShowClick });
        Tween.Run(cover, duration: 9, FadeCover).With(Eases.InOutQuad);

        void FadeCover(float progress)
        {
            var opacity = 1 - progress;
            var color = Brand.Accent.Mix(Brand.Sheet, 0.6f + 0.4f * opacity);       // glows a little before it is gone
            cover.Color = color.WithAlpha((byte)(255 * opacity));
        }
    }

    sealed class PictureClick : Component, IClick
    {
        public required Action<Vector2> Clicked { get; init; }
        void IClick.Click(PointerEvent e) => Clicked(e.Pixel);
    }

    // --- the meter ---------------------------------------------------------------------------------------------

    void ShowMeter(string words)
    {
        accuracyUI.Restart(0);
        accuracyUI.Object.Active = true;
        failureMark.Object.Active = false;
        status.SetText(words);
        status.Color = Brand.Ink;
    }

    void ShowOutcome(string words, bool isGood)
    {
        cover!.Object.FadeTo(0, 0.3f);
        accuracyUI.Object.Active = false;
        failureMark.Object.Active = !isGood;
        status.SetText(words);
        status.Color = isGood ? Brand.Accent : Brand.Ink;
    }

    // --- pointing ----------------------------------------------------------------------------------------------

    /// <summary>Marks the clicked place, and asks whether to look closer there.</summary>
    void Ask(Vector2 pixel)
    {
        clickedPlace = Stage.Current.ToWorld(pixel);
        loupe = AddRing(Brand.Accent, "search");
        questionPanel.Active = true;
        questionPanel.FadeIn(0.15f);
        questionPanel.WorldPosition = clickedPlace - new Vector2(0, 50 + questionPanel.Height / 2);     // below the loupe
    }

    void HideAsk()
    {
        questionPanel.Active = false;
        if (canChoose) loupe?.Destroy();       // otherwise it stays while the place is looked at
    }

    /// <summary>Pulses the mark of the clicked place while it is looked at, or removes it.</summary>
    void ShowLoupe(bool on)
    {
        if (!on)
        {
            loupe?.Destroy();
            return;
        }
        var pulse = Tween.Value(loupe!, 1, 1.35f, 0.8f, size => loupe!.Scale = new(size));
        pulse.With(Eases.InOutQuad).Loop(backAndForth: true);
    }

    /// <summary>Marks a place without a detail by a cross, until the next click.</summary>
    void ShowNoResult() => nothingMark = AddRing(Danger, "close");

    void HideNoResult() => nothingMark?.Destroy();

    SceneObject AddRing(SKColor color, string icon)
    {
        var ring = Block(Brand.Sheet.WithAlpha(120), radius: 36).At(0, 0, 72, 72).WithChildren(Icon(icon, 30, color));
        ring.Border = color;
        ring.BorderWidth = 4;
        pictureLayer.Add(ring);
        ring.Object.WorldPosition = clickedPlace;
        return ring;
    }
}
