/*
 * Checks how XViewBox turns a quality number into the name of a frame, and which icon it chooses
 * for a reward. The frame test calls static methods and compares strings; the reward test puts one
 * widget under the UI root of a playing client and feeds it several rewards in turn.
 */
namespace Dravo.Tests.Items;

/// <summary>Frames and marks by which players tell at a glance how good a thing is.</summary>
[Collection("client")]
public sealed class IconBoxTests
{
    [Fact]
    public void Each_quality_has_its_frame_and_what_lies_beyond_takes_the_nearest()
    {
        // Quality n stands at place n once the common prefix is cut: 2 gives "green", 9, 10 and 11
        // all give "red".
        string[] levels = [.. Enumerable.Range(0, 12).Select(XViewBox.GetFindingQualityBorder).Select(static name => name["skill_quality_".Length..])];
        Assert.Equal("white white green blue blue purple purple orange orange red red red", string.Join(' ', levels));
        Assert.Equal(("hero_quality_orange_2", "hero_quality_red_6"), (XViewBox.GetHeroQualityBorder(12), XViewBox.GetHeroQualityBorder(99)));
        Assert.Equal(("hero_quality_white_1", "hero_quality_red_6"), (XViewBox.GetMonsterQualityBorder(0), XViewBox.GetMonsterQualityBorder(9)));
        Assert.Equal(("sequip_quality_gray", "skill_quality_red"), (XViewBox.GetSoulEquipQualityBorder(0), XViewBox.GetSkillQualityBoder(7)));
    }

    [Fact]
    public void A_box_shows_the_first_thing_of_a_reward()
    {
        using PlayingClient player = new PlayingClient();
        XViewBox box = XStyleMgr.AddWidget<XViewBox>(UIMgr.uiRoot, "viewbox")!;
        // The first key decides, so "money" wins over "diamond"; an "icon" key brings its own
        // sprite, and an empty reward falls back to the letter.
        Assert.Equal("i-301", Shown(JsonTree.Create("money", 100, "diamond", 5)));
        Assert.Equal("own", Shown(JsonTree.Create("icon", "own", "wood", 5)));
        Assert.Equal("MainUI_Icon_Email", Shown(new JsonTree()));

        string Shown(JsonTree reward)
        {
            box.SetReward(reward);
            return box.icon!.GetComponent<XTextureWithMask>()!.SpriteName;
        }
    }
}
