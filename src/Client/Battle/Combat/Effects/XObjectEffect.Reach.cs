namespace Dravo.Client;

/// <summary>Whom an effect finds around it, and how it sends them something.</summary>
public partial class XObjectEffect
{
    private static readonly List<int> s_noRadius = [0, 0];

    /// <summary>Fighters or corpses within the effect's "radius", a width and a length in cells; 0 for all that are there.</summary>
    protected List<SceneObject> FindAround(Vector3 pos, TARGET_CAMP whose, int num, SceneObject? self, out XXXZZ area)
    {
        List<int> radius = m_prop.Radius;
        if (radius.Count < 2) radius = s_noRadius;
        string camp = m_master?.GetCombatController()?.camp ?? "";
        return ObjectSearcher.FindXObjectsByRect2(camp, whose, pos, radius[0], radius[1], null, num, self, out area);
    }

    /// <summary>The attach point of the bearer that the effect names as its "bone".</summary>
    protected SceneObject? FindBone()
    {
        string bone = m_prop.Bone;
        return bone.Length == 0 ? null : m_master?.GetAnimationController()?.CheckFindAttach(bone);
    }

    /// <summary>Where an effect comes from: the attach point or, without one, the bearer.</summary>
    protected Vector3 PositionOf(SceneObject? bone) => bone.IsAlive() ? bone.Position : m_master.IsAlive() ? m_master.Position : default;

    /// <summary>An effect that flies to somebody and tells when it arrives; what can't be shown, or has nobody to fly to, arrives at once.</summary>
    protected static void SendFx(string fx_id, SceneObject? sender, Vector3 from, SceneObject? to, CsCallbackFunc on_hit)
    {
        FxRecord ps = JsonTree.Create("fx_id", fx_id, "sender", sender, "src_pos", from, "target_object", to, "on_hit", on_hit);
        if (!to.IsAlive() || !FxHelper.Travels(fx_id) || Flights.instance.Launch(ps) is null) on_hit(XEvent.Empty);
    }
}
