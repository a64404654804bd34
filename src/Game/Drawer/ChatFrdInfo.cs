using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>A friend's card with name, face and contact details.</summary>
sealed class ChatFrdInfo : Component
{
    const float Breadth = 460, RowHeight = 44;

    static readonly string[] names = ["^card_sex", "^card_email", "^card_mobile", "^toothbook", "^card_work", "^card_address"];

    readonly SceneObject head = Group("head");
    readonly Text name = OneLine("", Title, Night.Ink, TextAlign.Center, bold: true);

    /// <summary>The values, in the order of their <see cref="names"/>.</summary>
    readonly Text[] fields = [.. names.Select(_ => OneLine("", Body, Page.Ink))];

    [Template("Chat/frdInfo")]
    ChatFrdInfo()
    {
        var top = new Panel { Color = Night.Ground, Radius = 16 }.WithChildren(
            head.At(0, 22),
            name.AlongBottom(bottom: 14, height: 40, sides: 20),
            IconButton("close", () => Object.Active = false, 40, Night.Soft).Name("btn_close").FromTopRight(8, 8));
        Object.With(new Panel { Color = Page.Ground, Radius = 16, Shadow = 30 });
        this.At(0, 0, Breadth, 230 + names.Length * RowHeight).WithChildren(top.AlongTop(height: 190));
        for (var i = 0; i < names.Length; i++) AddField(i);
    }

    void AddField(int i)
    {
        var top = 208 + i * RowHeight;
        this.WithChildren(
            OneLine(names[i], Small, Page.Soft).FromTopLeft(28, top, 130, 32),
            fields[i].AlongTop(top: top, height: 32, left: 160, right: 24));
    }

    /// <summary>Despite its name: fills in the card and shows it.</summary>
    /// <param name="headImgName">Name of the person's picture.</param>
    /// <param name="values">The values of all fields, in the order of their <see cref="names"/>.</param>
    public void Reset(string headImgName, string name, params string[] values)
    {
        head.DestroyChildren();
        head.Add(Face(headImgName, name, 92));
        this.name.SetText(name);
        foreach (var (field, value) in fields.Zip(values)) field.SetText(value);
        Object.Active = true;
    }

    [Sample(Chapter = "110002")]
    static void Sample()
    {
        var friend = PhishPhone.Victim;
        var people = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code);
        var person = people.First(person => I18N.Say(person.name0) == I18N.Say(friend.sqlname));
        string[] values = [person.gender, person.email0, person.tel, person.hitalkid, person.position, person.address];
        Windows.Open<ChatFrdInfo>().Reset(friend.avatar, person.name0, values);
    }
}
