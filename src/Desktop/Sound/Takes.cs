using Dravo.Engine;

namespace Dravo.Desktop.Sound;

/// <summary>What can be heard of a clip, when it is made. A piece of music takes 13 MB.</summary>
/// <param name="drop">Forgets it: the next time it is made or read anew.</param>
internal sealed class Takes(Task<short[][]> made, Action drop) : ILeftover
{
    public Task<short[][]> Made => made;

    /// <summary>It has to be there whenever it is wanted.</summary>
    public bool Stays { get; init; }

    public long Bytes => made.IsCompletedSuccessfully ? made.Result.Sum(static take => (long)take.Length * sizeof(short)) : 0;

    public void Drop() => drop();
}
