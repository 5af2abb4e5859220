using System.Security.Cryptography;

namespace Dravo.Server;

/// <summary>Random numbers of the game's rules, repeatable from a seed. Tokens and codes never come from here.</summary>
public sealed class Dice
{
    private ulong _state;

    public Dice(ulong? seed = null) =>
        _state = seed ?? BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(8));

    /// <summary>A whole number from 0 up to, but not including, <paramref name="count"/>.</summary>
    public int Below(int count) => count <= 1 ? 0 : (int)(Next() % (ulong)count);

    /// <summary>A whole number between both bounds, both included.</summary>
    public int Between(int low, int high) => low + Below(high - low + 1);

    /// <summary>A fraction from 0 up to, but not including, 1.</summary>
    public double Fraction() => (Next() >> 11) * (1.0 / (1UL << 53));

    public bool Chance(double share) => Fraction() < share;

    /// <summary>Whoever puts back an earlier state draws the same again.</summary>
    internal ulong State
    {
        get => _state;
        set => _state = value;
    }

    /// <summary>The numbers from 0 up to, but not including, <paramref name="count"/> in an order by chance; each is drawn when it is asked for.</summary>
    public IEnumerable<int> Order(int count)
    {
        // What stands at a place where another number was left.
        Dictionary<int, int> moved = [];
        for (int left = count; left > 0; left--)
        {
            int place = Below(left);
            yield return moved.GetValueOrDefault(place, place);
            moved[place] = moved.GetValueOrDefault(left - 1, left - 1);
        }
    }

    // SplitMix64: one addition and three mixing steps; every state gives a different number.
    private ulong Next()
    {
        ulong mixed = _state += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }
}
