using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>SQL with its values apart: "?1", "?2" … stand for the arguments in their order. Each text is prepared once.</summary>
internal sealed class Statements : IDisposable
{
    private readonly Dictionary<string, SqliteCommand> _prepared = [];

    /// <param name="path">A file, or ":memory:".</param>
    public Statements(string path)
    {
        Connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = path,
            // A pooled connection would keep the file open after the server has ended.
            Pooling = false,
            // A file that another server holds won't become free by waiting.
            DefaultTimeout = 1,
        }.ToString());
        Connection.Open();
    }

    public SqliteConnection Connection { get; }

    public int Execute(string sql, params ReadOnlySpan<object?> values) => Fill(sql, values).ExecuteNonQuery();

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using SqliteDataReader reader = Fill(sql, values).ExecuteReader();
        List<T> rows = new List<T>();
        while (reader.Read()) rows.Add(read(reader));
        return rows;
    }

    public T? First<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using SqliteDataReader reader = Fill(sql, values).ExecuteReader();
        return reader.Read() ? read(reader) : default;
    }

    /// <summary>Records live in memory: a second server on the same file would write over what the first one knows.</summary>
    public void TakeAlone()
    {
        Execute("PRAGMA locking_mode = EXCLUSIVE");
        Execute("BEGIN EXCLUSIVE");
        Execute("COMMIT");
    }

    /// <summary>Looks through all pages of the file.</summary>
    public void RequireWhole()
    {
        if (First("PRAGMA quick_check(1)", row => row.GetString(0)) is var fault and not "ok") throw new InvalidDataException(fault);
    }

    public void Dispose()
    {
        foreach (SqliteCommand command in _prepared.Values) command.Dispose();
        Connection.Dispose();
    }

    private SqliteCommand Fill(string sql, ReadOnlySpan<object?> values)
    {
        if (!_prepared.TryGetValue(sql, out SqliteCommand? command))
        {
            command = Connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++) command.Parameters.Add(new SqliteParameter { ParameterName = $"?{i + 1}" });
            _prepared.Add(sql, command);
        }
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }
}
