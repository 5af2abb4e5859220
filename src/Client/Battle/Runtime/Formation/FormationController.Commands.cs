namespace Dravo.Client;

/// <summary>What the whole side is told to do.</summary>
public sealed partial class FormationController
{
    public void GotoState(string stateName) => GotoState(stateName, new JsonTree());

    public void GotoState(string stateName, JsonTree cfg)
    {
        foreach (SceneObject hero in Snapshot()) Send(hero, stateName, cfg);
    }

    internal void SendLivingTo(string stateName)
    {
        foreach (SceneObject hero in Snapshot())
            if (!hero.IsDead()) Send(hero, stateName, null);
    }

    public void StartStateSkillObj()
    {
        foreach (SceneObject hero in Snapshot()) hero.GetCombatController()?.StartStateSkill();
    }

    public bool SetTeamAutoUseActiveSkill(bool isAuto)
    {
        foreach (SceneObject hero in this) hero.GetBehaviorController()?.SetAutoUseRageSkill(isAuto);
        return isAuto;
    }

    public bool IsTeamAutoUseActiveSkill()
    {
        foreach (SceneObject hero in this)
            if (hero.GetBehaviorController() is { isAutoUseRageSkill: false }) return false;
        return true;
    }

    public void Move(Vector3 direction, float distance)
    {
        foreach (SceneObject hero in Snapshot()) hero.GetBehaviorController()?.MoveTo(hero.Position + direction * distance);
    }

    /// <summary>The city wall's bonus for a side that defends a castle.</summary>
    public void SetCastleWallEffect()
    {
        JsonTree bonus = CastleWallController.GetCastleWallAddPercentCP(m_propCtrl?.GetInt("castle_wall.level", 1) ?? 1);
        float delay = ConfigManager.misc.FlowEffectDelay;
        foreach (SceneObject hero in Snapshot())
            foreach ((string key, object? _) in bonus)
            {
                float v = bonus.GetFloat(key);
                hero.GetCombatController()?.AddEcp(key, v);
                if (v > 0) BattleNews.SayChange(hero, key, true, v, "s_city_wall_add_effect", delay);
            }
    }

    /// <summary>The winners cheer and the camera goes close to their front fighter; the handler hears of the end.</summary>
    public void PlayWinAnimation(CsCallbackFunc? complete_handler)
    {
        BattleNews.Won(GlobalManager.instance.currentBattleState?.GetAPlayer == Object);
        foreach (SceneObject hero in Snapshot())
            Send(hero, hero.IsDeadOrSleeping() ? "CombatOver" : "Happy", new JsonTree());

        if (GetFrontHero() is not { } front)
        {
            complete_handler?.Invoke(XEvent.Empty);
            return;
        }
        BattleNews.Cheered(front, complete_handler);
    }

    /// <summary>One who fails at it keeps nobody else from it.</summary>
    private static void Send(SceneObject hero, string stateName, JsonTree? cfg) =>
        Guard.Run((hero, stateName, cfg), static order => order.hero.GetBehaviorController()?.GotoState(order.stateName, order.cfg));

    /// <summary>Commands change the list they walk: a fighter may die, be caught or summon.</summary>
    private SceneObject[] Snapshot() => this.ToArray();
}
