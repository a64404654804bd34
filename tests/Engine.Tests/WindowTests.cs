/*
 * Starts a virtual X display, opens a WindowHost on it with and without OpenGL, and checks a
 * presented frame and two taps from the outside, over a second connection to the same display. The
 * order matters: the server must run and DISPLAY must be set before the window opens.
 * DisplayTheory skips the test where Xvfb can't be found.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>Opens the real window on a virtual display and looks at what the display shows.</summary>
public sealed class WindowTests
{
    /// <summary>
    /// The native long types are as wide as a pointer on Linux, hence nint and nuint; a bool is
    /// passed as a four-byte integer, as X expects.
    /// </summary>
    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string name);
    [DllImport("libX11.so.6")] static extern nint XDefaultRootWindow(nint display);
    [DllImport("libX11.so.6")] static extern nint XGetImage(nint display, nint window, int x, int y, uint width, uint height, nuint planes, int format);
    [DllImport("libX11.so.6")] static extern nuint XGetPixel(nint image, int x, int y);
    [DllImport("libX11.so.6")] static extern int XGrabButton(nint display, uint button, uint keys, nint window, bool itself, uint events, int pointer, int keyboard, nint within, nint cursor);
    [DllImport("libX11.so.6")] static extern int XAllowEvents(nint display, int mode, nint time);
    [DllImport("libX11.so.6")] static extern int XSync(nint display, bool discard);
    [DllImport("libXtst.so.6")] static extern int XTestFakeButtonEvent(nint display, uint button, bool down, nint delay);

    [DisplayTheory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_frame_arrives_on_the_display(bool openGl)
    {
        var (server, name) = StartDisplay();
        using (server)
        {
            try
            {
                // Set through SDL, because .NET on Linux keeps its own copy of the environment
                // that native code doesn't see.
                SDL.SDL3.SDL_setenv_unsafe("DISPLAY", name, 1);
                using var window = new WindowHost("Test", 2560, 1400, openGl: openGl);      // the size saved on a larger display
                Assert.Equal((1280, 720), (window.Width, window.Height));
                Assert.Equal(openGl, window.Accelerated);
                window.Surface.Canvas.Clear(new SKColor(0x33, 0x99, 0xCC));
                window.Present();

                var display = XOpenDisplay(name);
                nuint seen = 0;
                // Black means that no frame has arrived yet; at 20 ms a try, this waits for two
                // seconds or a little more.
                for (var tries = 0; tries < 100 && seen == 0; tries++)
                {
                    Thread.Sleep(20);
                    window.Pump([]);
                    // Reads one pixel in the middle of the root window, so it sees the display and
                    // not the window's own surface; the mask keeps the 24 bits of colour.
                    seen = XGetPixel(XGetImage(display, XDefaultRootWindow(display), 640, 360, 1, 1, nuint.MaxValue, 2), 0, 0) & 0xFFFFFF;
                }
                Assert.Equal(0x3399CCu, seen);

                // A window manager that watches all presses holds each one back until the tap is over.
                XGrabButton(display, 1, 1 << 15, XDefaultRootWindow(display), true, 1 << 2, 0, 1, 0, 0);
                List<InputEvent> clicks = [];
                for (var taps = 0; taps < 2; taps++)
                {
                    XTestFakeButtonEvent(display, 1, true, 0);
                    XTestFakeButtonEvent(display, 1, false, 0);
                    XSync(display, false);
                    Thread.Sleep(30);
                    // Pumped once while the press is still held back, and again after its release,
                    // so that both moments are covered.
                    window.Pump(clicks);
                    // Mode 2 replays the held press, which sends it on to the window.
                    XAllowEvents(display, 2, 0);
                    XSync(display, false);
                    Thread.Sleep(30);
                    window.Pump(clicks);
                }
                // Other events, such as movement, are left out; a lost or doubled press would
                // break the sequence.
                Assert.Equal([InputKind.Down, InputKind.Up, InputKind.Down, InputKind.Up], clicks.Where(e => e.Kind is InputKind.Down or InputKind.Up).Select(e => e.Kind));
            }
            finally
            {
                // Disposing a Process doesn't end it, so the server is killed even when a check
                // fails.
                server.Kill();
            }
        }
    }

    static (Process Server, string Name) StartDisplay()
    {
        var server = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1280x720x24 -nolisten tcp") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // With -displayfd 1 the server picks a free number and prints it, so reading the line also
        // waits for it. The caller must end the server.
        return (server, ":" + server.StandardOutput.ReadLine());
    }
}

/// <summary>Skipped where no virtual display is installed; the build server always has one.</summary>
sealed class DisplayTheoryAttribute : TheoryAttribute
{
    public DisplayTheoryAttribute()
    {
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        // With CI set the test is never skipped, so a missing Xvfb makes it fail there instead of
        // going unnoticed.
        if (Environment.GetEnvironmentVariable("CI") is null && !folders.Any(folder => File.Exists(Path.Combine(folder, "Xvfb"))))
            Skip = "Xvfb is not installed";
    }
}
