using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Pictures come and go by the megabyte, outside the runtime's own memory. Linux would keep what they leave behind, more
/// than half of all after a long evening; in pages of their own it goes back at once.
/// </summary>
public static partial class Memory
{
    const int MmapThreshold = -3;       // M_MMAP_THRESHOLD

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);

    [LibraryImport("libc")]
    private static partial int malloc_trim(nint bytesKept);

    internal static void Configure()
    {
        SKGraphics.SetResourceCacheTotalByteLimit(8 << 20);     // of decoded images: a sprite keeps its own pixels
        OnLinux(() => mallopt(MmapThreshold, 256 << 10));
    }

    /// <summary>Gives back all that nobody uses any more. Takes two or three frames: a moment for a dark screen.</summary>
    public static void GiveBack()
    {
        Sprite.TrimCache();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        OnLinux(() => malloc_trim(0));
    }

    static void OnLinux(Action call)
    {
        if (!OperatingSystem.IsLinux()) return;
        try { call(); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }     // another C library, with its own ways
    }
}
