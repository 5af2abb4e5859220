using Dravo.Server.Accounts;

namespace Dravo.Server.Players;

/// <summary>The heroes of a role: new ones, their experience, and the numbers that follow from all they have.</summary>
internal static class OwnedHeroes
{
    /// <summary>The uid of the owned hero with that row of "object", or null.</summary>
    public static string? FindHero(this PlayerWriter player, string id) => player.Keys("hero").Find(uid => player.Text($"hero.{uid}.id") == id);

    /// <summary>The path of an owned hero; refuses a uid that the role doesn't own.</summary>
    public static string RequireHero(this PlayerWriter player, string uid)
    {
        string path = $"hero.{uid}";
        Refusal.Unless(uid.Length > 0 && !uid.Contains('.') && player.Tree(path) is not null, "s_error_input");
        return path;
    }

    /// <summary>A hero joins. Nobody owns the same one twice.</summary>
    public static string AddHero(this PlayerWriter player, string id)
    {
        if (player.FindHero(id) is { } owned) return owned;
        ObjectRow row = player.Tables.Need<ObjectRow>(id);
        string uid = $"h{Secrets.NewReadable(9)}";
        JsonTree skills = new JsonTree();
        foreach (string skill in row.Skill?.GetKeys() ?? [])
            skills[skill] = Trees.Of(("skill_id", skill), ("usable", false), ("level", 1));
        player.Set($"hero.{uid}", Trees.Of(
            ("uid", uid), ("id", id), ("level", 1), ("exp", 0), ("quality", row.Quality),
            ("sub_quality", row.SubQuality), ("skill", skills)));
        player.RefreshHero(uid);
        player.Did("hero.join", of: id);
        return uid;
    }

    /// <summary>Gives a hero experience up to the highest level that the player's own level allows; true when a level was won.</summary>
    public static bool GainHeroExperience(this PlayerWriter player, string uid, int amount)
    {
        string path = player.RequireHero(uid);
        int before = player.Int($"{path}.level");
        (int level, int experience) = HeroLevels.After(before, player.Int($"{path}.exp"), amount, player.Int("max_hero_level"), player.Tables);
        player.Set($"{path}.exp", experience);
        if (level == before) return false;
        player.Set($"{path}.level", level);
        player.RefreshHero(uid);
        return true;
    }

    /// <summary>How much experience a hero can still take in.</summary>
    public static int HeroExperienceRoom(this PlayerWriter player, string uid)
    {
        string path = player.RequireHero(uid);
        return HeroLevels.Room(player.Int($"{path}.level"), player.Int($"{path}.exp"), player.Int("max_hero_level"), player.Tables);
    }

    /// <summary>Reckons a hero's properties and power anew after anything that feeds them has changed.</summary>
    public static void RefreshHero(this PlayerWriter player, string uid)
    {
        string path = $"hero.{uid}";
        // The tables know him no more, and his owner has not come in since.
        if (player.Tables.Row<ObjectRow>(player.Text($"{path}.id")) is null) return;
        int level = player.Int($"{path}.level");
        foreach (string skill in player.Keys($"{path}.skill"))
            player.Set($"{path}.skill.{skill}.usable", level >= (player.Tables.Row<SkillRow>(skill)?.ActivateLevel ?? 0));

        HeroRecord hero = player.Tree(path)!;
        HeroSums sums = HeroStrength.Of(hero, player.Tables);
        player.Set($"{path}.n_cp", sums.Amounts);
        if (sums.Shares.Count > 0 || player.Has($"{path}.n_cp_p")) player.Set($"{path}.n_cp_p", sums.Shares);
        player.Set($"{path}.cp", sums.Whole());
        // What the next step would make of him: the client shows it beside its price.
        if (QualitySteps.After(QualityStep.Of(hero), player.Tables) is { } next) player.Set($"{path}.next_cp", HeroStrength.Of(hero, next, player.Tables).Whole());
        else player.Remove($"{path}.next_cp");
        player.Set($"{path}.t_cp", CombatPower.Reckon(player.Tree(path)!, player.Tables));
        player.Set("t_cp", player.Trees("hero").Sum(static other => other.GetInt("t_cp")));
        Ranking.Follow(player, uid);
    }

    /// <summary>A hero's stars: those he was awakened to, else those he came with.</summary>
    public static int StarOf(this PlayerWriter player, string path) => HeroNumbers.StarOf(player.Tree(path)!, player.Tables);
}
