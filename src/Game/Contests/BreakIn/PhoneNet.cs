using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// Pages of a telephone that need a network: the settings that join one, and a calendar that is complete only then.
/// </summary>
static class PhoneNet
{
    static readonly Palette calendarLook = new(Ground: new(0xFFF7F7F9), Sheet: SKColors.White, Line: new(0xFFE0E2E8), Ink: new(0xFF252A33), Soft: new(0xFF7A8292), Accent: new(0xFFC43D3D)) { Raised = new(0xFFB23A3A) };

    // --- calendar ----------------------------------------------------------------------------------------------

    /// <summary>The calendar. If it needs a network, it shows only its first entry until the telephone has joined one.</summary>
    public static SceneObject Calendar(InvadePhoneDialog phone, PhoneApp app)
    {
        var isComplete = !app.NeedsNetwork || phone.isSynchronised;
        var days = isComplete ? app.Entries : app.Entries.Take(1).ToArray();
        var list = PhonePage.List(10, 20, calendarLook, [Month(days), .. days.Select(Day)]);
        if (!isComplete && !phone.isWifi) list.Content.Add(Note("^invadecalendar_label01", "^invadecalendar_label02"));
        var page = PhonePage.Frame(calendarLook, app.Name, phone.ShowHome, list);
        if (!isComplete && phone.isWifi)
        {
            page.Add(new InvadeTishi("^phone_sync", "^phone_synced"));
            // After the message has disappeared.
            list.Delay(2.5f, () =>
            {
                phone.isSynchronised = true;
                phone.ShowPage(Calendar(phone, app));
            });
        }
        return page;
    }

    /// <summary>The month in which the case takes place, with marks on days that have entries.</summary>
    static SceneObject Month(PhoneEntry[] days)
    {
        var caseDate = DateTimeOffset.FromUnixTimeMilliseconds(playerdata.startTime).Date;
        var firstDay = new DateTime(caseDate.Year, caseDate.Month, 1);
        var emptyCells = ((int)firstDay.DayOfWeek + 6) % 7;        // before the first day; weeks begin on Monday
        var dayCount = DateTime.DaysInMonth(caseDate.Year, caseDate.Month);
        const float columnWidth = 57, rowHeight = 47;
        var weekCount = (dayCount + emptyCells + 6) / 7;        // rounded up
        var month = new SceneObject("month") { SizeDelta = new(0, weekCount * rowHeight) };
        for (var day = 1; day <= dayCount; day++)
        {
            var cell = day + emptyCells - 1;
            var (row, column) = (cell / 7, cell % 7);
            var isMarked = days.Any(entry => entry.Day == day);
            month.Add(DayCell(day, isToday: day == caseDate.Day, isMarked, isSunday: column == 6).FromTopLeft(column * columnWidth, row * rowHeight, 42, 42));
        }
        return month;
    }

    static SceneObject DayCell(int day, bool isToday, bool isMarked, bool isSunday)
    {
        var markColor = calendarLook.Accent.WithAlpha((byte)(isMarked ? 40 : 0));
        var dayColor = isSunday ? calendarLook.Accent : calendarLook.Ink;
        var face = Block(isToday ? calendarLook.Accent : markColor, 21);
        var number = OneLine("", Small, isToday ? SKColors.White : dayColor, TextAlign.Center, bold: isMarked);
        number.Content = day.ToString();
        return face.WithChildren(number.Fill()).Object;
    }

    static SceneObject Day(PhoneEntry entry) => Card(entry.Name,
        entry.Lines.Length == 0 ? [OneLine(PhonePage.EmptyEntry, Small, calendarLook.Soft)] : entry.Lines.Select(line => PhonePage.Line(line, calendarLook)));

    static SceneObject Note(string words, string status) =>
        Card(words, [OneLine(status, Small, calendarLook.Accent).At(0, 0, 0, 26)]);

    static SceneObject Card(string head, IEnumerable<SceneObject> below) =>
        new Panel { Color = calendarLook.Sheet, Border = calendarLook.Line, Radius = 12 }.Object.With(new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 10, Bottom = 12, Spacing = 4 })
            .WithChildren([OneLine(head, Small, calendarLook.Soft, bold: true).At(0, 0, 0, 26), .. below]);

    // --- settings ----------------------------------------------------------------------------------------------

    /// <summary>The list of networks. The telephone can join the one that has a password.</summary>
    public static SceneObject Settings(InvadePhoneDialog phone, PhoneApp app)
    {
        var look = PhonePage.Chat;
        return PhonePage.Frame(look, app.Name, phone.ShowHome, PhonePage.List(12, 20, look,
            [
                OneLine("^phone_wifi", Small, look.Soft).At(0, 0, 0, 28),
                .. app.Entries.Select((network, i) => Network(phone, network).Name("network" + i).Object)]));
    }

    static Panel Network(InvadePhoneDialog phone, PhoneEntry network)
    {
        var look = PhonePage.Chat;
        var canLink = network.Password != "";
        var isLinked = phone.isWifi && canLink;
        var row = new Panel { Color = look.Sheet, Radius = 14 };
        var button = new Button { Face = row, Colors = [look.Sheet, look.Line, look.Ground, look.Sheet], Interactable = !isLinked };
        row.Object.With(button).With(new LayoutGroup { Stretches = true, Left = 18, Right = 18, Top = 14, Bottom = 16, Spacing = 8 });
        var note = network.Lines.FirstOrDefault()?.Text ?? "";      // a hint at the password, or why the telephone can't join
        var statusText = Label(isLinked ? "^invadesetting_label06" : note, Small, isLinked ? look.Accent : look.Soft, TextAlign.TopLeft);
        statusText.Fit = Fit.Height;
        statusText.Object.Active = isLinked;        // the note appears on a click
        var wasClicked = false;
        row.WithChildren(OneLine(network.Name, Body, look.Ink).At(0, 0, 0, 30), statusText);
        button.Clicked += () =>
        {
            if (wasClicked) return;
            wasClicked = true;
            statusText.Object.Active = true;
            // The password is accepted in any language of the game.
            if (canLink)
                row.WithChildren(new PhonePasswordDialog("^phone_join", look, typed => I18N.instance.Matches(network.Password, typed), Join));
            else gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        };
        return row;

        void Join()
        {
            phone.isWifi = true;
            Intrusion.PlaySound("right");
            row.Object.Children.Last().Destroy();       // the password field
            statusText.SetText("^invadesetting_label06");
            statusText.Color = look.Accent;
            phone.ShowTip(new InvadeTishi(network.Name, "^invadesetting_label06"));
        }
    }
}
