using System.Buffers.Binary;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// A number in the first page of a world, which grows with each log and each copy. It tells whether a file and a log belong together, and which
/// state is the newer one. An odd one says that a log has to follow.
/// </summary>
internal static class WorldNumber
{
    private const string Number = "PRAGMA application_id";
    private const int Place = 68;

    /// <summary>That of a file without its log; null where it can't be read.</summary>
    public static int? In(string file)
    {
        if (RecordRepair.IsEmpty(file)) return null;
        byte[] head = new byte[Place + sizeof(int)];
        using FileStream stream = File.OpenRead(file);
        return stream.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length && head.AsSpan().StartsWith("SQLite format 3\0"u8) ? In(head) : null;
    }

    public static int In(ReadOnlySpan<byte> firstPage) => BinaryPrimitives.ReadInt32BigEndian(firstPage[Place..]);

    public static int Of(Statements db) => db.First(Number, static row => row.GetInt32(0));

    public static bool AsksForLog(int? number) => number % 2 == 1;

    public static void Raise(Statements db, bool asksForLog = false)
    {
        int next = Of(db) + 1;
        if (AsksForLog(next) != asksForLog) next++;
        // Each is another text, so it isn't kept as others are.
        using SqliteCommand command = db.Connection.CreateCommand();
        command.CommandText = $"{Number} = {next}";
        command.ExecuteNonQuery();
    }
}
