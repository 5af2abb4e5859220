using System.Runtime.InteropServices;

namespace Dravo.Engine;

/// <summary>
/// Many bytes for a short while, such as a picture on its way to the graphics card. The runtime would keep the room of such arrays for minutes; this goes
/// back at once, or at the latest when nobody knows it any more.
/// </summary>
public sealed unsafe class BriefMemory(int length) : IDisposable
{
    private byte* _bytes = (byte*)NativeMemory.AllocZeroed((nuint)length);

    ~BriefMemory() => NativeMemory.Free(_bytes);

    public nint Start => (nint)_bytes;

    public bool IsGone => _bytes is null;

    public Span<byte> Bytes => IsGone ? throw new ObjectDisposedException(nameof(BriefMemory)) : new Span<byte>(_bytes, length);

    /// <summary>To read from; keep the memory until that is done.</summary>
    public Stream Open() => new UnmanagedMemoryStream(_bytes, length);

    public BriefMemory Copy()
    {
        BriefMemory copy = new BriefMemory(length);
        Bytes.CopyTo(copy.Bytes);
        return copy;
    }

    public void Dispose()
    {
        NativeMemory.Free(_bytes);
        _bytes = null;
        GC.SuppressFinalize(this);
    }
}
