/*
 * Reads the real tables and fails if a babel floor, a boss of the world or a union, or a town
 * building lacks its picture file.
 */
using Dravo.Engine;

namespace Dravo.Tests.Resources;

/// <summary>Who is shown large on a page stands where he will be met.</summary>
public sealed class PlaceTests
{
    [Fact]
    public void There_is_a_picture_of_each_place_that_a_page_shows()
    {
        GameTables tables = GameData.Load(ContentFolder.Path).Tables;
        IEnumerable<string> fields = [.. tables.Rows<BabelRow>().Select(static floor => floor.Map), .. tables.Rows<WorldBossRow>().Concat<BossRow>(tables.Rows<UnionBossRow>()).Select(static boss => boss.Map)];
        // Maps become picture names through PictureOf; a building's name is one already.
        IEnumerable<string> pictures = [.. fields.Select(XPlace.PictureOf), .. TownBuilding.All.Select(static house => house.Name)];
        Assert.DoesNotContain(pictures, static picture => !File.Exists(XPlace.FileOf(picture)));
    }
}
