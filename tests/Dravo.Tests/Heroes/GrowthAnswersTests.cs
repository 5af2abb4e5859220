/*
 * Checks the client's growth controllers at both ends of their tables, where there is no current
 * step or no next one. Mounts and outfits, then halos, titles and bonds, are asked for a player
 * who has nothing recorded. Records for the last step are then written straight into the client's
 * trees, so no request to the server is needed to get there. The tables in ConfigManager supply
 * the expected values, which lets rows be added without touching most assertions. The last case
 * goes through the screens and checks that a page still follows the record while another window
 * was opened from it.
 */
namespace Dravo.Tests.Heroes;

/// <summary>What others ask about the growth of heroes, at the edges: before the first step and after the last.</summary>
[Collection("client")]
public sealed class GrowthAnswersTests
{
    [Fact]
    public void Mounts_and_outfits_answer_before_the_first_and_at_the_last_level()
    {
        using PlayingClient player = new PlayingClient();
        // Mounts, skills and outfits are read back from this one record, so writing to it below
        // changes what both controllers answer.
        PropController record = player.Actor.GetPropController()!;
        RideController stable = player.Actor.GetRideController()!;
        SkinController wardrobe = player.Actor.GetSkinController()!;
        RideRow first = stable.GetAvailMountList()[0];
        // With nothing recorded, an unknown type or skill yields an empty tree, while a known type
        // is answered with its first row. The skill list itself is null, so callers must allow for
        // that.
        Assert.Equal((0, first.NCp!.GetFloat("attack"), 0, true), (stable.GetMountCP("").Count, stable.GetMountCP(first.Type).GetFloat("attack"), stable.GetSkillByID(first.SkillId).Count, stable.GetRideSkillLists() is null));

        // The rows of a type form a chain through NextId, and an empty NextId marks its end.
        RideRow last = ConfigManager.tables.Rows<RideRow>().First(row => row.Type == first.Type && row.NextId.Length == 0);
        record.UpdatePropertySet(JsonTree.Create($"mount.list.{first.Type}.id", last.Id, $"ride_skill.{last.SkillId}.level", 2, $"ride_skill.{last.SkillId}.skill_id", last.SkillId));
        // At the end of the chain the next level is the row itself, not null.
        Assert.Equal((last.Id, last.NCp!.GetFloat("attack")), (RideController.GetNextLevelCfg(last).Id, stable.GetMountCP(first.Type).GetFloat("attack")));
        Assert.EndsWith("003", RideController.GetNextSkill(stable.GetSkillByID(last.SkillId))!.Id);

        string outfit = wardrobe.GetAllSkins()[^1].GetString("id");
        // An outfit not yet owned has no current row, but its next row is stage 1.
        Assert.Equal((null, 1, false), (wardrobe.GetSkinProprety(outfit), wardrobe.GetNextSkinProprety(outfit)!.Stage, wardrobe.IsMaxLevel(outfit)));
        int highest = ConfigManager.tables.Rows<SkinRow>().Where(row => $"{row.SkinId}" == outfit).Max(static row => row.Stage);
        record.UpdatePropertySet(JsonTree.Create($"skin.skins.{outfit}.stage", highest));
        Assert.Equal((highest, null, highest - 1, true), (wardrobe.GetSkinProprety(outfit)!.Stage, wardrobe.GetNextSkinProprety(outfit), wardrobe.GetPreSkinProprety(outfit)!.Stage, wardrobe.IsMaxLevel(outfit)));
        // With one outfit recorded, the total must equal the power of that outfit alone.
        Assert.Equal(SkinController.GetSkinPower(wardrobe.GetSkinProprety(outfit)), wardrobe.GetAllPower());
    }

    [Fact]
    public void Halos_titles_and_bonds_answer_for_whoever_has_none_or_all()
    {
        using PlayingClient player = new PlayingClient();
        HeroRecord guest = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        Assert.Equal(("", "1", 0), (AureoleController.GetCurrentActivatedAureoleInfo(guest).GetString("id"), AureoleController.GetNextAureoleInfo(guest).GetString("id"), AureoleController.GetCurrentAureolePercentCp(guest).Count));
        int stars = ConfigManager.tables.Row<AureoleRow>("1")!.StarLevelIds.Count;
        string last = ConfigManager.tables.Table<AureoleRow>().Keys[^1];
        // After the last star of halo 1 comes the first star of halo 2, and it must be the very
        // same row. The last halo has no successor, so the answer there is null.
        Assert.Same(AureoleController.GetAureoleStarCfg("2", 1), AureoleController.GetNextAureoleStarCfg("1", stars));
        Assert.Null(AureoleController.GetNextAureoleStarCfg(last, ConfigManager.tables.Row<AureoleRow>(last)!.StarLevelIds.Count));
        guest.Tree.SetSubJsonTree("aureole", JsonTree.Create("id", last, "star", ConfigManager.tables.Row<AureoleRow>(last)!.StarLevelIds.Count));
        Assert.Equal("", AureoleController.GetNextAureoleInfo(guest).GetString("id"));

        // A missing title, null or unknown, still gives both sub-trees, only empty, so callers can
        // read them without a check.
        Assert.Equal((0, 0, "[ffffff]"), (TitleController.GetTitleCp(null).GetSubJsonTree("cp")!.Count, TitleController.GetTitleCp("none").GetSubJsonTree("cp_p")!.Count, TitleController.GetTitleColorByQuality("0")));
        Assert.Equal("Attack + 0.10%", TitleController.GetPropString("1"));

        FetterController bonds = player.Actor.GetFetterController()!;
        // Read before the bond list is built with quality 6 and sub-quality 2, to show that
        // building it leaves the guest's own level alone.
        int level = guest.Level;
        JsonTree shown = bonds.GetFetterHeros("100", "101", 6, 6, 2)[0];
        Assert.Equal((6, 2, level), (shown.GetInt("quality"), shown.GetInt("sub_quality"), guest.Level));
        Assert.False(MemoryController.IsHeroCanUpgrade(guest, null));
    }

    [Fact]
    public void Who_lacks_wood_for_a_comfort_is_led_to_more_and_sees_what_he_has()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        PropController record = player.Actor.GetPropController()!;
        // With no wood left the page has to offer its way to the sources. The 70 set later must
        // appear in the page beneath the opened window.
        record.UpdatePropertySet(JsonTree.Create("wood", 0));
        UISacrifice.Show(player.Actor.GetHeroController()!.GetHeroByID("100")!.GetString("uid"));
        player.Game.WaitFor("SacrificeUI");
        player.Game.Click("SacrificeUI", "wood/sources");
        player.Game.WaitFor("BuyMoneyUI");
        record.UpdatePropertySet(JsonTree.Create("wood", 70));
        player.Game.Step();
        Assert.Equal("70", player.Game.TextOf("SacrificeUI", "wood_owned"));
    }
}
