namespace Dravo.Client;

/// <summary>Builds the two parties while the loading screen shows.</summary>
public partial class BattleState
{
    /// <summary>A side that should have fighters got none; such a battle must not begin, or the other side would win it.</summary>
    private bool m_hasLoadFailed;

    /// <summary>Sides begun and not finished. One that throws on the way stays unfinished.</summary>
    private int m_openParties;

    public IEnumerator InitAPlayerParty() => InitParty(m_aPlayer!, m_aPlayerFormation, MP_SPAWN_POINT, "hero", 0, m_perA, isSideA: true);

    public virtual IEnumerator InitBPlayerParty() =>
        InitParty(m_bPlayer!, m_bPlayerFormation!, OPP_SPAWN_POINT, "opponent", m_perA, m_perB, isSideA: false);

    private IEnumerator InitParty(SceneObject side, FormationController formation, string spawnPoint, string who, float from, float share, bool isSideA)
    {
        m_openParties++;
        List<JsonTree> records = PlaceableHeros(side);
        if (World.Current.Find(spawnPoint) is not { } sp)
        {
            Log.Error($" fail to find {who} spawn point {m_scene_name}");
            m_hasLoadFailed |= records.Count > 0;
            m_openParties--;
            yield break;
        }
        WaitForCreateXObjects job = MakeFighters(side, records);
        ResourceManager.ScheduleWaitForRequest(job);
        while (!job.isLoadOver)
        {
            m_progress = from + share * job.progress;
            yield return null;
        }
        List<SceneObject> heros = new List<SceneObject>();
        foreach (ReqContext made in job.GetResults())
            if (made.xo.IsAlive() && IsReady(made.xo, isSideA)) heros.Add(made.xo);
        // The player may fight with what is left of a team, but half an opponent beaten is no victory.
        int needed = isSideA ? Math.Min(1, records.Count) : records.Count;
        m_hasLoadFailed |= heros.Count < needed;
        formation.InitFormation(head: false, sp, heros);
        m_openParties--;
    }

    /// <summary>
    /// All of a side's team but those that an earlier battle of the series has killed, in the order in which they stand: whoever is made
    /// first is also the first of two who are equally near.
    /// </summary>
    private List<JsonTree> PlaceableHeros(SceneObject side)
    {
        List<JsonTree> records = new List<JsonTree>();
        object? team = side.GetPropController()?.GetObject("team");
        if (team is null) return records;
        foreach ((string uid, object? value) in team as JsonTree ?? throw new InvalidDataException("a team is no record"))
        {
            if (value is not JsonTree record) throw new InvalidDataException($"the hero {uid} of a team is no record");
            JsonTree? carried = m_heroState.GetSubJsonTree(uid) ?? record.GetSubJsonTree("state");
            if (carried is null || !(carried.GetBool("death") || carried.GetString("S") == "D")) records.Add(record);
        }
        FormationController.SortHeros(records);
        return records;
    }

    protected virtual WaitForCreateXObjects MakeFighters(SceneObject side, List<JsonTree> records) => new(side, records);

    /// <summary>A fighter that can't fight is told of and taken away.</summary>
    protected virtual bool IsReady(SceneObject hero, bool isSideA)
    {
        string? fault = FighterCheck.FindMissingPart(hero);
        if (fault is null)
        {
            PrepareHero(hero, isSideA);
            fault = FighterCheck.FindBrokenNumber(hero);
        }
        if (fault is null) return true;
        Log.Error($"the hero {hero.GetPropController()?.GetString("uid")} can't fight: {fault}");
        ObjectBuilder.instance.DestroyXObject(hero);
        return false;
    }

    private void PrepareHero(SceneObject hero, bool isSideA)
    {
        PropController prop = hero.GetPropController()!;
        BehaviorController behavior = hero.GetBehaviorController()!;
        if (isSideA) behavior.SetNoAutoRestoreHp(true);
        behavior.SetAutoUseRageSkill(true);
        hero.GetEventController()!.SetEventListener("die", prop, OnDie, false);
        TakeCarriedState(hero);
    }

    /// <summary>How the hero came out of the battle before this one.</summary>
    protected void TakeCarriedState(SceneObject hero)
    {
        PropController prop = hero.GetPropController()!;
        JsonTree? carried = m_heroState.GetSubJsonTree(prop.GetString("uid")) ?? prop.GetSubJsonTree("state");
        if (carried is not null)
            foreach ((string key, object? value) in carried) prop.SetObject(key, value, false);
    }
}
