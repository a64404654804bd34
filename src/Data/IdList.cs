namespace Data;

public static class IdList
{
    /// <summary>The ids of a list such as "#1;2"; "#0" and "" are empty lists.</summary>
    public static string[] Ids(this string list) => list.Trim().TrimStart('#') is var ids and not ("" or "0") ? ids.Split(';') : [];
}
