using System.IO.Compression;
using Microsoft.Win32.SafeHandles;

namespace Dravo.Engine;

/// <summary>Content in blocks that are packed one by one: all processors unpack them, and that is as quick as reading it unpacked.</summary>
internal static class PackedFile
{
    private const int Block = 1 << 20;

    /// <summary>Fails in one way or another if the file is damaged: each block has a checksum.</summary>
    public static BriefMemory Read(string path)
    {
        using SafeFileHandle file = File.OpenHandle(path);
        int length = ReadNumber(file, 0);
        List<(long At, int Length)> blocks = [];
        for (long at = sizeof(int), end = RandomAccess.GetLength(file); at < end;)
        {
            int packed = ReadNumber(file, at);
            if (packed <= 0 || packed > end - at - sizeof(int)) throw new InvalidDataException("a block has no end");
            blocks.Add((at + sizeof(int), packed));
            at += sizeof(int) + packed;
        }
        if (blocks.Count != (length + Block - 1L) / Block) throw new InvalidDataException("blocks are missing");
        BriefMemory content = new BriefMemory(length);
        Parallel.For(0, blocks.Count, i =>
        {
            using BriefMemory packed = new BriefMemory(blocks[i].Length);
            RandomAccess.Read(file, packed.Bytes, blocks[i].At);
            using ZLibStream block = new ZLibStream(packed.Open(), CompressionMode.Decompress);
            block.ReadExactly(content.Bytes.Slice(i * Block, Math.Min(Block, length - i * Block)));
            if (block.ReadByte() >= 0) throw new InvalidDataException("a block is too long"); // at its end the checksum is compared, too
        });
        return content;
    }

    private static int ReadNumber(SafeFileHandle file, long at)
    {
        Span<byte> number = stackalloc byte[sizeof(int)];
        if (RandomAccess.Read(file, number, at) < number.Length) throw new EndOfStreamException();
        return BitConverter.ToInt32(number);
    }

    /// <summary>Packs what it is given block by block, so that there is never a second copy of a whole landscape. The file has to be empty.</summary>
    public sealed class Packer(Stream file)
    {
        private readonly byte[] _block = new byte[Block];
        private readonly MemoryStream _packed = new(Block);
        private int _filled;
        private int _length;

        public void Write(ReadOnlySpan<byte> content)
        {
            if (_length == 0) file.Write(new byte[sizeof(int)]); // the length, which nobody knows yet
            _length = checked(_length + content.Length);
            while (content.Length > 0)
            {
                int fits = Math.Min(content.Length, Block - _filled);
                content[..fits].CopyTo(_block.AsSpan(_filled));
                content = content[fits..];
                _filled += fits;
                if (_filled == Block) Pack();
            }
        }

        /// <summary>Nothing can follow.</summary>
        public void Finish()
        {
            if (_filled > 0) Pack();
            file.Position = 0;
            file.Write(BitConverter.GetBytes(_length));
        }

        private void Pack()
        {
            _packed.SetLength(0);
            using (ZLibStream packer = new ZLibStream(_packed, CompressionLevel.Fastest, leaveOpen: true)) packer.Write(_block, 0, _filled);
            file.Write(BitConverter.GetBytes((int)_packed.Length));
            _packed.WriteTo(file);
            _filled = 0;
        }
    }
}
