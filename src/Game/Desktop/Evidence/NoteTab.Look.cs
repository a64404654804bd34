using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class NoteTab
{
    /// <summary>Picture of a person whose face is unknown: a shadow.</summary>
    const string UnknownFace = "moren";

    /// <summary>The person's picture in the size of the tabs.</summary>
    string RealFace => data_31.photo + "ib";

    const float FaceSize = 84, NameTop = 104, BottomMargin = 10;

    Text txt_name = null!;
    Image img_avatar = null!;
    Panel ring = null!;
    SceneObject groupRect = null!;
    bool isHovered;

    /// <summary>The person's picture, as far as the player knows them.</summary>
    internal Sprite? Portrait => img_avatar.Sprite;
    internal string Name => txt_name.Content.Replace("\n", "");

    internal static NoteTab Make(PersonRow person, ItemBox box, SceneObject panelgroup)
    {
        var tab = new NoteTab { ownitembox = box, data_31 = person, notePanel = NotePanel.Make(person, box) };
        tab.img_avatar = new Image { Framing = Framing.Cover, Radius = FaceSize / 2, FillFrom = FillFrom.Clock };
        tab.ring = new Panel { Color = Raised, Radius = FaceSize / 2 + 5, Border = Line, BorderWidth = 2, TakesPointer = false };
        tab.txt_name = Label("", Small, Soft, TextAlign.Top);
        tab.txt_name.Style = tab.txt_name.Style with { LineSpacing = 1 };
        tab.groupRect = Group("body",
            tab.ring.At(0, 0, FaceSize + 10, FaceSize + 10),
            tab.img_avatar.At(0, 0, FaceSize, FaceSize)).Anchor(0.5f, 1).At(0, -56, FaceSize, FaceSize);
        // Named like an object built from a template.
        tab.Name("notetab(Clone)").Object.With(new Area()).WithChildren(tab.groupRect, tab.txt_name);
        tab.ShowName(person.name);
        panelgroup.Add(tab.notePanel);

        tab.haveRealAvatar = !Clue.HasSecretFace(person);
        tab.ShowAvatar(tab.haveRealAvatar ? tab.RealFace : UnknownFace, 1);
        tab.RefreshState();
        return tab;
    }

    /// <summary>
    /// A foreign name in Chinese has no blanks, so its second line starts after
    /// the dot. Whole names keep a margin; nicknames need the full width.
    /// </summary>
    void ShowName(string name)
    {
        txt_name.SetText(() => I18N.Say(name).Replace("·", "·\n"));
        var side = I18N.Say(name).Contains(' ') ? 6 : 0;
        txt_name.AlongTop(top: NameTop, height: 48, sides: side);
    }

    /// <summary>
    /// Size that the tab needs for the longest word of its name, and for all lines. Chinese words can be broken anywhere.
    /// </summary>
    internal Vector2 NeededSize
    {
        get
        {
            var unbreakable = txt_name.Content.Split(' ', '\n').Where(word => word.All(char.IsAscii));
            var longest = unbreakable.Select(word => TextLayout.MeasureWidth(word, txt_name.Style)).DefaultIfEmpty().Max();
            return new(longest, NameTop + BottomMargin + txt_name.Layout.Height);
        }
    }

    /// <summary>
    /// Shows the face with a circular wipe. If the picture doesn't exist, the old one stays, or a shadow is shown.
    /// </summary>
    void ShowAvatar(string name, float time)
    {
        var face = VorlaResources.instance.LoadAvatar(name);
        if (face is null && img_avatar.Sprite is null) face = VorlaResources.instance.LoadAvatar(UnknownFace);
        if (face is null) return;
        img_avatar.Sprite = face;
        Tween.Value(img_avatar, 0, 1, time, fill => img_avatar.FillAmount = fill).With(Eases.InOutCirc);
    }

    /// <summary>Renders the face before it is shown.</summary>
    internal void PrepareFace()
    {
        if (img_avatar.Sprite is { } face) face.Prepare(FaceSize / face.Width * Stage.Current.Zoom);
    }

    void SetHovered(bool hovered)
    {
        isHovered = hovered;
        RefreshState();
    }

    void RefreshState()
    {
        var unselectedColor = isHovered ? Soft : Line;
        ring.Border = isselected ? Accent : unselectedColor;
        txt_name.Color = isselected || isHovered ? Ink : Soft;
        groupRect.ScaleTo(isselected ? 1 : 0.85f, ChangeTime);
        groupRect.FadeTo(isselected || isHovered ? 1 : 0.62f, ChangeTime);
    }
}
