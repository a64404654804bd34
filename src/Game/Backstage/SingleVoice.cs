using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>A recording in pieces. The player drags or clicks them into their places, and plays the result.</summary>
sealed class SingleVoice : Component
{
    const float Step = 236;

    readonly List<VoiceBlank> voiceBlanks = [];
    string correctanswer = "";
    Button play = null!;

    /// <param name="speak">Plays the clip with this number.</param>
    /// <param name="sure">Called when the player plays the result; true if it is right.</param>
    internal static SceneObject Make(BackstageVoice voice, Action<int> speak, Action<bool> sure)
    {
        var brand = Wellnigh.Brand;
        var placeCount = voice.Pieces.Count(piece => piece.Position > 0);
        var single = new SingleVoice { correctanswer = string.Concat(Enumerable.Range(1, placeCount)) };        // such as "1234"
        var table = Group("pieces").Fill();
        table.WithChildren(new Panel { Color = brand.Sheet, Radius = 14, Border = brand.Line, Shadow = 18 }.At(0, 150, placeCount * Step + 72, 196));
        for (var i = 0; i < placeCount; i++)
        {
            var blank = new VoiceBlank();
            blank.Name("blank" + (i + 1)).At((i - (placeCount - 1) / 2f) * Step, 150, 216, 136).Object.With(new Panel { Color = brand.Ground, Border = brand.Soft.WithAlpha(120), Radius = 8, TakesPointer = false });
            table.Add(blank);
            single.voiceBlanks.Add(blank);
        }
        // Pieces that don't belong to the recording get the numbers after the last place.
        var nextWrongId = placeCount + 1;
        foreach (var (i, piece) in voice.Pieces.Index())
        {
            var id = piece.Position;
            if (id <= 0)
            {
                id = nextWrongId;
                nextWrongId++;
            }
            var home = new Vector2((i - (voice.Pieces.Length - 1) / 2f) * Step, -120);
            table.Add(BigVoiceItem.Make(piece.Text, id, () => speak(piece.Clip), single.voiceBlanks, home));
        }
        single.play = MainButton("^houtai35", () => sure(single.IsRight), "play", brand).DisabledReason("^houtai_gaps").Name("btn_sure");
        return Group("singlevoice",
            Label("^houtai34", 26, brand.Ink, TextAlign.Center).At(0, 322, 1300, 44),
            table,
            single.play.At(0, -300, 280, 64)).Fill().With(single);
    }

    protected override void Frame() => play.Interactable = voiceBlanks.TrueForAll(blank => blank.bigVoiceItem is not null);

    bool IsRight => string.Concat(voiceBlanks.Select(blank => blank.bigVoiceItem?.Id)) == correctanswer;
}

/// <summary>A place for one piece.</summary>
sealed class VoiceBlank : Component
{
    /// <summary>The piece that lies here; null if the place is free.</summary>
    internal BigVoiceItem? bigVoiceItem;
}

/// <summary>A piece of a recording. It stays in the free place where it is dropped; anywhere else it returns.</summary>
sealed class BigVoiceItem : Component, IBeginDrag, IDrag, IEndDrag, IClick, IEnter, IExit
{
    const float Time = 0.2f, PlacedScale = 0.94f;

    Action speak = () => { };
    Vector2 home;
    IReadOnlyList<VoiceBlank> blanks = [];
    VoiceBlank? currentPlace;       // null while the piece is at home

    /// <summary>Number of the place where the piece belongs, from 1. Pieces that don't belong to the recording have higher numbers.</summary>
    internal int Id { get; private set; }

    internal static SceneObject Make(string text, int id, Action speak, IReadOnlyList<VoiceBlank> blanks, Vector2 home)
    {
        var brand = Wellnigh.Brand;
        var piece = new BigVoiceItem { Id = id, speak = speak, blanks = blanks, home = home };
        return piece.Name("piece" + id).At(home.X, home.Y, 216, 136).Object.With(new Panel { Color = new(0xFFFFF0CC), Border = Wellnigh.Amber, Radius = 8, Shadow = 14 }).WithChildren(
            new Wave(text) { Color = Wellnigh.Amber.Mix(brand.Ink, 0.2f) }.AlongTop(top: 12, height: 62, sides: 16),
            Label(text, 30, brand.Ink, TextAlign.Center, bold: true, wrap: false).AlongBottom(bottom: 10, height: 48, sides: 8));
    }

    float IdleScale => currentPlace is null ? 1 : PlacedScale;

    public void PointerEnter() => Object.ScaleTo(IdleScale * 1.05f, Time);
    public void PointerExit() => Object.ScaleTo(IdleScale, Time);

    public void BeginDrag(PointerEvent e)
    {
        Object.KillTweens();
        Object.ToFront();
    }

    public void Drag(PointerEvent e) => Object.Position += e.Delta;

    public void EndDrag(PointerEvent e)
    {
        if (e.IsCancelled) { MoveToPlace(); return; }
        // Null beside all places: the piece returns home.
        var target = blanks.FirstOrDefault(blank => blank.Object.ScreenRect.Contains(e.Pixel.X, e.Pixel.Y));
        var isTaken = target?.bigVoiceItem is { } other && other != this;
        PutInto(isTaken ? currentPlace : target);
    }

    /// <summary>Moves the piece to the first free place, or home from its place.</summary>
    void IClick.Click(PointerEvent e)
    {
        Object.ToFront();
        PutInto(currentPlace is null ? blanks.FirstOrDefault(blank => blank.bigVoiceItem is null) : null);
    }

    /// <summary>Puts the piece into a place, or home if that is null.</summary>
    void PutInto(VoiceBlank? target)
    {
        if (currentPlace is not null) currentPlace.bigVoiceItem = null;
        currentPlace = target;
        if (target is not null) target.bigVoiceItem = this;
        MoveToPlace();
        gameManager.soundManager.PlaySound(Sounds.CardDropped);
        if (target is not null) speak();
    }

    void MoveToPlace()
    {
        var to = currentPlace?.Object.Position ?? home;
        Object.MoveTo(to.X, to.Y, Time);
        Object.ScaleTo(IdleScale, Time);
    }
}
