using System.Runtime.InteropServices;

namespace Dravo.Server;

/// <summary>The system asks the program to end, as at a shutdown or by Ctrl+C. From now on it does so in its own order, when it has put everything away.</summary>
public sealed class EndRequest : IDisposable
{
    private readonly TaskCompletionSource _made = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly PosixSignalRegistration[] _signals;

    public EndRequest(params ReadOnlySpan<PosixSignal> signals)
    {
        _signals = new PosixSignalRegistration[signals.Length];
        for (int i = 0; i < signals.Length; i++) _signals[i] = PosixSignalRegistration.Create(signals[i], Take);
    }

    public Task Made => _made.Task;

    public void Dispose()
    {
        foreach (PosixSignalRegistration signal in _signals) signal.Dispose();
    }

    private void Take(PosixSignalContext signal)
    {
        signal.Cancel = true;
        _made.TrySetResult();
    }
}
