namespace Dravo.Client;

/// <summary>
/// The geometry of the battle field: axes, cells, and the way between world positions, cells and packed cell ids.
/// Who stands where is <see cref="GridManager"/>'s business.
/// </summary>
public class GridManagerBase : XSmartBehaviour
{
    public const float GRID_SIZE_X = 2.6f;
    public const float GRID_SIZE_Z = 1.6f;

    /// <summary>The id that no cell has.</summary>
    public const int NO_GRID = -1;

    public int m_fieldWidth = 5;
    public int m_fieldLength = 90;

    protected readonly Vector3 m_origin = Vector3.Zero;
    protected Vector3 m_xdir;
    protected Vector3 m_zdir;
    protected Vector3 m_ydir;
    protected SceneObject? m_transform;
    protected int m_refPosGX;
    protected int m_refPosGZ;
    protected int m_minX;
    protected int m_minZ;
    protected int m_maxX;
    protected int m_maxZ;

    public int fieldWidth => m_fieldWidth;

    public int fieldLength => m_fieldLength;

    public int GetRefPosGX() => m_refPosGX;

    public int GetRefPosGZ() => m_refPosGZ;

    /// <summary>Takes axes and range from the object that marks side A's place; the object is levelled and centred in its cell.</summary>
    public void SetRefObject(SceneObject sp)
    {
        m_transform = sp;
        sp.EulerAngles = new Vector3(0, sp.EulerAngles.Y, 0);
        (m_zdir, m_xdir, m_ydir) = (sp.Forward, sp.Right, sp.Up);
        sp.Position = GetGridCenter(GetGridID(sp.Position));
        GetGridXZ(sp.Position, out m_refPosGX, out m_refPosGZ);
        if (sp.GetComponent<GridSetting>() is { } setting)
            (m_fieldWidth, m_fieldLength) = (setting.m_fieldWidth, setting.m_fieldLength);

        m_minX = m_refPosGX - m_fieldWidth / 2;
        m_maxX = m_minX + m_fieldWidth;
        m_minZ = m_refPosGZ;
        m_maxZ = m_refPosGZ + m_fieldLength;
    }

    public static int ComposeGridID(int x, int z) => Pack(x) + (Pack(z) << 16);

    public static void GetGridXZ(int grid_id, out int x, out int z) =>
        (x, z) = (Unpack(grid_id & 0xFFFF), Unpack((grid_id >> 16) & 0xFFFF));

    public void GetGridXZ(Vector3 pos, out int x, out int z)
    {
        Vector3 d = pos - m_origin;
        x = (int)MathF.Floor(Vector3.Dot(d, m_xdir) / GRID_SIZE_X);
        z = (int)MathF.Floor(Vector3.Dot(d, m_zdir) / GRID_SIZE_Z);
    }

    public void GetGridXZ(SceneObject go, out int x, out int z) => GetGridXZ(go.Position, out x, out z);

    public int GetGridID(Vector3 pos)
    {
        GetGridXZ(pos, out int x, out int z);
        return ComposeGridID(x, z);
    }

    public int GetGridID(SceneObject go) => GetGridID(go.Position);

    public XGridPos GetGridPos(Vector3 pos)
    {
        GetGridXZ(pos, out int x, out int z);
        return new XGridPos(x, z);
    }

    public XGridPos ToGridCoord(Vector3 pos) => GetGridPos(pos);

    public static XGridPos GetGridPosByGridID(int grid_id)
    {
        GetGridXZ(grid_id, out int x, out int z);
        return new XGridPos(x, z);
    }

    public Vector3 GetGridCenter(int x, int z) => OnGround(Corner(x + 0.5f, z + 0.5f));

    public Vector3 GetGridCenter(int grid_id)
    {
        GetGridXZ(grid_id, out int x, out int z);
        return GetGridCenter(x, z);
    }

    public Vector3 GetGridCenter(Vector3 pos)
    {
        GetGridXZ(pos, out int x, out int z);
        return GetGridCenter(x, z);
    }

    public Vector3 ToWorldCoord(XGridPos pos) => GetGridCenter(pos.x, pos.z);

    /// <summary>The centre with height 0, for horizontal distances: no ground look-up.</summary>
    public Vector3 GetGridCenterXZ(int grid_id)
    {
        GetGridXZ(grid_id, out int x, out int z);
        return Corner(x + 0.5f, z + 0.5f) with { Y = 0 };
    }

    public Vector3 GetGridLeftBottom(int grid_id) => GetGridLB(GetGridPosByGridID(grid_id));

    public Vector3 GetGridLB(XGridPos pos) => OnGround(Corner(pos.x, pos.z));

    public Vector3 GetGridRT(XGridPos pos) => OnGround(Corner(pos.x + 1, pos.z + 1));

    public bool IsGridInValidRange(int x, int z) => m_minX <= x && x <= m_maxX && m_minZ <= z && z <= m_maxZ;

    public bool IsGridInValidRange(int grid_id)
    {
        GetGridXZ(grid_id, out int x, out int z);
        return IsGridInValidRange(x, z);
    }

    /// <summary>Where to put a fighter that is to appear in a cell: searches may name one beyond the field's edge.</summary>
    public Vector3 GetPlaceInField(int grid_id) => PutInField(GetGridCenter(grid_id));

    /// <summary>The place itself, or the nearest cell of the field.</summary>
    public Vector3 PutInField(Vector3 pos) => IsGridInValidRange(GetGridID(pos)) ? pos : ClipPositionInGrid(pos);

    public Vector3 ClipPositionInGrid(Vector3 pos)
    {
        GetGridXZ(pos, out int x, out int z);
        return GetGridCenter(Math.Clamp(x, m_minX, m_maxX), Math.Clamp(z, m_minZ, m_maxZ));
    }

    // Negative halves are stored one lower than two's complement would, so that no cell packs to -1.
    private static int Pack(int v) => (v < 0 ? v + 65535 : v) & 0xFFFF;

    private static int Unpack(int half) => half >= 0x8000 ? half - 65535 : half;

    private Vector3 Corner(float x, float z) => m_origin + m_xdir * (x * GRID_SIZE_X) + m_zdir * (z * GRID_SIZE_Z);

    private static Vector3 OnGround(Vector3 at) => at with { Y = GlobalManager.GetHeight(at.X, at.Z) };
}

/// <summary>Lies on a scene's "HeroSpawnPoint" and carries that scene's field size.</summary>
public sealed class GridSetting : GridManagerBase;
