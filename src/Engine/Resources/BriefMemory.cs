using System.Runtime.InteropServices;

namespace Dravo.Engine;

/// <summary>
/// Many bytes for a short while, such as a picture on its way to the graphics card. The runtime would keep the room of such arrays for minutes; this goes
/// back at once, or at the latest when nobody knows it any more.
/// </summary>
public sealed unsafe class BriefMemory : IDisposable
{
    private readonly int _length;
    private byte* _bytes;

    public BriefMemory(int length) : this((byte*)NativeMemory.AllocZeroed((nuint)length), length) { }

    private BriefMemory(byte* bytes, int length)
    {
        _bytes = bytes;
        _length = length;
    }

    ~BriefMemory() => NativeMemory.Free(_bytes);

    public static BriefMemory For<T>(int count) where T : unmanaged => new BriefMemory(checked(count * sizeof(T)));

    public nint Start => (nint)_bytes;

    public bool IsGone => _bytes is null;

    public Span<byte> Bytes => IsGone ? throw new ObjectDisposedException(nameof(BriefMemory)) : new Span<byte>(_bytes, _length);

    public Span<T> As<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(Bytes);

    /// <summary>A part of it in the same memory. The rest is gone.</summary>
    public BriefMemory Cut(int start, int partLength)
    {
        Bytes.Slice(start, partLength).CopyTo(Bytes);
        BriefMemory part = new BriefMemory((byte*)NativeMemory.Realloc(_bytes, (nuint)partLength), partLength);
        _bytes = null;
        return part;
    }

    /// <summary>To read from; keep the memory until that is done.</summary>
    public Stream Open() => new UnmanagedMemoryStream(_bytes, _length);

    public BriefMemory Copy()
    {
        BriefMemory copy = new BriefMemory(_length);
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
