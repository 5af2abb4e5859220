/*
 * Takes one battle from the check of the team to the report of its result. StartBattle asks the
 * server for leave to enter, and Fight then joins the parameters of NextBattle with the seed from
 * the reply and the two handlers. A battle fought to its end goes through __OnBattleOver and
 * OnLeaveReturn to a result screen, while one that is left early is reported as lost and shows
 * nothing more. Outcome reads the running battle state, so it has to be called while that state
 * still exists.
 */
namespace Dravo.Client;

/// <summary>One battle of the march, and what both sides carry out of it.</summary>
public sealed partial class BloodBattleController
{
    /// <param name="error">The key of the text that says what is missing.</param>
    public bool IsCanCombat(JsonTree team, out string error)
    {
        // The empty team is named first, then a level that can't be fought; an empty key means
        // that nothing is missing.
        error = team.IsEmpty() ? "s_no_enough_team_hero" : IsLevelCanBattle(Cur_Level) ? "" : "s_reset_blood_battle_first";
        return error.Length == 0;
    }

    public void StartBattle(JsonTree team)
    {
        if (IsCanCombat(team, out string error)) Server.Ask("/blood_battle/enter", JsonTree.Create("team", team), reply => Fight(reply));
        else UIMgr.instance.ShowMessage(error);
    }

    /// <summary>The battle against whoever stands in the way. The team is the one that was last saved.</summary>
    public BattleParameters NextBattle()
    {
        int level = Cur_Level;
        // Counts on a row for the current level. StartBattle has made sure of it through
        // IsLevelCanBattle; another caller has to check for himself.
        JsonTree data = GetLevelData(level.ToString(CultureInfo.InvariantCulture))!;
        // Both sides go into a new tree, the player's heroes first and then the opponents, so that
        // herosState itself isn't the one written to.
        JsonTree states = new JsonTree();
        states.Replace(herosState);
        states.Replace(data.GetSubJsonTree("opponent_state") ?? JsonTree.Empty);
        return new()
        {
            APlayer = BattleHelper.InitMainPlayerPkDataByFormation(Formation, 0),
            BPlayer = BattleHelper.InitPkDataByServerFormation(data.GetSubJsonTree("match")!.Clone(), 0),
            HeroState = states,
            SceneName = data.GetString("map"),
            CombatName = $"{Localization.Get(isNightmare ? "feature_bloodbattle_nightmare_name" : "s_blood_battle")} {level}",
            MaxBattleTime = data.GetInt("max_battle_time"),
            Camera = data.GetStringList("camera"),
        };
    }

    /// <summary>What the server has to know after a battle.</summary>
    public static JsonTree Outcome(string result)
    {
        BattleState battle = GlobalManager.instance.currentBattleState!;
        return BattleHelper.Report(JsonTree.Create("result", result, "use_time", battle.useBattleTimeF,
            "hero_state", BattleState.GetHeroState(battle.aPlayerFormation), "b_hero_state", BattleState.GetHeroState(battle.bPlayerFormation!)));
    }

    private void Fight(JsonTree begun)
    {
        BattleParameters battle = NextBattle();
        battle.Seed = begun.GetUint("seed");
        battle.OnOver = XEventHandler.AllocateHandler(this, __OnBattleOver, once: false);
        battle.OnLeave = XEventHandler.AllocateHandler(this, __on_battle_left, once: false);
        GlobalManager.instance.StartBattle(GlobalManager.SN_BLOOD_BATTLE, battle);
    }

    private void __OnBattleOver(XEvent e)
    {
        string result = e.ps!.GetString("result");
        // Read before the hunger below strikes. The server takes that loss by itself, so heroes
        // reported after it would pay twice.
        JsonTree outcome = Outcome(result);
        if (isNightmare && result == "success") NightmareModeReduceHp();
        Server.Ask("/blood_battle/leave", outcome, reply => OnLeaveReturn(BattleHelper.Verdict(reply, result), reply));
    }

    /// <summary>Who walks away has lost, and his heroes are as hurt as they are.</summary>
    private static void __on_battle_left(XEvent e) =>
        Server.Ask("/blood_battle/leave", Outcome("fail"), static () => { }, failed: static _ => { });

    private static void OnLeaveReturn(string result, JsonTree reply)
    {
        // For a repeated request there is neither a result screen nor the bloodbattle_combat_over
        // event, only the way back to the city.
        if (reply.GetBool("repeat_request"))
        {
            CityMgr.instance.EnterCity();
            return;
        }
        if (result == "success") UIBloodBattleSuccessBox.Show(reply);
        else UILevelCombatFail.ShowCombatLevelFail("blood_battle");
        UIMgr.instance.eventService.FireEvent("bloodbattle_combat_over", JsonTree.Create("result", result));
    }

    /// <summary>Without snacks a win makes hungry. The server takes the same from them.</summary>
    private static void NightmareModeReduceHp()
    {
        // Walks over a copy, since damage can kill a hero and a change to the list would break the
        // loop.
        foreach (SceneObject hero in GlobalManager.instance.currentBattleState!.aPlayerFormation.Heros.ToArray())
        {
            if (hero.IsNullOrDead()) continue;
            int damage = MarchHunger.Of(ConfigManager.tables, hero.GetCombatController()!.GetMaxHP());
            if (damage < 1) continue;
            hero.GetAvatarController()?.FlowObjectEffectText(Localization.Get("s_blood_battle_nightmare_flow_text", damage), "red", 0);
            PropController prop = hero.GetPropController()!;
            CombatController.DoDamage(hero, new DamageContext
            {
                attackerUID = prop.GetString("uid"),
                damageType = DAMAGE_TYPE.MAGICAL_ATTACK,
                camp = prop.GetString("camp"),
                directDmgValue = damage,
            }, 1);
        }
    }
}
