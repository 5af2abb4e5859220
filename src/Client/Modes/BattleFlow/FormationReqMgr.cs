namespace Dravo.Client;

/// <summary>Some targets want teams of a certain make-up: so many heroes of a gender, a talent or an element.</summary>
public static class FormationReqMgr
{
    /// <summary>The key of the text that describes a wish.</summary>
    public static string GetReqDesc(string req_id) => ConfigManager.tables.Row<FormationReqRow>(req_id)?.Desc ?? "";

    /// <returns>"ok", or the key of the text that says no.</returns>
    public static string CheckTeamReq(List<JsonTree> heroes, string req_id) => Check(heroes, ConfigManager.tables.Row<FormationReqRow>(req_id));

    internal static string Check(List<JsonTree> heroes, JsonTree? wishes) => TeamWishes.Accepts(wishes, heroes) ? "ok" : "s_hero_req_tip";
}
