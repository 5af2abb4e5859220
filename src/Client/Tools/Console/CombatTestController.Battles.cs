/*
 * Starts test battles in which both sides are made of the player's heroes. TestCombat2, TrySkills
 * and the automatic series differ in how they choose teams and in what follows the battle, but all
 * meet in StartBattle. That method takes the next scene, builds both sides and keeps the
 * parameters in m_testCombatData for TestCombatAgain. The series runs itself: each battle's end
 * calls AutoTestCombat(-1), which counts down and starts the next.
 */
namespace Dravo.Client;

/// <summary>Battles of the player's own heroes against copies of them.</summary>
public sealed partial class CombatTestController
{
    private const int MostHeroes = 6;
    private const int LongestBattle = 300;
    private const string Opponent = "Sparring partner";

    private static readonly string[] s_scene_names =
        ["dungeon", "jingjichang", "rongyanshandi", "pingyuanhuangmo", "shuijingdigong", "youansenlin", "XingKongZhan"];

    /// <summary>Battles that are still to be fought.</summary>
    public int m_remain_battle_count;

    private int m_next_scene_index;
    private BattleParameters m_testCombatData = new();

    /// <summary>The tester chooses one side, then the other.</summary>
    /// <param name="sceneIndex">Out of the list of scenes; any other number goes on with the next.</param>
    public void TestCombat2(int sceneIndex) => ChooseTeam(own => ChooseTeam(other =>
    {
        // A number outside the list leaves m_next_scene_index as the last battle set it.
        if (sceneIndex >= 0 && sceneIndex < s_scene_names.Length) m_next_scene_index = sceneIndex;
        StartBattle(own, other, RequestLeaveLevel);
    }));

    /// <param name="count">One more than the battles to fight; -1 goes on with those that are left.</param>
    public void AutoTestCombat(int count)
    {
        // Counts down before the test below, so AutoTestCombat(3) fights with 2 left, then with 1,
        // and stops at 0.
        m_remain_battle_count = (count == -1 ? m_remain_battle_count : count) - 1;
        if (m_remain_battle_count >= 1)
        {
            __start_one_test_battle();
            return;
        }
        Log.Info("auto combat test ok");
        GlobalManager.instance.currentState?.ReturnToLastUI();
    }

    /// <summary>A battle without an end, for looking at skills.</summary>
    public void TrySkills() => StartBattle(GetRandomTeam(), GetRandomTeam(), static e =>
    {
        // Other events than the end of the battle open the skill preview.
        if (e.eventName == "battle_over") GlobalManager.instance.currentState?.ReturnToLastUI();
        else UIMgr.instance.ShowUI("SkillPreviewUI");
    }, EditorBattleState.Name);

    /// <summary>
    /// Takes the same teams, scene and handler again, but in the ordinary test state, even if the
    /// last battle came from TrySkills.
    /// </summary>
    public void TestCombatAgain() => GlobalManager.instance.StartBattle(GlobalManager.SN_TEST_COMBAT_2, m_testCombatData);

    /// <summary>Some of the player's heroes, in any order.</summary>
    public JsonTree GetRandomTeam()
    {
        List<JsonTree> heroes = Object.GetHeroController()!.GetOwnHeros(static _ => true);
        JsonTree team = new JsonTree();
        for (int missing = Math.Min(MostHeroes, heroes.Count); missing > 0; missing--)
        {
            // Min keeps the index in the list should the random value reach 1: with 8 heroes the
            // highest is 7.
            int drawn = Math.Min(heroes.Count - 1, (int)(RandomSource.Shared.Value * heroes.Count));
            // Only the keys count, since HeroesOf reads nothing but the uids. Removing the drawn
            // hero keeps it from being drawn twice for one team.
            team[heroes[drawn].GetString("uid")] = new JsonTree();
            heroes.RemoveAt(drawn);
        }
        return team;
    }

    private static void ChooseTeam(Action<JsonTree> chosen) =>
        UIAdjustTeam.ShowAdjustTeamUI(new JsonTree(), null, _ => chosen(UIAdjustTeam.GetTeam()), null, null);

    private void __start_one_test_battle()
    {
        StartBattle(GetRandomTeam(), GetRandomTeam(), __on_one_battle_over);
        Log.Info($"start test battle {m_remain_battle_count}");
    }

    private void __on_one_battle_over(XEvent e) => AutoTestCombat(-1);

    private void RequestLeaveLevel(XEvent e) => UICombatStat.Show(static _ => GlobalManager.instance.currentState?.ReturnToLastUI());

    private void StartBattle(JsonTree teamA, JsonTree teamB, CsCallbackFunc onOver, string state = GlobalManager.SN_TEST_COMBAT_2)
    {
        // Without heroes no battle starts, and onOver is not called from here.
        if (teamA.Count == 0)
        {
            Log.Error("there are no heroes for a test battle");
            return;
        }
        string scene = s_scene_names[m_next_scene_index];
        // After the last scene the first comes round again.
        m_next_scene_index = (m_next_scene_index + 1) % s_scene_names.Length;
        PropController player = Object.GetPropController()!;
        m_testCombatData = new()
        {
            MaxBattleTime = LongestBattle,
            SceneName = scene,
            OnOver = new XEventHandler(onOver),
            APlayer = BattleHelper.InitPkDataByHeroes(player.__GetJsonTree(), HeroesOf(player, teamA, areCopies: false)),
            BPlayer = BattleHelper.InitPkDataByHeroes(Stranger(player), HeroesOf(player, teamB, areCopies: true)),
        };
        GlobalManager.instance.StartBattle(state, m_testCombatData);
    }

    /// <summary>
    /// Takes level, head and nobility from the player, but a new uid, so the two sides remain
    /// distinct.
    /// </summary>
    private static JsonTree Stranger(PropController player) => JsonTree.Create(
        "name", Opponent, "uid", LocalUIDGenerator.NextUID(), "level", player.GetInt("level"), "head_id", player.GetString("head_id"),
        "nobility", player.GetString("arena.nobility"));

    /// <summary>
    /// Turns a team's uids into hero records, keyed by uid; a uid without a hero is left out.
    /// </summary>
    private static JsonTree HeroesOf(PropController player, JsonTree team, bool areCopies)
    {
        JsonTree heroes = new JsonTree();
        foreach (string uid in team.GetKeysArray())
        {
            if (HeroController.GetHero(player, uid)?.As<HeroRecord>() is not { } hero) continue;
            if (areCopies)
            {
                // Cloned before the uid changes, so the player's own hero keeps his. The new uid
                // is needed because one hero may stand on both sides.
                hero = hero.Tree.Clone();
                hero.Uid = LocalUIDGenerator.NextUID();
            }
            heroes[hero.Uid] = hero;
        }
        return heroes;
    }
}
