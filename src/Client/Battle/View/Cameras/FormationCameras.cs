namespace Dravo.Client;

/// <summary>What the formation cameras ask of the running battle.</summary>
internal static class FormationView
{
    public static IEnumerable<SceneObject> Heroes(FormationController? side) =>
        side is null ? [] : side.GetCurrentHeroList(HERO_FILTER.EXCLUDE_NONE).Where(IsValid);

    /// <summary>Height of the middle of the tallest living fighter that is meant, never below 0.</summary>
    public static float TallestMesh(BattleState battle, Func<SceneObject, bool> isMeant)
    {
        float tallest = 0;
        foreach (FormationController? side in (FormationController?[])[battle.aPlayerFormation, battle.bPlayerFormation])
            foreach (SceneObject fighter in side ?? Enumerable.Empty<SceneObject>())
                if (!fighter.IsNullOrDead() && isMeant(fighter) && fighter.GetComponentInChildren<Model>() is { } body)
                    tallest = MathF.Max(tallest, body.Bounds.Centre.Y);
        return tallest;
    }

    private static bool IsValid(SceneObject? hero) =>
        !hero.IsNullOrDead() && hero.GetPropController() is { } prop && !prop.GetBool("is_summon") && !prop.GetBool("is_captive");
}

/// <summary>The camera of every battle: looks at the middle between the player's last hero and the furthest one of all.</summary>
[CameraState("TwoFormationFollow")]
public sealed class CameraFollowTwoFormationState(string name, CameraController ctrl) : CameraFollowState(name, ctrl)
{
    private const int LongestSpan = 14;
    private const float HighestLook = 10;

    public bool camera_dynamic_height;

    protected override bool SnapsAngles => true;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_targetOffset = new Vector3(0, 0, -1);
        camera_dynamic_height = SettingMgr.camera_dynamic_height;
    }

    public override void UpdateCameraTransform()
    {
        if (GlobalManager.isQuitting) return;
        if (GlobalManager.instance.currentBattleState is { } battle) __update_cam_target_pos(battle);
        PlaceCamera();
    }

    private void __update_cam_target_pos(BattleState battle)
    {
        GridManager grid = GridManager.instance;
        int zMin = int.MaxValue, zMax = int.MinValue;
        foreach (SceneObject hero in FormationView.Heroes(battle.aPlayerFormation))
        {
            int z = grid.GetGridPos(hero.Position).z;
            (zMin, zMax) = (Math.Min(zMin, z), Math.Max(zMax, z));
        }
        if (zMin == int.MaxValue) return;
        foreach (SceneObject hero in FormationView.Heroes(battle.bPlayerFormation))
        {
            int z = grid.GetGridPos(hero.Position).z;
            zMax = Math.Max(zMax, z);
            if (z - zMin > LongestSpan) zMax = zMin + LongestSpan;
        }
        m_targetPos = grid.GetGridCenter(grid.GetRefPosGX(), (zMax + zMin) / 2);
        if (camera_dynamic_height)
        {
            float caster = FormationView.TallestMesh(battle, static f => f.GetBehaviorController()?.currentState is ISkillPrepareState or ISkillExecuteState);
            m_targetPos.Y = MathF.Min(2.2f * MathF.Max(m_targetPos.Y, caster - 3), HighestLook);
        }
        FollowTarget();
    }
}

/// <summary>Follows the player's last hero along the field.</summary>
[CameraState("FormationFollow")]
public sealed class CameraFollowFormationState(string name, CameraController ctrl) : CameraFollowState(name, ctrl)
{
    protected override bool SnapsAngles => true;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_targetOffset = new Vector3(0, 0, -1);
    }

    public override SceneObject? GetCameraTarget()
    {
        if (GridManager.instance.GetRefTransform() is not { } origin) return null;
        return FormationView.Heroes(GlobalManager.instance.currentBattleState?.aPlayerFormation)
            .MinBy(hero => origin.InverseTransformPoint(hero.Position).Z);
    }

    public override void UpdateCameraTransform()
    {
        if (GlobalManager.isQuitting || GetCameraTarget() is not { } hero) return;
        int row = hero.GetPropController()?.GetInt("formation_row") ?? 0;
        Vector3 at = AlongAxis(hero.Position) + A * (m_targetOffset.Z + (row - 1) * GridManagerBase.GRID_SIZE_Z) + R * m_targetOffset.X;
        float tallest = FormationView.TallestMesh(GlobalManager.instance.currentBattleState!, static _ => true);
        m_targetPos = at with { Y = MathF.Max(GlobalManager.GetHeight(at.X, at.Z), tallest - 1) } + O;
        FollowTarget();
        PlaceCamera();
    }
}
