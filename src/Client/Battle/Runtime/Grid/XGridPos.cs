namespace Dravo.Client;

/// <summary>One cell: a column x and a row z. Also the tile coordinate of the world map.</summary>
public readonly record struct XGridPos(int x, int z);
