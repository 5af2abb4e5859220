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
        JsonTree row = Tables.Need("object", id);
        var uid = $"h{Secrets.NewReadable(9)}";
        JsonTree skills = new JsonTree();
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
        var before = Player.Int($"{path}.level");
        var (level, experience) = HeroLevels.After(before, Player.Int($"{path}.exp"), amount, Player.Int("max_hero_level"), Tables);
        Player.Set($"{path}.exp", experience);
        if (level == before) return false;
        Player.Set($"{path}.level", level);
        RefreshHero(uid);
        return true;
    }

    /// <summary>How much experience a hero can still take in.</summary>
    public int HeroExperienceRoom(string uid)
    {
        var path = RequireHero(uid);
        return HeroLevels.Room(Player.Int($"{path}.level"), Player.Int($"{path}.exp"), Player.Int("max_hero_level"), Tables);
    }

    /// <summary>Reckons a hero's properties and power anew after anything that feeds them has changed.</summary>
    public void RefreshHero(string uid)
    {
        var path = $"hero.{uid}";
        var level = Player.Int($"{path}.level");
        foreach (var skill in Player.Keys($"{path}.skill"))
            Player.Set($"{path}.skill.{skill}.usable", level >= (Tables.Row("skill", skill)?.GetInt("activate_level", 0) ?? 0));

        JsonTree properties = HeroNumbers.Properties(Player.Tree(path)!, Tables);
        Player.Set($"{path}.n_cp", properties);
        Player.Set($"{path}.cp", properties.Clone());
        // What the next step would make of him: the client shows it beside its price.
        JsonTree hero = Player.Tree(path)!;
        if (QualitySteps.After(QualityStep.Of(hero), Tables) is { } next) Player.Set($"{path}.next_cp", HeroNumbers.Properties(hero, next, Tables));
        else Player.Remove($"{path}.next_cp");
        Player.Set($"{path}.t_cp", CombatPower.Reckon(Player.Tree(path)!, Tables));
        Player.Set("t_cp", Player.Keys("hero").Sum(hero => Player.Int($"hero.{hero}.t_cp")));
    }

    /// <summary>A hero's stars: those he was awakened to, else those he came with.</summary>
    public int StarOf(string path) => HeroNumbers.StarOf(Player.Tree(path)!, Tables);
}
