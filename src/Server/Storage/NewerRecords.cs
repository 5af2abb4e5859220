namespace Dravo.Server.Storage;

/// <summary>A newer version of the game has played here. This one can't read what it left, and must not take it for damaged.</summary>
internal sealed class NewerRecords : IOException;
