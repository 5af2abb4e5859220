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

    /// <summary>Packs what it is given on its way into the file, which has to be empty: there is never a second copy of a landscape, nor of a block.</summary>
    public sealed class Packer(Stream file)
    {
        private ZLibStream? _block;
        private long _start;
        private int _length;

        public void Write(ReadOnlySpan<byte> content)
        {
            if (_length == 0) WriteNumber(0); // the length, which nobody knows yet
            while (content.Length > 0)
            {
                _block ??= Begin();
                int fits = Math.Min(content.Length, Block - _length % Block);
                _block.Write(content[..fits]);
                _length = checked(_length + fits);
                content = content[fits..];
                if (_length % Block == 0) End();
            }
        }

        /// <summary>Nothing can follow.</summary>
        public void Finish()
        {
            End();
            file.Position = 0;
            WriteNumber(_length);
        }

        private ZLibStream Begin()
        {
            _start = file.Position;
            WriteNumber(0); // how long it will be
            return new ZLibStream(file, CompressionLevel.Fastest, leaveOpen: true);
        }

        private void End()
        {
            if (_block is null) return;
            _block.Dispose();
            _block = null;
            long end = file.Position;
            file.Position = _start;
            WriteNumber((int)(end - _start) - sizeof(int));
            file.Position = end;
        }

        private void WriteNumber(int number) => file.Write(BitConverter.GetBytes(number));
    }
}
