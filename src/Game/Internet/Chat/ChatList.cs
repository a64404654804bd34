using Engine;

namespace Game;

/// <summary>A friend in the list, with the conversation behind the row.</summary>
sealed partial class ChatList : Component
{
    /// <summary>The friend's id, and what was said so far.</summary>
    public string ID = "";
    public List<string> chatListid = [];

    public ChatRoom chatContent = null!;

    bool haveVal;

    /// <summary>Brings the conversation to the front. A record is built when it is first read.</summary>
    public void Focus()
    {
        Light(true);
        chatContent.Object.Active = true;
        if (haveVal) return;
        haveVal = true;
        chatContent.ShowRecord();
    }

    public void Blur()
    {
        Light(false);
        chatContent.Object.Active = false;
    }
}
