namespace Dravo.Client;

/// <summary>Heroes who are healed in the Broth House, and guests in the Potato Tower.</summary>
public sealed partial class TownController
{
    public int defenseRestoreCount => m_psCtrl.GetInt("castle_wall.d_restore_count");
    public int bloodPoolProduce => m_psCtrl.GetInt("altar.produce_hp");
    public DateTime AltarHealStartTime => m_psCtrl.GetTime("altar.heal_start_time");
    public DateTime AltarHealEndTime => m_psCtrl.GetTime("altar.heal_finish_time");

    /// <summary>Whether the tower is as high as it gets.</summary>
    public bool isPrisonHides => prisonLevel >= (ConfigManager.tables.Table<PrisonRow>().Count);

    public JsonTree GetHeroesInHeal() => m_psCtrl.GetSubJsonTree("altar.heal_hero_list") ?? JsonTree.Empty;

    /// <summary>How long so much broth takes.</summary>
    public int ProduceNeedSecond(int count) => TownPrices.BrothSeconds(ConfigManager.tables, bloodPoolLevel, count);

    public void StartHeal(int count, List<string> hero_uids, Action? cb) =>
        Server.Ask("altar/startHeal", JsonTree.Create("produceCount", count, "hero_uids", hero_uids), () => cb?.Invoke());

    /// <param name="cb">Gets the states of all heroes afterwards.</param>
    public void FinishHeal(Action<JsonTree>? cb) => Server.Ask("altar/finishHeal", new JsonTree(),
        () => Object.GetCastleController()!.GetAllHeroState((int)CASTLE_TYPE.PLAYER, cb));

    public void Torture(string hero_uid, Action? cb) => Server.Ask("prison/torture", JsonTree.Create("hero_uid", hero_uid), reply =>
    {
        UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create("stamina", reply.GetInt("stamina")), "flow_item", 1.5f, null);
        cb?.Invoke();
    });

    public void CaptiveRelease(string hero_uid, Action? cb) => Server.Ask("prison/releaseHero", JsonTree.Create("hero_uid", hero_uid), () => cb?.Invoke());
}
