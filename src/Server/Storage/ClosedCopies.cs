namespace Dravo.Server.Storage;

/// <summary>The copies of the records can't be read just now. Without them nobody must take a damaged world for one that is lost.</summary>
internal sealed class ClosedCopies(Exception cause) : IOException(cause.Message, cause);
