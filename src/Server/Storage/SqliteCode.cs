using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>What SQLite says when something went wrong.</summary>
internal static class SqliteCode
{
    public const int Error = 1;

    /// <summary>Somebody else holds the file.</summary>
    public const int Busy = 5;

    public const int ReadOnly = 8;

    /// <summary>The disk itself has failed.</summary>
    public const int InputOutput = 10;

    /// <summary>A kind of <see cref="InputOutput"/>: the file has lost its end.</summary>
    private const int ShortRead = 522;

    public const int Corrupt = 11;
    public const int Full = 13;
    public const int Constraint = 19;
    public const int NoDatabase = 26;

    /// <summary>The file is at fault, and not its place.</summary>
    public static bool IsDamage(Exception fault) => fault is InvalidDataException or SqliteException { SqliteErrorCode: Error or Corrupt or NoDatabase } or SqliteException { SqliteExtendedErrorCode: ShortRead };

    /// <summary>What could not be read just now, as from a disk that wakes up, may well be read the next time.</summary>
    public static bool MayPass(Exception fault) => fault is SqliteException && !IsDamage(fault);
}
