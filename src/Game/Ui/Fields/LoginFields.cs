using Data;

namespace Game;

/// <summary>
/// The name and the password of a login form. A password that was filled
/// in together with a name is emptied when another name is entered.
/// </summary>
sealed class LoginFields
{
    readonly DragInputField name, password;
    readonly Func<string, string?>? passwordOf;

    /// <summary>True if the password came with the name, not from the player.</summary>
    bool isPasswordFilledIn;

    /// <param name="passwordOf">Returns the password to fill in for a name; null if the player has to find it.</param>
    public LoginFields(DragInputField name, DragInputField password, Func<string, string?>? passwordOf = null)
    {
        this.name = name;
        this.password = password;
        this.passwordOf = passwordOf;
        name.Filled += OnNameEntered;
        password.Filled += _ => isPasswordFilledIn = false;     // the player has entered a password
    }

    void OnNameEntered(string entered)
    {
        if (passwordOf?.Invoke(entered) is { } knownPassword)
        {
            password.SetContent(knownPassword, isEntered: false);
            isPasswordFilledIn = true;
        }
        else if (isPasswordFilledIn) password.Init();       // it belonged to the earlier name
        else password.ClearError();     // the player's own may be right for this name
    }

    /// <summary>Fills in both fields, unless the name is empty.</summary>
    public void Fill(string user, string key)
    {
        if (user.Trim() == "") return;
        name.SetContent(user, isEntered: true);
        password.SetContent(key, isEntered: true);
        isPasswordFilledIn = true;      // last, because entering a password resets it
    }

    public void Clear()
    {
        name.Init();
        password.Init();
    }

    /// <summary>Returns the field to which a note belongs.</summary>
    public DragInputField FieldFor(ClueRow clue) => Clue.IsPassword(clue) ? password : name;
}
