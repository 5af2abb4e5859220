/*
 * Sets the two sides of a march next to each other and lets its owner attack or withdraw. Show
 * first asks the server for both sides and opens the screen with the reply, so the screen itself
 * doesn't wait for data. OnShow takes the sides and the march out of the parameters, decides which
 * buttons the player gets and has ShowSide draw each side. The buttons read m_relation when they
 * are clicked, so they act on the march shown last.
 */
namespace Dravo.Client;

/// <summary>Both sides of a march before the fight, and what its owner may order now.</summary>
[Screen("ContrastUI")]
public sealed class UIContrast : XUI
{
    private JsonTree m_a_player = JsonTree.Empty;
    private JsonTree m_b_player = JsonTree.Empty;
    private MarchRecord m_relation = JsonTree.Empty;
    private CastleController m_castleCtrl = null!;

    public UIContrast()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    public static void Show(string uid, MarchRecord relation, bool yingZhan) => Server.Ask("castle/getTeamContrast", JsonTree.Create("uid", uid), reply =>
        UIMgr.instance.ShowUI("ContrastUI", JsonTree.Create(
            "b_player", reply.GetSubJsonTree("b_player"), "a_player", reply.GetSubJsonTree("a_player"), "relation", relation, "yingzhan", yingZhan)), error =>
        {
            // Teams that have waited too long go home by themselves.
            UIMgr.instance.ShowMessage(error);
            // The march in hand is out of date when the server refuses, so its present state is
            // fetched.
            GlobalManager.main_actor!.GetCastleController()!.SyncRelation(relation, null);
        });

    [Sample]
    private static void OpenSample() => GlobalManager.main_actor!.GetCastleController()!.SyncAllMyRelations(static reply =>
    {
        // Takes the first real march that has arrived; if there is none, a made-up one is shown
        // without sides, which OnShow turns into empty ones.
        if (reply.GetSubJsonTree("relations")!.Values.OfType<JsonTree>().FirstOrDefault(static march => WorldHelper.StateOf(march) == ATTACK_STATE.ARRIVE)?.As<MarchRecord>() is { } march)
            Show(march.Uid, march, false);
        else UIMgr.instance.ShowUI("ContrastUI", JsonTree.Create("relation", SampleLand.March(ATTACK_STATE.ARRIVE)));
    });

    public override void OnStart()
    {
        base.OnStart();
        m_castleCtrl = GlobalManager.main_actor!.GetCastleController()!;
        xButton("attackBtn").SetListener(() =>
        {
            // The attack closes the screen without waiting for an answer, while the withdrawal
            // below closes it from its callback.
            m_castleCtrl.AttackStart(m_relation);
            CloseUI();
        });
        xButton("withdrawBtn").SetListener(() => m_castleCtrl.Withdraw(m_relation.Uid, _ => CloseUI()));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_a_player = e.ps.GetSubJsonTree("a_player") ?? JsonTree.Empty;
        m_b_player = e.ps.GetSubJsonTree("b_player") ?? JsonTree.Empty;
        m_relation = e.ps.GetSubJsonTree("relation") ?? JsonTree.Empty;
        // Others may look at the march too, but both buttons need its owner, and each its own
        // state besides.
        bool isMine = m_relation.AUid == GlobalManager.main_actor!.GetMainActorController()!.uid;
        xSubObject("withdrawBtn")!.SetActive(isMine && WorldHelper.CanWithdraw(m_relation));
        xSubObject("attackBtn")!.SetActive(isMine && WorldHelper.StateOf(m_relation) == ATTACK_STATE.ARRIVE);
        ShowSide(xSubObject("blueTeam")!, m_a_player);
        ShowSide(xSubObject("redTeam")!, m_b_player);
    }

    private static void ShowSide(SceneObject panel, JsonTree side)
    {
        panel.GetWidget<Label>("name")!.Text = Localization.Get(side.GetString("actor_info.name"));
        JsonTree teams = side.GetSubJsonTree("formation") ?? JsonTree.Empty;
        // The formation is keyed by team; entries that aren't trees are passed over, and a side
        // without a formation gets an empty list.
        panel.GetWidget<XList>("formation")!.Fill([.. teams.Values.OfType<JsonTree>()], (row, team) =>
        {
            XCastleHeroViewList heroes = row.GetWidget<XCastleHeroViewList>("team")!;
            // The heroes' state is kept once for the whole side, so each of its teams gets the
            // same tree.
            heroes.heroListState = side.GetSubJsonTree("hero_state");
            heroes.heroList = HeroController.ConvertToHeroList(team.GetSubJsonTree("heroes"));
            row.GetWidget<Label>("name")!.Text = Localization.Get(team.GetString("actor_info.name"));
            row.GetWidget<Label>("team_power")!.SetInt(team.GetInt("t_cp"));
        });
    }
}
