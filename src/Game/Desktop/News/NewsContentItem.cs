using Data;
using Engine;

namespace Game;

/// <summary>One piece of news: a card on the ticker, or the article for reading.</summary>
public sealed partial class NewsContentItem : Component
{
    const float Beside = 515;

    readonly DATA13 row;

    NewsContentItem(string id) => (this.id, row) = (id, gameManager.dataManager.dic13[id]);

    public string id { get; }
    public string Title => I18N.Say(row.title);

    /// <summary>Comes in from one side, or leaves to it.</summary>
    public void Show(bool fromLeft)
    {
        Object.X = fromLeft ? -Beside : Beside;
        Object.MoveXTo(0, 1);
    }

    public void Hide(bool isright) => Object.MoveXTo(isright ? Beside : -Beside, 1).Then(Object.Destroy);

    public void Close() => Object.ScaleTo(0, 0.2f).Then(Object.Destroy);
}
