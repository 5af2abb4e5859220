namespace Dravo.Rules;

/// <summary>Some targets only take teams with so many heroes of a gender, a talent or an element.</summary>
public static class TeamWishes
{
    private static readonly (string Wish, Func<ObjectRow, int> Of)[] s_categories =
        [("req_gender", static hero => hero.Gender), ("req_talent", static hero => hero.Talent), ("req_element", static hero => hero.EType)];

    /// <param name="heroes">Rows of "object", or heroes who have one.</param>
    public static bool Accepts(JsonTree? wishes, IReadOnlyCollection<JsonTree> heroes)
    {
        foreach ((string wish, Func<ObjectRow, int> category) in s_categories)
            if (wishes?.GetSubJsonTree(wish) is { } least)
                foreach (string value in least.Keys)
                    if (heroes.Count(hero => $"{category(hero.As<ObjectRow>())}" == value) < least.GetInt(value)) return false;
        return true;
    }
}
