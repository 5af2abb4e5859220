using System.Buffers.Binary;

namespace Dravo.Server.Storage;

/// <summary>
/// Looks at the log beside the file with all records before it is opened: SQLite would write any log over any file, and pass over the rest of a
/// damaged one without a word.
/// </summary>
internal sealed class RecordLog
{
    private const int Head = 32;
    private const int FrameHead = 24;
    private const int Page = 4096;

    /// <summary>A longer one begins anew.</summary>
    private const long Longest = 1000 * (FrameHead + Page);

    private readonly int? _file;
    private int? _first;
    private int? _last;
    private long _end;
    private bool _goesOn;

    /// <param name="records">The file that it belongs to.</param>
    public RecordLog(string records)
    {
        _file = WorldNumber.In(records);
        if (RecordRepair.IsEmpty(PathOf(records)))
        {
            IsShort = WorldNumber.AsksForLog(_file);
            return;
        }
        using FileStream log = File.OpenRead(PathOf(records));
        Read(log);
        // Each log begins with a number of its own. What was written over a file of another time would be neither the one state nor the other.
        IsForeign = _file < _first - 2 || _file > _last;
        IsShort |= IsForeign;
    }

    /// <summary>It doesn't follow on the file.</summary>
    public bool IsForeign { get; }

    /// <summary>Its end may be gone. If the server was killed while it wrote, nobody has got an answer to what is missing.</summary>
    public bool IsShort { get; private set; }

    /// <summary>There is more in it than can be read.</summary>
    public bool HasUnread { get; private set; }

    /// <summary>That of the state which file and log come to.</summary>
    public int? Number => IsForeign ? _file : _last ?? _file;

    public static string PathOf(string records) => $"{records}-wal";

    public static bool IsLong(string records) => new FileInfo(PathOf(records)) is { Exists: true, Length: > Longest };

    /// <summary>Brings all of it into the file.</summary>
    public static void BeginAnew(Statements db)
    {
        WorldNumber.Raise(db, asksForLog: true);
        try
        {
            db.Execute("PRAGMA wal_checkpoint(TRUNCATE)");
        }
        finally
        {
            // Where there is no room for it in the file, the old log goes on.
            WorldNumber.Raise(db);
        }
    }

    /// <summary>
    /// For a server that has ended in order while the disk was full: what it couldn't write down whole was answered to nobody, and the next start
    /// must not take it for a loss.
    /// </summary>
    public static void CutRefused(string records)
    {
        if (RecordRepair.IsEmpty(PathOf(records))) return;
        RecordLog log = new RecordLog(records);
        if (!log.IsShort || log.IsForeign || log._goesOn || log._end == 0) return;
        using FileStream file = File.OpenWrite(PathOf(records));
        file.SetLength(log._end);
    }

    private void Read(FileStream log)
    {
        byte[] head = new byte[Head];
        byte[] frame = new byte[FrameHead + Page];
        log.ReadAtLeast(head, Head, throwOnEndOfStream: false);
        Sum sum = new Sum(IsBig: head[3] % 2 == 1).Add(head.AsSpan(0, 24));
        bool isSound = sum.Is(head.AsSpan(24));
        int? number = null;
        (bool isShort, bool hasUnread) = (true, false);
        for (int length; (length = log.ReadAtLeast(frame, frame.Length, throwOnEndOfStream: false)) > 0;)
        {
            sum = sum.Add(frame.AsSpan(0, 8)).Add(frame.AsSpan(FrameHead));
            isSound &= length == frame.Length && frame.AsSpan(8, 8).SequenceEqual(head.AsSpan(16, 8)) && sum.Is(frame.AsSpan(16));
            if (isSound && BinaryPrimitives.ReadInt32BigEndian(frame) == 1) number = WorldNumber.In(frame.AsSpan(FrameHead));
            bool isCommit = length >= FrameHead && BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(4)) != 0;
            if (isCommit && isSound) (_first, _last, _end) = (_first ?? number, number, log.Position);
            _goesOn |= isCommit && !isSound && length == frame.Length;
            isShort = !isCommit || !isSound;
            hasUnread |= isCommit && !isSound && length == frame.Length; // half of one was being written when the server was killed
        }
        // Worlds without a number come from a version that left older things behind the end of a log.
        if (_file != 0) (IsShort, HasUnread) = (isShort, hasUnread);
    }

    /// <summary>SQLite's own, which runs on from each frame to the next.</summary>
    private readonly record struct Sum(bool IsBig, uint First = 0, uint Second = 0)
    {
        public Sum Add(ReadOnlySpan<byte> bytes)
        {
            (uint first, uint second) = (First, Second);
            for (; bytes.Length > 0; bytes = bytes[8..])
            {
                first += Word(bytes) + second;
                second += Word(bytes[4..]) + first;
            }
            return this with { First = first, Second = second };
        }

        public bool Is(ReadOnlySpan<byte> stored) => BinaryPrimitives.ReadUInt32BigEndian(stored) == First && BinaryPrimitives.ReadUInt32BigEndian(stored[4..]) == Second;

        private uint Word(ReadOnlySpan<byte> bytes) => IsBig ? BinaryPrimitives.ReadUInt32BigEndian(bytes) : BinaryPrimitives.ReadUInt32LittleEndian(bytes);
    }
}
