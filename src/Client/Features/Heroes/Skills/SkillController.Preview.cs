/*
 * Stages battles in which a hero shows his skills, and sells skill points. StartHeroSkillPreview
 * keeps the hero and both teams in static properties, builds each side as a tree of records keyed
 * by uid and starts the battle; LeaveShow leads back once it is over. Heroes are made in a fixed
 * order: NewRecord lays the base, and Properties then computes the values from it. Buying points
 * ends in the same check of all heroes that a change of money or points sets off.
 */
namespace Dravo.Client;

/// <summary>Small battles in which a hero shows what he can do.</summary>
public sealed partial class SkillController
{
    public const int SKILL_DISPLAY_LEVEL = 80;

    private const string SideCamera = "side";
    private const int ShownQuality = 5, ShownStep = 4;
    private const float SureHit = 1000, SureMiss = 500;

    /// <summary>Who fights beside and against a hero who shows his skills.</summary>
    internal static readonly List<string> s_partners = ["132", "136", "124"];

    /// <summary>The last battle, so that one like it can follow.</summary>
    public static List<string> A_team { get; private set; } = [];

    public static List<string> B_team { get; private set; } = [];

    public static JsonTree Main_hero { get; private set; } = JsonTree.Empty;

    public static JsonTree? GetSkillProp(HeroRecord hero, string id)
    {
        // A skill that the hero lacks is logged and answered with null, so callers must be ready
        // for that.
        if (hero.Tree.GetSubJsonTree($"skill.{id}")?.As<SkillRecord>() is not { } skill)
        {
            Log.Error("fail to find skill" + id);
            return null;
        }
        // The row is attached once and then kept; a frozen tree is left untouched.
        if (!skill.Tree.frozen) skill.Tree.prototype ??= ConfigManager.tables.Row<SkillRow>(id);
        return skill;
    }

    public static float GetEffectGrowValue(SkillRecord skill, string effect_id) => GrownValue.OfSkill(skill, effect_id, ConfigManager.tables);

    /// <summary>
    /// An effect without a row counts as 0.
    /// </summary>
    public static float GetEffectGrowValue(int quality, string effect_id) =>
        ConfigManager.tables.Row<EffectRow>(effect_id) is { } row ? GrownValue.At(row, quality) : 0;

    /// <summary>A hero shows himself with the usual partners.</summary>
    public void StartHeroSkillPreview(string heroId) => StartHeroSkillPreview(GenerateAHeroData(heroId), s_partners, s_partners);

    public void StartHeroSkillPreview(HeroRecord a_hero, List<string> a_team, List<string> b_team)
    {
        (Main_hero, A_team, B_team) = (a_hero, a_team, b_team);
        JsonTree own = new JsonTree();
        own[a_hero.Uid] = a_hero;
        // The shown hero is left out of his own partners. Records are keyed by a new uid and not
        // by id, so he would otherwise stand there twice: hero 132 with the usual partners gets
        // only 136 and 124, while the other side keeps all three.
        AddPartners(own, a_team.Where(id => id != a_hero.Id));
        JsonTree others = new JsonTree();
        AddPartners(others, b_team);
        // The opponent is made up: he has the player's own level, head and nobility, but a uid of
        // his own.
        JsonTree opponent = JsonTree.Create("uid", LocalUIDGenerator.NextUID(), "level", m_psCtrl.GetInt("level"), "head_id", m_psCtrl.GetString("head_id"),
            "nobility", m_psCtrl.GetInt("arena.nobility"));
        GlobalManager.instance.StartBattle(GlobalManager.SN_SKILL, new BattleParameters
        {
            APlayer = BattleHelper.InitPkDataByHeroes(Object, own),
            BPlayer = BattleHelper.InitPkDataByHeroes(opponent, others),
            NeedRecord = Object.GetMainActorController()!.IsTester,
            Camera = [SideCamera, SideCamera],
            CombatName = "s_skill_display",
            OnOver = new XEventHandler(static _ => GlobalManager.instance.StartRoutine(LeaveShow())),
        });
    }

    /// <summary>Whoever has just begun to choose who fights next is not sent home meanwhile.</summary>
    private static IEnumerator LeaveShow()
    {
        while (UICombatMain.IsChoosing) yield return null;
        // By now the player may be somewhere else or in a new battle, so only a show battle that
        // has ended is left.
        if (GlobalManager.instance.currentState is BattleState { name: GlobalManager.SN_SKILL, battleState: BATTLE_STATE.END } show) show.ReturnToLastUI();
    }

    /// <summary>The hero who is shown: with all his skills, and hard to beat.</summary>
    public static JsonTree GenerateAHeroData(string heroId)
    {
        HeroRecord hero = NewRecord(heroId);
        // Runs before the properties are computed, so that they rest on the completed record.
        MonsterNumbers.Complete(hero, ConfigManager.tables);
        hero.Tree.SetSubJsonTree("n_cp", Properties(hero, healthTimes: 3));
        hero.Tree.SetString("behavior_id", "ai_skill_view");
        return hero;
    }

    /// <summary>Somebody who fights beside or against him with plain blows.</summary>
    public static JsonTree GenerateHeroData(string hero_id)
    {
        HeroRecord hero = NewRecord(hero_id);
        // Health is doubled here and tripled for the shown hero, who thus outlasts a partner with
        // the same base.
        hero.Tree.SetSubJsonTree("n_cp", Properties(hero, healthTimes: 2));
        // The one skill of a partner has the hero's id with a 1 behind it: hero 132 gets skill
        // 1321. It is the only entry in his skill tree, so he has nothing else to use.
        string skill = hero_id + "1";
        JsonTree skills = new JsonTree();
        skills[skill] = JsonTree.Create("skill_id", skill, "usable", true, "level", SKILL_DISPLAY_LEVEL);
        hero.Tree.SetSubJsonTree("skill", skills);
        return hero;
    }

    /// <summary>Skill points for diamonds, a few times a day.</summary>
    public void BuySkillPoints()
    {
        MainActorController actor = Object.GetMainActorController()!;
        // Both limits, the purchases made and the points held, are checked before the player is
        // asked, so no request goes out for a purchase that they rule out.
        int bought = actor.buy_sp_times;
        if (bought >= actor.max_buy_sp_times)
        {
            UIMgr.instance.ShowMessage("s_buy_times_used_up");
            return;
        }
        if (m_psCtrl.GetInt("skill_points") >= m_psCtrl.GetInt("max_skill_points"))
        {
            UIMgr.instance.ShowMessage("s_skill_points_full");
            return;
        }
        // Looked up by the number of purchases already made, 0 for the first; without a row the
        // question names a price of 0.
        int price = MainActorController.GetBuyResourceCfg(bought)?.BuySp ?? 0;
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_buy_sp_prompt", price, m_psCtrl.GetInt("max_skill_points"), bought), () =>
            Server.Ask("/vip/buySkillPoints", new JsonTree(), () =>
            {
                // Only the reply redraws the skill screen and the red prompts; declining changes
                // nothing.
                UIMgr.instance.OnEvent("SkillUI", "UpdateUI", null);
                CheckAllHerosNeedHandle();
            }), null);
    }

    private static void AddPartners(JsonTree team, IEnumerable<string> ids)
    {
        foreach (string id in ids)
        {
            // Each record has a new uid, so the same id can stand in a team more than once.
            HeroRecord hero = GenerateHeroData(id);
            team[hero.Uid] = hero;
        }
    }

    private static JsonTree NewRecord(string id)
    {
        HeroRecord hero = JsonTree.Create("uid", LocalUIDGenerator.NextUID(), "id", id, "level", SKILL_DISPLAY_LEVEL, "quality", ShownQuality, "sub_quality", ShownStep);
        hero.Tree.prototype = ConfigManager.tables.Row<ObjectRow>(id);
        // Needs a main actor, since the star comes from the player's own hero controller.
        hero.AwakeStar = GlobalManager.main_actor!.GetHeroController()!.GetHeroStar(id);
        return hero;
    }

    private static JsonTree Properties(HeroRecord hero, int healthTimes)
    {
        JsonTree properties = HeroNumbers.Properties(hero, ConfigManager.tables);
        // Hit and miss are added to what the hero has, while health is multiplied: a max_hp of
        // 1000 becomes 3000 with healthTimes 3.
        properties.AddFloat("hit", SureHit);
        properties.AddFloat("miss", SureMiss);
        properties.SetFloat("max_hp", properties.GetFloat("max_hp") * healthTimes);
        return properties;
    }
}
