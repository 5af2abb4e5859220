namespace Dravo.Client;

internal static class SkillIcons
{
    /// <summary>Skills as a list of icons that explain themselves.</summary>
    public static void ShowSkills(this XList list, List<JsonTree> skills)
    {
        list.Resize(skills.Count);
        for (int i = 0; i < skills.Count; i++) list[i].Object.GetComponentInChildren<XViewBox>()!.SetSkill(skills[i]);
    }
}
