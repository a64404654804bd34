using Engine;

namespace Game;

/// <summary>What a shop's service knows about the age of its user.</summary>
public interface IAgeLimit
{
    /// <summary>Asks whether the user may play; the answer is a code, 500 for yes. What goes wrong is told in words.</summary>
    void StartUp(string user, Action<int> answer, Action<string> error);

    /// <summary>Play begins, and its time is counted.</summary>
    void EnterGame();
    int Age { get; }

    /// <summary>Seconds of play left today.</summary>
    int RemainingTime { get; }
    void LogOut();
}

/// <summary>Stands in when no shop is asked: an adult plays, nothing leaves the computer.</summary>
sealed class NoAgeLimit : IAgeLimit
{
    public void StartUp(string user, Action<int> answer, Action<string> error) => answer(500);
    public void EnterGame() { }
    public int Age => 18;
    public int RemainingTime => int.MaxValue;
    public void LogOut() { }
}

/// <summary>Lets the game begin once the age-limit service says so. It knows the player by a random id of this computer, and nothing else.</summary>
public sealed class StoreAccountManager
{
    public enum SuccessType { LOGIN, ADDITION }

    const string UserKey = "UserId";
    const int Adult = 18;

    public Action<SuccessType>? successCallback;

    /// <summary>Told the code of an answer that means no, or what went wrong.</summary>
    public Action<string>? failCallback;

    public IAgeLimit Service { get; init; } = new NoAgeLimit();

    public string userID { get; private set; } = "";
    int _age;
    bool _isGaming;

    public void InitSDK() => Login();

    void Login()
    {
        userID = Preferences.Text(UserKey);
        if (userID == "") NewUser();
        _isGaming = false;
        gameManager.Delay(0.3f, AntiAddiction);
    }

    void NewUser() => Preferences.Set(UserKey, userID = Guid.NewGuid().ToString());

    /// <summary>Its answer is taken a step later, outside of the shop's own code.</summary>
    void AntiAddiction() => CallService(() => Service.StartUp(userID, code => gameManager.Delay(0, () => HandleAnswer(code)), Fail));

    void ChangeAccount()
    {
        NewUser();
        CallService(Service.LogOut);
        Login();
    }

    public void LogOut() => CallService(() =>
    {
        Service.LogOut();
        _isGaming = false;
    });

    /// <summary>The player comes back from another program. Whoever has only some time a day is asked for anew.</summary>
    public void Resume()
    {
        if (_isGaming && _age < Adult) Login();
    }

    void HandleAnswer(int code)
    {
        switch (code)
        {
            case 500:
                successCallback?.Invoke(SuccessType.ADDITION);
                Service.EnterGame();
                (_age, _isGaming) = (Service.Age, true);
                if (_age < Adult && Service.RemainingTime is > 0 and var seconds) gameManager.AntiAddictionExit(seconds);
                break;
            case 1000 or 1030: break;
            case 1001: ChangeAccount(); break;
            case 9002: AntiAddiction(); break;
            default: Fail(code.ToString()); break;
        }
    }

    void Fail(string why) => failCallback?.Invoke(why);

    /// <summary>A fault of the shop's ends no game, and keeps nobody from leaving it.</summary>
    void CallService(Action ask)
    {
        try
        {
            ask();
        }
        catch (Exception error)
        {
            Fail(error.Message);
        }
    }
}
