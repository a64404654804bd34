namespace Game;

/// <summary>The film that opens a chapter.</summary>
/// <param name="Name">Name of its template below "Animation/".</param>
/// <param name="Length">Seconds until it fades out.</param>
/// <param name="EnglishLength">The length with English voices, if they take longer.</param>
/// <param name="ZoomsAtEnd">True if the camera zooms in while the film fades out.</param>
public sealed record Film(string Name, float Length, float? EnglishLength = null, bool ZoomsAtEnd = true)
{
    public string Template => "Animation/" + Name;
    public float Seconds => I18N.IsChinese ? Length : EnglishLength ?? Length;
}
