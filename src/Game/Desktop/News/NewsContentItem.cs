using Data;
using Engine;

namespace Game;

/// <summary>One piece of news, for reading.</summary>
public sealed partial class NewsContentItem : Component
{
    readonly DATA13 row;

    NewsContentItem(string id) => row = gameManager.dataManager.dic13[id];

    public bool IsClosing { get; private set; }

    public void Close()
    {
        IsClosing = true;
        Object.ScaleTo(0, 0.2f).Then(Object.Destroy);
    }
}
