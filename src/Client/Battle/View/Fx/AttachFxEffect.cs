/*
 * Hangs the effect's object on a named point of the source fighter, shows its template and reports
 * the hit through OnHit. The fighter is kept in m_hero from Init to Dispose, so that OnPlayOver
 * can tell his avatar controller that the effect is gone.
 */
namespace Dravo.Client;

/// <summary>A picture on an attach point of a fighter: auras, sparks of a hit, marks.</summary>
[FxKind("attach")]
public class AttachFxEffect : FxEffect
{
    protected SceneObject? m_hero;

    public string attach_point => m_prop.Muzzle;

    public override void Init(FxRecord ps)
    {
        base.Init(ps);
        m_hero = ps.SrcObject;
        if (FindPoint() is not { } point)
        {
            Log.Exception(new InvalidOperationException($"fail to find bone {attach_point} fx id:{fx_id}"));
            // Without a point the effect ends here, before OnHit: whoever waits for that event
            // hears nothing.
            OnPlayOver();
            return;
        }
        Object.SetParent(point);
        ShowTemplate();
        // m_hero can't be null here, because FindPoint gives a point only for a living fighter.
        if (CombatFreezeManager.instance is { } freeze && freeze.IsCombatFreezeState()) m_hero!.GetAvatarController()?.RefreshOverlay();
        ps.OnHit?.Invoke(XEvent.Create("on_hit", "userdata", ps.Userdata));
        LaterInit(ps);
    }

    public override void OnPlayOver()
    {
        if (m_hero.IsAlive()) m_hero.GetAvatarController()?.OnAttachFxDestroyed(this);
        base.OnPlayOver();
    }

    public override void Dispose()
    {
        m_hero = null;
        base.Dispose();
    }

    private SceneObject? FindPoint()
    {
        if (!m_hero.IsAlive()) return null;
        // An object without an animation controller is searched by name through its children
        // instead.
        return m_hero.GetAnimationController() is { } body ? body.CheckFindAttach(attach_point) : m_hero.FindSubObjectRecursive(attach_point);
    }
}
