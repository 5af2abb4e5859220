namespace Dravo.Tests.WorldMap;

/// <summary>The strongest of a guild's bosses falls to no single rally, and that is no defeat. A weaker one may, if enough neighbours have come along.</summary>
[Collection("client")]
[TakesLong]
public sealed class BossRallyTests
{
    [Fact]
    public void A_rally_against_the_guilds_boss_ends_with_what_it_has_brought()
    {
        using MapPlayer map = new MapPlayer();
        GameDriver game = map.Game;
        map.Pass(TimeSpan.FromHours(30));
        map.Greet();
        JsonTree? target = null;
        map.Playing.Actor.GetMonsterController()!.GetUnionBossList("", reply => target = reply.GetSubJsonTreeList("boss_list").MaxBy(static boss => boss.GetInt("level")));
        game.Until(() => target is not null, what: "the bosses");
        string boss = target!.GetString("uid");
        UILaunchRally.Show(boss, CASTLE_TYPE.UNION_BOSS);
        game.Click("LaunchRallyUI", "sureBtn");
        game.Click("WorldMapTeamListUI", "addTeamBtn");
        map.ChooseTeam();
        game.Until(static () => UIWorldMapTeamList.teams.Count == 1, what: "the team");
        game.Click("WorldMapTeamListUI", "sureBtn");
        string rally = map.MarchTo(boss);
        // The goal of a march stands right after the player's own castle.
        game.Click("WorldMapUI", "places/1/castle");
        game.WaitFor("UnionBossCastleUI");
        Assert.Equal(WidgetEx.Level(target.GetInt("level")), game.Widget("UnionBossCastleUI", "boss_level/level").GetComponent<Label>()!.Text);
        UIMgr.instance.CloseUI("UnionBossCastleUI");
        map.Pass(TimeSpan.FromMinutes(11));
        map.Pass(TimeSpan.FromMinutes(10));
        map.Attack(rally);
        game.Until(static () => UIMgr.instance.IsUIActive("UnionBossResultUI"), seconds: 300, what: "what it has brought");
        Assert.True(game.Widget("UnionBossResultUI", "MyHeroList").ChildCount > 0);
        game.Click("UnionBossResultUI", "FuncBtns");
        game.WaitForState(GlobalManager.SN_CITY);
    }
}
