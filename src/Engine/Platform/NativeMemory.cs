using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Pictures come and go by the megabyte, outside the runtime's own memory. Linux would keep what they leave behind, more
/// than half of all after a long evening; in pages of their own it goes back at once.
/// </summary>
static partial class NativeMemory
{
    const int LeastOfItsOwn = -3;       // M_MMAP_THRESHOLD

    [LibraryImport("libc")]
    private static partial int mallopt(int what, int value);

    public static void GiveBack()
    {
        SKGraphics.SetResourceCacheTotalByteLimit(8 << 20);     // of decoded images: a sprite keeps its own pixels
        if (!OperatingSystem.IsLinux()) return;
        try { mallopt(LeastOfItsOwn, 256 << 10); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }     // another C library, with its own ways
    }
}
