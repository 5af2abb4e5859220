namespace Dravo.Server.Neighbours;

/// <summary>Numbers that look drawn but follow from a seed and a name, the same on every machine.</summary>
internal static class Lots
{
    public static ulong Mix(ulong seed, ulong with)
    {
        ulong mixed = seed * 0x9E3779B97F4A7C15 + with + 0x632BE59BD9B4E019;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }

    public static ulong Mix(ulong seed, string with)
    {
        ulong hash = 14695981039346656037;
        foreach (char letter in with) hash = (hash ^ letter) * 1099511628211;
        return Mix(seed, hash);
    }

    public static double Fraction(ulong lot) => (lot >> 11) * (1.0 / (1UL << 53));
}
