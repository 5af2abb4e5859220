#pragma warning disable RS0030 // No client is there to say it.
using Dravo.Server.Content;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Server;

/// <summary>Something outside keeps the server from starting. The message is a sentence for whoever wants to play.</summary>
public sealed class CannotStart : IOException
{
    private const int MostFaults = 10;

    // What the system says when a file can't grow.
    private const int NoRoom = 28;
    private const int NoRoomOnWindows = unchecked((int)0x80070070);

    /// <summary>Key of the sentence for a disk without room.</summary>
    public const string DiskFull = "s_start_disk_full";

    private CannotStart(string contentFolder, string textKey, object place, Exception? cause = null)
        : base(string.Format(Sentence(contentFolder, textKey), place), cause) => (TextKey, Place) = (textKey, place);

    /// <summary>The sentence, for players who read another language than English.</summary>
    public string TextKey { get; }

    /// <summary>What fills its gap.</summary>
    public object Place { get; }

    internal static CannotStart WithRecords(GameContent content, string folder, Exception cause) => new(content.Folder, cause switch
    {
        SqliteException { SqliteErrorCode: SqliteCode.Busy } => "s_start_records_busy",
        _ when IsDiskFull(cause) => DiskFull,
        NewerRecords => "s_start_records_newer",
        ClosedCopies => "s_start_copies_closed",
        _ => "s_start_records_closed",
    }, folder, cause);

    public static bool IsDiskFull(Exception? cause) =>
        cause is SqliteException { SqliteErrorCode: SqliteCode.Full } or IOException { HResult: NoRoom or NoRoomOnWindows } || cause?.InnerException is { } inner && IsDiskFull(inner);

    internal static CannotStart OnPort(GameContent content, int port, Exception cause) => new(content.Folder, "s_start_port_taken", port, cause);

    /// <param name="faults">Each with its file and row.</param>
    internal static CannotStart WithContent(string contentFolder, IReadOnlyList<string> faults) =>
        new(contentFolder, "s_start_tables", string.Join('\n', faults.Count > MostFaults ? [.. faults.Take(MostFaults), $"… +{faults.Count - MostFaults}"] : faults));

    private static string Sentence(string contentFolder, string textKey)
    {
        try
        {
            return GameTexts.ReadEnglish(contentFolder).GetString(textKey, "{0}") is var text && GameTexts.GapsOf(text) is null ? "{0}" : text;
        }
        catch (GameDataException)
        {
            return "{0}"; // the texts are what is broken
        }
    }
}
