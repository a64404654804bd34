namespace Database;

/// <summary>Shows how the database is read: the numbers of its entries, all of them and then one.</summary>
public static class SQLiteDemo
{
    static void Main()
    {
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "data")).FullName;
        var file = Path.Combine(folder, "morvennix.db");
        if (!File.Exists(file)) Fill(file);
        Read(file, Console.WriteLine);
    }

    static SQLiteHelper Open(string file) => new($"data source={file};pooling=false");

    /// <summary>Makes a small database to read.</summary>
    public static void Fill(string file)
    {
        var sql = Open(file);
        sql.CreateTable("entry", ["id", "title"], ["INTEGER", "TEXT"]);
        foreach (var (id, title) in new[] { ("7", "A tram at night"), ("25", "The lamp on the pier"), ("10001", "Nine o'clock") }) sql.InsertValues("entry", [id, title]);
        sql.CloseConnection();
    }

    public static void Read(string file, Action<int> found)
    {
        var sql = Open(file);
        Tell(sql.ReadFullTable("entry"));
        sql.ReadTable("entry", ["id"], ["id"], [">="], ["25"]);
        Tell(sql.ExecuteQuery("SELECT * FROM entry WHERE id = $0", "10001"));
        sql.CloseConnection();

        void Tell(Microsoft.Data.Sqlite.SqliteDataReader? rows)
        {
            while (rows?.Read() == true) found(rows.GetInt32(rows.GetOrdinal("id")));
        }
    }
}
