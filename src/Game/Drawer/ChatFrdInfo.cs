using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>A friend's card with name, face and contact details.</summary>
sealed class ChatFrdInfo : Component
{
    const float Breadth = 460, RowHeight = 44;

    static readonly string[] names = ["^card_sex", "^card_email", "^card_mobile", "^toothbook", "^card_work", "^card_address"];

    readonly Text name = OneLine("", Title, Night.Ink, TextAlign.Center, bold: true);
    readonly Text[] fields = [.. names.Select(_ => OneLine("", Body, Page.Ink))];
    readonly SceneObject head = Group("head");

    [Sample(Chapter = "110002")]
    static void Sample()
    {
        var friend = PhishPhone.Victim;
        var person = gameManager.dataManager.GetAllSqlItem(Chapter.Current.Code).First(person => I18N.Say(person.name0) == I18N.Say(friend.sqlname));
        Windows.Open<ChatFrdInfo>().Reset(friend.avatar, person.name0, person.gender, person.email0, person.tel, person.hitalkid, person.position, person.address);
    }

    [Template("Chat/frdInfo")]
    static SceneObject Look()
    {
        var card = new ChatFrdInfo();
        return card.At(0, 0, Breadth, 230 + names.Length * RowHeight).Object.With(new Panel { Color = Page.Ground, Radius = 16, Shadow = 30 }).WithChildren([
            new Panel { Color = Night.Ground, Radius = 16 }.AlongTop(height: 190).WithChildren(
                card.head.At(0, 22),
                card.name.AlongBottom(bottom: 14, height: 40, sides: 20),
                IconButton("close", card.HideBox, 40, Night.Soft).Name("btn_close").FromTopRight(8, 8)),
            .. card.fields.SelectMany(NameAndValue)]);

        static SceneObject[] NameAndValue(Text field, int i)
        {
            var top = 208 + i * RowHeight;
            return [OneLine(names[i], Small, Page.Soft).FromTopLeft(28, top, 130, 32), field.AlongTop(top: top, height: 32, left: 160, right: 24)];
        }
    }

    /// <summary>Despite its name: fills in the card and shows it.</summary>
    public void Reset(string headImgName, string name, string sex, string email, string mobile, string toothbook, string profession, string address)
    {
        head.DestroyChildren();
        head.Add(Face(headImgName, name, 92));
        this.name.SetText(name);
        foreach (var (field, text) in fields.Zip([sex, email, mobile, toothbook, profession, address])) field.SetText(text);
        Object.Active = true;
    }

    void HideBox() => Object.Active = false;
}
