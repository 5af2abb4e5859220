using System.Globalization;
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>How far a sample player has come.</summary>
/// <param name="Place">What a typical player has by then, by the columns of the road.</param>
/// <param name="HasAll">He owns one of everything that can be owned.</param>
internal readonly record struct SampleStage(RoadPlace Place, bool HasAll)
{
    private const int MiddleLevel = 42;

    /// <summary>The stage of that name, which may be a level; null when there is none.</summary>
    public static SampleStage? Find(string name, Road road) => name switch
    {
        "middle" => new SampleStage(road.At(road.DayOf(MiddleLevel)), HasAll: false),
        "complete" => new SampleStage(road.At(double.MaxValue), HasAll: true),
        _ when int.TryParse(name, CultureInfo.InvariantCulture, out int level) => new SampleStage(road.At(road.DayOf(level)), HasAll: false),
        _ => null,
    };
}
