namespace Dravo.Client;

internal static class SkillIcons
{
    /// <summary>Skills as a list of icons that explain themselves.</summary>
    public static void ShowSkills(this XList list, List<JsonTree> skills) =>
        list.Fill(skills, static (box, skill) => box.Object.GetComponentInChildren<XViewBox>()!.SetSkill(skill));
}
