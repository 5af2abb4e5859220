/*
 * Shows everything about the floor that m_target_level points to. UpdateInfo is the way in: it
 * first stores the floor's row in m_babel_level_cfg, which the other methods read instead of
 * taking it as an argument. UpdataHeroPanel then turns the line-ups of that row into
 * m_enemy_heros, and ShowFigures picks its models from there, so the order row, teams, figures
 * must stay.
 */
namespace Dravo.Client;

/// <summary>The chosen floor: who waits there, what it gives and what it asks for.</summary>
public sealed partial class UIBabel
{
    private const string ExperienceItem = "EXP";

    private readonly List<List<JsonTree>> m_enemy_heros = [];
    private BabelRow m_babel_level_cfg = new();

    private void UpdateInfo()
    {
        string floor = BabelController.Key(m_target_level);
        // A floor without a row gets an empty one, so the methods below need no null check.
        m_babel_level_cfg = BabelController.GetLevel(floor) ?? new();
        xLabel("info/title")!.Text = Localization.Get("s_babel_level", floor);
        UpdataHeroPanel();
        JsonTree? master = m_ret.GetSubJsonTree("list." + floor);
        xLabel("info/master_name")!.Text = master?.GetString("name") ?? Localization.Get("s_no_desc");
        xLabel("info/master_use_time")!.Text = master is null ? "" : TimeOf(master.GetFloat("use_time"));
        xLabel("info/use_time")!.Text = TimeOf(m_propCtrl.GetFloat("babel.levels." + floor));
        ShowRewards(isPassed: m_pass_level >= m_target_level);
        ShowNeed("needStamina", m_babel_level_cfg.NeedStamina, m_propCtrl.GetInt("stamina"));
        ShowNeed("needLevel", m_babel_level_cfg.NeedLevel, m_propCtrl.GetInt("level"));
        // Passed floors stay open to another fight, and so does the next one: with 14 passed, 1 to
        // 15 can be pressed and 16 can't. Too little stamina or too low a level only reddens the
        // number and doesn't lock the button here.
        xButton("btn")!.IsInteractable = m_pass_level + 1 >= m_target_level;
    }

    private void ShowNeed(string name, int need, int have)
    {
        Label label = xLabel("info/" + name)!;
        label.SetInt(need);
        // Set in both cases, because the same label serves one floor after another and would
        // otherwise stay red.
        label.TextColour = have < need ? XColorTable.NameToColor("red") : null;
    }

    private void ShowRewards(bool isPassed)
    {
        List<ID_Count> rewards = JsonTree.ToID_CountArray(m_babel_level_cfg.Rewards);
        // Experience is shown as one more item at the end of the list; zero or less adds no entry.
        if (m_babel_level_cfg.Exp is > 0 and int exp) rewards.Add(new ID_Count(ExperienceItem, exp));
        xWidget<XList>("rewards/list")!.Fill(rewards, (row, item) =>
        {
            XViewBox box = row.Object.GetComponentInChildren<XViewBox>()!;
            (box.showCount, box.showTip) = (true, true);
            box.SetItem(item.id, item.count);
            box.SetGray(isPassed);
        });
        xLabel("rewards/Label")!.Text = Localization.Get("s_reward") + (isPassed ? $" ({Localization.Get("s_taken")})" : "");
    }

    private void UpdataHeroPanel()
    {
        m_enemy_heros.Clear();
        m_enemy_heros.Add(GetHeroList(m_babel_level_cfg.Formation));
        // Only a 3v3 floor has a second and a third team. The loop below hides the groups that
        // have no team, so an ordinary floor shows group_0 alone.
        if (BabelController.Is3v3Level(m_target_level)) m_enemy_heros.AddRange([GetHeroList(m_babel_level_cfg.Formation2), GetHeroList(m_babel_level_cfg.Formation3)]);
        for (int i = 0; i < 3; i++)
        {
            SceneObject group = xSubObject($"info/group_{i}")!;
            group.SetActive(i < m_enemy_heros.Count);
            if (i < m_enemy_heros.Count) ShowMonsters(group, m_enemy_heros[i]);
        }
        ShowFigures();
    }

    /// <summary>Three of those who wait, each of another kind, as large as the page allows.</summary>
    private void ShowFigures()
    {
        xWidget<XPlace>("place")!.ShowField(m_babel_level_cfg.Map);
        ObjectRow[] foes = [.. m_enemy_heros.SelectMany(static team => team).Select(static foe => ConfigManager.tables.Row<ObjectRow>(foe.GetString("id"))).OfType<ObjectRow>().DistinctBy(static row => row.ResPath)];
        for (int i = 0; i < 3; i++)
        {
            XModelPreviewer model = xWidget<XModelPreviewer>($"foes/foe_{i}")!;
            model.Object.SetActive(i < foes.Length);
            // Spreads the three places evenly from the first kind to the last. Five kinds give
            // indexes 0, 2 and 4, four give 0, 1 and 3, two give 0 and 1 with the third place
            // hidden. The outer Max keeps the divisor at 1 when there is a single kind, which
            // would otherwise divide by zero.
            if (i < foes.Length) model.PreviewModel("preview_whole", foes[i * (foes.Length - 1) / Math.Max(1, Math.Min(3, foes.Length) - 1)].ResPath, 1, "", true);
        }
    }

    private void ShowMonsters(SceneObject group, List<JsonTree> monsters)
    {
        string border = XViewBox.GetMonsterQualityBorder(m_babel_level_cfg.MonsterQuality);
        group.GetWidget<XList>("MonsterList")!.Fill(monsters, (row, monster) =>
        {
            XViewBox box = row.Object.GetComponentInChildren<XViewBox>()!;
            box.showTip = false;
            box.SetMonster(monster, monster.As<HeroRecord>().Level);
            box.SetBorder(border);
        });
        group.FindSubObjectRecursive("combat_power")!.GetComponentInChildren<Label>()!.SetInt(HeroController.GetTeamCombatPower(monsters));
    }

    /// <summary>The monsters of a line-up with their numbers; nobody for a row that there isn't.</summary>
    private List<JsonTree> GetHeroList(string spawn_id)
    {
        if (SpawnMgr.IsSpawnNotConfigOrNull(spawn_id)) return [];
        WaveConfig wave = SpawnMgr.instance.getSpawnConfig(spawn_id);
        return wave.hero_ids.ConvertAll(id =>
        {
            // The level comes from the floor's row and the factor from the wave, so
            // m_babel_level_cfg must already be the right one. CalMonsterProp works on the record
            // before its tree is handed on to the boxes and to the sum of combat power.
            HeroRecord monster = JsonTree.Create("id", id, "monster_factor", wave.monster_factor, "level", m_babel_level_cfg.Level);
            ObjectBuilder.instance.CalMonsterProp(monster);
            return monster.Tree;
        });
    }
}
