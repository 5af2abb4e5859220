namespace Dravo.Server.Neighbours;

/// <summary>Names, talk and guilds of the neighbours, and the road on which they walk, as the books have them.</summary>
internal sealed class NeighbourBook
{
    private const int LongestName = 16;

    // Far enough apart for full villages.
    private const int NamesOfVillage = 300;

    private const int GuildsOfVillage = 20;

    private readonly List<string> _players;
    private readonly List<string> _titles;
    private readonly (List<string> First, List<string> Last) _parts;
    private readonly JsonTree _village;
    private readonly List<JsonTree> _guilds;

    public NeighbourBook(JsonTree village, JsonTree road, (List<string> First, List<string> Last) names)
    {
        _village = village;
        _players = [.. village.GetStringList("players").Distinct(StringComparer.OrdinalIgnoreCase)];
        _titles = village.GetStringList("titles");
        _parts = names;
        Road = new Road(road);
        _guilds = village.GetSubJsonTreeList("guilds");
    }

    public Road Road { get; }

    /// <summary>Each village has guilds of its own, as long as the book has enough.</summary>
    public IEnumerable<JsonTree> Guilds(int village) => Enumerable.Range(0, _guilds.Count == 0 ? 0 : GuildsOfVillage).Select(number => _guilds[(village * GuildsOfVillage + number) % _guilds.Count]);

    /// <summary>Conversations of a channel: lines that answer each other, and the hours of the day that suit them.</summary>
    public List<JsonTree> Talk(string channel) => _village.GetSubJsonTreeList($"talk.{channel}");

    /// <summary>Single lines for a situation, such as "greeting" or "thanks".</summary>
    public List<string> Replies(string situation) => _village.GetStringList($"replies.{situation}");

    /// <summary>What is said of a hero, each line by somebody else.</summary>
    public List<string> Appraisals(string hero) => _village.GetStringList($"appraisals.{hero}");

    /// <summary>Names of a whole village; the first three villages of a server share none.</summary>
    public string[] Names(int village, int count)
    {
        HashSet<string> taken = new HashSet<string>(_players, StringComparer.OrdinalIgnoreCase);
        string[] names = new string[count];
        for (int number = 0; number < count; number++)
        {
            // Those of the book live in the first village.
            if (village == 0 && number < _players.Count) names[number] = _players[number];
            else names[number] = MadeUp(village * NamesOfVillage + number, taken);
        }
        return names;
    }

    // First and last parts meet once each; how they are written depends on the first one.
    private string MadeUp(int number, HashSet<string> taken)
    {
        int first = number % _parts.First.Count;
        string last = _parts.Last[(number / _parts.First.Count + number) % _parts.Last.Count];
        string name = first < _titles.Count ? _titles[first] + last
            : first % 3 == 0 ? $"{last}{first + 10}"
            : first % 3 == 1 ? $"{_parts.First[first]} {last}"
            : _parts.First[first] + last;
        if (name.Length > LongestName) name = name.Replace(" ", "", StringComparison.Ordinal);
        for (int more = 2; !taken.Add(name); more++) name = $"{last}{number + more}";
        return name;
    }
}
