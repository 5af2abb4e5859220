namespace Dravo.Client;

/// <summary>The player's marches as the server last told them.</summary>
public sealed partial class CastleController
{
    /// <summary>What a screen does whose castle or march has changed.</summary>
    private static readonly string[] s_castleScreens =
        ["PlayerCastleUI", "ResourceCastleUI", "MonsterCastleUI", "UnionMineCastleUI", "UnionBossCastleUI", "WorldBossCastleUI"];

    /// <summary>Those of marches, and of the rallies and mines that they belong to.</summary>
    internal ListsInOrder Lists { get; } = new();

    private JsonTree m_allMyRelations = new();

    /// <summary>Marches by uid.</summary>
    public JsonTree GetAllMyRelations() => m_allMyRelations;

    public JsonTree? GetRelation(string relation_uid) => m_allMyRelations.TryGetValue(relation_uid, out object? march) ? march as JsonTree : null;

    /// <summary>The player's own march to a place, also while it comes home from there.</summary>
    public MarchRecord? MarchTo(string castle_uid) =>
        m_allMyRelations.Values.OfType<JsonTree>().FirstOrDefault(march => march.As<MarchRecord>().TUid == castle_uid && march.As<MarchRecord>().AUid == m_uid)?.As<MarchRecord>();

    /// <summary>Puts the player's castle on the map, unless it stands there.</summary>
    public void InitCastle(Action cb)
    {
        if (m_propCtrl.GetSubJsonTree("castle") is not null) cb();
        else Server.Ask("/castle/castleInit", new JsonTree(), cb);
    }

    public void SyncAllMyRelations(Action<JsonTree>? cb) => Lists.Ask(take => Server.Ask("/castle/getAllMyRelation", AskForFound(new JsonTree()), reply =>
    {
        Greet(reply); // who has come home is told only once
        take(reply);
    }, options: AskOptions.Silent | AskOptions.Beside), reply =>
    {
        m_allMyRelations = reply.GetSubJsonTree("relations")?.CopyTrees() ?? new JsonTree();
        FollowFound(reply);
        foreach (JsonTree march in m_allMyRelations.Values.OfType<JsonTree>()) NoteFound(march.GetSubJsonTree("castle"));
        UIMgr.instance.OnEvent("WorldMapUI", "SyncAllRelationData", reply);
        foreach (string screen in s_castleScreens) UIMgr.instance.OnEvent(screen, "SyncData", null);
        cb?.Invoke(reply);
    });

    /// <summary>Asks what has become of one march.</summary>
    public void SyncRelation(MarchRecord relation, Action? cb) =>
        Server.Ask("/castle/refreshMyRelation", AskForFound(JsonTree.Create("relation_uid", relation.Uid)), reply =>
        {
            FollowFound(reply);
            NoticeRelationUIUpdate(reply);
            Greet(reply);
            cb?.Invoke();
        }, options: AskOptions.Silent);

    public static void GetAllRelationList(Action<JsonTree> cb) =>
        Server.Ask("/castle/getAllRelation", new JsonTree(), cb, options: AskOptions.Silent | AskOptions.Beside);

    /// <summary>Takes over one march, or forgets it when it has none, and tells all screens that show marches.</summary>
    public void NoticeRelationUIUpdate(string relationUID, MarchRecord? relation)
    {
        Lists.NoteNews();
        if (relation is null) m_allMyRelations.Remove(relationUID);
        else m_allMyRelations[relationUID] = relation;
        JsonTree news = JsonTree.Create("relation", relation, "key", relationUID);
        foreach (string screen in (ReadOnlySpan<string>)["WorldMapUI", "AccelerateUI", "MainUI", "UnionMainUI"]) UIMgr.instance.OnEvent(screen, "SyncRelation", news);
        foreach (string screen in s_castleScreens) UIMgr.instance.OnEvent(screen, "SyncData", null);
    }

    /// <summary>Somebody marches on the player's castle, or has turned round. Whatever he looks at, he hears of it.</summary>
    private void Warn() => SyncAllMyRelations(_ =>
    {
        UIMgr.instance.OnEvent("MainUI", "UpdateAllMyRelation2", null);
        if (GetRelation(m_propCtrl.GetString("castle.visitor"))?.As<MarchRecord>() is not { } march) return;
        NoticeRelationUIUpdate(march.Uid, march);
        UIMgr.instance.ShowMessage(Localization.Get("s_map_visitor", march.AName));
    });

    /// <summary>Whoever is in no guild any more is in none of its rallies either; his teams are on their way home.</summary>
    private void LeaveRallies()
    {
        if (GuildController.IsMember) return;
        Lists.NoteNews();
        MarkRallies(JsonTree.Empty);
        LookAfterTeams();
    }

    /// <summary>Somebody has driven a team of the player away, or a fight in which it took part is over.</summary>
    private void OnReport()
    {
        CheckHandele();
        LookAfterTeams();
    }

    /// <summary>No clock on the screen tells any more what becomes of them: a team that waits for the word to attack goes home in the end.</summary>
    private void LookAfterWaiting()
    {
        if (m_allMyRelations.Values.OfType<JsonTree>().Any(static march => march.As<MarchRecord>().ArriveTime <= GlobalManager.serverUTCTime)) LookAfterTeams();
    }

    private void LookAfterTeams()
    {
        if (m_allMyRelations.Count > 0) SyncAllMyRelations(static _ => UIMgr.instance.OnEvent("MainUI", "UpdateAllMyRelation2", null));
    }

    /// <summary>Shows what teams have brought home since.</summary>
    private void Greet(JsonTree reply)
    {
        if (reply.GetSubJsonTree("returned") is { } returned) GlobalManager.instance.StartRoutine(ShowReturned([.. returned.Values.OfType<JsonTree>()]));
    }

    private IEnumerator ShowReturned(List<JsonTree> teams)
    {
        foreach (JsonTree team in teams)
        {
            while (GlobalManager.instance.currentState?.name != GlobalManager.SN_CITY) yield return null;
            yield return UIMgr.instance.WaitForQuiet();
            if (!this.IsAlive()) yield break; // another player has come home
            JsonTree heroes = team.GetSubJsonTree("team") ?? JsonTree.Empty;
            UIWorldMapCombatSuccess.ShowCombatLevelSuccessUI(team.GetSubJsonTree("rewards") ?? JsonTree.Empty, heroes, heroes.Keys.FirstOrDefault() ?? "", team.GetString("castle_type"), false);
            yield return null;
        }
    }

    private void NoticeRelationUIUpdate(JsonTree reply) => NoticeRelationUIUpdate(reply.GetString("relation_uid"), reply.GetSubJsonTree("relation"));
}
