using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace Database;

/// <summary>
/// Reads and writes the tables of an SQLite database. Values are passed as parameters, so
/// they may contain anything; names, types and operators become part of the statement and
/// are checked. Errors of the database are printed to the console, and the result is null.
/// </summary>
public sealed partial class SQLiteHelper
{
    static readonly string[] operators = ["=", "==", "!=", "<>", "<", "<=", ">", ">=", "LIKE"];

    SqliteConnection? dbConnection;
    SqliteCommand? dbCommand;
    SqliteDataReader? dataReader;

    public SQLiteHelper(string connectionString) => InitDB(connectionString);

    /// <summary>Opens a database, and closes the one that was open.</summary>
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
        dbCommand = null;
        dataReader = null;
        dbConnection = null;
    }

    /// <summary>Runs an SQL statement, and returns its result. After an error, prints it and returns null.</summary>
    /// <param name="values">Values for $0, $1 and so on in the statement.</param>
    public SqliteDataReader? ExecuteQuery(string queryString, params string[] values)
    {
        try
        {
            if (dbConnection is null) throw new InvalidOperationException("No database is open.");
            dbCommand = dbConnection.CreateCommand();
            dbCommand.CommandText = queryString;
            for (var i = 0; i < values.Length; i++) dbCommand.Parameters.AddWithValue("$" + i, values[i]);
            dataReader = dbCommand.ExecuteReader();
            return dataReader;
        }
        catch (Exception error) when (error is SqliteException or InvalidOperationException)
        {
            Console.Error.WriteLine(error);
            return null;
        }
    }

    public SqliteDataReader? ReadTableSql(string sql) => ExecuteQuery(sql);

    public SqliteDataReader? ReadFullTable(string tableName) => ExecuteQuery($"SELECT * FROM {Quote(tableName)}");

    /// <summary>Reads the columns <paramref name="items"/> of all rows that meet every condition.</summary>
    public SqliteDataReader? ReadTable(
        string tableName, string[] items, string[] colNames, string[] operations, string[] colValues)
    {
        CheckLengths(colNames, operations, colValues);
        var columns = Join(items.Select(Quote));
        var condition = Where(" AND ", colNames, operations);
        return ExecuteQuery($"SELECT {columns} FROM {Quote(tableName)}{condition}", colValues);
    }

    /// <summary>Adds a row with these values, one for each column.</summary>
    public SqliteDataReader? InsertValues(string tableName, string[] values)
    {
        using var table = ReadFullTable(tableName);     // only to count the columns
        if (table is null) return null;
        if (table.FieldCount != values.Length) throw Error("values.Length!=fieldCount");
        var parameters = Join(values.Select((_, i) => "$" + i));
        return ExecuteQuery($"INSERT INTO {Quote(tableName)} VALUES ({parameters})", values);
    }

    /// <summary>Sets these columns in all rows whose column <paramref name="key"/> meets the condition.</summary>
    public SqliteDataReader? UpdateValues(
        string tableName, string[] colNames, string[] colValues, string key, string operation, string value)
    {
        if (colNames.Length != colValues.Length) throw Error("colNames.Length!=colValues.Length");
        var changes = Join(colNames.Select((name, i) => $"{Quote(name)} = ${i}"));
        var condition = $"{Quote(key)} {Operator(operation)} ${colValues.Length}";
        return ExecuteQuery($"UPDATE {Quote(tableName)} SET {changes} WHERE {condition}", [.. colValues, value]);
    }

    /// <summary>Deletes the rows that meet any of the conditions.</summary>
    public SqliteDataReader? DeleteValuesOR(string tableName, string[] colNames, string[] operations, string[] colValues) =>
        Delete(" OR ", tableName, colNames, operations, colValues);

    /// <summary>Deletes the rows that meet every condition.</summary>
    public SqliteDataReader? DeleteValuesAND(string tableName, string[] colNames, string[] operations, string[] colValues) =>
        Delete(" AND ", tableName, colNames, operations, colValues);

    /// <param name="join">Joins the conditions: " AND " or " OR ".</param>
    SqliteDataReader? Delete(string join, string tableName, string[] colNames, string[] operations, string[] colValues)
    {
        CheckLengths(colNames, operations, colValues);
        if (colNames.Length == 0) throw Error("Without a condition every row would go.");
        var condition = Where(join, colNames, operations);
        return ExecuteQuery($"DELETE FROM {Quote(tableName)}{condition}", colValues);
    }

    public SqliteDataReader? CreateTable(string tableName, string[] colNames, string[] colTypes)
    {
        if (colNames.Length != colTypes.Length) throw Error("colNames.Length!=colTypes.Length");
        var columns = colNames.Zip(colTypes, (name, type) => $"{Quote(name)} {Validate(type, ColumnType())}");
        return ExecuteQuery($"CREATE TABLE {Quote(tableName)} ({Join(columns)})");
    }

    /// <summary>Makes the end of a statement, such as ` WHERE "id" = $0 AND "title" LIKE $1`; "" without conditions.</summary>
    static string Where(string join, string[] colNames, string[] operations)
    {
        if (colNames.Length == 0) return "";
        var conditions = colNames.Select((name, i) => $"{Quote(name)} {Operator(operations[i])} ${i}");
        return " WHERE " + string.Join(join, conditions);
    }

    /// <summary>Throws an error unless each condition has a column, an operator and a value.</summary>
    static void CheckLengths(string[] colNames, string[] operations, string[] colValues)
    {
        const string mistake =
            "colNames.Length!=colValues.Length || operations.Length!=colNames.Length || operations.Length!=colValues.Length";
        if (colNames.Length != colValues.Length || operations.Length != colNames.Length) throw Error(mistake);
    }

    static string Join(IEnumerable<string> parts) => string.Join(", ", parts);
    static string Quote(string name) => $"\"{Validate(name, Word())}\"";

    static string Operator(string operation)
    {
        var isKnown = operators.Contains(operation.ToUpperInvariant());
        return isKnown ? operation : throw Error($"\"{operation}\" compares nothing.");
    }

    /// <summary>Returns the word, or throws an error if it doesn't match, so that no value can change the statement.</summary>
    static string Validate(string word, Regex allowed) =>
        allowed.IsMatch(word) ? word : throw Error($"\"{word}\" can't stand in a statement.");

    static SqliteException Error(string why) => new(why, 1);

    [GeneratedRegex(@"^[A-Za-z_][A-Za-z0-9_]*\z")] private static partial Regex Word();
    [GeneratedRegex(@"^[A-Za-z]+( [A-Za-z]+)*\z")] private static partial Regex ColumnType();
}
