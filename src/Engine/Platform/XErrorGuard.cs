using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Ignores errors of X11 while it exists. With a broken OpenGL driver they would end
/// the program; ignored, OpenGL only fails to start, and the game draws without it.
/// </summary>
sealed unsafe partial class XErrorGuard : IDisposable
{
    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(nint handler);

    readonly nint previousHandler = XSetErrorHandler((nint)(delegate* unmanaged[Cdecl]<nint, nint, int>)&Ignore);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint error) => 0;

    public void Dispose() => XSetErrorHandler(previousHandler);
}
