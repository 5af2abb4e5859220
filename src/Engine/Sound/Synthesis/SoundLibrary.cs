using System.Collections.Concurrent;
using Dravo.Engine.Sound.Effects;

namespace Dravo.Engine.Sound.Synthesis;

/// <summary>All sounds of the game, built at once on all cores while the game loads.</summary>
public sealed class SoundLibrary
{
    private readonly Dictionary<string, Family> _families;
    private readonly SoundBuilder _builder;
    private readonly string _folder;

    /// <param name="told">Hears of mistakes in descriptions, which are left out; without it the first one is an error.</param>
    public SoundLibrary(string home, Action<string>? told = null)
    {
        _folder = Path.Combine(home, "sounds");
        Materials = JsonFile.Read<Dictionary<string, RingingMaterial>>(Path.Combine(home, "materials.json"), told);
        _families = JsonFile.Read<Dictionary<string, Family>>(Path.Combine(home, "families.json"), told);
        Descriptions = JsonFile.ReadFolder<SoundDescription>(_folder, told);
        _builder = new SoundBuilder(new LayerMixer(new LayerRenderer(Materials)));
    }

    public IReadOnlyDictionary<string, RingingMaterial> Materials { get; }

    public IReadOnlyDictionary<string, SoundDescription> Descriptions { get; }

    public SoundDescription Find(string name) => Descriptions.GetValueOrDefault(name) ?? throw new UnknownNameException("sound", name);

    public Family FamilyOf(string name)
    {
        string family = name.Split('_')[0];
        return _families.TryGetValue(family, out Family? found)
            ? found
            : throw new ContentException($"there is no family '{family}' in families.json");
    }

    /// <summary>Builds a sound; a mistake in its description stops with file and line.</summary>
    /// <param name="take">Which of the different takes, from 0.</param>
    public Recording Build(string name, int take = 0)
    {
        SoundDescription description = Find(name);
        try
        {
            return _builder.Build(name, description, FamilyOf(name), take);
        }
        catch (Exception mistake)
        {
            throw JsonFile.Locate(mistake, Path.Combine(_folder, $"{name}.json"));
        }
    }

    /// <returns>For each name its takes.</returns>
    public IReadOnlyDictionary<string, Recording[]> BuildAll()
    {
        Dictionary<string, Recording[]> all = Descriptions.ToDictionary(entry => entry.Key, entry => new Recording[entry.Value.Takes]);
        (string Name, int Take)[] jobs = all
            .OrderByDescending(entry => Descriptions[entry.Key].Loop) // the longest first, so that no core ends alone
            .SelectMany(entry => Enumerable.Range(0, entry.Value.Length).Select(take => (entry.Key, take)))
            .ToArray();
        try
        {
            Parallel.ForEach(Partitioner.Create(jobs, EnumerablePartitionerOptions.NoBuffering), job =>
            {
                all[job.Name][job.Take] = Build(job.Name, job.Take);
            });
        }
        catch (AggregateException several)
        {
            throw several.InnerExceptions[0];
        }
        return all;
    }
}
