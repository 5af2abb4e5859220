using Dravo.Server.Features;

namespace Dravo.Server.Neighbours;

/// <summary>What lists need of a neighbour, so that nobody has to make his whole record for a row.</summary>
internal sealed class Villager
{
    public Villager(Neighbour neighbour, string face, List<JsonTree> heroes, DateTime lastSeen, long id)
    {
        Neighbour = neighbour;
        Heroes = heroes.ConvertAll(hero => (hero.As<HeroRecord>().Id, hero.As<HeroRecord>().TCp));
        Role = new Role
        {
            Uid = neighbour.Uid,
            Id = id,
            Account = "",
            Nation = neighbour.Nation,
            LoginTime = lastSeen,
            Name = neighbour.Name,
            HeadId = face,
            Level = neighbour.Level,
            Power = Heroes.Sum(hero => hero.Power),
            TeamPower = Heroes.Select(hero => hero.Power).OrderDescending().Take(Neighbour.Team).Sum(),
            Heroes = heroes.Count,
            NobleTeams = Math.Min(NobleArena.Teams, heroes.Count),
            Nobility = neighbour.Place.Whole("nobility"),
            // His Host wears it.
            Title = heroes.Select(hero => hero.GetString($"{Belongings.Path}.title")).FirstOrDefault(title => title.Length > 0, ""),
        };
    }

    public Neighbour Neighbour { get; }
    public Role Role { get; }

    /// <summary>Rows of "object" and the power of his hero.</summary>
    public IReadOnlyList<(string Id, int Power)> Heroes { get; }

    /// <summary>Power of his six best heroes.</summary>
    public int TeamPower => Role.TeamPower;
}
