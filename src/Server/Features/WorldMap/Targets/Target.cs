namespace Dravo.Server.Features;

/// <summary>
/// A sort of place that teams march to: who may set out for it, who defends it, what a victory takes and what becomes of the team then. A
/// new sort is one class derived from this; like any module it is found by itself. Whatever they have in common is done by
/// <see cref="Marches"/> and <see cref="Siege"/>, which ask for nothing else.
/// </summary>
internal abstract class Target : Module
{
    /// <summary>Its number in what is sent and stored.</summary>
    public abstract CASTLE_TYPE Type { get; }

    /// <summary>Whoever fights there is out: his team counts among those on their way, comes home by the same road and feels its wounds.</summary>
    public virtual bool IsFar => true;

    /// <summary>What a fight has done there counts, whether it was won or not, and for the guild for which it began.</summary>
    public virtual bool EveryBlowCounts => false;

    /// <summary>How many fights there everybody has on one day; null for any number.</summary>
    public virtual DayLimit? Limit => null;

    public static IEnumerable<Target> All(GameWorld world) => world.Endpoints.Modules.OfType<Target>();

    public static Target Of(GameWorld world, CASTLE_TYPE type) => All(world).First(target => target.Type == type);

    /// <summary>Asks all sorts for a place; whoever names one that none of them knows is told that nobody is there.</summary>
    public static Destination Find(GameWorld world, Func<Target, Destination?> ask) => All(world).Select(ask).FirstOrDefault(static place => place is not null) ?? throw new Refusal("s_player_gone");

    /// <summary>The place of that uid if one team may set out for it now; null where it is none of these. A refusal says why it may not.</summary>
    public virtual Destination? ForTeam(PlayerCall call, string uid, JsonTree team) => null;

    /// <summary>The same for a rally.</summary>
    public virtual Destination? ForRally(PlayerCall call, string uid) => null;

    /// <summary>Somebody has set out: alone, with a rally of his own or to join one.</summary>
    public virtual void SetOut(MarchWriter march)
    {
    }

    /// <summary>Nobody was met there: what the way has cost comes back.</summary>
    public virtual void GiveBack(PlayerWriter player)
    {
    }

    /// <summary>Whom a fight would be against; null when nothing is to be had there any more.</summary>
    public abstract JsonTree? Defenders(WorldCall call, Party party);

    /// <summary>Whose march holds the place; "" for nobody's. One who has come during the fight isn't beaten together with those before him.</summary>
    public virtual string Holder(Party party) => "";

    /// <summary>Since the fight began the place has gone, or somebody else has emptied it.</summary>
    public virtual bool IsGone(WorldCall call, Party party) => false;

    /// <summary>The party has won, and takes what there is. Unless it stays to guard something it then goes home.</summary>
    /// <returns>The text of its report, with the name and the level of the place for its gaps.</returns>
    public abstract string Win(SiegeEnd end);

    /// <summary>The party has lost.</summary>
    /// <returns>The same.</returns>
    public abstract string Lose(SiegeEnd end);

    /// <summary>What a team that stays there has of its load when it leaves early, after a share of its time.</summary>
    public virtual double Gathered(double time) => time;

    /// <summary>A team has stayed there for all of its time.</summary>
    public virtual void Finish(MarchWriter march)
    {
    }

    /// <summary>A march turns home: what it holds there is free again, and nobody expects it any more.</summary>
    public virtual void TurnHome(WorldCall call, MarchWriter march)
    {
    }

    /// <summary>Nobody marches in vain. Only the fight itself counts, so a rally that is called off costs nothing.</summary>
    public void RequireTry(PlayerWriter player)
    {
        if (Limit is not { } limit) return;
        // Those who are on their way will need theirs.
        int planned = Marches.Of(player).Count(march => march.Target == this && march.IsBeforeFight);
        Refusal.When(player.Int(limit.Count) + planned >= limit.Most, limit.UsedUp);
    }
}

/// <param name="Count">Where the fights of a day are counted.</param>
/// <param name="UsedUp">What somebody reads who has had all of them.</param>
internal sealed record DayLimit(string Count, int Most, string UsedUp);
