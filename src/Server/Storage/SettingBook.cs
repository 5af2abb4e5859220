using System.Collections.Concurrent;
using System.Globalization;

namespace Dravo.Server.Storage;

/// <summary>Single values that belong to the whole server and outlive a restart.</summary>
internal sealed class SettingBook
{
    private readonly Database _database;
    private readonly ConcurrentDictionary<string, string> _values;

    public SettingBook(Database database)
    {
        _database = database;
        _values = new(database.Run(db => db.Rows("SELECT name, value FROM settings",
            row => KeyValuePair.Create(row.GetString(0), row.GetString(1)))).GetAwaiter().GetResult());
    }

    /// <summary>A random key that this server makes for itself at its first use and keeps.</summary>
    public string Key(string name)
    {
        if (_values.TryGetValue(name, out string? key)) return key;
        _ = Set(name, Accounts.Secrets.NewToken());
        return _values[name];
    }

    public long Number(string name) =>
        _values.TryGetValue(name, out string? text) ? long.Parse(text, CultureInfo.InvariantCulture) : 0;

    public string Text(string name) => _values.GetValueOrDefault(name, "");

    public Task Set(string name, long value) => Set(name, value.ToString(CultureInfo.InvariantCulture));

    public Task Set(string name, string text)
    {
        _values[name] = text;
        return _database.Run(db => db.Execute("INSERT OR REPLACE INTO settings (name, value) VALUES (?1, ?2)", name, text));
    }
}
