namespace Dravo.Client;

/// <summary>Follows the last of the helpers along the field, and looks at the room before him where others can be put.</summary>
[CameraState("Endless")]
public sealed class CameraEndlessState(string name, CameraController ctrl) : CameraFollowState(name, ctrl)
{
    /// <summary>No further ahead of the one who is guarded, or he would leave the picture. Instead the camera steps back.</summary>
    private const float MostAhead = 6.5f;
    private const float MostBack = 0.35f, BackEach = 0.06f;

    private SceneObject? heroSpawnPoint;
    private int endless_camera_offset;

    /// <summary>The nearest places lie clear of the row from which helpers are pulled, or who lets go there would put them back.</summary>
    protected override float? LensShift => 0.03f;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        heroSpawnPoint = World.Current.Find(BattleState.MP_SPAWN_POINT2);
        endless_camera_offset = ConfigManager.misc.EndlessCameraForwardOffset;
    }

    public override SceneObject? GetCameraTarget()
    {
        SceneObject? last = null;
        float least = float.MaxValue;
        foreach (SceneObject hero in GlobalManager.instance.currentBattleState!.aPlayerFormation.Heros)
        {
            if (!FormationView.IsMeant(hero) || hero.GetPropController()!.GetBool("guardHero")) continue;
            float along = Vector3.Dot(A, hero.Position - O);
            if (along >= least) continue;
            (last, least) = (hero, along);
        }
        return last ?? heroSpawnPoint;
    }

    private static SceneObject? Guarded() => GlobalManager.instance.currentBattleState!.aPlayerFormation.Heros
        .Find(static hero => FormationView.IsMeant(hero) && hero.GetPropController()!.GetBool("guardHero"));

    public override void UpdateCameraTransform()
    {
        if (GlobalManager.isQuitting || GlobalManager.instance.currentBattleState is null || GetCameraTarget() is not { IsDestroyed: false } target) return;
        Vector3 ahead = A * (m_targetOffset.Z + GridManagerBase.GRID_SIZE_Z * endless_camera_offset);
        Vector3 place = O + AlongAxis(target.Position) + ahead + R * m_targetOffset.X;
        float tooFar = Guarded() is { } guarded ? MathF.Max(0, Vector3.Dot(A, place - guarded.Position) - MostAhead) : 0;
        place -= A * tooFar;
        m_closeness += (1 + MathF.Min(MostBack, tooFar * BackEach) - m_closeness) * MathF.Min(FrameTime, 1);
        m_targetPos = place with { Y = GlobalManager.GetHeight(place.X, place.Z) };
        FollowTarget();
        PlaceCamera();
    }
}
