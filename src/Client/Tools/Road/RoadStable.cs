namespace Dravo.Client;

/// <summary>What a small part of the coins is for: mounts of the Host and their tricks, and rehearsals of the team.</summary>
public static class RoadStable
{
    private const int Cheapest = 1;
    private static readonly List<string> s_wanted = ["Attack"];

    public static void Train()
    {
        if (!RoadHeroes.IsOpen("MountUI")) return;
        foreach (string kind in ConfigManager.tables.Table<MountTypeRow>().Keys) Orders.Ask("ride/levelup", "mount_type", kind);
        foreach (string trick in Orders.Record.GetSubJsonTree("ride_skill")?.GetKeys() ?? []) Orders.Ask("ride/skilllevelup", "skill_id", trick);
    }

    /// <summary>One a day, for whom rehearsals have helped least.</summary>
    public static void Rehearse(IEnumerable<JsonTree> team)
    {
        if (!RoadHeroes.IsOpen("RefineUI")) return;
        HeroRecord hero = team.MinBy(static hero => hero.GetInt("xilian.attack"))!;
        Orders.Ask("xilian/xilian", "hero_uid", hero.Uid, "type", Cheapest, "times", 1, "save_condition", s_wanted);
    }
}
