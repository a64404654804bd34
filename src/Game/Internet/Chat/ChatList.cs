using Engine;

namespace Game;

/// <summary>A friend in the list at the left of the chat window. A click shows the conversation with this friend.</summary>
sealed partial class ChatList : Component
{
    /// <summary>The friend's id.</summary>
    public string ID = "";

    /// <summary>Ids of all messages so far.</summary>
    public List<string> chatListid = [];

    public ChatRoom chatContent = null!;

    bool haveVal;       // true once the recorded messages are built

    /// <summary>
    /// Selects the friend and shows the conversation. Its messages are built when it is shown for the first time.
    /// </summary>
    public void Focus()
    {
        Highlight(true);
        chatContent.Object.Active = true;
        var isRecordBuilt = haveVal;
        if (isRecordBuilt) return;
        haveVal = true;
        chatContent.ShowRecord();
    }

    public void Blur()
    {
        Highlight(false);
        chatContent.Object.Active = false;
    }
}
