/*
 * Checks SQLiteHelper on a table of three lamps in a database held in memory. xUnit builds a new
 * instance for each test, so the constructor fills a fresh table and Dispose closes the
 * connection, with which that database is gone. Most checks compare the ids that Ids reads back.
 */
using Database;
using Microsoft.Data.Sqlite;

namespace Game.Tests;

public sealed class DatabaseTests : IDisposable
{
    readonly SQLiteHelper sql = new("data source=:memory:");

    public DatabaseTests()
    {
        sql.CreateTable("lamp", ["id", "street", "watts", "note"], ["INTEGER", "TEXT", "INTEGER", "TEXT"]);
        // The third note holds both kinds of quotes and a statement, so it survives only if values
        // are kept apart from the SQL text.
        string[][] lamps =
        [
            ["1", "Quay", "40", ""],
            ["2", "Quay", "60", ""],
            ["3", "Hill", "60", "it's \"dim\"; DROP TABLE lamp"],
        ];
        foreach (var lamp in lamps) sql.InsertValues("lamp", lamp);
    }

    public void Dispose() => sql.CloseConnection();

    /// <summary>
    /// Joins the first column of the rows with spaces, so a query must select the integer id first.
    /// Without an argument it reads the whole table.
    /// </summary>
    string Ids(SqliteDataReader? rows = null)
    {
        var ids = new List<int>();
        for (rows ??= sql.ReadFullTable("lamp"); rows!.Read();) ids.Add(rows.GetInt32(0));
        return string.Join(' ', ids);
    }

    [Fact]
    public void Every_condition_is_compared_with_its_own_value()
    {
        // Lamps 1 and 2 are in Quay, 2 and 3 are above 50 watts; only lamp 2 meets both.
        Assert.Equal("2", Ids(sql.ReadTable("lamp", ["id"], ["street", "watts"], ["=", ">"], ["Quay", "50"])));
        Assert.Equal("3", Ids(sql.ReadTable("lamp", ["id"], ["note"], ["="], ["it's \"dim\"; DROP TABLE lamp"])));
        sql.UpdateValues("lamp", ["street", "watts"], ["Pier", "5"], "id", "=", "2");
        // 5 is less than 40 as a number, though "5" would sort after "40" as text.
        Assert.Equal("2", Ids(sql.ReadTable("lamp", ["id"], ["street", "watts"], ["=", "<"], ["Pier", "40"])));
    }

    [Fact]
    public void Rows_go_that_meet_any_condition_or_all()
    {
        sql.DeleteValuesAND("lamp", ["street", "watts"], ["=", ">"], ["Quay", "50"]);
        Assert.Equal("1 3", Ids());
        // Lamp 1 goes for its street alone. Lamp 3 stays, as its 60 watts are not more than 60.
        sql.DeleteValuesOR("lamp", ["street", "watts"], ["=", ">"], ["Quay", "60"]);
        Assert.Equal("3", Ids());
    }

    [Fact]
    public void What_does_not_fit_never_reaches_the_database()
    {
        // Assert.Throws wants exactly SqliteException, so wrong array lengths must be reported by
        // that type too.
        void Refuses(string why, Action what) => Assert.Contains(why, Assert.Throws<SqliteException>(what).Message);
        Refuses("values.Length!=fieldCount", () => sql.InsertValues("lamp", ["4", "Hill", "60"]));
        Refuses("colNames.Length!=colValues.Length", () => sql.UpdateValues("lamp", ["street"], [], "id", "=", "1"));
        Refuses("operations.Length!=colNames.Length", () => sql.DeleteValuesOR("lamp", ["id"], [], ["1"]));
        Refuses("lamp; DROP", () => sql.ReadFullTable("lamp; DROP TABLE lamp"));
        Refuses("OR 1", () => sql.DeleteValuesAND("lamp", ["id"], ["= 1 OR 1 ="], ["1"]));
        Assert.Equal("1 2 3", Ids());
        // A well-formed name of a missing table gives null instead of an exception, as does a
        // query after closing.
        Assert.Null(sql.ReadFullTable("nothing"));
        sql.CloseConnection();
        Assert.Null(sql.ReadTableSql("SELECT 1"));
    }

    [Fact]
    public void The_demonstration_reads_its_file()
    {
        var file = Path.Combine(TestFolder.New(), "morvennix.db");
        SQLiteDemo.CreateSample(file);
        var found = new List<int>();
        SQLiteDemo.Read(file, found.Add);
        Assert.Equal([7, 25, 10001, 10001], found);
    }
}
