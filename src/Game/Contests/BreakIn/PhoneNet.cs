/*
 * Builds the two pages that deal with the telephone's network and passes state between them
 * through two flags. Joining a network in the settings sets isWifi on the telephone. The calendar
 * reads that flag when it is made, shows a loading message, then sets isSynchronised and replaces
 * itself with a page of all entries. Both flags belong to the InvadePhoneDialog, so they outlast
 * the pages. PhonePage.For calls Calendar and Settings, which in turn take their frame, list and
 * lines from PhonePage.
 */
using static Game.Theme;

namespace Game;

/// <summary>Pages of a telephone that need a network: the settings that join one, and the whole calendar.</summary>
static class PhoneNet
{
    static readonly Palette calendarLook = new(
        Ground: new(0xFFF7F7F9), Sheet: SKColors.White, Line: new(0xFFE0E2E8),
        Ink: new(0xFF252A33), Soft: new(0xFF7A8292), Accent: new(0xFFC43D3D))
    {
        Raised = new(0xFFB23A3A),
    };

    // --- calendar ----------------------------------------------------------------------------------------------

    /// <summary>The calendar. It may show only its first entry until the telephone has joined a network.</summary>
    public static SceneObject Calendar(InvadePhoneDialog phone, PhoneApp app)
    {
        // An application that needs no network is complete from the start, whatever the two flags
        // say.
        var isComplete = !app.NeedsNetwork || phone.isSynchronised;
        // The shortened list also goes to MakeMonth, so the month marks no day whose entry is
        // still held back. Without entries, Take(1) gives an empty array and not an error.
        var days = isComplete ? app.Entries : app.Entries.Take(1).ToArray();
        var list = PhonePage.List(spacing: 10, edge: 20, calendarLook, [MakeMonth(days), .. days.Select(MakeDay)]);
        var page = PhonePage.Frame(calendarLook, app.Name, phone.ShowHome, list);
        if (isComplete) return page;
        // Both branches add to a page that is already built, so they have to come after the list
        // and the frame.
        if (phone.isWifi) LoadOtherDays();
        else list.Content.Add(MakeOfflineNotice());
        return page;

        void LoadOtherDays()
        {
            const float loadingSeconds = 2.5f;      // until the message has disappeared
            page.Add(new InvadeTishi("^phone_sync", "^phone_synced"));
            list.Delay(loadingSeconds, () =>
            {
                // The flag must be set before the page is made again. Otherwise Calendar would
                // find the entries incomplete, start loading once more and repeat this without
                // end.
                phone.isSynchronised = true;
                phone.ShowPage(Calendar(phone, app));
            });
        }
    }

    /// <summary>
    /// Looks like the card of a day and follows the only entry shown, to say why there are no more.
    /// </summary>
    static SceneObject MakeOfflineNotice()
    {
        var notice = OneLine("^invadecalendar_label02", Small, calendarLook.Accent);
        return MakeCard("^invadecalendar_label01", [notice.At(0, 0, 0, 26)]);
    }

    /// <summary>Makes the month in which the case takes place, with marks on days that have entries.</summary>
    static SceneObject MakeMonth(PhoneEntry[] entries)
    {
        const float columnWidth = 57, rowHeight = 47;
        // The start time is in milliseconds since 1970, and FromUnixTimeMilliseconds gives it with
        // an offset of zero, so this is the date in UTC and not in the player's time zone.
        var caseDate = DateTimeOffset.FromUnixTimeMilliseconds(playerdata.startTime).Date;
        var firstDay = new DateTime(caseDate.Year, caseDate.Month, 1);
        var dayCount = DateTime.DaysInMonth(caseDate.Year, caseDate.Month);
        // DayOfWeek counts from Sunday as 0. A month that begins on a Wednesday (3) gives (3 + 6)
        // % 7 = 2 empty cells, one that begins on a Sunday gives 6, and on a Monday 0.
        var emptyCells = ((int)firstDay.DayOfWeek + 6) % 7;        // before the first day; weeks begin on Monday
        // For example, 31 days after 6 empty cells need (31 + 6 + 6) / 7 = 6 rows, and 28 days
        // after none need 34 / 7 = 4.
        var weekCount = (dayCount + emptyCells + 6) / 7;        // rounded up
        var month = Group("month").At(0, 0, 0, weekCount * rowHeight);
        for (var day = 1; day <= dayCount; day++)
        {
            // Counts cells from 0. After 2 empty cells, day 1 is cell 2, in row 0 and column 2,
            // and day 6 is cell 7, the first of row 1.
            var (row, column) = Math.DivRem(day + emptyCells - 1, 7);
            // Entries carry only a day of the month and are taken to be in the month of the case.
            // A Day of 0 marks nothing, as the loop starts at 1.
            var isMarked = entries.Any(entry => entry.Day == day);
            var cell = MakeDayCell(day, isToday: day == caseDate.Day, isMarked, isSunday: column == 6);
            month.Add(cell.FromTopLeft(column * columnWidth, row * rowHeight, 42, 42));
        }
        return month;
    }

    static Panel MakeDayCell(int day, bool isToday, bool isMarked, bool isSunday)
    {
        var number = OneLine("", Small, isSunday ? calendarLook.Accent : calendarLook.Ink, TextAlign.Center, bold: isMarked);
        number.Content = day.ToString();
        var circle = Block(isMarked ? calendarLook.Accent.WithAlpha(40) : Clear, radius: 21);
        // Comes last because today's colours replace those of a Sunday and of a marked day. If
        // today has entries, only the bold number still shows it.
        if (isToday)
        {
            number.Color = SKColors.White;
            circle.Color = calendarLook.Accent;
        }
        return circle.WithChildren(number.Fill());
    }

    static SceneObject MakeDay(PhoneEntry entry)
    {
        var isEmpty = entry.Lines.Length == 0;
        if (isEmpty) return MakeCard(entry.Name, [OneLine(PhonePage.EmptyEntry, Small, calendarLook.Soft)]);
        return MakeCard(entry.Name, entry.Lines.Select(line => PhonePage.Line(line, calendarLook)));
    }

    static SceneObject MakeCard(string head, IEnumerable<SceneObject> content)
    {
        var sheet = new Panel { Color = calendarLook.Sheet, Border = calendarLook.Line, Radius = 12 };
        var layout = new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 10, Bottom = 12, Spacing = 4 };
        var headLine = OneLine(head, Small, calendarLook.Soft, bold: true);
        return sheet.Object.With(layout).WithChildren([headLine.At(0, 0, 0, 26), .. content]);
    }

    // --- settings ----------------------------------------------------------------------------------------------

    /// <summary>The list of networks. The telephone can join the one that has a password.</summary>
    public static SceneObject Settings(InvadePhoneDialog phone, PhoneApp app)
    {
        var look = PhonePage.Chat;
        var title = OneLine("^phone_wifi", Small, look.Soft).At(0, 0, 0, 28);
        var networks = app.Entries.Select((network, i) => new NetworkRow(phone, network).Name("network" + i).Object);
        return PhonePage.Frame(look, app.Name, phone.ShowHome, PhonePage.List(spacing: 12, edge: 20, look, [title, .. networks]));
    }

    /// <summary>A network. A click shows a note about it, and the field for its password if it has one.</summary>
    sealed class NetworkRow : Component
    {
        const string Joined = "^invadesetting_label06";

        static readonly Palette look = PhonePage.Chat;

        readonly InvadePhoneDialog phone;
        readonly PhoneEntry network;
        readonly Text status;
        PhonePasswordDialog? passwordForm;
        /// <summary>
        /// Stays true for the life of the row, so a second click can't add a second password form.
        /// </summary>
        bool wasClicked;

        /// <summary>
        /// An empty password means that the telephone can't join, not that the network is open to
        /// all.
        /// </summary>
        bool CanJoin => network.Password != "";

        internal NetworkRow(InvadePhoneDialog phone, PhoneEntry network)
        {
            this.phone = phone;
            this.network = network;
            // The telephone stores only that it has joined, not which network. The row with a
            // password is taken to be that one, so the list should have just one such row.
            var isJoined = phone.isWifi && CanJoin;
            var note = network.Lines.FirstOrDefault()?.Text ?? "";      // a hint at the password, or why the telephone can't join
            status = Label(isJoined ? Joined : note, Small, isJoined ? look.Accent : look.Soft, TextAlign.TopLeft);
            status.Fit = Fit.Height;
            status.Object.Active = isJoined;        // the note appears on a click

            var sheet = new Panel { Color = look.Sheet, Radius = 14 };
            var button = new Button { Face = sheet, Colors = [look.Sheet, look.Line, look.Ground, look.Sheet] };
            button.Clicked += Click;
            // A row that was already joined when the page was made has nothing left to ask for.
            button.Interactable = !isJoined;
            var layout = new LayoutGroup { Stretches = true, Left = 18, Right = 18, Top = 14, Bottom = 16, Spacing = 8 };
            var name = OneLine(network.Name, Body, look.Ink);
            Object.With(sheet).With(button).With(layout);
            this.WithChildren(
                name.At(0, 0, 0, 30),
                status);
        }

        void Click()
        {
            if (wasClicked) return;
            wasClicked = true;
            status.Object.Active = true;
            // Without a password the click ends here: the note, now visible, gives the reason.
            if (!CanJoin)
            {
                gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
                return;
            }
            // The password is accepted in any language of the game.
            passwordForm = new("^phone_join", look, typed => I18N.instance.Matches(network.Password, typed), Join);
            this.WithChildren(passwordForm);
        }

        /// <summary>
        /// The password form calls this once the typed password matches. Only Click makes that
        /// form, so passwordForm is set by then.
        /// </summary>
        void Join()
        {
            phone.isWifi = true;
            Intrusion.PlaySound("right");
            passwordForm!.Object.Destroy();
            // The status text held the hint until now. Its object is already active since the
            // click, so new words and a new colour are enough.
            status.SetText(Joined);
            status.Color = look.Accent;
            phone.ShowTip(new InvadeTishi(network.Name, Joined));
        }
    }
}
