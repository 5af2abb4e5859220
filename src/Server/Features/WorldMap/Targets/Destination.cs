namespace Dravo.Server.Features;

/// <summary>One place, as the march that goes there notes it.</summary>
internal sealed record Destination(string Uid, CASTLE_TYPE Type, string Name, int Level, (int X, int Y) Place, string Kind = "", int Quality = 0, string HeadId = "")
{
    /// <summary>Whoever sets out stands before it at once.</summary>
    public bool IsNear { get; init; }
}
