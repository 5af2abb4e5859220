/*
 * Sums up for each hero what the college's war lessons and the drills add, and stores the result
 * in his record. Teach builds the sums anew from the stored levels and replaces the old ones, so
 * running it twice counts nothing twice. A changed level has no effect on a hero until Teach runs
 * for him again; TownJobs calls TeachDrill once a drill's level has risen.
 */
namespace Dravo.Server.Features;

/// <summary>Writes what the castle teaches into each hero's record, from which his strength is reckoned.</summary>
internal static class Training
{
    private const string Drills = $"{TownJobs.Study}.skills";

    /// <summary>The unit of effects whose value is a share of what the hero has.</summary>
    private const int Share = 2;

    public static void Teach(PlayerWriter player)
    {
        foreach (string hero in player.Keys("hero")) Teach(player, hero);
    }

    /// <summary>Only those learn a drill whose talent it is for.</summary>
    public static void TeachDrill(PlayerWriter player, string drill)
    {
        int? talent = player.Tables.Row<WarTempleSkillRow>(drill)?.Talent;
        foreach (string hero in player.Keys("hero"))
            if (player.Tables.Row<ObjectRow>(player.Text($"hero.{hero}.id"))?.Talent == talent) Teach(player, hero);
    }

    public static void Teach(PlayerWriter player, string hero)
    {
        // Both kinds must be there before Add runs, which looks them up and doesn't create them.
        JsonTree lessons = new JsonTree { ["n_cp"] = new JsonTree(), ["n_cp_p"] = new JsonTree() };
        string id = player.Text($"hero.{hero}.id");
        foreach (JsonTree lesson in player.Tree("town.college.war.skill")?.Values.OfType<JsonTree>() ?? [])
            if (player.Tables.Row<CollegeSkillRow>(lesson.GetString("id")) is { } row && row.EffectHero.Contains(id)) Add(player, lessons, row, lesson.GetInt("level"));
        int? talent = player.Tables.Row<ObjectRow>(id)?.Talent;
        foreach (string drill in player.Keys(Drills))
            if (player.Tables.Row<WarTempleSkillRow>(drill) is { } row && row.Talent == talent) Add(player, lessons, row, player.Int($"{Drills}.{drill}.level"));
        player.Set($"hero.{hero}.{TownLessons.Member}", lessons);
        player.RefreshHero(hero);
    }

    private static void Add(PlayerWriter player, JsonTree lessons, JsonTree row, int level)
    {
        // A level of 0 or an unknown effect adds nothing.
        if (level < 1 || player.Tables.Row<EffectRow>(row.GetString("effect_id")) is not { } effect) return;
        JsonTree kind = lessons.GetSubJsonTree(effect.Unit == Share ? "n_cp_p" : "n_cp")!;
        // Adds to what earlier rows gave for the same type, so lessons and drills count together.
        kind.AddFloat(effect.NumericType, GrownValue.At(effect, level));
    }
}
