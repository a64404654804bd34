namespace Database;

/// <summary>Shows how to read a database: prints the ids of all entries, and then of a single one.</summary>
public static class SQLiteDemo
{
    static void Main()
    {
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "data")).FullName;
        var file = Path.Combine(folder, "morvennix.db");
        if (!File.Exists(file)) CreateSample(file);
        Read(file, Console.WriteLine);
    }

    static SQLiteHelper Open(string file) => new($"data source={file};pooling=false");

    /// <summary>Creates a small database to read.</summary>
    public static void CreateSample(string file)
    {
        var sql = Open(file);
        sql.CreateTable("entry", ["id", "title"], ["INTEGER", "TEXT"]);
        sql.InsertValues("entry", ["7", "A tram at night"]);
        sql.InsertValues("entry", ["25", "The lamp on the pier"]);
        sql.InsertValues("entry", ["10001", "Nine o'clock"]);
        sql.CloseConnection();
    }

    public static void Read(string file, Action<int> report)
    {
        var sql = Open(file);
        ReportIds(sql.ReadFullTable("entry"));
        // Only shows how to read with a condition; the result isn't used.
        sql.ReadTable("entry", items: ["id"], colNames: ["id"], operations: [">="], colValues: ["25"]);
        ReportIds(sql.ExecuteQuery("SELECT * FROM entry WHERE id = $0", "10001"));
        sql.CloseConnection();

        void ReportIds(Microsoft.Data.Sqlite.SqliteDataReader? rows)
        {
            while (rows?.Read() == true) report(rows.GetInt32(rows.GetOrdinal("id")));
        }
    }
}
