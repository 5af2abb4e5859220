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

    public long Number(string name) =>
        _values.TryGetValue(name, out var text) ? long.Parse(text, CultureInfo.InvariantCulture) : 0;

    public Task Set(string name, long value)
    {
        var text = value.ToString(CultureInfo.InvariantCulture);
        _values[name] = text;
        return _database.Run(db => db.Execute("INSERT OR REPLACE INTO settings (name, value) VALUES (?1, ?2)", name, text));
    }
}
