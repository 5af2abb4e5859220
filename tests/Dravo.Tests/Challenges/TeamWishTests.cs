/*
 * Checks FormationReqMgr.Check without a client, on teams written as gender/talent/element with a
 * space between heroes.
 */
namespace Dravo.Tests.Challenges;

public sealed class TeamWishTests
{
    /// <summary>
    /// A wish names the least number of heroes: two of gender 1 are met by the third case but not
    /// by the second, and zero of an element is met by nobody.
    /// </summary>
    [Theory]
    [InlineData("", "", "ok")]
    [InlineData("""{"req_gender": {"1": 2}}""", "1/3/5", "s_hero_req_tip")]
    [InlineData("""{"req_gender": {"1": 2}}""", "1/3/5 1/4/5 2/1/1", "ok")]
    [InlineData("""{"req_talent": {"3": 1}, "req_element": {"5": 0}}""", "1/3/4", "ok")]
    [InlineData("""{"req_talent": {"3": 1}, "req_element": {"7": 1}}""", "1/3/4", "s_hero_req_tip")]
    public void A_team_fits_the_wishes_or_not(string wishes, string heroes, string expected)
    {
        List<JsonTree> team = [.. heroes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static hero => hero.Split('/'))
            .Select(static hero => JsonTree.Create("gender", hero[0], "talent", int.Parse(hero[1]), "e_type", int.Parse(hero[2])))];
        Assert.Equal(expected, FormationReqMgr.Check(team, wishes.Length > 0 ? JsonTree.Parse(wishes) : null));
    }
}
