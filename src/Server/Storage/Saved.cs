namespace Dravo.Server.Storage;

/// <summary>How much of a damaged world could be read.</summary>
internal enum Saved
{
    Nothing,
    Part,
    All,
}
