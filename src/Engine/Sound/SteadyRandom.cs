namespace Dravo.Engine.Sound;

/// <summary>Random numbers that are the same on every machine and in every run, and fast enough for noise.</summary>
public sealed class SteadyRandom
{
    private ulong _state;

    public SteadyRandom(string name, int variant = 0)
    {
        const ulong prime = 1099511628211;
        _state = 14695981039346656037;
        foreach (char letter in name)
        {
            _state = (_state ^ letter) * prime;
        }
        _state = (_state ^ (ulong)(variant + 1)) * prime;
    }

    /// <summary>A number from -1 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 7;
        _state ^= _state << 17;
        return (int)(_state >> 32) / 2147483648f;
    }

    /// <summary>A factor near one: 0.1 gives 0.91 to 1.1.</summary>
    public float Factor(float variation) => MathF.Pow(1 + variation, Next());
}
