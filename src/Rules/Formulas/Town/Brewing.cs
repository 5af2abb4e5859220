namespace Dravo.Rules;

/// <summary>How long a kettle of the Alchemy Tower takes.</summary>
public static class Brewing
{
    /// <summary>The lesson of the Wits College that shortens it.</summary>
    public const string Lesson = "1002";

    public static int Seconds(GameTables tables, AlchemyRow box, int lessonLevel) =>
        box.NeedTime * (100 - (int)MathF.Round(100 * (tables.Row<CollegeSkillRow>(Lesson)?.GainAt(lessonLevel) ?? 0))) / 100;
}
