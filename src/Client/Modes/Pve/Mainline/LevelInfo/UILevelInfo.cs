using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>What waits in a level, before the player decides to fight, to sweep or to change his team.</summary>
[Screen("LevelInfoUI")]
public sealed partial class UILevelInfo : XUI
{
    private const int MostMonsters = 6;
    private const string GuidedDungeon = "11";

    private JsonTree m_area = JsonTree.Empty;
    private JsonTree m_dungeon = JsonTree.Empty;
    private JsonTree m_level = JsonTree.Empty;
    private ItemController m_itemCtrl = null!;
    private MainlineController m_mainlineCtrl = null!;
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private FriendController? m_friendCtrl;
    private SceneObject m_bossVb = null!;

    public UILevelInfo() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    private string LevelID => m_level.GetString("id");

    private bool IsBossLevel => MainlineController.TypeOf(m_level) == MAINLINE_LEVEL_TYPE.Boss;

    private JsonTree Request => JsonTree.Create("area_id", m_area.GetString("id"), "dungeon_id", m_dungeon.GetString("id"), "level_id", LevelID);

    public override void OnStart()
    {
        base.OnStart();
        m_bossVb = xSubObject("BossVb")!;
        xButton("ChangeTeam").SetListener(ChangeTeam);
        xButton("Combat").SetListener(Fight);
        xButton("ruleBtn").SetListener(() => UIItemDropRate.Show(LevelID));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_itemCtrl = actor.GetItemController()!;
        m_mainlineCtrl = actor.GetMainlineController()!;
        m_propCtrl = actor.GetPropController()!;
        m_heroCtrl = actor.GetHeroController()!;
        m_friendCtrl = actor.GetFriendController();
        SetLevelInfo(e.ps);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The hint belongs to the button of this screen.
        if (!GlobalManager.isQuitting) UIMgr.instance.CloseUI("GuideClickUI");
    }

    public override void OnClickScreen()
    {
        base.OnClickScreen();
        CloseUI();
    }

    /// <param name="shown">The area, the dungeon and the level.</param>
    [Message]
    public void SetLevelInfo(JsonTree shown)
    {
        m_area = shown.GetSubJsonTree("area") ?? JsonTree.Empty;
        m_dungeon = shown.GetSubJsonTree("dungeon") ?? JsonTree.Empty;
        m_level = shown.GetSubJsonTree("level") ?? JsonTree.Empty;
        if (LevelID.Length > 0) UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        try
        {
            xLabel("Title/lbl")!.Text = MainlineController.GetLevelName(LevelID);
            xLabel("Title/name")!.SetTextKey(m_level.GetString("name"));
            xWidget<XStarLevel>("level_stars")!.SetStarLevel(m_level.GetInt("star_level"));
            UpdateLevelInfo();
            UpdateSweepsInfo();
            UpdateMyTeam();
            UpdataDropItem();
            ShowHint();
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }

    [Message]
    public void UpdaeByAgainSweep()
    {
        UpdateLevelInfo();
        UpdateSweepsInfo();
    }

    private void Fight()
    {
        if (!JsonTree.IsNullOrEmpty(m_mainlineCtrl.team)) m_mainlineCtrl.EnterMainlineLevel(Request);
    }

    private void UpdateLevelInfo()
    {
        WaveConfig wave = SpawnMgr.instance.getSpawnConfig(m_level.GetString("spawn_id"));
        JsonTree reward = m_mainlineCtrl.GetLevel(LevelID)!;
        xLabel("Reward/score")!.Text = reward.GetString("need_stamina");
        xLabel("Reward/coin")!.Text = reward.GetString("money");
        int level = m_level.GetInt("level") is > 0 and var own ? own : m_propCtrl.GetInt("level");
        ShowMonsters(wave.hero_ids, level);
        xLabel("Desc")!.SetTextKey(m_level.GetString("desc"));
        xWidget<XTitleLable>("Stamina")!.SetText($"{m_propCtrl.GetInt("stamina")}/{m_level.GetInt("need_stamina")}");
        xLabel("power_value")!.SetInt(wave.hero_ids.Sum(id => HeroController.GetMonsterCombatPower(id, level, wave.monster_factor)));
        ShowTries();
    }

    private void ShowMonsters(List<string> ids, int level)
    {
        JsonTree? boss = null;
        List<JsonTree> others = [];
        foreach (JsonTree row in ids.Select(static id => ConfigManager.GetConfig("object", id)).OfType<JsonTree>())
        {
            if (row.GetString("monster_type") == "boss") boss = row;
            else others.Add(row);
        }
        XList list = xWidget<XList>("MonsterList")!;
        list.Resize(Math.Min(others.Count, boss is null ? MostMonsters : MostMonsters - 1));
        for (int i = 0; i < list.count; i++) list[i].Object.GetComponent<XViewBox>()!.SetMonster(others[i], level);
        m_bossVb.SetActive(boss is not null);
        if (boss is not null) m_bossVb.GetComponentInChildren<XViewBox>()!.SetMonster(boss, level);
    }

    private void ShowTries()
    {
        SceneObject tries = xSubObject("ChallengeTimes")!;
        bool isLimited = MainlineController.TypeOf(m_level) is MAINLINE_LEVEL_TYPE.Boss or MAINLINE_LEVEL_TYPE.Common;
        tries.SetActive(isLimited);
        if (!isLimited) return;
        int left = IsBossLevel ? m_mainlineCtrl.GetBossLevelRemainingTimes(m_level) : m_mainlineCtrl.GetCommonLevelRemainingTimes(m_level);
        tries.GetComponent<XTitleLable>()!.SetText($"{left}/{m_level.GetInt("free_times")}");
        SceneObject buy = tries.FindSubObjectRecursive("BuyTimes")!;
        buy.SetActive(left < 1);
        buy.SetListener(() =>
        {
            (string area, string dungeon) = (m_area.GetString("id"), m_dungeon.GetString("id"));
            if (IsBossLevel) m_mainlineCtrl.ResetBossLevel(area, dungeon, LevelID);
            else m_mainlineCtrl.ResetCommonLevel(area, dungeon, LevelID);
        });
    }

    /// <summary>Best first.</summary>
    private void UpdataDropItem()
    {
        List<JsonTree> items = [.. m_level.GetStringList("drop_item_ids").Select(static id => ConfigManager.GetConfig("item", id)).OfType<JsonTree>()
            .OrderByDescending(static item => item.GetInt("quality"))];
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

    /// <summary>A new player is shown where to begin, unless a lesson does so already.</summary>
    private void ShowHint()
    {
        if (m_level.GetString("dungeon_id") != GuidedDungeon || m_mainlineCtrl.IsLevelPass(m_level) || GlobalManager.instance.guideMgr.state != GuideManager.STATE.IDLE) return;
        UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", "LevelInfoUI", "widget_path", "Combat"), null);
    }
}
