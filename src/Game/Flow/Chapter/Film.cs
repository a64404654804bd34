namespace Game;

/// <summary>The film that opens a chapter.</summary>
/// <param name="Name">Name of its template below "Animation/".</param>
/// <param name="Length">Seconds until it fades out.</param>
/// <param name="English">The length with English voices, if they take longer.</param>
/// <param name="ClosesIn">True if the camera zooms in while the film fades out.</param>
public sealed record Film(string Name, float Length, float? English = null, bool ClosesIn = true)
{
    public string Template => "Animation/" + Name;
    public float Seconds => I18N.IsChinese ? Length : English ?? Length;
}
