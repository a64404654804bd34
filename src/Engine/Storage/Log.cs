namespace Engine;

/// <summary>Records errors on the console and in the player's log.txt. Never log the player's name, passwords or texts.</summary>
public static class Log
{
    static readonly Lock gate = new();
    static StreamWriter? file;
    static string? folder, lastMessage;

    /// <summary>Prints a message on the console only, for what isn't an error.</summary>
    public static void Print(string message) => Console.Error.WriteLine($"{DateTime.Now:HH:mm:ss} {message}");

    public static void Write(string message)
    {
        var line = $"{DateTime.Now:HH:mm:ss} {message}";
        lock (gate)
        {
            if (message == lastMessage) return;        // an error in every frame mustn't fill the disk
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

    /// <summary>Opens the log, and keeps that of the last run as log.old.txt.</summary>
    static void Open()
    {
        if (folder == UserFolder.Path && file is not null) return;
        var oldFile = file;
        file = null;        // opening the new one may fail
        oldFile?.Dispose();
        folder = UserFolder.Path;
        var path = Path.Combine(folder, "log.txt");
        if (File.Exists(path)) File.Move(path, Path.Combine(folder, "log.old.txt"), overwrite: true);
        // The player may read, move or delete it while the game runs.
        var stream = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
        file = new StreamWriter(stream) { AutoFlush = true };
    }
}
