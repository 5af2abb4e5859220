namespace Dravo.Client;

/// <summary>What the battle asks of the root: the running battle, chance, the ground and the directions of attack.</summary>
public sealed partial class GlobalManager
{
    private const float RayHeight = 100;
    private const float AboveGround = 0.01f;

    /// <summary>The running battle; one counts from the moment its state is entered, before its scene is there.</summary>
    public static BattleState? currentBattleState => s_instance?.currentState as BattleState;

    /// <summary>All rolls of a battle; seeded anew at each battle's start.</summary>
    public static XRandom combatRandom { get; } = XRandom.NewXRandom(DateTime.UtcNow);

    public static bool isBattleStart => currentBattleState is { battleState: BATTLE_STATE.START };

    public static bool isBattleEnd => currentBattleState is { battleState: BATTLE_STATE.END };

    public static bool isQuitting => World.Current.IsQuitting;

    /// <summary>A whole number between both ends, each of which is half as likely as one between.</summary>
    public static int GetRandomRangeInt(int a, int b) => (int)MathF.Round(BattleRandom.Value * (Math.Max(a, b) - a) + a);

    /// <summary>Height of the ground, 0 where there is none.</summary>
    public static float GetHeight(float x, float z) =>
        RaycastTerrain(new Vector3(x, RayHeight, z), -Vector3.UnitY) is { } hit ? hit.Y + AboveGround : 0;

    /// <summary>Where a ray meets the terrain.</summary>
    public static Vector3? RaycastTerrain(Vector3 from, Vector3 direction) => Terrain?.Hit(from, direction);

    /// <summary>The ground of the loaded scene; none is flat ground at height 0 without a hit.</summary>
    public static ITerrain? Terrain { get; set; }

    public static bool IsPositiveAttackDirection(SceneObject hero) =>
        Vector3.Dot(GridManager.instance.GetForwardDirection(), hero.Forward) > 0;

    public static Vector3 GetAttackDirection(SceneObject hero) =>
        IsPositiveAttackDirection(hero) ? GridManager.instance.GetForwardDirection() : -GridManager.instance.GetForwardDirection();

    public static Vector3 GetCampAttackDirection(SceneObject o) => GridManager.instance.GetForwardDirection() * GetCampAttackDirFactor(o);

    public static Vector3 GetCampAttackDirection(string camp) => GridManager.instance.GetForwardDirection() * GetCampAttackDirFactor(camp);

    public static int GetCampAttackDirFactor(SceneObject o) => GetCampAttackDirFactor(o.GetPropController()?.GetString("camp") ?? "");

    public static int GetCampAttackDirFactor(string camp) => camp == currentBattleState?.aPlayerCamp ? 1 : -1;

    public static FormationController? GetCurrentFormationController(SceneObject hero) =>
        currentBattleState is { } battle ? battle.GetFormationController(hero) ?? battle.bPlayerFormation : null;
}

/// <summary>The ground that fighters walk on.</summary>
public interface ITerrain
{
    Vector3? Hit(Vector3 from, Vector3 direction);
}
