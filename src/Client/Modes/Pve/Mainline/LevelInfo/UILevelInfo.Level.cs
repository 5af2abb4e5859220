/*
 * Fills the level's half of the screen: foes, costs, rewards, remaining tries and possible drops.
 * UpdateLevelInfo takes the foes from the spawn config and price and money from the controller's
 * level, then calls ShowMonsters and ShowTries. UpdataDropItem fills the drops separately.
 * FoesLevel is shared with the team's half, which reckons the foes' power with it.
 */
namespace Dravo.Client;

/// <summary>The level's side: who waits there, what it costs and gives, and how often it may still be tried.</summary>
public sealed partial class UILevelInfo
{
    private const int MostMonsters = 6;

    private void UpdateLevelInfo()
    {
        WaveConfig wave = SpawnMgr.instance.getSpawnConfig(m_level.GetString("spawn_id"));
        JsonTree reward = m_mainlineCtrl.GetLevel(LevelID)!;
        xLabel("Reward/score")!.SetPrice("stamina", reward.GetInt("need_stamina"));
        xLabel("Reward/coin")!.SetInt(reward.GetInt("money"));
        ShowMonsters(wave.hero_ids, FoesLevel);
        xLabel("Desc")!.SetTextKey(m_level.GetString("desc"));
        xWidget<XTitleLable>("Stamina")!.SetText(WidgetEx.Digits(m_propCtrl.GetInt("stamina")));
        ShowTries();
        xButton("Combat")!.Widget!.IsGrey = !m_mainlineCtrl.IsMainlineLevelActivate(LevelID); // pressed, it says why
    }

    /// <summary>
    /// A level of 0 or less in the data means that the foes match the player: at player level 30
    /// they are level 30 too.
    /// </summary>
    private int FoesLevel => m_level.GetInt("level") is > 0 and var own ? own : m_propCtrl.GetInt("level");

    private void ShowMonsters(List<string> ids, int level)
    {
        JsonTree? boss = null;
        List<JsonTree> others = [];
        // Ids without a table row are dropped. The boss has a view of his own outside the list; if
        // several rows are bosses, the last one is shown.
        foreach (ObjectRow row in ids.Select(static id => ConfigManager.tables.Row<ObjectRow>(id)).OfType<ObjectRow>())
        {
            if (row.MonsterType == "boss") boss = row;
            else others.Add(row);
        }
        XList list = xWidget<XList>("MonsterList")!;
        // The boss takes one of the six places: of eight others, five are shown beside him and six
        // without him. The list never grows beyond others.Count, so the index below stays valid.
        list.Resize(Math.Min(others.Count, boss is null ? MostMonsters : MostMonsters - 1));
        for (int i = 0; i < list.count; i++) list[i].Object.GetComponent<XViewBox>()!.SetMonster(others[i], level);
        m_bossVb.SetActive(boss is not null);
        if (boss is not null) m_bossVb.GetComponentInChildren<XViewBox>()!.SetMonster(boss, level);
    }

    private void ShowTries()
    {
        // The display is switched before the early return, so that it also disappears when the
        // level is not a boss level.
        SceneObject tries = xSubObject("ChallengeTimes")!;
        // Nobody counts how often the others are fought.
        tries.SetActive(IsBossLevel);
        if (!IsBossLevel) return;
        int left = m_mainlineCtrl.GetBossLevelRemainingTimes(m_level);
        tries.GetComponent<XTitleLable>()!.SetText(WidgetEx.Share(left, m_level.GetInt("free_times")));
        SceneObject buy = tries.FindSubObjectRecursive("BuyTimes")!;
        // The button for more tries appears when none is left; its listener is renewed each time,
        // so it acts on the level now chosen.
        buy.SetActive(left < 1);
        buy.SetListener(() => m_mainlineCtrl.ResetBossLevel(m_area.GetString("id"), m_dungeon.GetString("id"), LevelID));
    }

    /// <summary>Best first.</summary>
    private void UpdataDropItem()
    {
        // Ids without a row are left out, and items of equal quality keep the order of the level's
        // list.
        List<JsonTree> items = [.. m_level.GetStringList("drop_item_ids").Select(static id => ConfigManager.tables.Row<ItemRow>(id)).OfType<ItemRow>()
            .OrderByDescending(static item => item.Quality)];
        XList list = xWidget<XList>("ItemList")!;
        list.Resize(items.Count);
        for (int i = 0; i < list.count; i++)
        {
            XViewBox box = list[i].Object.GetComponent<XViewBox>()!;
            (box.showTip, box.showCanUseHero) = (true, true);
            box.SetItem(items[i]);
        }
        ScrollView.At(xSubObject("Scroll View"))?.ResetPosition();
    }
}
