namespace Engine;

/// <summary>What went wrong, on the console and in log.txt of the player's folder. Write no names, passwords or texts of the player.</summary>
public static class Log
{
    static readonly Lock gate = new();
    static StreamWriter? file;
    static string? folder, lastMessage;

    /// <summary>On the console only: nothing is wrong.</summary>
    public static void Tell(string message) => Console.Error.WriteLine($"{DateTime.Now:HH:mm:ss} {message}");

    public static void Write(string message)
    {
        var line = $"{DateTime.Now:HH:mm:ss} {message}";
        lock (gate)
        {
            if (message == lastMessage) return;        // a fault in every frame fills no disk
            lastMessage = message;
            Console.Error.WriteLine(line);
            try
            {
                Open();
                file!.WriteLine(line);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // A full disk must not stop the game; the console has the line.
            }
        }
    }

    /// <summary>The log of the last run is kept as log.old.txt.</summary>
    static void Open()
    {
        if (folder == UserFolder.Path && file is not null) return;
        var oldFile = file;
        file = null;        // the new one may be refused
        oldFile?.Dispose();
        folder = UserFolder.Path;
        var path = Path.Combine(folder, "log.txt");
        if (File.Exists(path)) File.Move(path, Path.Combine(folder, "log.old.txt"), true);
        file = new StreamWriter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete)) { AutoFlush = true };
    }
}
