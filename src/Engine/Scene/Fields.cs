namespace Engine;

/// <summary>For the setters of properties that only react to a change.</summary>
static class Fields
{
    /// <summary>Sets a field. Returns false if it had this value already.</summary>
    public static bool TrySet<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        return true;
    }
}
