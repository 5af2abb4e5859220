namespace Dravo.Client;

/// <summary>What no single event tells: where everybody is at the end of each step, and how much health he has.</summary>
public sealed partial class PlaybackRecorder
{
    private readonly Dictionary<string, FootTrack> m_tracks = [];
    private readonly Dictionary<string, float> m_health = [];

    /// <summary>The battle calls it at the end of each of its steps.</summary>
    public void RecordStep(BattleState battle)
    {
        if (!isNeedRecord) return;
        Follow(battle.aPlayerFormation.Heros, battle.tickCount);
        if (battle.bPlayerFormation is { } b) Follow(b.Heros, battle.tickCount);
        Follow(battle.LandmineMgr.Landmines, battle.tickCount);
    }

    private void Follow(IEnumerable<SceneObject> fighters, int tick)
    {
        foreach (SceneObject fighter in fighters)
        {
            if (!fighter.IsAlive()) continue;
            string uid = FullUid(fighter);
            if (!m_tracks.TryGetValue(uid, out FootTrack? track)) m_tracks.Add(uid, track = new FootTrack());
            track.Add(Footing.Of(fighter, tick));
            // Some healing has no event of its own, and a larger body makes the same health a smaller share.
            float known = m_health.GetValueOrDefault(uid, fighter.GetPropController()!.GetFloat("hp_percent", 1)), now = HpShare(fighter);
            if (now != known) NoteHealth(now < known ? "dmg" : "heal", fighter, now);
        }
    }

    private void NoteHealth(string recordType, SceneObject actor, float share)
    {
        m_health[FullUid(actor)] = share;
        Note(recordType, "uid", Key(actor), "value", share);
    }

    private JsonTree WriteTracks()
    {
        JsonTree tracks = new JsonTree();
        foreach ((string uid, FootTrack track) in m_tracks) tracks[UIDToKey(uid)] = track.Write();
        return tracks;
    }
}
