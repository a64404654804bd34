using Engine;

namespace Game;

/// <summary>A store's service that limits the play time of minors.</summary>
public interface IAgeLimit
{
    /// <summary>The answer that the user may play.</summary>
    const int Allowed = 500;

    /// <summary>The answers that the service needs a new user, or the same request again.</summary>
    const int NeedsNewUser = 1001, AskAgain = 9002;

    /// <summary>
    /// Asks whether the user may play. The answer is a code, <see cref="Allowed"/> for yes; errors are reported as text.
    /// </summary>
    void StartUp(string user, Action<int> answer, Action<string> error);

    /// <summary>Tells the service to begin counting the play time.</summary>
    void EnterGame();
    int Age { get; }

    /// <summary>Seconds that the user may still play today.</summary>
    int RemainingTime { get; }
    void LogOut();
}

/// <summary>Used without a store: treats every player as an adult, and sends nothing.</summary>
sealed class NoAgeLimit : IAgeLimit
{
    public void StartUp(string user, Action<int> answer, Action<string> error) => answer(IAgeLimit.Allowed);
    public void EnterGame() { }
    public int Age => 18;
    public int RemainingTime => int.MaxValue;
    public void LogOut() { }
}

/// <summary>
/// Starts the game once the age-limit service allows it. The service knows the player only by a random id of this computer.
/// </summary>
public sealed class StoreAccountManager
{
    /// <summary>Only ADDITION occurs: the user may play.</summary>
    public enum SuccessType { LOGIN, ADDITION }

    /// <summary>The one result that is reported.</summary>
    public const SuccessType MayPlay = SuccessType.ADDITION;

    const string UserKey = "UserId";
    const int Adult = 18;
    const float ServiceStartTime = 0.3f;        // a store's service needs a moment before it can be asked

    public Action<SuccessType>? successCallback;

    /// <summary>Called with the code of a refusal, or with an error message.</summary>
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
        gameManager.Delay(ServiceStartTime, AskService);
    }

    void NewUser()
    {
        userID = Guid.NewGuid().ToString();
        Preferences.Set(UserKey, userID);
    }

    /// <summary>
    /// Asks the service whether the user may play. Its answer is handled in the next frame, outside of the store's code.
    /// </summary>
    void AskService() => CallService(() => Service.StartUp(userID, code => gameManager.Delay(0, () => HandleAnswer(code)), Fail));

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

    /// <summary>Asks the service again when a minor returns from another program.</summary>
    public void Resume()
    {
        if (_isGaming && _age < Adult) Login();
    }

    void HandleAnswer(int code)
    {
        switch (code)
        {
            case IAgeLimit.Allowed:
                successCallback?.Invoke(MayPlay);
                Service.EnterGame();
                (_age, _isGaming) = (Service.Age, true);
                if (_age >= Adult) break;
                var remainingSeconds = Service.RemainingTime;
                // Ends the game when this time is over.
                if (remainingSeconds > 0) gameManager.AntiAddictionExit(remainingSeconds);
                break;
            case IAgeLimit.NeedsNewUser: ChangeAccount(); break;
            case IAgeLimit.AskAgain: AskService(); break;
            case 1000 or 1030: break;       // not refusals, and they need no reaction
            default: Fail(code.ToString()); break;
        }
    }

    void Fail(string why) => failCallback?.Invoke(why);

    /// <summary>Calls the service. An exception in the store's code is reported, and never ends the game.</summary>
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
