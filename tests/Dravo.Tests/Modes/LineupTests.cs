/*
 * Shows one team of six heroes on both sides of the selection window and checks that just the
 * sixth of the other side is drawn as unknown.
 */
namespace Dravo.Tests.Modes;

[Collection("client")]
public sealed class LineupTests
{
    [Fact]
    public void The_sixth_of_the_others_is_unknown_and_none_of_ones_own()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        JsonTree heroes = new JsonTree();
        foreach (JsonTree hero in player.Actor.GetHeroController()!.Take(6)) heroes[hero.GetString("uid")] = hero;
        // Heroes are keyed by uid, so fewer than six different ones would fail here first.
        Assert.Equal(6, heroes.Count);
        JsonTree teams = JsonTree.Create("0", JsonTree.Create("heroes", heroes));
        // Both sides get the same teams, so any difference comes from the side alone.
        UISelectHeroList.ShowHeroListUI(1, teams, teams, null, null, null, null);
        player.Game.WaitFor("BabelSelectHeroListUI");
        Assert.Equal([false, false, false, false, false, true], Unknown("e"));
        Assert.DoesNotContain(true, Unknown("s"));

        IEnumerable<bool> Unknown(string side) => player.Game.Widget("BabelSelectHeroListUI", $"{side}_hero_area/Group_0/hero_list").GetComponentsInChildren<XViewBox>()
            .Select(static box => box.icon!.GetComponent<XSpriteTexture>()!.SpriteName == "Tip_Icon_New_Hero");
    }
}
