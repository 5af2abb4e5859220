namespace Dravo.Server.Features;

/// <summary>What neighbours do in guilds: their leaders answer requests, and some knock at the doors of people.</summary>
internal sealed class GuildNeighbours : Module
{
    private const int MostWaiting = 3;
    private const int EnoughMembers = 12;
    private static readonly TimeSpan s_firstKnock = TimeSpan.FromMinutes(2);
    private static readonly TimeSpan s_longestPause = TimeSpan.FromHours(12);

    /// <summary>Neighbours whom a guild of people may still win over, also from one that all people have left.</summary>
    public static IEnumerable<string> Free(GameWorld world, string nation)
    {
        HashSet<int> taken = world.Village.Guilds(nation).SelectMany(static guild => guild.Members).ToHashSet();
        return world.Village.In(nation).Walkers.Where(neighbour => !taken.Contains(neighbour.Number)).Select(static neighbour => neighbour.Uid)
            .Where(uid => !world.Records.IsStored(uid) || Guild.Of(world, uid) is not { HasPeople: true });
    }

    /// <summary>The news of a new guild goes round.</summary>
    public static void Begin(WorldCall call, Guild guild) => Knock(call, guild.Uid, s_firstKnock);

    /// <summary>A leader who is a neighbour thinks about a request; people answer for themselves.</summary>
    public static void AnswerLater(WorldCall call, Guild guild, string applicant)
    {
        if (guild.IsLedByNeighbour) call.World.Due.Add(call, call.Now.AddSeconds(40 + call.World.Dice.Below(200)), "guild.answer", Trees.Of(("gid", guild.Uid), ("uid", applicant)));
    }

    /// <summary>A member greets whoever has just come in.</summary>
    public static void Welcome(WorldCall call, Guild guild)
    {
        List<string> hosts = guild.Members.Where(call.World.Village.Has).ToList();
        if (hosts.Count > 0) VillageVoices.SayLater(call, guild.Uid, hosts[call.World.Dice.Below(hosts.Count)], "welcome");
    }

    public static void SayHello(WorldCall call, Guild guild, string uid) => VillageVoices.SayLater(call, guild.Uid, uid, "join");

    [Due("guild.answer")]
    private void Answer(WorldCall call, JsonTree what)
    {
        if (Guild.Find(World, what.GetString("gid")) is not { } guild || !guild.Applicants.Contains(what.GetString("uid"))) return;
        // People may lead it by now.
        if (!guild.IsLedByNeighbour) return;
        PlayerWriter applicant = call.Other(what.GetString("uid"));
        if (guild.IsFull)
        {
            guild.Forget(call, applicant);
            applicant.SendMail("guild_refused", ("ps_0", guild.Name));
            return;
        }
        guild.Admit(call, applicant);
        applicant.SendMail("guild_joined", ("ps_0", guild.Name));
        Welcome(call, guild);
    }

    [Due("guild.knock")]
    private void Knock(WorldCall call, JsonTree what)
    {
        if (Guild.Find(World, what.GetString("gid")) is not { } guild) return;
        List<string> free = guild.HasPeople ? Free(World, guild.Nation).Take(60).ToList() : [];
        if (free.Count > 0 && guild.Members.Count < EnoughMembers && !guild.IsFull && guild.Applicants.Count < MostWaiting)
        {
            PlayerWriter neighbour = call.Other(free[World.Dice.Below(free.Count)]);
            if (guild.TakesEverybody)
            {
                guild.Admit(call, neighbour);
                SayHello(call, guild, neighbour.Uid);
            }
            else if (!guild.Applicants.Contains(neighbour.Uid))
            {
                guild.Ask(call, neighbour);
            }
        }
        TimeSpan pause = TimeSpan.FromSeconds(what.GetInt("pause") * 3);
        Knock(call, guild.Uid, pause < s_longestPause ? pause : s_longestPause);
    }

    private static void Knock(WorldCall call, string gid, TimeSpan pause) =>
        call.World.Due.Add(call, call.Now + pause, "guild.knock", Trees.Of(("gid", gid), ("pause", (int)pause.TotalSeconds)));
}
