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

    /// <summary>Seconds that a user who is allowed to play has left today; 0 if the service sets no limit.</summary>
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
    public enum SuccessType { LOGIN, ADDITION }

    /// <summary>The only result that is reported: the user may play.</summary>
    public const SuccessType MayPlay = SuccessType.ADDITION;

    const string UserKey = "UserId";
    const int Adult = 18;
    const float ServiceStartTime = 0.3f;        // a store's service needs a moment before it can be asked

    /// <summary>Starts the game. It is called when the service allows that.</summary>
    public Action<SuccessType>? successCallback;

    /// <summary>Called with the code of a refusal, or with an error message.</summary>
    public Action<string>? failCallback;

    public IAgeLimit Service { get; init; } = new NoAgeLimit();

    public string userID { get; private set; } = "";
    int age;
    bool isPlaying;

    /// <summary>Asks the service soon whether this computer's user may play.</summary>
    public void InitSDK()
    {
        userID = Preferences.Text(UserKey);
        if (userID == "") CreateUser();
        isPlaying = false;
        gameManager.Delay(ServiceStartTime, AskService);
    }

    void CreateUser()
    {
        userID = Guid.NewGuid().ToString();
        Preferences.Set(UserKey, userID);
    }

    /// <summary>
    /// Asks the service whether the user may play. Its answer is handled in the next frame, outside of the store's code.
    /// </summary>
    void AskService()
    {
        CallService(() => Service.StartUp(userID, HandleInNextFrame, Fail));

        void HandleInNextFrame(int code) => gameManager.Delay(0, () => HandleAnswer(code));
    }

    /// <param name="code">One of the answers in <see cref="IAgeLimit"/>, or the code of a refusal.</param>
    void HandleAnswer(int code)
    {
        switch (code)
        {
            case IAgeLimit.Allowed: StartPlaying(); break;
            case IAgeLimit.NeedsNewUser: ReplaceUser(); break;
            case IAgeLimit.AskAgain: AskService(); break;
            case 1000 or 1030: break;       // the start screen stays open, and the game waits for another answer
            default: Fail(code.ToString()); break;
        }
    }

    /// <summary>Replaces the user, whom the service doesn't accept, by a new one, and asks again.</summary>
    void ReplaceUser()
    {
        CreateUser();
        CallService(Service.LogOut);
        InitSDK();
    }

    public void LogOut() => CallService(() =>
    {
        Service.LogOut();
        isPlaying = false;
    });

    /// <summary>Asks the service again when a minor returns from another program.</summary>
    public void Resume()
    {
        if (isPlaying && age < Adult) InitSDK();
    }

    /// <summary>Starts the game. It ends by itself when a minor's play time of today is over.</summary>
    void StartPlaying()
    {
        successCallback?.Invoke(MayPlay);
        Service.EnterGame();
        age = Service.Age;
        isPlaying = true;
        if (age >= Adult) return;
        var remainingSeconds = Service.RemainingTime;
        var hasLimit = remainingSeconds > 0;
        if (hasLimit) gameManager.AntiAddictionExit(remainingSeconds);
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
