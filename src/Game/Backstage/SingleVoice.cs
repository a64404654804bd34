using static Game.Furniture;
using static Game.Wellnigh;

namespace Game;

/// <summary>A recording in pieces. The player drags or clicks them into their places, and plays the result.</summary>
sealed class SingleVoice : Component
{
    const float Step = 236, PlacesY = 150, PiecesY = -120;

    readonly BackstageVoice voice;
    readonly Action<int> speak;
    readonly SceneObject table = Group("pieces");
    readonly VoiceBlank[] places;
    readonly Button playButton;

    /// <param name="speak">Plays the clip with this number.</param>
    /// <param name="played">Called when the player plays the result; true if it is right.</param>
    internal SingleVoice(BackstageVoice voice, Action<int> speak, Action<bool> played)
    {
        this.voice = voice;
        this.speak = speak;
        places = new VoiceBlank[voice.Pieces.Count(piece => piece.Position > 0)];
        AddPlaces();
        AddPieces();

        var task = Label("^houtai34", 26, Brand.Ink, TextAlign.Center);
        playButton = MainButton("^houtai35", () => played(IsRight), "play", Brand).DisabledReason("^houtai_gaps");
        this.Name("singlevoice").WithChildren(
            task.At(0, 322, 1300, 44),
            table.Fill(),
            playButton.Name("btn_sure").At(0, -300, 280, 64));
    }

    /// <summary>Adds the places for the pieces, on a tray.</summary>
    void AddPlaces()
    {
        var tray = new Panel { Color = Brand.Sheet, Radius = 14, Border = Brand.Line, Shadow = 18 };
        table.Add(tray.At(0, PlacesY, places.Length * Step + 72, 196));
        for (var i = 0; i < places.Length; i++)
        {
            var x = OffsetInRow(i, places.Length, Step);
            places[i] = new VoiceBlank().Name($"blank{i + 1}");
            table.Add(places[i].At(x, PlacesY, BigVoiceItem.Width, BigVoiceItem.Height));
        }
    }

    void AddPieces()
    {
        // Pieces that don't belong to the recording get the numbers after the last place.
        var nextWrongId = places.Length + 1;
        foreach (var (i, piece) in voice.Pieces.Index())
        {
            var belongs = piece.Position > 0;
            var id = belongs ? piece.Position : nextWrongId++;
            var home = new Vector2(OffsetInRow(i, voice.Pieces.Length, Step), PiecesY);
            table.Add(new BigVoiceItem(piece.Text, id, () => speak(piece.Clip), places, home));
        }
    }

    protected override void Frame() => playButton.Interactable = places.All(place => place.bigVoiceItem is not null);

    /// <summary>True if each place has the piece with its number.</summary>
    bool IsRight => places.Index().All(place => place.Item.bigVoiceItem?.Id == place.Index + 1);
}

/// <summary>A place for one piece.</summary>
sealed class VoiceBlank : Component
{
    /// <summary>The piece that lies here; null if the place is free.</summary>
    internal BigVoiceItem? bigVoiceItem;

    internal VoiceBlank()
    {
        var ground = new Panel { Color = Brand.Ground, Border = Brand.Soft.WithAlpha(120), Radius = 8, TakesPointer = false };
        Object.With(ground);
    }
}

/// <summary>A piece of a recording. It stays in the free place where it is dropped; anywhere else it returns.</summary>
sealed class BigVoiceItem : Component, IBeginDrag, IDrag, IEndDrag, IClick, IEnter, IExit
{
    internal const float Width = 216, Height = 136;
    const float MoveTime = 0.2f, PlacedScale = 0.94f, HoveredScale = 1.05f;

    readonly Action speak;
    readonly IReadOnlyList<VoiceBlank> places;
    readonly Vector2 home;
    VoiceBlank? currentPlace;       // null while the piece is at home

    /// <summary>Number of the place where the piece belongs, from 1. Pieces without a place have higher numbers.</summary>
    internal int Id { get; }

    internal BigVoiceItem(string text, int id, Action speak, IReadOnlyList<VoiceBlank> places, Vector2 home)
    {
        Id = id;
        this.speak = speak;
        this.places = places;
        this.home = home;

        var card = new Panel { Color = new(0xFFFFF0CC), Border = Amber, Radius = 8, Shadow = 14 };
        var wave = new Wave(text) { Color = Amber.Mix(Brand.Ink, 0.2f) };
        var label = OneLine(text, 30, Brand.Ink, TextAlign.Center, bold: true);
        Object.With(card);
        this.Name($"piece{id}").At(home.X, home.Y, Width, Height).WithChildren(
            wave.AlongTop(top: 12, height: 62, sides: 16),
            label.AlongBottom(bottom: 10, height: 48, sides: 8));
    }

    float IdleScale => currentPlace is null ? 1 : PlacedScale;

    public void PointerEnter() => Object.ScaleTo(IdleScale * HoveredScale, MoveTime);
    public void PointerExit() => Object.ScaleTo(IdleScale, MoveTime);

    public void BeginDrag(PointerEvent e)
    {
        Object.KillTweens();
        Object.ToFront();
    }

    public void Drag(PointerEvent e) => Object.Position += e.Delta;

    public void EndDrag(PointerEvent e)
    {
        if (e.IsCancelled)
        {
            MoveToPlace();
            return;
        }
        // Null beside all places: the piece returns home.
        var target = places.FirstOrDefault(place => place.Object.ScreenRect.Contains(e.Pixel.X, e.Pixel.Y));
        var isTaken = target?.bigVoiceItem is { } other && other != this;
        PutInto(isTaken ? currentPlace : target);
    }

    /// <summary>Moves the piece to the first free place, or home from its place.</summary>
    void IClick.Click(PointerEvent e)
    {
        var isAtHome = currentPlace is null;
        var firstFreePlace = places.FirstOrDefault(place => place.bigVoiceItem is null);
        Object.ToFront();
        PutInto(isAtHome ? firstFreePlace : null);
    }

    /// <summary>Puts the piece into a place, or home if that is null.</summary>
    void PutInto(VoiceBlank? target)
    {
        currentPlace?.bigVoiceItem = null;
        currentPlace = target;
        target?.bigVoiceItem = this;
        MoveToPlace();
        gameManager.soundManager.PlaySound(Sounds.CardDropped);
        if (target is not null) speak();
    }

    void MoveToPlace()
    {
        var destination = currentPlace?.Object.Position ?? home;
        Object.MoveTo(destination.X, destination.Y, MoveTime);
        Object.ScaleTo(IdleScale, MoveTime);
    }
}
