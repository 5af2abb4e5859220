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
    private static JsonTree? BattleOf(JsonTree record)
    {
        string scene = record.GetString("scene_name");
        if (record.GetSubJsonTree("seq") is not { } seq || (scene.Length > 0 && !SceneLibrary.Shared.Has(scene))) return null;
        try
        {
            PlaybackRunner.instance.Init(seq);
            return JsonTree.Create(
                "a_player", record.GetSubJsonTree("a_player"),
                "b_player", OpponentOf(record),
                "on_over", new XEventHandler(OnPlaybackOver),
                "scene_name", scene,
                "combat_name", record.GetString("combat_name"),
                "bgm_name", record.GetString("bgm_name"),
                "battle_index", record.GetInt("battle_index"),
                "show_b_hp_number", record.GetBool("show_b_hp_number"),
                "camera", record.GetStringList("camera"),
                "max_battle_time", record.GetInt("max_battle_time", ConfigManager.misc.ArenaMaxBattleTime),
                "seq", seq);
        }
        catch (Exception e)
        {
            Log.Warning($"a record can't be unpacked: {e.Message}");
            return null;
        }
    }
}
