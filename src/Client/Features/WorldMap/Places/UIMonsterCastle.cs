/*
 * Shows a monster cave with its guards, treasures and costs, and starts the attack on it. Show and
 * the asking for news come from LandPlaceScreen, which puts what the server told into
 * m_castle_info and then calls UpdateUI, so the drawing here reads that field alone for the cave.
 * The war button leads to Attack, which first asks Refusal for an obstacle, then has teams sent
 * out, and orders the fight as soon as the reply brings a march.
 */
namespace Dravo.Client;

/// <summary>A cave: who lives there, what they keep, and what an attack costs.</summary>
[Screen("MonsterCastleUI")]
public sealed class UIMonsterCastle : LandPlaceScreen
{
    private CastleController m_castleCtrl = null!;
    private MainActorController m_actorCtrl = null!;
    private ItemController m_itemCtrl = null!;

    public static void Show(string castle_uid) => Show(castle_uid, "MonsterCastleUI");

    [Sample]
    private static void OpenSample() => SampleLand.Open("cave", CASTLE_TYPE.CAVE_MONSTER, "exp", "s_land_cave_exp", "MonsterCastleUI");

    public override void OnStart()
    {
        base.OnStart();
        SceneObject actor = GlobalManager.main_actor!;
        (m_castleCtrl, m_actorCtrl, m_itemCtrl) = (actor.GetCastleController()!, actor.GetMainActorController()!, actor.GetItemController()!);
        xButton("war_btn").SetListener(Attack);
    }

    protected override void UpdateUI()
    {
        XWorldMapTeamPanel.ShowDefenders(this, m_castle_info.GetSubJsonTree("pk_data"));
        // The label may be missing from the layout, unlike the others here, and is then passed
        // over.
        xLabel("req_tip")?.SetTextKey(FormationReqMgr.GetReqDesc(m_castle_info.GetString("req_id")));
        ShowTreasures();
        ShowCave();
    }

    private void ShowTreasures()
    {
        xWidget<XList>("items")!.Fill(JsonTree.ToID_CountArray(m_castle_info.GetSubJsonTree("items") ?? JsonTree.Empty), static (row, item) =>
            row.Object.GetComponentInChildren<XViewBox>()!.SetItem(item.id, item.count));
        xSubObject("need_stamina")!.GetWidget<Label>("count")!.SetPrice("stamina", m_castle_info.GetInt("need_stamina"));
        // The needs come as a list of strings, id and count in turn, the same form that Refusal
        // reads.
        xWidget<XItemNeeds>("consume_layout")!.SetNeeds(JsonTree.ToID_CountArray(m_castle_info.GetStringList("need_item")));
        xLabel("cave_times")!.Text = WidgetEx.Share(m_castleCtrl.CaveTimes, ConfigManager.misc.MaxCaveTimes);
    }

    private void ShowCave()
    {
        xLabel("Title")!.SetTextKey(m_castle_info.GetString("name"));
        SceneObject info = xSubObject("castleInfo")!;
        info.GetWidget<SpriteWidget>("icon")!.SetSpriteName(CastleIcons.Of(m_castle_info));
        info.GetWidget<Label>("level")!.Text = WidgetEx.Level(m_castle_info.GetInt("lvl"));
        UIResourceCastle.ShowQuality(info.GetWidget<Label>("quality")!, m_castle_info);
        info.GetWidget<XCountdown>("kill_time")!.StartCountdown(m_castle_info.GetTime("kill_time"), null);
    }

    private void Attack()
    {
        if (Refusal() is { } refusal)
        {
            UIMgr.instance.ShowMessage(refusal);
            return;
        }
        // The callback asks for the cave's news in any case. If the reply holds no march there is
        // nothing to fight with, and the screen isn't closed here; otherwise it closes before the
        // fight is ordered.
        m_castleCtrl.StartOutManyTeamCastle(CASTLE_TYPE.CAVE_MONSTER, m_castle_info.GetString("uid"), m_castle_info.GetString("req_id"), reply =>
        {
            SyncData();
            if (reply.GetSubJsonTree("relation")?.As<MarchRecord>() is not { } march) return;
            CloseUI();
            m_castleCtrl.AttackStart(march);
        });
    }

    /// <summary>Why the player can't attack now; null when he can.</summary>
    private string? Refusal()
    {
        (int above, int most) = (m_castle_info.GetInt("lvl") - m_actorCtrl.level, ConfigManager.misc.ResourceMaxLevelDiff);
        // The gap counts both ways. With a limit of 5, a level 20 cave is too strong for a level
        // 12 player (8 above), and a level 4 cave too weak for him (8 below). This text is put
        // together here because it needs the limit; the other refusals are returned as keys.
        if (Math.Abs(above) > most) return Localization.Get(above > 0 ? "s_resource_max_level_tip" : "s_resource_min_level_tip", most);
        if (m_actorCtrl.stamina < m_castle_info.GetInt("need_stamina")) return "s_stamina_not_enough";
        // Looks at the first pair of id and count. A list with fewer than two entries means that
        // no item is needed.
        if (m_castle_info.GetStringList("need_item") is [var item, var count, ..] && m_itemCtrl.GetItemCount(item) < int.Parse(count, CultureInfo.InvariantCulture))
            return "s_error_no_enough_items";
        // Comes last, so used-up tries are named only if nothing else stands in the way.
        return m_castleCtrl.CaveTimes <= 0 ? "s_no_cave_times" : null;
    }
}
