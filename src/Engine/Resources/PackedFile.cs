using System.IO.Compression;

namespace Dravo.Engine;

/// <summary>Content in blocks that are packed one by one: all processors unpack them, and that is as quick as reading it unpacked.</summary>
internal static class PackedFile
{
    private const int Block = 1 << 20;

    public static void Write(Stream file, ReadOnlySpan<byte> content)
    {
        file.Write(BitConverter.GetBytes(content.Length));
        for (int at = 0; at < content.Length; at += Block)
        {
            using MemoryStream packed = new MemoryStream();
            using (ZLibStream packer = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true)) packer.Write(content[at..Math.Min(at + Block, content.Length)]);
            file.Write(BitConverter.GetBytes((int)packed.Length));
            packed.WriteTo(file);
        }
    }

    /// <summary>Fails in one way or another if the file is damaged: each block has a checksum.</summary>
    public static byte[] Read(string path)
    {
        byte[] file = File.ReadAllBytes(path);
        int length = BitConverter.ToInt32(file);
        List<MemoryStream> blocks = [];
        for (int at = sizeof(int); at < file.Length;)
        {
            int packed = BitConverter.ToInt32(file, at);
            blocks.Add(new MemoryStream(file, at + sizeof(int), packed));
            at += sizeof(int) + packed;
        }
        if (blocks.Count != (length + Block - 1L) / Block) throw new InvalidDataException("blocks are missing");
        byte[] content = GC.AllocateUninitializedArray<byte>(length);
        Parallel.For(0, blocks.Count, i =>
        {
            using ZLibStream block = new ZLibStream(blocks[i], CompressionMode.Decompress);
            block.ReadExactly(content, i * Block, Math.Min(Block, length - i * Block));
            if (block.ReadByte() >= 0) throw new InvalidDataException("a block is too long"); // at its end the checksum is compared, too
        });
        return content;
    }
}
