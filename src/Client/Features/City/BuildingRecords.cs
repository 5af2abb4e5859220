namespace Dravo.Client;

/// <summary>A building's step as old data files describe it.</summary>
public sealed class B
{
    public string type = "";
    public int upgrade;
    public EffectShow? effect_show;
    public Effect? effect;
}

/// <summary>What a building's step gives.</summary>
public sealed class Effect
{
    public Dictionary<int, string> unlock_building = [];
    public Dictionary<string, string> unlock_build = [];
    public int strength;
    public int array_limit;
}

/// <summary>What of it is shown beforehand.</summary>
public sealed class EffectShow
{
    public int strength;
    public int array_limit;
}
