namespace Dravo.Client;

/// <summary>Levels and quality.</summary>
public sealed partial class HeroController
{
    public const int MAX_Q_LEVEL = QualitySteps.HighestLevel;

    /// <summary>Experience that leads out of each level.</summary>
    public static readonly Dictionary<int, int> s_heroGrowList = [];

    public int maxHeroLevel => m_psCtrl.GetInt("max_hero_level");

    public static void InitIndex()
    {
        s_heroGrowList.Clear();
        foreach (HeroGrowRow row in ConfigManager.tables.Rows<HeroGrowRow>()) s_heroGrowList[row.Level] = row.NeedExp;
    }

    public static int GetHeroLevelupNeedExp(HeroRecord hero) => GetHeroLevelupNeedExp(hero.Level);

    /// <summary>Beyond the table no experience is enough.</summary>
    public static int GetHeroLevelupNeedExp(int heroLevel) => HeroLevels.NeedExperience(heroLevel, ConfigManager.tables);

    /// <summary>No player and no hero gets beyond it, so food would be wasted.</summary>
    public static bool IsHighestLevel(int level) => level >= ConfigManager.misc.ActorMaxLevel;

    /// <summary>The level a hero would reach.</summary>
    public int GetAddExpHeroLevel(HeroRecord hero, int val) =>
        HeroLevels.After(hero.Level, hero.Exp, val, maxHeroLevel, ConfigManager.tables).Level;

    /// <summary>How much a hero can still take; at the highest level that is the rest of its bar.</summary>
    public int GetHeroCanAddMaxExp(HeroRecord hero) =>
        HeroLevels.Room(hero.Level, hero.Exp, maxHeroLevel, ConfigManager.tables);

    public static JsonTree QualityLevelToQuality(int q_level) => QualitySteps.RowOf(q_level, ConfigManager.tables);

    public static int QualityToQualityLevel(int quality, int sub_quality) =>
        QualitySteps.LevelOf(new QualityStep(quality, sub_quality), ConfigManager.tables);

    public static int QualityToQualityLevel(HeroRecord hero) => QualitySteps.LevelOf(QualityStep.Of(hero), ConfigManager.tables);

    public static string QualityToName(int q) => Localization.Get("s_hero_quality_" + (q is >= 1 and <= 7 ? q : 1));

    public static string QualityToName(int quality, int sub_quality) =>
        sub_quality < 1 ? QualityToName(quality) : $"{QualityToName(quality)}+{sub_quality}";

    public static string QualityToNameWithColor(int quality, int sub_quality) =>
        XColorTable.TintString(QualityToName(quality, sub_quality), XColorTable.QualityToColor(quality));

    public static string QualityLevelToName(int q_level, bool with_color)
    {
        JsonTree step = QualityLevelToQuality(q_level);
        return QualityToNameWithColor(step.GetInt("quality"), step.GetInt("sub_quality"));
    }

    public int GetHeroCountByQuality(int quality) => this.Count(hero => hero.As<HeroRecord>().Quality == quality);
}
