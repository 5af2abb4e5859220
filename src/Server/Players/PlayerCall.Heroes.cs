using Dravo.Rules;
using Dravo.Server.Accounts;

namespace Dravo.Server;

/// <summary>The heroes of a role: new ones, their experience, and the numbers that follow from all they have.</summary>
internal sealed partial class PlayerCall
{
    /// <summary>The uid of the owned hero with that row of "object", or null.</summary>
    public string? FindHero(string id) => Player.Keys("hero").Find(uid => Player.Text($"hero.{uid}.id") == id);

    /// <summary>The path of an owned hero; refuses a uid that the role doesn't own.</summary>
    public string RequireHero(string uid)
    {
        var path = $"hero.{uid}";
        Refusal.Unless(uid.Length > 0 && !uid.Contains('.') && Player.Tree(path) is not null, "s_error_input");
        return path;
    }

    /// <summary>A hero joins. Nobody owns the same one twice.</summary>
    public string AddHero(string id)
    {
        if (FindHero(id) is { } owned) return owned;
        var row = Tables.Need("object", id);
        var uid = $"h{Secrets.NewReadable(9)}";
        var skills = new JsonTree();
        foreach (var skill in row.GetSubJsonTree("skill")?.GetKeys() ?? [])
            skills[skill] = Trees.Of(("skill_id", skill), ("usable", false), ("level", 1));
        Player.Set($"hero.{uid}", Trees.Of(
            ("uid", uid), ("id", id), ("level", 1), ("exp", 0), ("quality", row.GetInt("quality", 1)),
            ("sub_quality", row.GetInt("sub_quality", 0)), ("skill", skills)));
        RefreshHero(uid);
        return uid;
    }

    /// <summary>Gives a hero experience up to the highest level that the player's own level allows; true when a level was won.</summary>
    public bool GainHeroExperience(string uid, int amount)
    {
        var path = RequireHero(uid);
        var highest = Player.Int("max_hero_level");
        var (level, experience) = (Player.Int($"{path}.level"), Player.Int($"{path}.exp") + amount);
        var before = level;
        while (level < highest && experience >= HeroExperienceOf(level)) experience -= HeroExperienceOf(level++);
        Player.Set($"{path}.exp", Math.Min(experience, HeroExperienceOf(level)));
        if (level == before) return false;
        Player.Set($"{path}.level", level);
        RefreshHero(uid);
        return true;
    }

    /// <summary>How much experience a hero can still take in.</summary>
    public int HeroExperienceRoom(string uid)
    {
        var path = RequireHero(uid);
        var level = Player.Int($"{path}.level");
        var room = HeroExperienceOf(level) - Player.Int($"{path}.exp");
        while (++level <= Player.Int("max_hero_level")) room += HeroExperienceOf(level);
        return room;
    }

    /// <summary>Reckons a hero's properties and power anew after anything that feeds them has changed.</summary>
    public void RefreshHero(string uid)
    {
        var path = $"hero.{uid}";
        var row = Tables.Need("object", Player.Text($"{path}.id"));
        var level = Player.Int($"{path}.level");
        foreach (var skill in Player.Keys($"{path}.skill"))
            Player.Set($"{path}.skill.{skill}.usable", level >= (Tables.Row("skill", skill)?.GetInt("activate_level", 0) ?? 0));

        var growth = HeroNumbers.QualityGrowth(row, Tables.Table("memory"), Player.Int($"{path}.quality"), Player.Int($"{path}.sub_quality"));
        var properties = HeroNumbers.Properties(row, growth, level, Tables.Row("hero_awake_grow", StarOf(path))?.GetFloat("grow", 1) ?? 1);
        Player.Set($"{path}.n_cp", properties);
        Player.Set($"{path}.cp", properties.Clone());
        Player.Set($"{path}.t_cp", HeroNumbers.CombatPower(
            properties, Player.Tree($"{path}.skill"), Tables.Table("property_desc"), Tables.Table("skill_levelup")));
        Player.Set("t_cp", Player.Keys("hero").Sum(hero => Player.Int($"hero.{hero}.t_cp")));
    }

    private int HeroExperienceOf(int level) => Tables.Row("hero_grow", level)?.GetInt("need_exp", 0) ?? int.MaxValue;

    /// <summary>A hero's stars: those he was awakened to, else those he came with.</summary>
    public int StarOf(string path) => Player.Int($"{path}.awake.star") is > 0 and var star
        ? star
        : Tables.Need("object", Player.Text($"{path}.id")).GetInt("star", 1);
}
