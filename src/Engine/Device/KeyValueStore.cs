using System.Globalization;
using System.Text.Json;

namespace Dravo.Engine;

/// <summary>
/// Numbers and texts that survive restarts, by free text keys. A file takes each change soon after it was made; the old
/// file stays whole until the new one is complete. Without a file it lasts as long as the program. One thread uses it.
/// </summary>
public sealed class KeyValueStore
{
    private readonly string? _file;
    private readonly Dictionary<string, string> _values;
    private bool _isChanged;

    /// <summary>Whether the disk has taken the last text.</summary>
    private Task<bool> _writing = Task.FromResult(true);

    public KeyValueStore(string? file = null)
    {
        try
        {
            _values = file is null ? [] : Read(file);
            _file = file;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Nothing is written this time: what is in the file would be lost.
            Log.Warning($"the settings can't be opened: {e.Message}");
            _values = [];
        }
    }

    public bool Has(string key) => _values.ContainsKey(key);

    public int GetInt(string key, int missing = 0) =>
        int.TryParse(GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : missing;

    public float GetFloat(string key, float missing = 0) =>
        float.TryParse(GetText(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : missing;

    public string GetText(string key, string missing = "") => _values.GetValueOrDefault(key) ?? missing;

    public void SetInt(string key, int value) => SetText(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetFloat(string key, float value) => SetText(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetText(string key, string value)
    {
        if (_values.TryGetValue(key, out string? old) && old == value) return;
        _values[key] = value;
        _isChanged = true;
    }

    public void Delete(string key) => _isChanged |= _values.Remove(key);

    /// <summary>Returns when the disk has everything.</summary>
    public void Save()
    {
        _isChanged |= !_writing.GetAwaiter().GetResult();
        SaveBeside();
        _writing.GetAwaiter().GetResult();
    }

    /// <summary>What the disk has refused goes with the next save.</summary>
    public void TryAgain()
    {
        if (_writing.IsCompleted) _isChanged |= !_writing.Result;
    }

    /// <summary>Waits for no disk: a picture would be late for it. What changes while it writes comes with the next call.</summary>
    public void SaveBeside()
    {
        if (!_isChanged || _file is null || !_writing.IsCompleted) return;
        _isChanged = false;
        _writing = WriteBeside(_file, JsonSerializer.SerializeToUtf8Bytes(_values, KeptTexts.Default.DictionaryStringString));
    }

    private static Task<bool> WriteBeside(string file, byte[] text) => Task.Run(() => Write(file, text));

    private static bool Write(string file, byte[] text)
    {
        try
        {
            PrivateFile.Write(file, text);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the settings can't be saved: {e.Message}");
            return false;
        }
    }

    private static Dictionary<string, string> Read(string file)
    {
        try
        {
            return PrivateFile.Read(file) is { } text ? JsonSerializer.Deserialize(text, KeptTexts.Default.DictionaryStringString) ?? [] : [];
        }
        catch (JsonException e)
        {
            Log.Warning($"the settings can't be read: {e.Message}");
            return [];
        }
    }
}
