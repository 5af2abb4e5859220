namespace Dravo.Engine;

/// <summary>The text that was copied last. The window lends the system's clipboard; without one the program has its own.</summary>
public sealed class Clipboard
{
    private string _text = "";

    public Func<string?>? Reader { get; set; }

    public Action<string>? Writer { get; set; }

    public string Text
    {
        get => Reader is { } read ? read() ?? "" : _text;
        set
        {
            _text = value;
            Writer?.Invoke(value);
        }
    }
}
