namespace Dravo.Client;

/// <summary>What the formation cameras ask of the running battle, in every frame.</summary>
internal static class FormationView
{
    /// <summary>Whether the camera cares for a member of a side.</summary>
    public static bool IsMeant(SceneObject hero) =>
        FormationController.IsCurrent(hero, HERO_FILTER.EXCLUDE_SUMMONED) && !hero.IsDead() && !hero.IsCaptive();

    /// <summary>Height of the middle of the tallest living fighter, never below 0.</summary>
    /// <param name="isCasting">Only of those who prepare or use a skill.</param>
    public static float TallestMesh(BattleState battle, bool isCasting) =>
        MathF.Max(TallestMesh(battle.aPlayerFormation, isCasting), battle.bPlayerFormation is { } b ? TallestMesh(b, isCasting) : 0);

    private static float TallestMesh(FormationController side, bool isCasting)
    {
        float tallest = 0;
        foreach (SceneObject fighter in side.Heros)
        {
            if (fighter.IsNullOrDead()) continue;
            if (isCasting && fighter.GetBehaviorController()?.currentState is not (ISkillPrepareState or ISkillExecuteState)) continue;
            if (fighter.GetComponentInChildren<Model>() is { } body) tallest = MathF.Max(tallest, body.Bounds.Centre.Y);
        }
        return tallest;
    }
}

/// <summary>
/// The camera of every battle: looks at the middle between the player's last hero and the furthest one of all, and comes
/// closer while they stand close together.
/// </summary>
[CameraState("TwoFormationFollow")]
public sealed class CameraFollowTwoFormationState(string name, CameraController ctrl) : CameraFollowState(name, ctrl)
{
    private const int LongestSpan = 14;
    private const float HighestLook = 10;

    /// <summary>For the body of the outermost fighter and the texts over him.</summary>
    private const float RoomAtTheSide = 2;

    private const float NearestDistance = 14, Furthest = 1.5f, ZoomSpeed = 1.2f, LeastZoom = 0.002f;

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
        foreach (SceneObject hero in battle.aPlayerFormation.Heros)
        {
            if (!FormationView.IsMeant(hero)) continue;
            int z = grid.GetGridPos(hero.Position).z;
            (zMin, zMax) = (Math.Min(zMin, z), Math.Max(zMax, z));
        }
        if (zMin == int.MaxValue) return;
        if (battle.bPlayerFormation is { } others) zMax = FurthestOf(others, zMin, zMax);
        m_targetPos = grid.GetGridCenter(grid.GetRefPosGX(), (zMax + zMin) / 2);
        if (camera_dynamic_height)
        {
            float caster = FormationView.TallestMesh(battle, isCasting: true);
            m_targetPos.Y = MathF.Min(2.2f * MathF.Max(m_targetPos.Y, caster - 3), HighestLook);
        }
        FollowTarget();
        ComeCloser(battle);
    }

    /// <summary>As near as leaves everybody in the picture who is not further than the camera cares for.</summary>
    private void ComeCloser(BattleState battle)
    {
        float needed = MathF.Max(Needed(battle.aPlayerFormation), battle.bPlayerFormation is { } others ? Needed(others) : 0);
        float wanted = Math.Clamp(needed / m_to.distance, MathF.Min(1, NearestDistance / m_to.distance), Furthest);
        float way = wanted - m_closeness;
        m_closeness = MathF.Abs(way) < LeastZoom ? wanted : m_closeness + way * MathF.Min(FrameTime * ZoomSpeed, 1);
    }

    /// <summary>The distance from which a whole side is seen as it is drawn, with those whom it has called.</summary>
    private float Needed(FormationController side)
    {
        Camera lens = m_camTransform.GetComponent<Camera>()!;
        float slope = MathF.Tan(lens.ViewAngle * 0.5f * ToRadians) * lens.Aspect;
        float most = 0;
        foreach (SceneObject fighter in side.Heros)
        {
            if (!FormationController.IsCurrent(fighter, HERO_FILTER.EXCLUDE_NONE) || fighter.IsDead() || fighter.IsCaptive()) continue;
            Vector3 way = SeenPlace.Of(fighter) - m_targetPos;
            float aside = MathF.Min(MathF.Abs(Vector3.Dot(way, A)), LongestSpan * GridManagerBase.GRID_SIZE_Z / 2);
            most = MathF.Max(most, (aside + RoomAtTheSide) / slope + Vector3.Dot(way, R) * MathF.Sin(m_cur.see * ToRadians));
        }
        return most;
    }

    private static int FurthestOf(FormationController side, int zMin, int zMax)
    {
        foreach (SceneObject hero in side.Heros)
        {
            if (!FormationView.IsMeant(hero)) continue;
            int z = GridManager.instance.GetGridPos(hero.Position).z;
            zMax = z - zMin > LongestSpan ? zMin + LongestSpan : Math.Max(zMax, z);
        }
        return zMax;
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
        return GlobalManager.instance.currentBattleState?.aPlayerFormation.Heros.Where(FormationView.IsMeant)
            .MinBy(hero => origin.InverseTransformPoint(hero.Position).Z);
    }

    public override void UpdateCameraTransform()
    {
        if (GlobalManager.isQuitting || GetCameraTarget() is not { } hero) return;
        int row = hero.GetPropController()?.As<HeroRecord>().FormationRow ?? 0;
        Vector3 at = AlongAxis(hero.Position) + A * (m_targetOffset.Z + (row - 1) * GridManagerBase.GRID_SIZE_Z) + R * m_targetOffset.X;
        float tallest = FormationView.TallestMesh(GlobalManager.instance.currentBattleState!, isCasting: false);
        m_targetPos = at with { Y = MathF.Max(GlobalManager.GetHeight(at.X, at.Z), tallest - 1) } + O;
        FollowTarget();
        PlaceCamera();
    }
}
