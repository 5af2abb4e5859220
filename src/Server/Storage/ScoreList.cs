namespace Dravo.Server.Storage;

/// <summary>Points of a role, or of whatever else is ranked, and when it reached them.</summary>
internal readonly record struct Score(string Uid, long Points, DateTime Time) : IComparable<Score>
{
    /// <summary>The better one first; of two equals the one that was there earlier.</summary>
    public int CompareTo(Score other)
    {
        int order = other.Points.CompareTo(Points);
        if (order == 0) order = Time.CompareTo(other.Time);
        return order != 0 ? order : string.CompareOrdinal(Uid, other.Uid);
    }
}

/// <summary>
/// One ranking, always in order. It lies in blocks of a few hundred scores, so that a change moves only a block, and a rank
/// is the sum of the blocks before.
/// </summary>
internal sealed class ScoreList
{
    private const int LargestBlock = 512;

    private readonly Dictionary<string, Score> _byUid = [];
    private readonly List<List<Score>> _blocks = [[]];
    private readonly Dictionary<string, int> _counts = [];

    public int Count => _byUid.Count;

    /// <summary>Everybody, the best first.</summary>
    public IEnumerable<Score> All => _blocks.SelectMany(static block => block);

    /// <summary>How many are of a kind to which they belong for good; counted anew only after somebody has come or gone.</summary>
    public int CountOf(string kind, Func<string, bool> isOfIt)
    {
        if (!_counts.TryGetValue(kind, out int count)) _counts[kind] = count = _byUid.Keys.Count(isOfIt);
        return count;
    }

    public Score? Find(string uid) => _byUid.TryGetValue(uid, out Score score) ? score : null;

    /// <summary>The rank, from 0; -1 for who is not in the list.</summary>
    public int RankOf(string uid)
    {
        if (!_byUid.TryGetValue(uid, out Score score)) return -1;
        int block = BlockOf(score);
        int before = 0;
        for (int i = 0; i < block; i++) before += _blocks[i].Count;
        return before + _blocks[block].BinarySearch(score);
    }

    /// <summary>How many have more points.</summary>
    public int CountAbove(long points)
    {
        // Nobody was there earlier, so it comes before all who have the same.
        Score first = new Score("", points, DateTime.MinValue);
        int number = BlockOf(first);
        return _blocks.Take(number).Sum(static block => block.Count) + ~_blocks[number].BinarySearch(first);
    }

    /// <summary>So many scores from a rank on; fewer at the end.</summary>
    public List<Score> Range(int first, int count)
    {
        List<Score> found = [];
        int skipped = Math.Max(0, first);
        foreach (List<Score> block in _blocks)
        {
            if (found.Count >= count) break;
            if (skipped < block.Count) found.AddRange(block.GetRange(skipped, Math.Min(block.Count - skipped, count - found.Count)));
            skipped = Math.Max(0, skipped - block.Count);
        }
        return found;
    }

    /// <summary>A role with so many before and behind it; nothing for who is not in the list.</summary>
    public List<Score> Around(string uid, int each)
    {
        int rank = RankOf(uid);
        if (rank < 0) return [];
        int first = Math.Max(0, rank - each);
        return Range(first, rank + each + 1 - first);
    }

    internal void Put(Score score)
    {
        if (!Take(score.Uid)) _counts.Clear();
        _byUid[score.Uid] = score;
        int number = BlockOf(score);
        List<Score> block = _blocks[number];
        block.Insert(~block.BinarySearch(score), score);
        if (block.Count <= LargestBlock) return;
        _blocks.Insert(number + 1, block.GetRange(LargestBlock / 2, block.Count - LargestBlock / 2));
        block.RemoveRange(LargestBlock / 2, block.Count - LargestBlock / 2);
    }

    internal void Remove(string uid)
    {
        if (Take(uid)) _counts.Clear();
    }

    private bool Take(string uid)
    {
        if (!_byUid.Remove(uid, out Score score)) return false;
        int number = BlockOf(score);
        _blocks[number].RemoveAt(_blocks[number].BinarySearch(score));
        if (_blocks[number].Count == 0 && _blocks.Count > 1) _blocks.RemoveAt(number);
        return true;
    }

    // The first block whose last score doesn't come before this one.
    private int BlockOf(Score score)
    {
        (int low, int high) = (0, _blocks.Count - 1);
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (_blocks[middle][^1].CompareTo(score) < 0) low = middle + 1;
            else high = middle;
        }
        return low;
    }
}
