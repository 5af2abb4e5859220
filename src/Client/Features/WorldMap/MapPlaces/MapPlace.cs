using System.Reflection;

namespace Dravo.Client;

/// <summary>Says which sort of place a class stands for: the name of its <see cref="CASTLE_TYPE"/>.</summary>
public sealed class MapPlaceAttribute(string name) : NameMarkAttribute(name);

/// <summary>
/// A sort of place on the map: its picture in lists, how it looks out there, and the screen to which it leads. A new sort is one class derived from this and
/// marked with its name.
/// </summary>
public abstract class MapPlace
{
    private static readonly Dictionary<CASTLE_TYPE, MapPlace> s_all = MarkedTypes.MakersByName<MapPlaceAttribute>([typeof(MapPlace).Assembly])
        .ToDictionary(static named => Enum.Parse<CASTLE_TYPE>(named.Key), static named => (MapPlace)named.Value.Invoke());

    public static MapPlace? Of(CASTLE_TYPE type) => s_all.GetValueOrDefault(type);

    /// <param name="kind">What a field or a cave yields.</param>
    /// <param name="row">How rich a mine is, or which boss it is.</param>
    /// <param name="face">Of the player who lives there.</param>
    public abstract string Icon(string kind, int row, int level, string face);

    public virtual void Open(string uid)
    {
    }

    public virtual void Draw(XMapItem tile, JsonTree place)
    {
    }
}
