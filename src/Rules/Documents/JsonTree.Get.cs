using System.Globalization;

namespace Dravo.Rules;

/// <summary>Typed reads. A missing or null value gives the default; a value that can't be converted is an error where noted.</summary>
public partial class JsonTree
{
    public bool HaveProperty(string path) => TryFind(path, out _);

    public bool IsArray(string path) =>
        TryFind(path, out JsonValue v) && v.Reference is System.Collections.IEnumerable and not string and not JsonTree;

    public bool IsSubJsonTree(string path) => TryFind(path, out JsonValue v) && v.Tree is not null;

    public object? GetObject(string path, bool excludeProto = false) =>
        (excludeProto ? TryOwn(path, out JsonValue v) : TryFind(path, out v)) ? v.ToObject() : null;

    public string GetString(string path, string def = "") => TryFind(path, out JsonValue v) ? v.ToText() : def;

    /// <summary>Throws on what is no boolean, number, or the word true or false.</summary>
    public bool GetBool(string path, bool def = false) => TryFind(path, out JsonValue v) ? v.ToBool() : def;

    /// <summary>Throws on what is no number. A number too large is logged and cut to its low 32 bits.</summary>
    public int GetInt(string path, int def = 0) => TryFind(path, out JsonValue v) ? v.ToInt32() : def;

    public short GetInt16(string path, short def = 0) =>
        TryFind(path, out JsonValue v) ? Convert.ToInt16(v.ToObject(), CultureInfo.InvariantCulture) : def;

    public long GetInt64(string path, long def = 0) => TryFind(path, out JsonValue v) ? v.ToInt64() : def;

    public uint GetUint(string path, uint def = 0) =>
        TryFind(path, out JsonValue v) ? Convert.ToUInt32(v.ToObject(), CultureInfo.InvariantCulture) : def;

    /// <summary>What is no number is logged and gives the default.</summary>
    public float GetFloat(string path, float def = 0) =>
        !TryFind(path, out JsonValue v) ? def : v.IsSingle ? v.Single : ConvertOrDefault(path, v, def, static v => v.ToSingle());

    public double GetDouble(string path, double def = 0) =>
        TryFind(path, out JsonValue v) ? ConvertOrDefault(path, v, def, static v => v.ToDouble()) : def;

    public int GetFloorInt(string path, float def) => (int)MathF.Floor(GetFloat(path, def));

    /// <summary>In UTC; a text that names no zone is meant so. Without a default, now.</summary>
    public DateTime GetTime(string path, DateTime? def = null)
    {
        if (TryFind(path, out JsonValue v))
        {
            if (v.IsTime) return v.Time;
            if (v.Reference is string text && DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out DateTime time))
                return time;
        }
        return def ?? RulesHost.UtcNow;
    }

    /// <summary>Stored as a number or as the member's name; 0 gives the default.</summary>
    public T GetEnum<T>(string path, T def = default) where T : struct, Enum
    {
        if (!TryFind(path, out JsonValue v)) return def;
        if (v.Reference is string name && Enum.TryParse(name, ignoreCase: true, out T named) && !char.IsAsciiDigit(name.TrimStart(' ', '-', '+').FirstOrDefault())) return named;
        int number = v.ToInt32();
        return number == 0 ? def : (T)Enum.ToObject(typeof(T), number);
    }

    public JsonTree? GetSubJsonTree(string path, JsonTree? def = null) => TryFind(path, out JsonValue v) ? v.Tree ?? def : def;

    private static T ConvertOrDefault<T>(string path, in JsonValue v, T def, Func<JsonValue, T> convert)
    {
        if (v.Reference is string { Length: 0 }) return def;
        try
        {
            return convert(v);
        }
        catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
        {
            RulesHost.LogError($"{path}: {e.Message}");
            return def;
        }
    }
}
