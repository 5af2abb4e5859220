namespace Dravo.Client;

/// <summary>The running battle, its chance, and what its sides and grid mean for directions.</summary>
public static class BattleRoot
{
    extension(GlobalManager root)
    {
        /// <summary>A battle counts as running from the moment its state is entered, before its scene is there.</summary>
        public BattleState? currentBattleState => root.currentState as BattleState;

        public bool isPlayback => root.currentBattleState is { IsPlayBackState: true };

        public bool isBattleStart => root.currentBattleState is { battleState: BATTLE_STATE.START };

        public bool isBattleEnd => root.currentBattleState is { battleState: BATTLE_STATE.END };

        /// <summary>The side's own object during a battle, else the player's object.</summary>
        public static SceneObject? main_combat_actor =>
            GlobalManager.isRunning && GlobalManager.instance.currentBattleState?.GetAPlayer is { IsDestroyed: false } side ? side : GlobalManager.main_actor;

        public static bool IsPositiveAttackDirection(SceneObject hero) =>
            Vector3.Dot(GridManager.instance.GetForwardDirection(), hero.Forward) > 0;

        public static Vector3 GetAttackDirection() => GridManager.instance.GetForwardDirection();

        public Vector3 GetRightDirection() => GridManager.instance.GetRightDirection();

        public Vector3 GetUpDirection() => GridManager.instance.GetUpDirection();

        public Vector3 GetMidLineOrigin() => GridManager.instance.Object.Position;

        public static Vector3 GetAttackDirection(SceneObject go) => IsPositiveAttackDirection(go) ? GetAttackDirection() : -GetAttackDirection();

        /// <summary>From one place to another along the rows; the camp decides within a row.</summary>
        public static Vector3 GetAttackDirection(Vector3 attackerPos, Vector3 refPos, string attackerCamp)
        {
            GridManager.instance.GetGridXZ(attackerPos, out _, out int from);
            GridManager.instance.GetGridXZ(refPos, out _, out int to);
            return from == to ? GetCampAttackDirection(attackerCamp) : from < to ? GetAttackDirection() : -GetAttackDirection();
        }

        public static Vector3 GetCampAttackDirection(string camp) => GetAttackDirection() * GetCampAttackDirFactor(camp);

        public static Vector3 GetCampAttackDirection(SceneObject go) => GetAttackDirection() * GetCampAttackDirFactor(go);

        /// <summary>1 for side A's camp, -1 for any other.</summary>
        public static int GetCampAttackDirFactor(string camp) => GlobalManager.instance.currentBattleState?.aPlayerCamp == camp ? 1 : -1;

        public static int GetCampAttackDirFactor(SceneObject go) => GetCampAttackDirFactor(go.GetPropController()?.GetString("camp") ?? "");

        public FormationController? GetCurrentFormationController(SceneObject hero) =>
            root.currentBattleState is not { } battle ? null
            : battle.aPlayerFormation.IsMyHero(hero) ? battle.aPlayerFormation : battle.bPlayerFormation;

        /// <summary>The nearest enemy that the hero would notice.</summary>
        public SceneObject? FindRefSceneObject(SceneObject hero) =>
            root.currentBattleState?.FindEnemy(hero, hero.GetBehaviorController()?.behaviorCfg.AlertRadius ?? 0);
    }
}
