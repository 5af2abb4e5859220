namespace Dravo.Server.Neighbours;

/// <summary>
/// What a typical player has on each day since he began, as the book of numbers plans it. Between its rows values grow evenly.
/// </summary>
internal sealed class Road
{
    private readonly Dictionary<string, double[]> _columns = [];
    private readonly double[] _days;
    private readonly double[] _levels;

    public Road(JsonTree rows)
    {
        List<JsonTree> all = rows.Values.OfType<JsonTree>().ToList();
        foreach (string name in all[0].Keys) _columns[name] = all.ConvertAll(row => row.GetDouble(name)).ToArray();
        _days = _columns["day"];
        _levels = _columns["level"];
    }

    public RoadPlace At(double day)
    {
        int row = Array.BinarySearch(_days, day);
        if (row < 0) row = ~row - 1;
        if (row < 0) return new RoadPlace(this, 0, 0);
        if (row >= _days.Length - 1) return new RoadPlace(this, _days.Length - 1, 0);
        return new RoadPlace(this, row, (day - _days[row]) / (_days[row + 1] - _days[row]));
    }

    /// <summary>The day on which a level is reached.</summary>
    public double DayOf(double level)
    {
        int row = Array.FindIndex(_levels, reached => reached >= level);
        if (row <= 0) return row < 0 ? _days[^1] : 0;
        return _days[row - 1] + (_days[row] - _days[row - 1]) * (level - _levels[row - 1]) / (_levels[row] - _levels[row - 1]);
    }

    public double Read(string column, int row, double part)
    {
        double[] values = _columns[column];
        return part == 0 ? values[row] : values[row] + (values[row + 1] - values[row]) * part;
    }
}

/// <summary>A day on the road. Each column of the book can be asked for by its name: "level", "quality", "gem" …</summary>
internal readonly record struct RoadPlace(Road Road, int Row, double Part)
{
    // Days are rounded in the book, so a level may be reached a hair too late.
    private const double Hair = 0.005;

    public double this[string column] => Road.Read(column, Row, Part);

    /// <summary>The whole steps reached by now; somebody with more luck is ahead by a fraction of a step.</summary>
    public int Whole(string column, double luck = 0) => (int)(this[column] + luck + Hair);
}
