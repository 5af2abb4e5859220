namespace Dravo.Client;

/// <summary>Some targets want teams of a certain make-up: so many heroes of a gender, a talent or an element.</summary>
public static class FormationReqMgr
{
    private static readonly (string Wish, string Property)[] s_categories = [("req_gender", "gender"), ("req_talent", "talent"), ("req_element", "e_type")];

    /// <summary>The key of the text that describes a wish.</summary>
    public static string GetReqDesc(string req_id) => ConfigManager.GetConfig("formation_req", req_id)?.GetString("desc") ?? "";

    /// <returns>"ok", or the key of the text that says no.</returns>
    public static string CheckTeamReq(List<JsonTree> heroes, string req_id) => Check(heroes, ConfigManager.GetConfig("formation_req", req_id));

    internal static string Check(List<JsonTree> heroes, JsonTree? wishes)
    {
        foreach ((string wish, string property) in s_categories)
            if (wishes?.GetSubJsonTree(wish) is { } least)
                foreach (string value in least.Keys)
                    if (heroes.Count(hero => hero.GetString(property) == value) < least.GetInt(value)) return "s_hero_req_tip";
        return "ok";
    }
}
