namespace Game;

/// <summary>The film that opens a chapter.</summary>
/// <param name="Name">Its template below "Animation/".</param>
/// <param name="Length">Seconds until it closes.</param>
/// <param name="English">The same where English voices take longer.</param>
/// <param name="ClosesIn">The camera goes nearer while it closes.</param>
public sealed record Film(string Name, float Length, float? English = null, bool ClosesIn = true)
{
    public string Template => "Animation/" + Name;
    public float Seconds => I18N.IsChinese ? Length : English ?? Length;
}
