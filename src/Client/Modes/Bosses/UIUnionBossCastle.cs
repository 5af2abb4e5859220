/*
 * Shows one guild boss with his level, prize, health and power, and starts a fight or a rally
 * against him. OnShow takes the boss's record as m_boss_info, which the buttons, the figure and
 * GetBossInfo share. An attack goes from the check for fights left through the team screen to
 * MonsterController.StartUnionBossBattle. Opened by uid, the screen asks for a fresh list first.
 */
namespace Dravo.Client;

/// <summary>One boss of the guild: what the others have left of him, and the way into the fight.</summary>
[Screen("UnionBossCastleUI")]
public sealed class UIUnionBossCastle : GuildScreen
{
    private JsonTree m_boss_info = JsonTree.Empty;

    private static MonsterController Bosses => GlobalManager.main_actor!.GetMonsterController()!;

    public UIUnionBossCastle() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(JsonTree castle_info) => UIMgr.instance.ShowUI("UnionBossCastleUI", castle_info);

    /// <summary>The boss of that uid as he is now. Each of them stays for one day.</summary>
    public static void Show(string uid) => Bosses.GetUnionBossList(GlobalManager.main_actor!.GetMainActorController()!.gid, reply =>
    {
        // The uid may come from an older list, so a boss no longer found there ends in a message
        // and no screen.
        if (reply.GetSubJsonTreeList("list").Find(boss => boss.GetString("uid") == uid) is { } boss) Show(boss);
        else UIMgr.instance.ShowMessage("s_boss_dead");
    });

    [Sample]
    private static void OpenSample()
    {
        if (GlobalManager.main_actor!.GetMainActorController()!.gid is not { Length: > 0 } gid)
            Show(JsonTree.Create("monster_id", "313", "level", 24, "items", JsonTree.Create("5045", 2), "formation", JsonTree.Create("0", JsonTree.Create("heroes", JsonTree.Create("boss", JsonTree.Create("id", "313"))))));
        else Bosses.GetUnionBossList(gid, static reply => Show(reply.GetSubJsonTreeList("list")[0]));
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("detailBtn").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.UNION_BOSS));
        // The listeners are set once but read m_boss_info when pressed, so they act on the boss
        // shown at that moment.
        xButton("rally").SetListener(() => IfAnyFightIsLeft(() => UILaunchRally.Show(m_boss_info.GetString("uid"), CASTLE_TYPE.UNION_BOSS)));
        // The proposed team is only a start: GetTeam is read when the player confirms, so his
        // changes on the team screen count.
        xButton("btn").SetListener(() => IfAnyFightIsLeft(() =>
            UIAdjustTeam.ShowAdjustTeamUI(Bosses.ReadyTeam(GlobalManager.SN_UNION_BOSS), Bosses.UnionBossHerosState, null, _ => Bosses.StartUnionBossBattle(UIAdjustTeam.GetTeam(), m_boss_info), null)));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_boss_info = e.ps;
        xLabel("title")!.SetTextKey("s_union_boss");
        xLabel("boss_name")!.SetTextKey(m_boss_info.GetString("name"));
        SceneObject info = xSubObject("right")!;
        info.FindSubObjectRecursive("boss_level")!.GetWidget<Label>("level")!.Text = WidgetEx.Level(m_boss_info.GetInt("level"));
        // Shows the first prize alone; with no items the box is not touched.
        if (JsonTree.ToID_CountArray(m_boss_info.GetSubJsonTree("items") ?? JsonTree.Empty) is [var prize, ..])
            info.FindSubObjectRecursive("boss_reward")!.GetWidget<XViewBox>("item")!.SetItem(prize.id, prize.count);
        ShowHealth(info.FindSubObjectRecursive("boss_state")!);
        BossView.ShowFigure(this, GlobalManager.SN_UNION_BOSS, m_boss_info);
        xLabel("today")!.Text = Localization.Get("s_today_fights", Bosses.GuildBossFightsLeft);
        xLabel("boss_power")!.SetInt(ModeFormationController.GetFormationCombatPower(m_boss_info.GetSubJsonTree("formation")));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // Tells the world map that this screen has closed, but not while the game is shutting
        // down.
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("WorldMapUI", "OnEvent", null);
    }

    /// <summary>He has left, as each of them does.</summary>
    public override void OnNewDay() => CloseUI();

    public JsonTree GetBossInfo() => BossView.Find(m_boss_info);

    private static void IfAnyFightIsLeft(Action go)
    {
        // Counted at the press and not taken from the label, which was written when the screen
        // opened and may be out of date by now.
        if (Bosses.GuildBossFightsLeft < 1) UIMgr.instance.ShowMessage("s_boss_times_used_up");
        else go();
    }

    /// <summary>An untouched boss is whole.</summary>
    private void ShowHealth(SceneObject place)
    {
        // The health comes from the states stored with the boss's formation; when there are
        // several, the last one is used.
        JsonTree states = ModeFormationController.GetModeFormationHeroState(m_boss_info.GetSubJsonTree("formation"));
        if (states.IsEmpty())
        {
            BossView.ShowHealth(place, 1);
            // Overwrites the text BossView has just written with its "0.00" format, so that an
            // untouched boss gets the plain form of 100 percent.
            place.GetWidget<Label>("percent")!.Text = LocalizationMgr.Habits.Percent(1);
        }
        else BossView.ShowHealth(place, states.Values.OfType<JsonTree>().Last().GetFloat("hp_percent"));
    }
}
