namespace Dravo.Tests.Support;

/// <summary>A world with a hand-driven clock for tests of single components. A logged error fails the test.</summary>
public sealed class CoreWorld : IDisposable
{
    public const float Frame = 1f / 30;

    private readonly List<string> _errors = [];

    public CoreWorld()
    {
        World = new World(Whereabouts.NewClock());
        Log.Written += Note;
    }

    public World World { get; }

    public IReadOnlyList<string> Errors => _errors;

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++) World.Step(Frame);
    }

    /// <summary>Tells that exactly these errors were wanted, by a part of their text.</summary>
    public void ExpectErrors(params string[] parts)
    {
        Assert.Equal(parts.Length, _errors.Count);
        for (int i = 0; i < parts.Length; i++) Assert.Contains(parts[i], _errors[i]);
        _errors.Clear();
    }

    public void Dispose()
    {
        World.Dispose();
        Log.Written -= Note;
        Assert.Empty(_errors);
    }

    private void Note(string text, string stackTrace, LogLevel level)
    {
        if (level is LogLevel.Error or LogLevel.Exception) _errors.Add(text);
    }
}
