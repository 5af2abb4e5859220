namespace Dravo.Rules;

/// <summary>
/// The generator behind every roll of a battle. The same seed gives the same battle on every machine, so neither the
/// steps nor their rounding may ever change. For anything but battles use a generator of your own.
/// </summary>
public sealed class XRandom
{
    /// <summary>A little below 2^-32, so that the highest state gives 1.</summary>
    private const double Scale = 2.328306435454494e-10;

    private uint _seed1;
    private uint _seed2;

    public XRandom() { }

    public XRandom(uint seed) => SetSeed(seed);

    /// <summary>In (0, 1].</summary>
    public float value => (float)((NextState() + 1.0) * Scale);

    /// <summary>Where in its row the generator stands.</summary>
    public (uint, uint) State
    {
        get => (_seed1, _seed2);
        set => (_seed1, _seed2) = value;
    }

    public static XRandom NewXRandom()
    {
        XRandom random = new XRandom();
        random.InitSeed();
        return random;
    }

    public void SetSeed(uint seed)
    {
        _seed1 = (seed >> 16) + 7759;
        _seed2 = (seed & 0xFFFF) + 9283;
    }

    /// <summary>Takes a new seed and tells it, so that the battle can be fought again.</summary>
    public uint InitSeed()
    {
        uint seed = RulesHost.NewSeed();
        SetSeed(seed);
        return seed;
    }

    public float Range(float a, float b) => (b - a) * value + a;

    /// <summary>Both ends included, each half as likely as a number between them.</summary>
    public int GetRangedInt(int a, int b) => (int)Math.Round((double)(((float)b - a) * value + a));

    private uint NextState()
    {
        _seed1 = 36969 * (_seed1 & 0xFFFF) + (_seed1 >> 16);
        _seed2 = 18000 * (_seed2 & 0xFFFF) + (_seed2 >> 16);
        return unchecked((_seed1 << 16) + _seed2);
    }
}
