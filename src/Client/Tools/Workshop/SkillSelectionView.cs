/*
 * Marks a skill's targets in green and its search area in blue. ShowSkillView picks the skill;
 * after that OnFrame searches again each frame and redraws all boxes, so the marks follow the
 * fighters. The last result stays readable in find_r and targets.
 */
namespace Dravo.Client;

/// <summary>Shows on the field whom a skill of its fighter would hit now, and where it looks for them.</summary>
public sealed class SkillSelectionView : Component
{
    private static readonly Vector3 s_targetSize = new(1.6f, 0.3f, 1.6f);
    private static readonly Vector4 s_green = new(0.2f, 1, 0.3f, 1);
    private static readonly Vector4 s_blue = new(0.3f, 0.5f, 1, 1);

    private readonly BoxLines m_boxes = new();
    private SkillRecord? m_skill;

    public string skill_id { get; private set; } = "";

    public SkillFindTargetsResult find_r { get; private set; } = new();

    public List<SceneObject> targets => find_r.targets;

    /// <summary>A skill that the fighter hasn't learnt shows nothing.</summary>
    public void ShowSkillView(string id)
    {
        skill_id = id;
        m_skill = Object.GetCombatController()?.GetSkillProp(id);
    }

    protected override void OnFrame()
    {
        // Without a skill an empty result replaces the old one, so earlier targets don't linger.
        find_r = m_skill is null ? new SkillFindTargetsResult() : SkillHelper.FindTarget(Object, m_skill);
        DrawSkillSelect();
    }

    /// <summary>
    /// The lines hang under the scene root and not under this object, so they must be hidden here.
    /// </summary>
    protected override void OnDisabled() => m_boxes.Clear();

    private void DrawSkillSelect()
    {
        // Boxes are added only between Begin and End: End hides the lines left over from a frame
        // with more boxes.
        m_boxes.Begin();
        foreach (SceneObject target in targets)
            if (target.IsAlive()) m_boxes.Add(target.Position, s_targetSize, s_green);
        if (m_skill is not null && find_r is { error: false, xxzz: { } area } && area.IsValid() && area.Size.x > 0)
        {
            (Vector3 low, Vector3 high) = (area.LB, area.RT);
            // Corners (2, 0, 1) and (6, 0, 3) give the centre (4, 0, 2) and the size (4, 0.1, 2).
            // Abs keeps the size positive whichever corner is greater.
            m_boxes.Add((low + high) / 2, Vector3.Abs(high - low) with { Y = 0.1f }, s_blue);
        }
        m_boxes.End();
    }
}
