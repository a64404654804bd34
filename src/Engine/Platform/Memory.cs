using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Returns the memory of released pictures to the system. They lie outside the runtime's memory, and on Linux the C library
/// would keep more than half of it after a long evening. Large blocks get pages of their own, which are returned at once.
/// </summary>
public static partial class Memory
{
    /// <summary>The option of mallopt for the size from which a block gets pages of its own (M_MMAP_THRESHOLD).</summary>
    const int OwnPagesFrom = -3;

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);

    [LibraryImport("libc")]
    private static partial int malloc_trim(nint bytesKept);

    internal static void Configure()
    {
        const int megabyte = 1 << 20;
        SKGraphics.SetResourceCacheTotalByteLimit(8 * megabyte);        // for decoded images: a sprite caches its own pixels
        // Larger blocks, such as the pixels of a big picture, then return to the system as soon as they are released.
        OnLinux(() => mallopt(OwnPagesFrom, megabyte / 4));
    }

    /// <summary>Returns all unused memory to the system. Takes two or three frames: call it while the screen is dark.</summary>
    public static void ReleaseUnused()
    {
        Sprite.TrimCache();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        OnLinux(() => malloc_trim(0));
    }

    static void OnLinux(Action call)
    {
        if (!OperatingSystem.IsLinux()) return;
        try { call(); }
        // Another C library, which has no such functions.
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }
    }
}
