// Names for the rows of the tables, whose types have only numbers. The files of a chapter that they come from have similar names.
global using Account = Data.DATA14;
global using ArticleRow = Data.DATA13;
global using CallRow = Data.DATA39;
global using ChapterRow = Data.DATA11;
global using CitizenRow = Data.DATA44;
global using ClueRow = Data.DATA1;
global using CommentRow = Data.DATA17;
global using Contact = Data.DATA37;
global using DisguiseRow = Data.DATA3;
global using FriendRow = Data.DATA23;
global using Letter = Data.DATA15;
global using LinkRow = Data.DATA34;
global using LiveMessageRow = Data.DATA24;
global using NewsCardRow = Data.DATA43;
global using PageRow = Data.DATA2;
global using PersonRow = Data.DATA31;
global using PhoneFileRow = Data.DATA35;
global using PhoneLine = Data.DATA38;
global using PostRow = Data.DATA16;
global using QuestionRow = Data.DATA20;
global using RecordedMessageRow = Data.DATA22;
global using ReportRow = Data.DATA21;
global using ServerFileRow = Data.DATA42;
global using TargetRow = Data.DATA33;
global using TrackedRow = Data.DATA36;

namespace Game;

/// <summary>
/// The rows of the game's tables by their keys. <see cref="DataManager"/> loads them, and names each table after its file.
/// </summary>
static class Tables
{
    static DataManager Loaded => gameManager.dataManager;

    /// <summary>By the number in the story.</summary>
    public static OrderedDictionary<string, DATA0> ChaptersByNumber => Loaded.dic0;
    /// <summary>By code.</summary>
    public static OrderedDictionary<string, ChapterRow> Chapters => Loaded.dic11;
    public static OrderedDictionary<string, ClueRow> Clues => Loaded.dic1;
    public static OrderedDictionary<string, PageRow> Pages => Loaded.dic2;
    /// <summary>People as whom the player can chat.</summary>
    public static OrderedDictionary<string, DisguiseRow> Disguises => Loaded.dic3;
    public static OrderedDictionary<string, ArticleRow> Articles => Loaded.dic13;
    public static OrderedDictionary<string, Account> Accounts => Loaded.dic14;
    /// <summary>By user name instead of the number.</summary>
    public static OrderedDictionary<string, Account> AccountsByUser => Loaded.dic14_userid;
    public static OrderedDictionary<string, Letter> Letters => Loaded.dic15;
    public static OrderedDictionary<string, PostRow> Posts => Loaded.dic16;
    public static OrderedDictionary<string, CommentRow> Comments => Loaded.dic17;
    public static OrderedDictionary<string, QuestionRow> Questions => Loaded.dic20;
    /// <summary>Messages of chats that the player only reads.</summary>
    public static OrderedDictionary<string, RecordedMessageRow> RecordedMessages => Loaded.dic22;
    public static OrderedDictionary<string, FriendRow> Friends => Loaded.dic23;
    /// <summary>Messages of chats in which the player takes part.</summary>
    public static OrderedDictionary<string, LiveMessageRow> LiveMessages => Loaded.dic24;
    /// <summary>People with a tab in the evidence box.</summary>
    public static OrderedDictionary<string, PersonRow> People => Loaded.dic31;
    /// <summary>Servers and telephones that can be broken into.</summary>
    public static OrderedDictionary<string, TargetRow> Targets => Loaded.dic33;
    /// <summary>Apps and files on telephones.</summary>
    public static OrderedDictionary<string, PhoneFileRow> PhoneFiles => Loaded.dic35;
    public static OrderedDictionary<string, TrackedRow> TrackedPeople => Loaded.dic36;
    public static OrderedDictionary<string, Contact> Contacts => Loaded.dic37;
    public static OrderedDictionary<string, PhoneLine> PhoneLines => Loaded.dic38;
    public static OrderedDictionary<string, CallRow> Calls => Loaded.dic39;
    /// <summary>Folders and files on servers.</summary>
    public static OrderedDictionary<string, ServerFileRow> ServerFiles => Loaded.dic42;
    /// <summary>Cards of the public-opinion contest.</summary>
    public static OrderedDictionary<string, NewsCardRow> NewsCards => Loaded.dic43;
    /// <summary>People in the Civil Register.</summary>
    public static OrderedDictionary<string, CitizenRow> Citizens => Loaded.dic44;
}
