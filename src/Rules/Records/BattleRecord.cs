using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>
/// What a battle is told besides who fights. The client's mode says it when it begins, and the server when it has the battle fought
/// again: what changes a fight must be the same in both.
/// </summary>
public class BattleRecord : TypedTree
{
    public string SceneName { get => Tree.GetString("scene_name", "jingjichang"); set => Tree.SetString("scene_name", value); }

    /// <summary>The key of the music in the "misc" table.</summary>
    public string BgmName { get => Tree.GetString("bgm_name", "bgm_battle"); set => Tree.SetString("bgm_name", value); }

    /// <summary>What stands over the battle and its replay: a text's key where there is one, since whoever watches may speak another language.</summary>
    public string CombatName { get => Tree.GetString("combat_name"); set => Tree.SetString("combat_name", value); }

    /// <summary>In seconds; 0 for no end.</summary>
    public int MaxBattleTime { get => Tree.GetInt("max_battle_time"); set => Tree.SetInt("max_battle_time", value); }

    /// <summary>Its number in a series, from 0.</summary>
    public int BattleIndex { get => Tree.GetInt("battle_index"); set => Tree.SetInt("battle_index", value); }

    /// <summary>How heroes came out of the battles before this one, by uid.</summary>
    public JsonTree? HeroState { get => Tree.GetSubJsonTree("hero_state"); set => Tree.SetSubJsonTree("hero_state", value); }

    public bool NeedRecord { get => Tree.GetBool("need_record"); set => Tree.SetBool("need_record", value); }

    /// <summary>For a watch over the pie: its row, the wave that comes first, what each guest carries, and the uid of who guards.</summary>
    public JsonTree? LevelInfo { get => Tree.GetSubJsonTree("level_info"); set => Tree.SetSubJsonTree("level_info", value); }

    public int StartWave { get => Tree.GetInt("start_wave"); set => Tree.SetInt("start_wave", value); }
    public JsonTree? DropInfo { get => Tree.GetSubJsonTree("drop_info"); set => Tree.SetSubJsonTree("drop_info", value); }
    public string Guard { get => Tree.GetString("guard"); set => Tree.SetString("guard", value); }

    /// <summary>The diamonds that its player had when it began: all that the guard's tricks may cost.</summary>
    public int Purse { get => Tree.GetInt("purse"); set => Tree.SetInt("purse", value); }

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator BattleRecord?(JsonTree? tree) => tree?.As<BattleRecord>();
}
