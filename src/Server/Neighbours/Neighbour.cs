namespace Dravo.Server.Neighbours;

/// <summary>One made-up player on one day: who he is, and how far he has come.</summary>
internal sealed class Neighbour
{
    /// <summary>Heroes that a player raises with care; the others wait some levels behind.</summary>
    public const int Team = Formations.LargestTeam;

    private readonly ulong _seed;

    public Neighbour(string nation, int number, ulong seed, string name, Road road, double day)
    {
        (Nation, Number, Name) = (nation, number, name);
        _seed = Lots.Mix(Lots.Mix(seed, nation), (ulong)number);
        Place = road.At(Walk(number, Lots.Fraction(Lots.Mix(seed, nation)), road, day));
        Level = Place.Whole("level");
    }

    public string Nation { get; }

    /// <summary>His house in the village, from 0.</summary>
    public int Number { get; }

    public string Name { get; }
    public int Level { get; }

    /// <summary>Where he is on the road of a typical player; tells what he owns of everything.</summary>
    public RoadPlace Place { get; }

    public string Uid => UidOf(Nation, Number);

    public static string UidOf(string nation, int number) => $"n{nation}-{number}";

    /// <summary>A fraction from 0 to 1 that stays the same all his life: what is named by a purpose never moves what another one drew.</summary>
    public double Luck(string purpose) => Lots.Fraction(Lots.Mix(_seed, purpose));

    /// <summary>Chance for whatever takes more than one number.</summary>
    public Dice Dice(string purpose) => new(Lots.Mix(_seed, purpose));

    /// <summary>
    /// The day of his own road while the village is at a day of its. Two in five walk near the foremost player, two in five
    /// are anywhere behind, one is ahead. Nobody ever walks back.
    /// </summary>
    private static double Walk(int number, double start, Road road, double day)
    {
        // Steps of the golden section spread any number of neighbours evenly.
        const double Golden = 0.6180339887498949;
        double share = (start + (number + 1) * Golden) % 1;
        double level = road.At(day)["level"];
        switch (number % 5)
        {
            case 0 or 1: return day * (share < 0.5 ? 0.83 + 0.34 * share : 0.5 + share);
            // By levels while the village rises, by days when it has arrived.
            case 2 or 3: return Math.Max(road.DayOf(1 + share * (level - 1)), day * Math.Pow(share, 2.5));
            default: return Math.Max(road.DayOf(level + share * (road.At(double.MaxValue)["level"] - level)), day * (1 + share / 2));
        }
    }
}
