/*
 * Saves, reads and removes teams through ModeFormationController. Changes go to the server and
 * come back later by a callback or a message, so each test waits for that before it looks at the
 * result. Where the server would not allow a state, the test writes it straight into the player's
 * record and checks how it is read.
 */
namespace Dravo.Tests.Modes;

/// <summary>Teams for modes, saved by and read from the real server.</summary>
[Collection("client")]
public sealed class ModeFormationTests
{
    [Fact]
    public void Teams_are_saved_read_checked_and_removed()
    {
        using PlayingClient player = new PlayingClient();
        player.Command("activateAllHeros");
        ModeFormationController teams = player.Actor.GetModeFormationController()!;
        string[] heroes = [.. player.Actor.GetHeroController()!.Select(hero => hero.GetString("uid"))];
        // A mode without any saved team gives null for the formation but an empty team, so callers
        // may ask for a team at once.
        Assert.Null(teams.GetModeFormation("nobility"));
        Assert.Empty(teams.GetHeroTeam("nobility", 0));
        Assert.Equal("s_at_last_select_a_hero", teams.IsValidFormation("nobility", 3));

        // Team 0 gets heroes 0 and 3, team 1 gets 1 and 4, team 2 gets 2 and 5; the player needs
        // at least six.
        for (int i = 0; i < 3; i++) Save(player, "nobility", i, heroes[i], heroes[i + 3]);
        Assert.Equal((3, "ok"), (teams.GetTeamCount("nobility"), teams.IsValidFormation("nobility", 3)));
        Assert.Equivalent(new[] { heroes[1], heroes[4] }, teams.GetHeroTeam("nobility", 1).Keys, strict: true);
        Assert.All(teams.GetHeroList("nobility", 1), hero => Assert.True(hero.GetInt("formation_row") > 0));
        string[] free = [.. teams.GetAvailableHeroes("nobility", 1).Select(hero => hero.GetString("uid"))];
        Assert.Contains(heroes[1], free);
        Assert.DoesNotContain(heroes[2], free);
        // The team's own two stay available to it, and the four of the other teams do not: of ten
        // heroes six would be free.
        Assert.Equal(heroes.Length - 4, free.Length);
        int power = teams.GetHeroList("nobility", 0).Concat(teams.GetHeroList("nobility", 1)).Concat(teams.GetHeroList("nobility", 2)).Sum(HeroController.GetCombatPower);
        Assert.Equal(power, teams.GetFormationCombatPower("nobility"));

        bool isDone = false;
        teams.RemoveTeam("nobility", 0, new XUIEventCallback(null, _ => isDone = true));
        player.Game.Until(() => isDone);
        Assert.Equal(2, teams.GetTeamCount("nobility"));
        // The teams behind the removed one move up, so the former team 1 is now team 0.
        Assert.Contains(heroes[1], teams.GetHeroTeam("nobility", 0).Keys);
    }

    /// <summary>A team that the server refuses must not fight.</summary>
    [Fact]
    public void A_refused_team_changes_nothing()
    {
        using PlayingClient player = new PlayingClient();
        ModeFormationController teams = player.Actor.GetModeFormationController()!;
        // Kept as text, since a reference to the tree would change along with it and prove
        // nothing.
        string before = teams.GetModeFormation("mainline")!.ToString();
        // The uid belongs to no hero of the player, which makes the server refuse.
        teams.UpdateModeFormation("mainline", 0, JsonTree.Create("nobody", new JsonTree()), null);
        player.Game.Until(() => UIMgr.instance.IsUIActive("AutoHiddenMessageUI"), what: "the refusal");
        Assert.Equal(before, teams.GetModeFormation("mainline")!.ToString());
    }

    /// <summary>A hero may be given away while he still stands in a team.</summary>
    [Fact]
    public void Heroes_that_the_player_has_lost_are_left_out()
    {
        using PlayingClient player = new PlayingClient();
        ModeFormationController teams = player.Actor.GetModeFormationController()!;
        int had = teams.GetHeroList("mainline", 0).Count;
        // Written past the server, to stand for a hero whose uid is in the team but no longer
        // among the player's heroes.
        teams.GetModeFormation("mainline")!.SetSubJsonTree("0.heroes.lost", new JsonTree());
        Assert.Equal(had, teams.GetHeroList("mainline", 0).Count);
        Assert.Equal(had, teams.GetCompleteModeFormation("mainline")!.GetSubJsonTree("0.heroes")!.Count);
    }

    /// <summary>Each list stands for the heroes of a team; an empty text for a team without any.</summary>
    [Theory]
    [InlineData("a", 3, "ok")]
    [InlineData("a|a", 3, "s_team_need_all_set")]
    [InlineData("a|", 3, "s_team_need_all_set")]
    [InlineData("a|", 1, "ok")]
    [InlineData("", 0, "s_team_need_all_set")]
    public void A_formation_is_valid_when_nobody_fights_twice(string heroes, int count, string answer)
    {
        using PlayingClient player = new PlayingClient();
        JsonTree formation = new JsonTree();
        // Split keeps empty parts: "a|" gives a team with one hero and an empty one, and "" gives
        // a single empty team.
        foreach (string team in heroes.Split('|'))
        {
            JsonTree members = new JsonTree();
            foreach (char uid in team) members[$"{uid}"] = new JsonTree();
            // Count is read before the team is added, so the keys run "0", "1" and so on.
            formation[$"{formation.Count}"] = JsonTree.Create("heroes", members);
        }
        player.Record.SetSubJsonTree("mode_form.babel", formation);
        // Count limits how many teams are checked: the empty second team of "a|" fails with 3 and
        // is passed over with 1. Teams that don't exist are not missed, so "a" passes with 3.
        Assert.Equal(answer, player.Actor.GetModeFormationController()!.IsValidFormation("babel", count));
    }

    private static void Save(PlayingClient player, string mode, int team, params string[] heroes)
    {
        bool isSaved = false;
        JsonTree members = new JsonTree();
        foreach (string hero in heroes) members[hero] = new JsonTree();
        player.Actor.GetModeFormationController()!.UpdateModeFormation(mode, team, members, new XUIEventCallback(null, _ => isSaved = true));
        // The next save may begin only when this one is answered, so that the teams arrive in
        // order.
        player.Game.Until(() => isSaved);
    }
}
