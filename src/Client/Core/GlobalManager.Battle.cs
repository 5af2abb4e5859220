namespace Dravo.Client;

/// <summary>What the battle's sides and grid mean for directions.</summary>
public sealed partial class GlobalManager
{
    public BattleState? currentBattleState => currentState as BattleState;

    public bool isPlayback => currentBattleState?.name.Contains("playback") ?? false;

    /// <summary>The player's side during a battle, else the player.</summary>
    public static SceneObject? main_combat_actor =>
        s_instance?.currentBattleState?.GetAPlayer is { IsDestroyed: false } side ? side : main_actor;

    /// <summary>1 for side A's camp, -1 for any other.</summary>
    public static int GetCampAttackDirFactor(string camp) => instance.currentBattleState?.aPlayerCamp == camp ? 1 : -1;

    public static int GetCampAttackDirFactor(SceneObject go) => GetCampAttackDirFactor(go.GetPropController()?.GetString("camp") ?? "");
}
