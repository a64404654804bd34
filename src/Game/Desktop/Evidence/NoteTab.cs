using static Game.Theme;

namespace Game;

/// <summary>The tab of a person in the evidence box, with name and face. A click shows the person's notes.</summary>
public sealed class NoteTab : Component, IClick, IEnter, IExit
{
    /// <summary>Picture of a person whose face is unknown: a shadow.</summary>
    const string UnknownFace = "moren";

    const float FaceSize = 84, RingSize = FaceSize + 10, NameTop = 104, NameHeight = 48, BottomMargin = 10;
    const float StateTime = 0.2f, FirstFaceTime = 1, NewFaceTime = 0.5f;

    readonly ItemBox box;
    readonly PersonRow person;
    readonly Image face = new() { Framing = Framing.Cover, Radius = FaceSize / 2, FillFrom = FillFrom.Clock };
    readonly Panel ring = new() { Color = Raised, Radius = RingSize / 2, Border = Line, BorderWidth = 2, TakesPointer = false };
    readonly SceneObject portrait;
    readonly Text name = Label("", Small, Soft, TextAlign.Top);
    bool IsHovered { get; set { field = value; RefreshState(); } }
    bool hasRealName, hasRealFace, hasDeadFace;

    public NotePanel notePanel { get; }
    internal bool IsSelected { get; private set; }
    public bool isselected => IsSelected;
    internal string PersonId => person.ID.ToString();
    public string playerid => PersonId;

    internal NoteTab(PersonRow person, ItemBox box)
    {
        this.person = person;
        this.box = box;
        notePanel = new NotePanel(person, box);
        name.Style = name.Style with { LineSpacing = 1 };
        portrait = Group("body",
            ring.At(0, 0, RingSize, RingSize),
            face.At(0, 0, FaceSize, FaceSize));
        this.Name(Templates.NameOf("notetab")).Object.With(new Area()).WithChildren(
            portrait.Anchor(0.5f, 1).At(0, -56, FaceSize, FaceSize),
            name);
        ShowName(person.name);
        hasRealFace = !Clue.HasSecretFace(person);
        ShowFace(hasRealFace ? RealFace : UnknownFace, FirstFaceTime);
        RefreshState();
    }

    // --- selection ---------------------------------------------------------------------------------------------

    /// <summary>Shows this person's notes, unless another person's notes are still sliding in.</summary>
    public void Click()
    {
        if (!box.AreNotesSliding) Select();
    }

    /// <summary>Shows this person's notes in place of the others.</summary>
    /// <param name="atOnce">True if the box isn't visible, so that nothing has to be animated.</param>
    internal void Select(bool atOnce = false)
    {
        if (IsSelected) return;
        box.AreNotesSliding = !atOnce;
        foreach (var tab in box.Tabs) if (tab != this) tab.Deselect(atOnce);
        IsSelected = true;
        RefreshState();
        notePanel.Show(atOnce);
        box.ScrollTo(this);
    }

    void Deselect(bool atOnce)
    {
        if (IsSelected) notePanel.Hide(atOnce);
        IsSelected = false;
        RefreshState();
    }

    void IClick.Click(PointerEvent e) => Click();
    public void PointerEnter() => IsHovered = true;
    public void PointerExit() => IsHovered = false;

    /// <summary>Shows whether the tab is selected or under the pointer.</summary>
    void RefreshState()
    {
        var isLit = IsSelected || IsHovered;
        var unselectedColor = IsHovered ? Soft : Line;
        ring.Border = IsSelected ? Accent : unselectedColor;
        name.Color = isLit ? Ink : Soft;
        portrait.ScaleTo(IsSelected ? 1 : 0.85f, StateTime);
        portrait.FadeTo(isLit ? 1 : 0.62f, StateTime);
    }

    // --- name --------------------------------------------------------------------------------------------------

    internal string Name => name.Content.Replace("\n", "");

    /// <summary>Shows the real name, when the player learns it.</summary>
    internal void RevealName(string realName)
    {
        if (hasRealName) return;
        hasRealName = true;
        ShowName(realName);
    }
    public void UpdateName(string changename) => RevealName(changename);

    /// <summary>
    /// Shows the name, with a line break after its dot if it has one. A name with blanks also
    /// gets a margin at both sides. Others, such as Chinese ones, need the full width.
    /// </summary>
    void ShowName(string newName)
    {
        name.SetText(() => I18N.Say(newName).Replace("·", "·\n"));
        var hasBlanks = I18N.Say(newName).Contains(' ');
        var margin = hasBlanks ? 6 : 0;
        name.AlongTop(top: NameTop, height: NameHeight, sides: margin);
    }

    /// <summary>
    /// Size that the tab needs for the longest word of its name, and for all lines. Chinese words can be broken anywhere.
    /// </summary>
    internal Vector2 NeededSize
    {
        get
        {
            var unbreakableWords = name.Content.Split(' ', '\n').Where(word => word.All(char.IsAscii));
            var wordWidths = unbreakableWords.Select(word => TextLayout.MeasureWidth(word, name.Style));
            var width = wordWidths.DefaultIfEmpty().Max();
            return new(width, NameTop + BottomMargin + name.Layout.Height);
        }
    }

    // --- face --------------------------------------------------------------------------------------------------

    /// <summary>The person's picture, as far as the player knows them.</summary>
    internal Sprite? Portrait => face.Sprite;

    /// <summary>The person's picture in the size of the tabs.</summary>
    string RealFace => person.photo + "ib";

    /// <summary>Shows the real face, when the player learns it.</summary>
    internal void RevealFace()
    {
        if (hasRealFace) return;
        hasRealFace = true;
        ShowFace(RealFace, NewFaceTime);
    }
    public void UpdateAvatar() => RevealFace();

    /// <summary>Shows the grey face of a person who has died.</summary>
    internal void ShowAsDead()
    {
        if (hasDeadFace) return;
        hasDeadFace = true;
        ShowFace(person.photo + "dead", NewFaceTime);
    }
    public void UpdateWhiteAvatar() => ShowAsDead();

    /// <summary>Shows the face with a circular wipe. If there is no such picture, keeps the old one or shows a shadow.</summary>
    void ShowFace(string picture, float time)
    {
        var newFace = VorlaResources.instance.LoadAvatar(picture);
        if (newFace is null && face.Sprite is null) newFace = VorlaResources.instance.LoadAvatar(UnknownFace);
        if (newFace is null) return;
        face.Sprite = newFace;
        Tween.Value(face, 0, 1, time, fill => face.FillAmount = fill).With(Eases.InOutCirc);
    }

    /// <summary>Renders the face before it is shown.</summary>
    internal void PrepareFace()
    {
        if (face.Sprite is not { } picture) return;
        var scale = FaceSize / picture.Width * Stage.Current.Zoom;
        picture.Prepare(scale);
    }
}
