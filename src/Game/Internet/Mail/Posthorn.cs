using System.Globalization;

namespace Game;

/// <summary>Posthorn, the mail service: its colours, and the faces of those who write.</summary>
static class Posthorn
{
    public static readonly Palette Brand = new(Ground: new(0xFFF3EBDC), Sheet: new(0xFFFFFBF4), Line: new(0xFFD9CAB0),
        Ink: new(0xFF2D2320), Soft: new(0xFF6B5B50), Accent: new(0xFFB8421F)) { Raised = new(0xFFE7DBC6) };
    public static readonly SKColor Sea = new(0xFF3E6C80);

    const string MailDomain = "posthorn.nine";

    public static string OwnAddress => gameManager.player.Handle + "@nightdesk.nine";

    /// <summary>Splits "Lisa Snyder (l.snyder@posthorn.nine)" into name and address.</summary>
    public static (string Name, string Address) SplitSender(string sender)
    {
        var bracket = sender.IndexOf('(');
        if (bracket < 0) return (Name: sender, Address: "");
        var name = sender[..bracket].TrimEnd();
        var address = sender[(bracket + 1)..].TrimEnd(')', ' ');
        return (name, address);
    }

    /// <summary>The time when a letter was sent or, if it was delivered during play, when it arrived.</summary>
    public static string SentAt(Letter mail)
    {
        var date = I18N.Say(mail.sendTime);
        var hasTime = date.Contains(' ');
        return hasTime ? date : playerdata.arrivals.GetValueOrDefault(mail.ID.ToString(), date);
    }

    static readonly SKColor[] grounds = [Brand.Accent, Sea, new(0xFF7A5C86), new(0xFF5E7A4C), new(0xFF9A6A2B), new(0xFF5A6577)];

    /// <summary>Creates the sender's picture: the account's or the company's, or the first character of the name.</summary>
    public static SceneObject Face(string sender, float size, float radius)
    {
        var (name, address) = SplitSender(sender);
        return Face(name, address, size, radius);
    }

    /// <summary>Creates a picture with the first character of the player's name, because the player has no picture.</summary>
    public static SceneObject OwnFace(float size, float radius) => Face(playerdata.nickname, address: "", size, radius);

    /// <summary>Creates a picture of a person or company, or of the first character of the name.</summary>
    public static SceneObject Face(string name, string address, float size, float radius)
    {
        if (FindPicture(name, address) is { } sprite)
        {
            var picture = new Image { Sprite = sprite, Radius = radius, Framing = Framing.Cover };
            return picture.Name("avatar").At(0, 0, size, size);
        }
        var firstCharacter = I18N.EscapeInput(StringInfo.GetNextTextElement(name));
        var initial = OneLine(firstCharacter, size * 0.46f, SKColors.White, TextAlign.Center, font: "serif");
        var ground = grounds[name.Sum(c => c) % grounds.Length];        // the same name always has the same colour
        return Block(ground, radius).Name("avatar").WithChildren(initial.Fill()).At(0, 0, size, size);
    }

    static Sprite? FindPicture(string name, string address)
    {
        var accounts = Tables.Accounts.Values;
        var withAddress = address == "" ? null : accounts.FirstOrDefault(account => account.user == address);
        var known = withAddress ?? accounts.FirstOrDefault(account => I18N.Say(account.nickname) == name);
        if (known is not null) return VorlaResources.instance.LoadAvatar(known.avatar);
        var domain = address[(address.IndexOf('@') + 1)..];
        if (domain == MailDomain) return null;
        var company = domain.Split('.')[0];     // companies write from a domain of their own, which is named as their logo
        return VorlaResources.instance.LoadAvatar(company);
    }
}

sealed class AirmailEdge : Graphic
{
    const float StripeWidth = 26;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        canvas.Save();
        canvas.ClipRect(rect);
        canvas.Translate(rect.Left, rect.Bottom);
        canvas.Skew(-1, 0);     // the stripes lean to the right by 45 degrees
        const float distance = 2 * StripeWidth;     // the gaps are as wide as the stripes
        var lean = rect.Height;     // a stripe's upper end is this far to the right of its lower end
        var lastStart = rect.Width - lean;      // the upper end of a later stripe would be outside
        for (var stripe = 0; stripe * distance < lastStart; stripe++)
        {
            Brush.Color = (stripe % 2 == 0 ? Posthorn.Brand.Accent : Posthorn.Sea).Fade(alpha);
            canvas.DrawRect(stripe * distance, -rect.Height, StripeWidth, rect.Height, Brush);
        }
        canvas.Restore();
    }
}
