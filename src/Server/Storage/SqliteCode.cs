namespace Dravo.Server.Storage;

/// <summary>What SQLite says when something went wrong.</summary>
internal static class SqliteCode
{
    public const int Error = 1;

    /// <summary>Somebody else holds the file.</summary>
    public const int Busy = 5;

    public const int ReadOnly = 8;
    public const int Corrupt = 11;
    public const int Full = 13;
    public const int CannotOpen = 14;
    public const int NoDatabase = 26;
}
