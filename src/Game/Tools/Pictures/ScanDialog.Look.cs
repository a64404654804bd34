using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The look of the picture analysis: a darkroom with a tray in which pictures develop.</summary>
partial class ScanDialog
{
    static readonly Palette Brand = new(Ground: new(0xFF1E0907), Sheet: new(0xFF150605), Line: new(0xFF6B2A1A), Ink: new(0xFFFFE3D6), Soft: new(0xFFD9A08C), Accent: new(0xFFFF7A52));

    const float Edge = 28, Breadth = 828, Height = 552, Side = 1230 - 3 * Edge - Breadth, TrayTop = 84;

    Panel tray = null!, failureMark = null!, cover = null!;
    SceneObject emptyTray = null!, analysisPanel = null!, pictureLayer = null!, questionPanel = null!, lines = null!;
    Text status = null!;
    AccuracyUI accuracyUI = null!;
    SceneObject? loupe;
    SceneObject? nothingMark;     // the cross where nothing was found
    Vector2 clickedPlace;

    [Sample(":picture", Chapter = "110002", After = 14)]
    static void Developed() =>
        Windows.Open<ScanDialog>().StartScan(Samples.Clue(clue => gameManager.dataManager.GetCloseUps(clue.image).Length > 0).ID.ToString());

    [Template("Dialog/scanDialog")]
    static SceneObject Look()
    {
        var scan = new ScanDialog { width = 1232, height = 820 };
        scan.tray = new Panel { Color = Brand.Sheet.WithAlpha(215), Radius = 18, Border = Brand.Line, BorderWidth = 3, Shadow = 24 };
        scan.emptyTray = Group("dragPanel",
            Icon("picture", 72, Brand.Accent).At(0, 54),
            OneLine("^scandialog01", Title, Brand.Ink, TextAlign.Center).At(0, -20, Breadth - 80, 44),
            OneLine("^scandialog02", Small, Brand.Soft, TextAlign.Center).At(0, -58, Breadth - 80, 28)).Fill().OnClick(() => Home.Evidence.Show());
        scan.pictureLayer = Group("scanpanel").Fill();

        scan.accuracyUI = CellMeter(50, Brand);
        scan.status = OneLine("", Title, Brand.Ink);
        scan.failureMark = Block(Danger, 6).Name("img_red").Hide();
        scan.lines = Group("lines").FromTopRight(Edge, 204, Side, 440);
        scan.analysisPanel = Group("doingPanel",
            scan.status.AlongTop(top: 26, height: 40, left: Edge + 24, right: Side + 2 * Edge),
            scan.failureMark.FromTopLeft(Edge + 2, 32, 8, 28),
            scan.lines,
            scan.accuracyUI.Object.FromBottomLeft(Edge, 32),
            Button("^analy_out", scan.ClosePic, "back", Brand).Name("btn_close_picture").FromBottomRight(Edge, 24, Side, 56)).Fill().Hide();
        scan.questionPanel = scan.QuestionPanel();
        return Window(scan, "^btntool05", icon: "tool-picture", color: Brand.Ground, content:
        [
            Picture("Tools/darkroom", Framing.Cover).Fill(),
            scan.tray.Name("tray").Tag("scandialog").FromTopLeft(Edge, TrayTop, Breadth, Height).WithChildren(scan.emptyTray, scan.pictureLayer),
            scan.analysisPanel, scan.questionPanel,
        ]).At(-240, 0);
    }

    // --- the tray ----------------------------------------------------------------------------------------------

    void HighlightTray(bool on)
    {
        tray.Border = on ? Brand.Accent : Brand.Line;
        tray.Color = on ? Brand.Accent.Mix(Brand.Sheet, 0.8f) : Brand.Sheet.WithAlpha(215);
    }

    void ShowEmptyTray()
    {
        ClearTray();
        (emptyTray.Active, analysisPanel.Active) = (true, false);
    }

    /// <summary>Removes the picture, what was found in it, and the question about a place in it.</summary>
    void ClearTray()
    {
        pictureLayer.DestroyChildren();
        lines.DestroyChildren();
        HideAsk();
    }

    /// <summary>Shows a picture that develops while the meter rises.</summary>
    void ShowPicture(string image)
    {
        ClearTray();
        (emptyTray.Active, analysisPanel.Active) = (false, true);
        shownPicture = SearchedPicture.Make(image, Brand, new(Breadth - 24, Height - 24), Side - 12);
        lines.Add(Scroll(shownPicture.Lines, brand: Brand).Fill());
        cover = Block(Brand.Sheet, 6);
        shownPicture.Picture.Object.With(new PictureClick { Clicked = ShowClick });
        shownPicture.Picture.WithChildren(cover.Fill());
        pictureLayer.Add(shownPicture);
        Tween.Run(cover, duration: 9, FadeCover).With(Eases.InOutQuad);

        void FadeCover(float progress)
        {
            var left = 1 - progress;
            cover.Color = Brand.Accent.Mix(Brand.Sheet, 0.6f + 0.4f * left).WithAlpha((byte)(255 * left));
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
        cover.Object.FadeTo(0, 0.3f);
        accuracyUI.Object.Active = false;
        failureMark.Object.Active = !isGood;
        status.SetText(words);
        status.Color = isGood ? Brand.Accent : Brand.Ink;
    }

    // --- pointing ----------------------------------------------------------------------------------------------

    SceneObject QuestionPanel()
    {
        var panel = new Panel { Color = Brand.Ground, Radius = 12, Border = Brand.Accent, Shadow = 20 }.WithChildren(
            OneLine("^analy_here", align: TextAlign.Center, brand: Brand).AlongTop(top: 10, height: 40, sides: 12),
            MainButton("^btn_yes", Yes, brand: Brand).Name("btn_look").FromBottomLeft(12, 12, 120, 46),
            Button("^btn_no", No, brand: Brand).Name("btn_leave").FromBottomRight(12, 12, 120, 46));
        return panel.Name("clickPanel").At(0, 0, 276, 112).Hide();
    }

    /// <summary>Marks the clicked place, and asks whether to look closer there.</summary>
    void Ask(Vector2 pixel)
    {
        clickedPlace = Stage.Current.ToWorld(pixel);
        loupe = Ring(Brand.Accent, "search");
        questionPanel.Active = true;
        questionPanel.Alpha = 0;
        questionPanel.FadeTo(1, 0.15f);
        questionPanel.WorldPosition = clickedPlace - new Vector2(0, 50 + questionPanel.Height / 2);
    }

    void HideAsk()
    {
        questionPanel.Active = false;
        if (canChoose) loupe?.Destroy();       // otherwise it stays while the place is looked at
    }

    /// <summary>Pulses the mark of the clicked place while it is looked at, or removes it.</summary>
    void ShowLoupe(bool on)
    {
        if (!on) { loupe?.Destroy(); return; }
        Tween.Value(loupe, 1, 1.35f, 0.8f, size => loupe!.Scale = new(size)).With(Eases.InOutQuad).Loop(backAndForth: true);
    }

    /// <summary>Marks a place without a detail by a cross, until the next click.</summary>
    void ShowNoResult() => nothingMark = Ring(Danger, "close");

    void HideNoResult() => nothingMark?.Destroy();

    /// <summary>Adds a ring with an icon at the clicked place.</summary>
    SceneObject Ring(SKColor color, string icon)
    {
        var ring = new Panel { Color = Brand.Sheet.WithAlpha(120), Radius = 36, Border = color, BorderWidth = 4, TakesPointer = false }.At(0, 0, 72, 72).WithChildren(Icon(icon, 30, color));
        pictureLayer.Add(ring);
        ring.Object.WorldPosition = clickedPlace;
        return ring;
    }
}
