namespace Dravo.Rules;

/// <summary>Some targets only take teams with so many heroes of a gender, a talent or an element.</summary>
public static class TeamWishes
{
    private static readonly (string Wish, string Property)[] s_categories = [("req_gender", "gender"), ("req_talent", "talent"), ("req_element", "e_type")];

    /// <param name="heroes">Rows of "object", or heroes who have one.</param>
    public static bool Accepts(JsonTree? wishes, IReadOnlyCollection<JsonTree> heroes)
    {
        foreach ((string wish, string property) in s_categories)
            if (wishes?.GetSubJsonTree(wish) is { } least)
                foreach (string value in least.Keys)
                    if (heroes.Count(hero => hero.GetString(property) == value) < least.GetInt(value)) return false;
        return true;
    }
}
