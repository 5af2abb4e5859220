/*
 * Gives effects a place on a fighter by finding child objects by name and remembering them in
 * m_attachs. SetUpAttachPoints, called from OnStart, sees to it that the four named points can be
 * found, each from a bone, an existing child or a new empty object. Later lookups pass through
 * CheckFindAttach, which asks the cache before it searches the object tree.
 */
namespace Dravo.Client;

/// <summary>The points on a fighter where effects begin, hit and hang.</summary>
public sealed partial class AnimationController
{
    public const string ATTACH_HIT_POINT_NAME = "Attach_HitPoint";
    public const string ATTACH_TOP_NAME = "Attach_Top";
    public const string ATTACH_BOTTOM_NAME = "Attach_Bottom";
    public const string ATTACH_CENTER_NAME = "Attach_Center";

    private const float BodyHeight = 1.8f;

    private readonly Dictionary<string, SceneObject> m_attachs = [];

    public SceneObject? attach_top => CheckFindAttach(ATTACH_TOP_NAME);

    public SceneObject? attach_hitpoint => CheckFindAttach(ATTACH_HIT_POINT_NAME);

    public SceneObject? attach_bottom => CheckFindAttach(ATTACH_BOTTOM_NAME);

    public SceneObject? CheckFindAttach(ATTACH_POINT ap) => CheckFindAttach(ap.ToString());

    public void ClearAttachCache() => m_attachs.Clear();

    public SceneObject? CheckFindAttach(string name)
    {
        // An entry whose object is no longer alive falls through to a new search, which overwrites
        // it.
        if (m_attachs.TryGetValue(name, out SceneObject? known) && known.IsAlive()) return known;
        if (Object.FindSubObjectRecursive(name) is { } found) return m_attachs[name] = found;
        Log.Warning($"fail to find attach {name},{Object.Name}");
        return Object.FindSubObjectRecursive(ATTACH_BOTTOM_NAME);
    }

    private void SetUpAttachPoints()
    {
        float height = (Object.GetPropController()?.As<HeroRecord>().Scale ?? 1) * BodyHeight;
        BoneView? bones = Object.GetComponentInChildren<BoneView>(includeInactive: true);
        SetUpAttachPoint(ATTACH_TOP_NAME, bones?.TopNode, height);
        // At scale 1 the height is 1.8: top at 1.8, hit point at 1.2, centre at 0.9. The bottom
        // stays at 0.1 for any scale.
        SetUpAttachPoint(ATTACH_HIT_POINT_NAME, bones?.HitpointNode, height * 2 / 3);
        SetUpAttachPoint(ATTACH_BOTTOM_NAME, null, 0.1f);
        SetUpAttachPoint(ATTACH_CENTER_NAME, null, height * 0.5f);
    }

    private void SetUpAttachPoint(string name, SceneObject? bone, float height)
    {
        // The bone is entered under the point's name, so a lookup finds it even if the bone itself
        // is called something else.
        if (bone is not null) m_attachs[name] = bone;
        else if (Object.FindSubObjectRecursive(name) is null)
            GlobalManager.CreateEmptyObject(Object, name).Position = Object.Position + Vector3.UnitY * height;
    }
}
