namespace Dravo.Client;

/// <summary>Bonds between heroes: who knows whom, and what it gives them. The server says which of them are tied.</summary>
[ActorComponent(48)]
public sealed class FetterController : XActorBehaviour
{
    private HeroController m_heroCtrl = null!;

    public static JsonTree FetterCfg => ConfigManager.tables.Table<FetterRow>();

    public override void OnStart()
    {
        base.OnStart();
        m_heroCtrl = Object.GetHeroController()!;
    }

    public static bool IsHaveFetter(string hero_id) => GetFetterListByHeroID(hero_id).Count > 0;

    /// <summary>All bonds of a hero, each seen from his side: he is "hero_id", his friend "trigger_hero_id".</summary>
    public static List<JsonTree> GetFetterListByHeroID(string hero_id)
    {
        List<JsonTree> bonds = [];
        foreach (FetterRow row in ConfigManager.tables.Rows<FetterRow>())
        {
            if (row.HeroId == hero_id) bonds.Add(row);
            else if (row.TriggerHeroId == hero_id)
            {
                JsonTree turned = row.Tree.CopyTrees();
                turned.SetString("hero_id", hero_id);
                turned.SetString("trigger_hero_id", row.HeroId);
                bonds.Add(turned);
            }
        }
        return bonds;
    }

    public static bool IsHadActivateFetterHero(HeroRecord hero, string friend) => Tied(hero, friend) is not null;

    public static int GetActivateFetterLevel(HeroRecord? hero, string friend) => (hero is null ? null : Tied(hero, friend))?.GetInt("level", 1) ?? 1;

    /// <summary>The bonds that the heroes of a team have tied, each once; none when there are none.</summary>
    public static List<JsonTree>? GetFetterByTeam(List<JsonTree> team)
    {
        HashSet<string> seen = [];
        List<JsonTree> bonds = [.. team.SelectMany(hero => GetFetterListByHeroID(hero.As<HeroRecord>().Id)
            .Where(bond => IsHadActivateFetterHero(hero, bond.GetString("trigger_hero_id")) && seen.Add(bond.GetString("id"))))];
        return bonds.Count > 0 ? bonds : null;
    }

    public static int GetFetterLevel(HeroRecord? hero) => hero is null ? 1 : Dravo.Rules.Bonds.LevelOf(QualityStep.Of(hero));

    /// <summary>Both heroes of a bond as the player has them, else as they would introduce themselves.</summary>
    public List<JsonTree> GetFetterHeros(string hero_id, string trigger_hero_id) => [GetHeroOrRow(hero_id), GetHeroOrRow(trigger_hero_id)];

    /// <summary>Both as they would be at a step of quality.</summary>
    public List<JsonTree> GetFetterHeros(string hero_id, string trigger_hero_id, int level, int quality, int sub_quality) =>
        GetFetterHeros(hero_id, trigger_hero_id).ConvertAll(known =>
        {
            JsonTree shown = known.CopyTrees();
            shown.prototype ??= ConfigManager.tables.Row<ObjectRow>(shown.GetString("id"));
            shown.SetInt("level", level);
            shown.SetInt("quality", quality);
            shown.SetInt("sub_quality", sub_quality);
            return shown;
        });

    /// <summary>The friends of a hero who have joined, as he has.</summary>
    public List<string> GetCanActivateFetterListByHeroID(string hero_id) => !m_heroCtrl.IsOwnHero(hero_id) ? []
        : [.. GetFetterListByHeroID(hero_id).Select(static bond => bond.GetString("trigger_hero_id")).Where(m_heroCtrl.IsOwnHero)];

    /// <summary>"(Bram,Mimi)".</summary>
    public static string GetTriggerHeroName(List<string> hero_ids) =>
        $"({string.Join(',', hero_ids.Select(static id => Localization.Get(ConfigManager.tables.Row<ObjectRow>(id)?.Name2 ?? "")))})";

    public static bool IsHaveHero(List<JsonTree> heroes, string hero_id) => heroes.Exists(hero => hero.GetString("id") == hero_id);

    // Nobody leads a team by a bond.

    public static bool IsHaveCaptainSkill(string hero_id) => false;

    public static bool IsCaptainHero(HeroRecord hero) => false;

    public static string GetResidueCaptain(JsonTree team) => "";

    public static string GetResidueCaptain(List<JsonTree> team) => "";

    private JsonTree GetHeroOrRow(string id) =>
        m_heroCtrl.GetHeroByID(id) ?? new JsonTree { prototype = ConfigManager.tables.Row<ObjectRow>(id), ["id"] = id, ["level"] = 0 };

    public string GetHeroNameWithQuality(string hero_id)
    {
        HeroRecord hero = GetHeroOrRow(hero_id);
        return XColorTable.TintString(Localization.Get(hero.Name2), XColorTable.QualityToColor(hero.Quality));
    }

    /// <summary>"Attack +0.8%", "Speed +8".</summary>
    public static string GetAttrNameByEffectID(int level, string effect_id)
    {
        EffectRow effect = ConfigManager.tables.Row<EffectRow>(effect_id)!;
        float gain = GrownValue.At(effect, level);
        string shown = effect.Unit == 1 ? PropertyFormatMgr.FormatPropValue(effect.NumericType, gain) : LocalizationMgr.Habits.Percent(Math.Round((double)gain, 3), "0.#");
        return $"{Localization.Get(effect.NumericType)} +{shown}";
    }

    /// <summary>The bonds that the hero's last step of quality has strengthened: with friends who stand there, too, or above.</summary>
    public List<JsonTree> GetGrownFetters(HeroRecord hero)
    {
        QualityStep now = QualityStep.Of(hero);
        return GetFetterListByHeroID(hero.Id).FindAll(bond =>
            m_heroCtrl.GetHeroByID(bond.GetString("trigger_hero_id")) is { } friend && QualityStep.Of(friend).CompareTo(now) >= 0
            && Dravo.Rules.Bonds.Rises(bond.GetString("effect_id"), ConfigManager.tables).Any(rise => rise.Step == now));
    }

    /// <summary>A step of quality may have strengthened bonds; then the player is told.</summary>
    public void TellOfRise(HeroRecord hero)
    {
        if (GetGrownFetters(hero).Count > 0) TellInTurn(() => UIFetterChange.ShowChange(hero));
    }

    /// <summary>Once whatever is being celebrated has closed. Whoever leaves before hears nothing more.</summary>
    public static void TellInTurn(Action tell)
    {
        GlobalManager.main_actor?.GetFetterController()?.StartRoutine(Tell());

        IEnumerator Tell()
        {
            yield return UIMgr.instance.WaitForQuiet();
            tell();
        }
    }

    private static JsonTree? Tied(HeroRecord hero, string friend) => hero.FetterList.Find(bond => bond.GetString("id") == friend);
}

public static partial class SceneObjectComponentEx
{
    public static FetterController? GetKarmaController(this SceneObject o) => o.GetFetterController();

    public static FetterController? GetFetterController(this SceneObject o) => o.GetComponent<FetterController>();
}
