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
        password.Filled += _ => isPasswordFilledIn = false;     // called when the player enters a password
    }

    /// <summary>Fills in the password of the entered name if it is known. Otherwise removes that of the name before.</summary>
    void OnNameEntered(string entered)
    {
        var knownPassword = passwordOf?.Invoke(entered);
        if (knownPassword is not null)
        {
            password.SetContent(knownPassword, isEntered: false);
            isPasswordFilledIn = true;
        }
        else if (isPasswordFilledIn) password.Clear();
        else password.ClearError();     // the player has entered this password, and it may be right for the new name
    }

    /// <summary>Fills in both fields, unless the name is empty.</summary>
    public void Fill(string userName, string userPassword)
    {
        if (userName.Trim() == "") return;
        name.SetContent(userName, isEntered: true);
        password.SetContent(userPassword, isEntered: true);
        isPasswordFilledIn = true;      // set last: the line above has reset it, as if the player had entered the password
    }

    public void Clear()
    {
        name.Clear();
        password.Clear();
    }

    /// <summary>Returns the field to which a note belongs.</summary>
    public DragInputField FieldFor(ClueRow clue) => Clue.IsPassword(clue) ? password : name;
}
