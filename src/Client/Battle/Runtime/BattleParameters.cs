using System.Diagnostics.CodeAnalysis;

namespace Dravo.Client;

/// <summary>What a mode hands to <see cref="GlobalManager.StartBattle"/>.</summary>
public sealed class BattleParameters : BattleRecord
{
    /// <summary>A side: its record, as <see cref="BattleHelper"/> makes it, or an object that exists already.</summary>
    public object? APlayer { get => Tree.GetObject("a_player"); set => Tree.SetObject("a_player", value); }

    public object? BPlayer { get => Tree.GetObject("b_player"); set => Tree.SetObject("b_player", value); }

    /// <summary>From the server that will fight the battle again; 0 where nobody judges it.</summary>
    public uint Seed { get => Tree.GetUint("seed"); set => Tree.SetUint("seed", value); }

    public string LevelId { get => Tree.GetString("level_id"); set => Tree.SetString("level_id", value); }

    /// <summary>Rows of the table "scene_camera": where the camera begins, and where it stays.</summary>
    public List<string> Camera { get => Tree.GetStringList("camera"); set => Tree.SetStringList("camera", value); }

    public bool ShowBHpNumber { get => Tree.GetBool("show_b_hp_number"); set => Tree.SetBool("show_b_hp_number", value); }
    public bool CanExitBattle { get => Tree.GetBool("can_exit_battle", true); set => Tree.SetBool("can_exit_battle", value); }

    /// <summary>Hears how it ended.</summary>
    public XEventHandler? OnOver { get => Tree.GetObject("on_over") as XEventHandler; set => Tree.SetObject("on_over", value); }

    /// <summary>Hears that the player has walked away.</summary>
    public XEventHandler? OnLeave { get => Tree.GetObject("on_leave") as XEventHandler; set => Tree.SetObject("on_leave", value); }

    /// <summary>What a replay shows.</summary>
    public JsonTree? Seq { get => Tree.GetSubJsonTree("seq"); set => Tree.SetSubJsonTree("seq", value); }

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator BattleParameters?(JsonTree? tree) => tree?.As<BattleParameters>();
}
