/*
 * Wraps two Windows functions, a message box and a locale query, in plain managed members.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Calls to Windows itself, for when the game's own libraries are missing.</summary>
static partial class WindowsApi
{
    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string caption, uint type);

    [LibraryImport("kernel32", EntryPoint = "GetUserDefaultLocaleName", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int GetUserDefaultLocaleName([Out] char[] name, int length);

    public static void ShowMessage(string title, string message)
    {
        const uint error = 0x10, inFront = 0x10000;
        // Owner 0 means no parent window, so this works before one exists; the call blocks until
        // the user closes the box.
        MessageBox(0, message, title, error | inFront);
    }

    /// <summary>The user's locale, such as "zh-TW".</summary>
    public static string Locale
    {
        get
        {
            var name = new char[85];
            // The returned length includes the terminating null: "zh-TW" gives 6, so 5 characters
            // are kept. Failure returns 0, and Max then yields an empty string.
            return new string(name, 0, Math.Max(0, GetUserDefaultLocaleName(name, name.Length) - 1));
        }
    }
}
