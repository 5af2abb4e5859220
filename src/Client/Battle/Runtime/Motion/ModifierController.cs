namespace Dravo.Client;

/// <summary>The stack of an object's size changes: the newest works until it is done, then the one below goes on.</summary>
public sealed class ModifierController : XBattleSmartBehaviour
{
    private readonly List<XModifierScale> m_modList = [];

    public XModifierScale? current => m_modList.Count > 0 ? m_modList[^1] : null;

    /// <summary>Brings a fighter to a multiple of its own size. Its body for hits grows with it, whether somebody watches or not.</summary>
    public static string Resize(SceneObject fighter, float scale, float speed, string uid)
    {
        float own = fighter.GetPropController()?.As<HeroRecord>().Scale ?? 1;
        string made = fighter.CheckAddComponent<ModifierController>().AddScaleModifier(own * scale, speed, uid);
        BattleNews.Resized(fighter, scale, speed, made);
        return made;
    }

    public static void CancelResize(SceneObject fighter, string uid)
    {
        fighter.GetComponent<ModifierController>()?.CancelScaleModifier(uid);
        BattleNews.RegainedSize(fighter, uid);
    }

    public string AddScaleModifier(float value, float speed, string uid)
    {
        XModifierScale added = new XModifierScale(this, value, speed, uid);
        if (current is { } below)
        {
            if (below.Merge(added)) return added.uid;
            below.ScheduleToIdle();
        }
        m_modList.Add(added);
        added.ScheduleToWork();
        return added.uid;
    }

    public void CancelScaleModifier(string uid) => m_modList.RemoveAll(m => m.uid == uid);

    public override void OnRenderFrameUpdate()
    {
        if (current is not { } now) return;
        if (now.state == XModifier.STATE.DONE)
        {
            m_modList.RemoveAt(m_modList.Count - 1);
            now = current;
            now?.ScheduleToWork();
        }
        if (now is { state: XModifier.STATE.WORKING }) now.Update();
    }
}
