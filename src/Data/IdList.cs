namespace Data;

public static class IdList
{
    /// <summary>The ids of a list such as "#1;2"; none for "#0" and "".</summary>
    public static string[] Ids(this string list) => list.Trim().TrimStart('#') is var ids and not ("" or "0") ? ids.Split(';') : [];
}
