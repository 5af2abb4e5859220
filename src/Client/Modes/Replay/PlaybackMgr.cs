using Dravo.Engine.Scenes;

namespace Dravo.Client;

/// <summary>Shows a recorded battle again: any screen that holds a record calls it.</summary>
public sealed class PlaybackMgr
{
    private JsonTree m_battle = new();

    public static PlaybackMgr instance { get; } = new();

    /// <summary>The record that was played last.</summary>
    public JsonTree CurPlayback => m_battle;

    /// <summary>A record that can't be played costs a message; the player stays where he is.</summary>
    public void StartPlayback(JsonTree record)
    {
        m_battle = record;
        if (BattleOf(record) is { } battle) GlobalManager.instance.StartBattle(GlobalManager.SN_PLAYBACK, battle);
        else UIMgr.instance.ShowMessage("s_has_not_playback_seq");
    }

    public void PlaybackAgain() => StartPlayback(m_battle);

    public static void OnPlaybackOver(XEvent e) => CityMgr.instance.EnterCity();

    /// <summary>Old records name side B otherwise.</summary>
    public static JsonTree? OpponentOf(JsonTree record) => record.GetSubJsonTree("b_player") ?? record.GetSubJsonTree("t_player");

    /// <summary>Records come from other players' clients, so anything may be in them. Null for one that can't be played.</summary>
    private static BattleParameters? BattleOf(BattleParameters record)
    {
        string scene = record.Tree.GetString("scene_name");
        if (record.Seq is not { } seq || (scene.Length > 0 && !SceneLibrary.Shared.Has(scene))) return null;
        try
        {
            PlaybackRunner.instance.Init(seq);
            return new()
            {
                APlayer = record.Tree.GetSubJsonTree("a_player"),
                BPlayer = OpponentOf(record),
                OnOver = new XEventHandler(OnPlaybackOver),
                SceneName = scene,
                CombatName = record.CombatName,
                BgmName = record.Tree.GetString("bgm_name"),
                BattleIndex = record.BattleIndex,
                ShowBHpNumber = record.ShowBHpNumber,
                Camera = record.Camera,
                MaxBattleTime = record.Tree.GetInt("max_battle_time", ConfigManager.misc.ArenaMaxBattleTime),
                Seq = seq,
            };
        }
        catch (Exception e)
        {
            Log.Warning($"a record can't be unpacked: {e.Message}");
            return null;
        }
    }
}
