namespace Dravo.Rules;

/// <summary>The curve of experience. A hero's "exp" is what he has gathered inside his level.</summary>
public static class HeroLevels
{
    /// <summary>Experience that leads out of a level; beyond the table no experience does.</summary>
    public static int NeedExperience(int level, GameTables tables) => tables.Row<HeroGrowRow>(level)?.NeedExp ?? int.MaxValue;

    /// <summary>Where more experience leads. At the highest level the bar fills up and the rest is lost.</summary>
    public static (int Level, int Experience) After(int level, int experience, int gained, int highest, GameTables tables)
    {
        long all = (long)experience + gained;
        int need = NeedExperience(level, tables);
        while (all >= need && level < highest)
        {
            all -= need;
            need = NeedExperience(++level, tables);
        }
        return (level, (int)Math.Min(all, need));
    }

    /// <summary>How much more a hero can take: the rest of his level and all levels up to the highest, that one too.</summary>
    public static int Room(int level, int experience, int highest, GameTables tables)
    {
        long room = -experience;
        foreach (HeroGrowRow row in tables.Rows<HeroGrowRow>())
        {
            int at = row.Level;
            if (at == level || (at > level && at <= highest)) room += row.NeedExp;
        }
        return (int)Math.Clamp(room, 0, int.MaxValue);
    }
}
