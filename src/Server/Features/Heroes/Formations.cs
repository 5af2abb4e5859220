using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>The teams that a player lines up: one formation for each mode, and a few teams saved by name.</summary>
internal sealed class Formations : Module
{
    public const int LargestTeam = 6;

    /// <summary>In letters, whatever language they are of.</summary>
    public const int LongestName = 12;

    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("mode_form", new JsonTree());
        player.SetMissing("formation", new JsonTree());
    }

    /// <summary>A new friend takes a free place in the campaign's team by himself.</summary>
    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name != "hero.join" || player.FindHero(deed.Of) is not { } hero) return;
        if (player.Keys("mode_form.mainline.0.heroes").Count is not (> 0 and < LargestTeam)) return;
        JsonTree heroes = player.Tree("mode_form.mainline.0.heroes")!.CopyTrees();
        heroes[hero] = new JsonTree();
        LeadUpTheTower(player, heroes);
        player.Set("mode_form.mainline.0.heroes", heroes);
    }

    /// <summary>The first climb is made with the campaign's team. Until the player chooses another there, both go on being the same.</summary>
    private static void LeadUpTheTower(PlayerWriter player, JsonTree heroes)
    {
        List<string> climbers = player.Keys($"mode_form.{Tower.Mode}.0.heroes");
        if (player.Keys($"mode_form.{Tower.Mode}").Count == 1 && climbers.ToHashSet().SetEquals(player.Keys("mode_form.mainline.0.heroes")))
            player.Set($"mode_form.{Tower.Mode}.0.heroes", heroes.CopyTrees());
    }

    /// <summary>Puts the first heroes of a new player into his campaign team.</summary>
    public static void LineUpFirstTeam(PlayerWriter player)
    {
        JsonTree heroes = new JsonTree();
        foreach (string hero in player.Keys("hero").Take(LargestTeam)) heroes[hero] = new JsonTree();
        player.Set("mode_form.mainline.0.heroes", heroes);
    }

    // Where a mode wants several teams, each gets its share of strong and weak heroes.
    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        List<string> heroes = player.Keys("hero");
        foreach ((string mode, int teams) in World.Content.Features.TeamsOfMode)
        {
            for (int team = 0; team < teams && team < heroes.Count; team++)
            {
                JsonTree members = new JsonTree();
                for (int hero = team; hero < heroes.Count && members.Count < LargestTeam; hero += teams) members[heroes[hero]] = new JsonTree();
                player.Set($"mode_form.{mode}.{team}.heroes", members);
            }
        }
        JsonTree saved = new JsonTree();
        foreach (string hero in heroes.Take(LargestTeam)) saved[hero] = new JsonTree();
        player.Set("formation.1", Trees.Of(("name", "The Six"), ("team", saved)));
    }

    /// <summary>The owned heroes of a mode's first team.</summary>
    public static List<string> Team(PlayerWriter player, string mode) =>
        player.Keys($"mode_form.{mode}.0.heroes").FindAll(hero => player.Has($"hero.{hero}"));

    /// <summary>Puts one team of a mode in place of the old one; nobody may stand in another team of that mode.</summary>
    public static void SaveTeam(PlayerWriter player, string mode, int number, RequestBody sent)
    {
        JsonTree heroes = CheckTeam(player, sent);
        Refusal.When(heroes.Count == 0, "s_at_last_select_a_hero");
        foreach (string other in player.Keys($"mode_form.{mode}"))
            Refusal.When(other != $"{number}" && player.Keys($"mode_form.{mode}.{other}.heroes").Exists(heroes.ContainsKey), "s_error_can_not_use_same_hero");
        player.Set($"mode_form.{mode}.{number}.heroes", heroes);
    }

    [Endpoint("formation/update_mode_formation")]
    private void SaveForMode(PlayerCall call)
    {
        string mode = call.Body.GetString("mode");
        RequestBody sent = call.Body.GetSubJsonTree("formation");
        Refusal.Unless(World.Content.Features.TeamsOfMode.TryGetValue(mode, out int most) && sent.Count <= most, "s_error_input");
        // Each fight against a boss names its team; what is kept there are wounds.
        Refusal.When(mode is BossVisit.OfWorld or BossVisit.OfGuild, "s_error_input");
        JsonTree formation = new JsonTree();
        HashSet<string> placed = new HashSet<string>();
        foreach (string number in sent.Keys)
        {
            Refusal.Unless(int.TryParse(number, out int place) && place >= 0 && place < most && number == $"{place}", "s_error_input");
            JsonTree heroes = CheckTeam(call.Player, sent.GetSubJsonTree($"{number}.heroes"));
            // Nobody fights in two teams at once.
            Refusal.Unless(heroes.GetKeys().TrueForAll(placed.Add), "s_error_can_not_use_same_hero");
            formation[number] = Trees.Of(("heroes", heroes));
        }
        if (mode == Mainline.Mode && formation.GetSubJsonTree("0.heroes") is { Count: > 0 } fighters) LeadUpTheTower(call.Player, fighters);
        call.Player.Set($"mode_form.{mode}", formation);
    }

    [Endpoint("formation/updateFormation")]
    private void SaveNamed(PlayerCall call)
    {
        int number = call.Body.GetInt("no");
        int saved = call.Player.Keys("formation").Count;
        Refusal.Unless(number >= 1 && number <= Math.Min(saved + 1, call.Tables.Misc.EditTeamMaxCount), "s_error_input");
        string known = call.Player.Text($"formation.{number}.name");
        string name = call.Body.GetString("name", known);
        // One that he has stays, though nobody could take it today.
        if (name != known || known.Length == 0) name = TypedText.CheckName(World, name, "s_team_name_can_not_empty", call.Player.Text(BadWords.Language));
        Refusal.When(name != known && TypedText.Length(name) > LongestName, "s_team_name_length");
        call.Player.Set($"formation.{number}", Trees.Of(("name", name), ("team", CheckTeam(call.Player, call.Body.GetSubJsonTree("team")))));
    }

    /// <summary>The uids of a sent team with nothing else of what was sent; refuses heroes that the player doesn't own.</summary>
    public static JsonTree CheckTeam(PlayerWriter player, RequestBody sent)
    {
        JsonTree team = new JsonTree();
        foreach (string hero in sent.Keys)
        {
            player.RequireHero(hero);
            team[hero] = new JsonTree();
        }
        Refusal.When(team.Count > LargestTeam, "s_error_input");
        return team;
    }
}
