namespace Engine;

/// <summary>The one clock, in seconds since the start. The loop advances it; tests turn it by hand.</summary>
public static class Clock
{
    public static double Now;
}
