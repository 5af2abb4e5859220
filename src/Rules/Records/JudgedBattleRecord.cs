using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>A battle that is to be fought again without anybody who watches or plays.</summary>
public sealed class JudgedBattleRecord : BattleRecord
{
    /// <summary>A rage skill holds the battle in this mode.</summary>
    public bool CanFreeze { get => Tree.GetBool("can_freeze"); set => Tree.SetBool("can_freeze", value); }

    /// <summary>The player was shown how to use skills, and the battle waited for him.</summary>
    public bool IsLesson { get => Tree.GetBool("is_lesson"); set => Tree.SetBool("is_lesson", value); }

    /// <summary>What the player has done to the fight, as <c>BattleState.Order</c> noted it.</summary>
    public List<string> Orders { get => Tree.GetStringList("orders"); set => Tree.SetStringList("orders", value); }

    /// <summary>The numbers of the teams that fight, from 0.</summary>
    public int ATeam { get => Tree.GetInt("a_team"); set => Tree.SetInt("a_team", value); }

    public int BTeam { get => Tree.GetInt("b_team"); set => Tree.SetInt("b_team", value); }

    /// <summary>A series ends after so many battles at the latest.</summary>
    public int MostBattles { get => Tree.GetInt("most_battles", 1); set => Tree.SetInt("most_battles", value); }

    /// <summary>A series is over as soon as somebody has won so many of its battles; 0 where all of them are fought.</summary>
    public int WinsNeeded { get => Tree.GetInt("wins_needed"); set => Tree.SetInt("wins_needed", value); }

    /// <summary>Team 0 meets team 0, and so on; else the winners of a battle stay for the next one.</summary>
    public bool TeamByTeam { get => Tree.GetBool("team_by_team"); set => Tree.SetBool("team_by_team", value); }

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator JudgedBattleRecord?(JsonTree? tree) => tree?.As<JudgedBattleRecord>();
}
