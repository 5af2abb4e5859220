/*
 * Builds the player's side of a battle as a JsonTree: identity fields copied from his
 * PropController, then the team his formation controller keeps for the given mode and index.
 */
namespace Dravo.Client;

/// <summary>The player's own side, from the teams that he keeps for each mode.</summary>
public static class PlayerSide
{
    extension(BattleHelper)
    {
        public static JsonTree InitMainPlayerPkDataByFormation(string mode, int index)
        {
            PropController player = GlobalManager.main_actor!.GetPropController()!;
            JsonTree side = new JsonTree();
            foreach (string key in (string[])["uid", "name", "head_id", "level"]) side.SetString(key, player.GetString(key));
            // The top-level key wins; the arena's value is read only when that key is absent.
            side.SetString("nobility", player.GetString(player.ContainsKey("nobility") ? "nobility" : "arena.nobility"));
            BattleHelper.SetTitle(side, player.GetString("title.activated"));
            side.SetSubJsonTree("team", GlobalManager.main_actor!.GetModeFormationController()?.GetHeroTeam(mode, index));
            return side;
        }
    }
}
