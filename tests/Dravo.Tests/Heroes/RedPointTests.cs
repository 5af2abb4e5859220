/*
 * Checks red points against the server: whatever a point promises must be possible, and doing it
 * must in the end put out all points. FollowAll picks a hero with a point, Follow sends the one
 * request that the point stands for, and the points are then asked again. This repeats until no
 * hero has one left. Both read the player's live record, so each step sees the result of the one
 * before.
 */
namespace Dravo.Tests.Heroes;

/// <summary>A red point on a hero means work that can be done now; done, it is gone.</summary>
[Collection("client"), TakesLong]
public sealed class RedPointTests
{
    [Theory]
    [InlineData(SamplePlayer.New)]
    [InlineData(SamplePlayer.Middle)]
    [InlineData(SamplePlayer.Complete)]
    public void Whoever_follows_all_points_is_left_with_none(string stage)
    {
        using PlayingClient player = new PlayingClient(stage);
        GuideController points = player.Actor.GetGuideController()!;
        player.Command("addItem", "id", "5032", "count", 30);
        // Makes sure there is a point to begin with; otherwise the loop would end at once and the
        // test would prove nothing.
        Assert.Contains(player.Actor.GetHeroController()!, hero => points.IsHeroNeedHandle(hero.GetString("uid")));
        FollowAll(player);
    }

    internal static void FollowAll(PlayingClient player)
    {
        GuideController points = player.Actor.GetGuideController()!;
        // The uids are noted once, but each round fetches the hero's tree anew by his uid.
        List<string> heroes = [.. player.Actor.GetHeroController()!.Select(static hero => hero.GetString("uid"))];
        int steps = 0;
        // Find gives null when no hero has a point left, and that ends the loop.
        while (heroes.Find(points.IsHeroNeedHandle) is { } uid)
        {
            // A point that its own step does not put out would keep the loop going for ever. The
            // limit turns that into a failure that names the hero's id.
            Assert.True(++steps < 2000, $"no end: {player.Actor.GetHeroController()!.GetHeroByUID(uid)!.GetString("id")}");
            Follow(player, player.Actor.GetHeroController()!.GetHeroByUID(uid)!);
        }
    }

    /// <summary>One step that a point of the hero leads to. The server must agree to it.</summary>
    private static void Follow(PlayingClient player, JsonTree hero)
    {
        GuideController points = player.Actor.GetGuideController()!;
        string uid = hero.GetString("uid");
        // Slots count from 1 up to and including Equipment.Slots. The method returns after one
        // request, since any step can change the other points.
        for (int slot = 1; slot <= Equipment.Slots; slot++)
        {
            if (!points.IsHeroEquipSlotNeedHandle(uid, slot)) continue;
            // Quality decides first and the enhancement level only between equals: quality 3 at
            // level 0 beats quality 2 at level 9.
            JsonTree best = player.Actor.GetEquipController()!.GetHeroCanOnEquips(hero, slot).MaxBy(static item => (item.GetInt("quality"), item.GetInt("enhance_level")))!;
            player.Ask("equip/gear", JsonTree.Create("hero_uid", uid, "item_uid", best.GetString("uid"), "slot_id", slot));
            return;
        }
        if (points.IsHeroMemorysNeedHandle(uid))
        {
            player.Ask("memory/activate", JsonTree.Create("hero_uid", uid, "memory_id", MemoryController.GetNextMemoryNeedActivate(hero)!.Id));
            return;
        }
        if (points.IsNeedHandle($"actor.hero.{uid}.awake"))
        {
            player.Ask("awake/breach", JsonTree.Create("hero_id", hero.GetString("id")));
            return;
        }
        if (points.IsHeroAureoleNeedHandle(uid))
        {
            player.Ask("aureole/upgradeAureoleStar", JsonTree.Create("hero_uid", uid));
            return;
        }
        // Every other cause has been ruled out by now. A point that is lit without any known cause
        // fails here.
        Assert.True(points.IsHeroSkillNeedHandle(uid));
        int money = player.Record.GetInt("money");
        // The same rule that lights the point should find the skill, with the money the player has
        // at this moment.
        JsonTree skill = player.Actor.GetSkillController()!.GetSkillList(hero).Find(skill => SkillController.IsSkillCanAddPoint(hero, skill, money))!;
        player.Ask("skill/upgradeSkill", JsonTree.Create("hero_uid", uid, "skill_id", skill.GetString("skill_id")));
    }
}
