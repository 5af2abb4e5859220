/*
 * Creates several fighters at once and waits for them all. StartLoad starts one routine per record
 * on the ObjectBuilder and then polls them through CountFinished until each is over, successful or
 * not. The list of ReqContext holds the results in the order of the records, and the replay
 * variant changes only which routine Create returns.
 */
namespace Dravo.Client;

/// <summary>One fighter of a creation job.</summary>
public sealed class ReqContext(JsonTree ps, AsyncRoutine<SceneObject> wait)
{
    public JsonTree ps { get; } = ps;

    public AsyncRoutine<SceneObject> wait { get; } = wait;

    /// <summary>None while it is being made, and for good when that failed.</summary>
    public SceneObject? xo { get; set; }
}

/// <summary>Makes a side's fighters side by side.</summary>
public class WaitForCreateXObjects(SceneObject master, List<JsonTree> xoDatas, Vector3 pos, Quaternion orient) : IWaitForLoad
{
    private readonly List<ReqContext> m_deps = [];
    private int m_finished;

    public WaitForCreateXObjects(SceneObject master, List<JsonTree> xoDatas) : this(master, xoDatas, Vector3.Zero, Quaternion.Identity) { }

    public int count => m_deps.Count;

    public int finished => m_finished;

    /// <summary>
    /// With 2 of 5 routines over this gives 0.4. The zero check avoids dividing by zero before the
    /// first entry is added.
    /// </summary>
    public override float progress => state switch
    {
        STATE.UNLOADED => 0,
        STATE.LOADING => m_deps.Count == 0 ? 0 : (float)m_finished / m_deps.Count,
        _ => 1,
    };

    public List<ReqContext> GetResults() => m_deps;

    /// <summary>
    /// With no records the wait loop is skipped and the job is loaded at once.
    /// </summary>
    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        foreach (JsonTree record in xoDatas)
            m_deps.Add(new ReqContext(record, ObjectBuilder.instance.StartRoutine<SceneObject>(Create(master, record, pos, orient))));
        while (CountFinished() < m_deps.Count) yield return null;
        m_state = STATE.LOADED;
    }

    protected virtual IEnumerator Create(SceneObject side, JsonTree record, Vector3 at, Quaternion facing) =>
        ObjectBuilder.instance.CreateXObjectAsync(side, record, at, facing);

    /// <summary>
    /// Counts afresh on each poll, so no fighter is counted twice. A routine that ended without a
    /// value still counts while its xo stays null; otherwise one failed fighter would keep
    /// StartLoad waiting forever.
    /// </summary>
    private int CountFinished()
    {
        m_finished = 0;
        foreach (ReqContext made in m_deps)
        {
            if (made.xo is null && made.wait.isOver) made.xo = made.wait.Value;
            if (made.wait.isOver) m_finished++;
        }
        return m_finished;
    }
}

/// <summary>The same for a replay's objects.</summary>
public sealed class WaitForCreateXViewObjects(SceneObject master, List<JsonTree> xoDatas) : WaitForCreateXObjects(master, xoDatas)
{
    protected override IEnumerator Create(SceneObject side, JsonTree record, Vector3 at, Quaternion facing) =>
        ViewBuilder.CreateXViewObjectAsync(side, record, at, facing);
}
