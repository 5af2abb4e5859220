namespace Dravo.Client;

/// <summary>Makes up teams, the same ones for the same seed.</summary>
public sealed class RandomTeams
{
    private readonly XRandom m_chance;
    private readonly string[] m_heroes;
    private readonly string[] m_everybody;

    public RandomTeams(uint seed)
    {
        m_chance = new XRandom(seed);
        ObjectRow[] rows = [.. ConfigManager.tables.Rows<ObjectRow>()];
        m_heroes = [.. rows.Where(static r => r.Type == "hero").Select(static r => r.Id)];
        m_everybody = [.. rows.Where(static r => r.Type is "hero" or "monster").Select(static r => r.Id)];
    }

    /// <summary>Six different heroes a side, all of one level.</summary>
    public (string[] A, string[] B, int LevelA, int LevelB) Fair()
    {
        int level = m_chance.GetRangedInt(1, 100);
        return (Six(), Six(), level, level);
    }

    /// <summary>One hero of each of the six classes.</summary>
    public string[] Mixed() => [.. Enumerable.Range(1, 6).Select(talent => Pick(OfClass(talent)))];

    /// <summary>Six heroes of one class; some come twice, since no class has six.</summary>
    public string[] SixOfAKind(int talent)
    {
        string[] kind = OfClass(talent);
        int first = m_chance.GetRangedInt(0, kind.Length);
        return [.. Enumerable.Range(first, 6).Select(place => kind[place % kind.Length])];
    }

    /// <summary>Anybody against anybody.</summary>
    public (string[] A, string[] B, int LevelA, int LevelB) Wild() => (Some(), Some(), m_chance.GetRangedInt(1, 100), m_chance.GetRangedInt(1, 100));

    private string[] Six()
    {
        HashSet<string> six = new HashSet<string>();
        while (six.Count < 6) six.Add(Pick(m_heroes));
        return [.. six];
    }

    private string[] Some() => [.. Enumerable.Range(0, m_chance.GetRangedInt(1, 7)).Select(_ => Pick(m_everybody))];

    private string[] OfClass(int talent) => [.. m_heroes.Where(id => ConfigManager.tables.Row<ObjectRow>(id)!.Talent == talent)];

    private string Pick(string[] from) => from[Math.Min((int)(m_chance.value * from.Length), from.Length - 1)];
}
