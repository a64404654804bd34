namespace Game;

/// <summary>What a shop's service knows about the age of its user.</summary>
public interface IAgeLimit
{
    /// <summary>Asks whether the user may play; the answer is a code, 500 for yes.</summary>
    void StartUp(Action<int> answer);
    int Age { get; }

    /// <summary>Seconds of play left today.</summary>
    int RemainingTime { get; }
    void LogOut();
}

/// <summary>Stands in when no shop is asked: an adult plays, nothing leaves the computer.</summary>
sealed class NoAgeLimit : IAgeLimit
{
    public void StartUp(Action<int> answer) => answer(500);
    public int Age => 18;
    public int RemainingTime => int.MaxValue;
    public void LogOut() { }
}

/// <summary>Lets the game begin once the age-limit service says so.</summary>
public sealed class StoreAccountManager
{
    public enum SuccessType { LOGIN, ADDITION }

    public Action<SuccessType>? successCallback;
    public Action<string>? failCallback;

    public IAgeLimit Service { get; init; } = new NoAgeLimit();

    public void InitSDK() => Service.StartUp(Answer);

    public void LogOut() => Service.LogOut();

    void Answer(int code)
    {
        switch (code)
        {
            case 500:
                successCallback?.Invoke(SuccessType.ADDITION);
                if (Service.Age < 18 && Service.RemainingTime > 0) gameManager.AntiAddictionExit(Service.RemainingTime);
                break;
            case 1000 or 1030: break;
            case 1001: Service.LogOut(); InitSDK(); break;
            case 9002: InitSDK(); break;
            default: failCallback?.Invoke(code.ToString()); break;
        }
    }
}
