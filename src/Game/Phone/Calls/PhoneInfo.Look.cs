using static Game.PhoneCallDialog;
using static Game.Theme;

namespace Game;

partial class PhoneInfo
{
    const float Head = 104, Foot = 96, Margin = 36, ScrollBarMargin = 14;
    static readonly SKColor ownBubble = new(0xFFF0D9B5);

    readonly ScrollView lines;
    readonly Button backButton;
    bool? previousIsMine;       // null before the first line

    internal PhoneInfo(PhoneCallDialog dialog, Contact contact) : base(Margin, Foot, gap: 18)
    {
        this.dialog = dialog;
        this.contact = contact;
        var layout = new LayoutGroup { Stretches = true, Right = Margin - ScrollBarMargin, Bottom = 20 };
        content = new SceneObject("content").With(layout);
        lines = Scroll(content, brand: Brand);
        selectCanvas = Replies(Brand).Anchor(0.5f, 0);
        continueHint = OneLine("^call_continue", Body, Brand.Accent, TextAlign.Right);
        backButton = Button("^phone_book", dialog.BackToList, "back", Brand);

        const float textLeft = Margin + 78, textRight = 170;
        var name = OneLine(contact.name, Title, Brand.Ink, bold: true, font: "serif");
        var number = OneLine(contact.phone, Small, Brand.Soft, font: "mono");
        this.WithChildren(
            lines.Fill(left: Margin, top: Head, right: ScrollBarMargin, bottom: Foot),
            Crickle.Face(contact.head, contact.name, 60).FromTopLeft(Margin, 20),
            name.AlongTop(top: 18, height: 40, left: textLeft, right: textRight),
            number.AlongTop(top: 56, height: 26, left: textLeft, right: textRight),
            new VoiceBars { Color = Brand.Accent }.FromTopRight(Margin, 30, 96, 40),
            Rule(Brand.Line).AlongTop(top: Head - 6, height: 1, sides: Margin),
            continueHint.FromBottomRight(Margin, 30, 220, 34).Hide(),
            backButton.Name("btn_back").FromBottom(20, 260, 56).Hide(),
            selectCanvas);
    }

    /// <summary>Adds the bubble of the next line. The other side's is empty until the line is spoken.</summary>
    ChatLabelInfo Add(PhoneLine line)
    {
        var isMine = IsMine(line);
        var words = new Passage(TextOf(line), line.collectID.Ids().FirstOrDefault(""), line.highlight);
        var message = new ChatMessage(ChatMessage.Kinds.Text, isMine, words);
        var row = new ChatLabelInfo(message, follows: isMine == previousIsMine, canCollect: !IsTalking, Brand, ownBubble);
        previousIsMine = isMine;
        content.Add(row);
        if (isMine) row.Show();
        row.AnimateIn();
        ScrollToEnd();
        return row;
    }

    /// <summary>Adds lines that were said before, all at once.</summary>
    void ShowEarlierTalk(List<string> ids)
    {
        foreach (var id in ids)
        {
            var exists = Tables.PhoneLines.TryGetValue(id, out var line);       // false for a line that the game no longer has
            if (exists) Add(line!).Show();
        }
        ScrollToEnd();
    }

    protected override void ReserveSpace(float height) =>
        lines.Fill(left: Margin, top: Head, right: ScrollBarMargin, bottom: Foot + height);

    /// <summary>Shows that the talk has ended, and lets the player take clues from it.</summary>
    /// <param name="isRead">True to read a finished talk again, from its first clue that isn't taken.</param>
    void ShowEnd(bool isRead = false)
    {
        if (!contact.IsFinalCall()) content.Add(ChatLabelInfo.Notice("^phone_ended", Brand));
        foreach (var text in content.GetBelow<MultiplyText>()) text.AllowTaking(true);        // its clues can be taken
        var notice = UntakenCluesNotice.AddTo(content, Brand);
        continueHint.Active = false;
        if (isRead)
        {
            backButton.Object.Active = true;
            Stage.Current.Arrange();        // gives the clues their places
            lines.ScrollTo(0, 0);       // also stops the scrolling to the end
            notice.ScrollToFirst();
            return;
        }
        // The lines now also fill the foot, which is empty.
        lines.Fill(left: Margin, top: Head, right: ScrollBarMargin, bottom: ScrollBarMargin);
        ScrollToEnd();
        dialog.OfferHangUp(isOver: true);
    }

    protected override void ScrollToEnd()
    {
        Stage.Current.Arrange();
        lines.ScrollTo(float.MaxValue, 0.2f);
    }
}

/// <summary>Bars that move while there is a voice on the line.</summary>
sealed class VoiceBars : Graphic
{
    const int Bars = 9;
    float level;        // from 0 for a silent line to 1

    protected override void Frame()
    {
        var speaks = gameManager.soundManager.IsSpeaking;
        if (!speaks && level <= 0) return;
        var changePerSecond = speaks ? 5 : -4;
        level = Math.Clamp(level + changePerSecond * Clock.Delta, 0, 1);
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Color = Color.Fade(alpha * (0.35f + 0.65f * level));
        var step = rect.Width / Bars;
        for (var i = 0; i < Bars; i++)
        {
            // Neighbouring bars move with different speeds, and don't start together.
            var speed = 7 + i % 3 * 2.3f;
            var movement = MathF.Abs(MathF.Sin((float)Clock.Now * speed + i * 1.7f));
            var wave = movement * MathF.Sin((i + 1) * MathF.PI / (Bars + 1));       // lower towards both ends
            var height = 4 + (rect.Height - 4) * wave * level;
            var bar = SKRect.Create(rect.Left + i * step, rect.MidY - height / 2, 5, height);
            canvas.DrawRoundRect(bar, 2.5f, 2.5f, Brush);
        }
    }
}
