namespace Dravo.Client;

/// <summary>Tells of a world boss who comes while the player is there.</summary>
[ActorComponent(68)]
public sealed class BossNews : XActorBehaviour
{
    private string? m_boss;

    public override void OnStart()
    {
        base.OnStart();
        Object.GetSyncController()?.SetSlowSyncListener(this, e =>
        {
            string boss = e.ps!.GetString("boss");
            bool isNew = m_boss is not null && boss.Length > 0 && boss != m_boss;
            m_boss = boss;
            if (isNew && GlobalManager.instance.currentState?.name == GlobalManager.SN_CITY) UIBossAppearPrompt.Show(e.ps!.GetString("boss_name"));
        });
    }
}
