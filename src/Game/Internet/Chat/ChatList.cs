using Engine;

namespace Game;

/// <summary>A friend in the list, with the conversation that the row opens.</summary>
sealed partial class ChatList : Component
{
    /// <summary>The friend's id.</summary>
    public string ID = "";

    /// <summary>Ids of all messages so far.</summary>
    public List<string> chatListid = [];

    public ChatRoom chatContent = null!;

    bool haveVal;

    /// <summary>Selects the row and shows its conversation. A record is built when it is first read.</summary>
    public void Focus()
    {
        Highlight(true);
        chatContent.Object.Active = true;
        if (haveVal) return;
        haveVal = true;
        chatContent.ShowRecord();
    }

    public void Blur()
    {
        Highlight(false);
        chatContent.Object.Active = false;
    }
}
