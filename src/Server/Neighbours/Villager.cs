using Dravo.Server.Players;

namespace Dravo.Server.Neighbours;

/// <summary>What lists need of a neighbour, so that nobody has to make his whole record for a row.</summary>
internal sealed class Villager
{
    public Villager(Neighbour neighbour, JsonTree record, DateTime lastSeen, long id)
    {
        Neighbour = neighbour;
        Heroes = record.GetSubJsonTreeList("hero").ConvertAll(hero => (hero.GetString("id"), hero.GetInt("t_cp")));
        TeamPower = Heroes.Select(hero => hero.Power).OrderDescending().Take(Neighbour.Team).Sum();
        Role = new Role
        {
            Uid = neighbour.Uid, Id = id, Account = "", Nation = neighbour.Nation, LoginTime = lastSeen,
            Name = record.GetString("name"), HeadId = record.GetString("head_id"), Level = record.GetInt("level"), Power = record.GetInt("t_cp"),
        };
    }

    public Neighbour Neighbour { get; }
    public Role Role { get; }

    /// <summary>Rows of "object" and the power of his hero.</summary>
    public IReadOnlyList<(string Id, int Power)> Heroes { get; }

    /// <summary>Power of his six best heroes.</summary>
    public int TeamPower { get; }
}
