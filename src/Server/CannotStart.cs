using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Server;

/// <summary>Something outside keeps the server from starting. The message is a sentence for whoever wants to play.</summary>
public sealed class CannotStart : IOException
{
    private CannotStart(string sentence, Exception cause) : base(sentence, cause)
    {
    }

    internal static CannotStart WithRecords(string folder, Exception cause) => new(cause switch
    {
        SqliteException { SqliteErrorCode: SqliteCode.Busy } => $"Another game uses the records in {folder}.",
        SqliteException { SqliteErrorCode: SqliteCode.Full } => $"The disk is full: there is no room for the records in {folder}.",
        SqliteException or UnauthorizedAccessException => $"The records in {folder} can't be written.",
        _ => $"The records in {folder} can't be written: {cause.Message}",
    }, cause);

    internal static CannotStart OnPort(int port, Exception cause) => new($"Port {port} can't be used; perhaps another program has it.", cause);
}
