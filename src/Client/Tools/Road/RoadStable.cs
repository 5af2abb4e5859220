namespace Dravo.Client;

/// <summary>What coins are left for: mounts of the Host and their tricks, and rehearsals of the team.</summary>
public static class RoadStable
{
    /// <summary>A rehearsal costs at most this part of the purse.</summary>
    private const int Share = 10;

    private const int Cheapest = 1;
    private static readonly List<string> s_wanted = ["Attack"];

    public static void Train()
    {
        if (!RoadHeroes.IsOpen("MountUI")) return;
        foreach (string kind in ConfigManager.tables.Table<MountTypeRow>().Keys) Orders.Ask("ride/levelup", "mount_type", kind);
        foreach (string trick in Orders.Record.GetSubJsonTree("ride_skill")?.GetKeys() ?? []) Orders.Ask("ride/skilllevelup", "skill_id", trick);
    }

    public static void Rehearse(IEnumerable<JsonTree> team)
    {
        if (!RoadHeroes.IsOpen("RefineUI")) return;
        XilianRow grade = ConfigManager.tables.Need<XilianRow>($"{Cheapest}");
        foreach (HeroRecord hero in team)
            if (Rehearsals.BandOf(hero.Level, ConfigManager.tables) is { } band && Rehearsals.Price(grade, band, 1) * Share <= Orders.Record.GetInt("money"))
                Orders.Ask("xilian/xilian", "hero_uid", hero.Uid, "type", Cheapest, "times", 1, "save_condition", s_wanted);
    }
}
