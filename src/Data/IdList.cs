namespace Data;

public static class IdList
{
    /// <summary>The ids of a list such as "#1;2"; none for "#0" and "".</summary>
    public static string[] Ids(this string list)
    {
        var ids = list.Trim().TrimStart('#');
        return ids is "" or "0" ? [] : ids.Split(';');
    }
}
