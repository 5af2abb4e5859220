namespace Dravo.Client;

/// <summary>Something that a new player had better do next, and where.</summary>
internal sealed class Errand(Room room)
{
    public Room Room => room;

    public Func<Outlook, bool> IsDue { get; init; } = static _ => true;

    /// <summary>Whether it is worth a way home between two fights.</summary>
    public Func<Outlook, bool> CallsHome { get; init; } = static _ => false;

    /// <summary>The level that is to be fought or swept, if there is one now. Null for what is done at home.</summary>
    public Func<Outlook, LevelsRow?>? Level { get; init; }
}
