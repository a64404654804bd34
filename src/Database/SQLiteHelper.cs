using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace Database;

/// <summary>
/// Reads and writes the tables of an SQLite database. Values go to it as parameters, so they may hold anything; names, types and
/// operators become part of the statement and are checked. What the database refuses is told on the console and gives no result.
/// </summary>
public sealed partial class SQLiteHelper
{
    static readonly string[] operators = ["=", "==", "!=", "<>", "<", "<=", ">", ">=", "LIKE"];

    SqliteConnection? dbConnection;
    SqliteCommand? dbCommand;
    SqliteDataReader? dataReader;

    public SQLiteHelper(string connectionString) => InitDB(connectionString);

    public void InitDB(string connectionString)
    {
        CloseConnection();
        try
        {
            dbConnection = new SqliteConnection(connectionString);
            dbConnection.Open();
        }
        catch (Exception error) when (error is SqliteException or ArgumentException)
        {
            Console.Error.WriteLine(error.Message);
            CloseConnection();
        }
    }

    public void CloseConnection()
    {
        dbCommand?.Cancel();
        dataReader?.Dispose();
        dbConnection?.Dispose();
        (dbCommand, dataReader, dbConnection) = (null, null, null);
    }

    /// <param name="values">Stand in the statement as $0, $1, ...</param>
    public SqliteDataReader? ExecuteQuery(string queryString, params string[] values)
    {
        try
        {
            dbCommand = (dbConnection ?? throw new InvalidOperationException("No database is open.")).CreateCommand();
            dbCommand.CommandText = queryString;
            for (var i = 0; i < values.Length; i++) dbCommand.Parameters.AddWithValue("$" + i, values[i]);
            return dataReader = dbCommand.ExecuteReader();
        }
        catch (Exception error) when (error is SqliteException or InvalidOperationException)
        {
            Console.Error.WriteLine(error);
            return null;
        }
    }

    public SqliteDataReader? ReadTableSql(string sql) => ExecuteQuery(sql);

    public SqliteDataReader? ReadFullTable(string tableName) => ExecuteQuery($"SELECT * FROM {Name(tableName)}");

    /// <summary>The items of all rows that meet every condition.</summary>
    public SqliteDataReader? ReadTable(string tableName, string[] items, string[] colNames, string[] operations, string[] colValues)
    {
        SameLength(colNames, operations, colValues);
        return ExecuteQuery($"SELECT {List(items.Select(Name))} FROM {Name(tableName)}{Where(" AND ", colNames, operations)}", colValues);
    }

    public SqliteDataReader? InsertValues(string tableName, string[] values)
    {
        using var table = ReadFullTable(tableName);
        if (table is null) return null;
        if (table.FieldCount != values.Length) throw Refused("values.Length!=fieldCount");
        return ExecuteQuery($"INSERT INTO {Name(tableName)} VALUES ({List(values.Select((_, i) => "$" + i))})", values);
    }

    public SqliteDataReader? UpdateValues(string tableName, string[] colNames, string[] colValues, string key, string operation, string value)
    {
        if (colNames.Length != colValues.Length) throw Refused("colNames.Length!=colValues.Length");
        return ExecuteQuery($"UPDATE {Name(tableName)} SET {List(colNames.Select((name, i) => $"{Name(name)} = ${i}"))} WHERE {Name(key)} {Operator(operation)} ${colValues.Length}", [.. colValues, value]);
    }

    /// <summary>Deletes the rows that meet any of the conditions.</summary>
    public SqliteDataReader? DeleteValuesOR(string tableName, string[] colNames, string[] operations, string[] colValues) => Delete(" OR ", tableName, colNames, operations, colValues);

    /// <summary>Deletes the rows that meet every condition.</summary>
    public SqliteDataReader? DeleteValuesAND(string tableName, string[] colNames, string[] operations, string[] colValues) => Delete(" AND ", tableName, colNames, operations, colValues);

    SqliteDataReader? Delete(string join, string tableName, string[] colNames, string[] operations, string[] colValues)
    {
        SameLength(colNames, operations, colValues);
        if (colNames.Length == 0) throw Refused("Without a condition every row would go.");
        return ExecuteQuery($"DELETE FROM {Name(tableName)}{Where(join, colNames, operations)}", colValues);
    }

    public SqliteDataReader? CreateTable(string tableName, string[] colNames, string[] colTypes)
    {
        if (colNames.Length != colTypes.Length) throw Refused("colNames.Length!=colTypes.Length");
        return ExecuteQuery($"CREATE TABLE {Name(tableName)} ({List(colNames.Zip(colTypes, (name, type) => $"{Name(name)} {Checked(type, ColumnType())}"))})");
    }

    static string Where(string join, string[] colNames, string[] operations) =>
        colNames.Length == 0 ? "" : " WHERE " + string.Join(join, colNames.Select((name, i) => $"{Name(name)} {Operator(operations[i])} ${i}"));

    static void SameLength(string[] colNames, string[] operations, string[] colValues)
    {
        if (colNames.Length != colValues.Length || operations.Length != colNames.Length)
            throw Refused("colNames.Length!=colValues.Length || operations.Length!=colNames.Length || operations.Length!=colValues.Length");
    }

    static string List(IEnumerable<string> parts) => string.Join(", ", parts);
    static string Name(string name) => $"\"{Checked(name, Word())}\"";
    static string Operator(string operation) => operators.Contains(operation.ToUpperInvariant()) ? operation : throw Refused($"\"{operation}\" compares nothing.");
    static string Checked(string word, Regex allowed) => allowed.IsMatch(word) ? word : throw Refused($"\"{word}\" can't stand in a statement.");

    static SqliteException Refused(string why) => new(why, 1);

    [GeneratedRegex(@"^[A-Za-z_][A-Za-z0-9_]*\z")] private static partial Regex Word();
    [GeneratedRegex(@"^[A-Za-z]+( [A-Za-z]+)*\z")] private static partial Regex ColumnType();
}
