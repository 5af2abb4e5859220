namespace Dravo.Client;

/// <summary>Tells of a world boss who comes while the player is there.</summary>
[ActorComponent(68)]
public sealed class BossNews : XActorBehaviour
{
    private string? m_boss;

    /// <summary>Between two visits. Nobody knows before the server has told it.</summary>
    public bool IsBossAway => m_boss?.Length == 0;

    public override void OnStart()
    {
        base.OnStart();
        Object.GetSyncController()?.SetSlowSyncListener(this, e =>
        {
            string boss = e.ps!.GetString("boss");
            bool isNew = m_boss is not null && boss.Length > 0 && boss != m_boss;
            m_boss = boss;
            if (isNew) StartRoutine(Announce(boss, e.ps!.GetString("boss_name")));
        });
    }

    /// <summary>In the city, when nothing lies where the word would stand.</summary>
    private IEnumerator Announce(string boss, string name)
    {
        yield return UIMgr.instance.WaitForQuiet(static () => GlobalManager.instance.currentState?.name == GlobalManager.SN_CITY && UIMgr.instance.FrontUI is null or UIMain);
        if (m_boss == boss) UIBossAppearPrompt.Show(name);
    }
}

public static partial class SceneObjectComponentEx
{
    public static BossNews? GetBossNews(this SceneObject o) => o.GetComponent<BossNews>();
}
