/*
 * Looks up an object's RankController; callers must allow for null.
 */
namespace Dravo.Client;

public static class Ranks
{
    public static RankController? GetRankController(this SceneObject o) => o.GetComponent<RankController>();
}
