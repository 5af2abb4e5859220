namespace Dravo.Client;

/// <summary>How often each hero, and each class, was on the winning side of fair fights, and how long these took.</summary>
public sealed class WinRates
{
    private readonly SortedDictionary<string, (int Won, int Fought)> m_rates = new(StringComparer.Ordinal);
    private readonly List<float> m_lengths = [];

    /// <summary>Shares of won fights; a class is called "class 1", a hero "1 knight_m".</summary>
    public IEnumerable<(string Who, float Won)> All => m_rates.Select(static rate => (rate.Key, (float)rate.Value.Won / rate.Value.Fought));

    /// <summary>Seconds that half of the fights stay below.</summary>
    public float MedianLength => Length(0.5f);

    private static int Limit => ConfigManager.misc.ArenaMaxBattleTime;

    public static WinRates Of(int fights, uint seed)
    {
        var teams = new RandomTeams(seed);
        var rates = new WinRates();
        for (int fight = 1; fight <= fights; fight++)
        {
            (string[] a, string[] b, int level, _) = teams.Fair();
            rates.Add(a, b, HeadlessBattle.Fight(HeadlessBattle.Between(HeadlessBattle.Side("a", level, a), HeadlessBattle.Side("b", level, b), fight, Limit)));
            World.Current.Step(BattleTime.NominalFrame);
        }
        return rates;
    }

    /// <summary>How often a team of all classes beats six heroes of one. They attack in turn, since whoever attacks loses when time runs out.</summary>
    public static float OfMixedTeams(int talent, int fights, uint seed)
    {
        var teams = new RandomTeams(seed);
        int won = 0;
        for (int fight = 1; fight <= fights; fight++)
        {
            int level = 10 + (80 * fight / fights);
            JsonTree mixed = HeadlessBattle.Side("mixed", level, teams.Mixed());
            JsonTree alike = HeadlessBattle.Side("alike", level, teams.SixOfAKind(talent));
            bool isAttacking = fight % 2 == 0;
            FieldBattleState battle = HeadlessBattle.Fight(isAttacking ? HeadlessBattle.Between(mixed, alike, fight, Limit) : HeadlessBattle.Between(alike, mixed, fight, Limit));
            if (battle.Result == "success" == isAttacking) won++;
            World.Current.Step(BattleTime.NominalFrame);
        }
        return (float)won / fights;
    }

    public void Add(string[] a, string[] b, BattleState battle)
    {
        m_lengths.Add(battle.useBattleTimeF);
        foreach (string hero in a.Except(b)) Count(hero, battle.Result == "success");
        foreach (string hero in b.Except(a)) Count(hero, battle.Result != "success");
    }

    public override string ToString()
    {
        string length = m_lengths.Count == 0 ? "no" : $"{Length(0.05f):f0} to {Length(0.95f):f0} s, half within {MedianLength:f0} s";
        return $"fair fights: {length}\n" + string.Join('\n', m_rates.Select(static r =>
            string.Create(CultureInfo.InvariantCulture, $"{r.Key,-24} {100.0 * r.Value.Won / r.Value.Fought,5:f1} % of {r.Value.Fought}")));
    }

    private float Length(float share)
    {
        m_lengths.Sort();
        return m_lengths[(int)(m_lengths.Count * share)];
    }

    private void Count(string hero, bool hasWon)
    {
        ObjectRow row = ConfigManager.tables.Row<ObjectRow>(hero)!;
        foreach (string key in (string[])[$"class {row.Talent}", $"{row.Talent} {row.ResPath}"])
        {
            (int won, int fought) = m_rates.GetValueOrDefault(key);
            m_rates[key] = (won + (hasWon ? 1 : 0), fought + 1);
        }
    }
}
