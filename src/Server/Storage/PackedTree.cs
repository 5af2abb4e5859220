using System.Buffers;
using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Dravo.Server.Storage;

/// <summary>
/// A whole tree as it lies on the disk: packed to a tenth, so that reading it costs the database next to nothing. It begins with the length
/// of its text.
/// </summary>
internal static class PackedTree
{
    private const string Damaged = "a record is damaged";

    private const int Quality = 1;
    private const int Window = 18;

    /// <summary>No record comes near it. Damage may tell any length.</summary>
    private const int Longest = 1 << 29;

    public static byte[] Pack(string text)
    {
        byte[] plain = Encoding.UTF8.GetBytes(text);
        byte[] packed = new byte[sizeof(int) + BrotliEncoder.GetMaxCompressedLength(plain.Length)];
        BinaryPrimitives.WriteInt32LittleEndian(packed, plain.Length);
        if (!BrotliEncoder.TryCompress(plain, packed.AsSpan(sizeof(int)), out int length, Quality, Window)) throw new InvalidDataException("a tree could not be packed");
        return packed[..(sizeof(int) + length)];
    }

    /// <param name="stored">The value as the database gives it; null where there is none.</param>
    public static JsonTree? Read(object? stored) => stored is byte[] packed ? Unpack(packed) : new JsonTree();

    public static int LengthOf(object? stored) => stored is byte[] { Length: >= sizeof(int) } packed ? BinaryPrimitives.ReadInt32LittleEndian(packed) : 0;

    private static JsonTree? Unpack(byte[] packed)
    {
        if (LengthOf(packed) is <= 0 or > Longest) throw new InvalidDataException(Damaged);
        byte[] plain = ArrayPool<byte>.Shared.Rent(LengthOf(packed));
        try
        {
            return BrotliDecoder.TryDecompress(packed.AsSpan(sizeof(int)), plain, out int length) && length == LengthOf(packed)
                ? JsonTree.Parse(plain.AsSpan(0, length)) ?? throw new InvalidDataException(Damaged) : throw new InvalidDataException(Damaged);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(plain);
        }
    }
}
