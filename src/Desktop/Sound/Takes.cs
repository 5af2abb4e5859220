using Dravo.Engine;

namespace Dravo.Desktop.Sound;

/// <summary>What can be heard of a clip, when it is made.</summary>
/// <param name="drop">Forgets it: the next time it is made or read anew.</param>
internal sealed class Takes(Task<ITake[]> made, Action drop) : ILeftover
{
    public Task<ITake[]> Made => made;

    /// <summary>It has to be there whenever it is wanted.</summary>
    public bool Stays { get; init; }

    public long Bytes => made.IsCompletedSuccessfully ? made.Result.Sum(static take => take.Bytes) : 0;

    /// <summary>Nobody hears it now.</summary>
    public void Leave()
    {
        if (Stays) return;
        if (made.IsCompletedSuccessfully && made.Result is [Piece { IsOnDisk: true }]) Drop();
        else Leftovers.Shared.Add(this);
    }

    public void Drop() => drop();
}
