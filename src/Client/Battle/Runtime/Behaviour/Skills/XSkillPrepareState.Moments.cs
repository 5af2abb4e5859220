/*
 * Turns the skill's timed extras into animation events, which fire while the action plays: a
 * teleport, visual effects and effects on the user. Start of the state calls DoTeleport,
 * PlayPrepareFx and AddPrepareEffects once each, after m_find_r has been filled, and each decides
 * then where and on whom something will happen. The work itself sits in the closures given to
 * AddAnimationEvent, so a value read outside a closure dates from the start of the skill and one
 * read inside it from the moment of the event. End of the state clears the events still waiting.
 */
namespace Dravo.Client;

/// <summary>What a skill does on the way to its blow, each at its own moment: take its user somewhere, show and put on effects.</summary>
public sealed partial class XSkillPrepareState
{
    private void DoTeleport(SkillRecord skill)
    {
        // Values below HERO_FRONT mean that the skill does not move its user, so they leave
        // without the warning further down.
        TELEPORT_TARGET_PORT where = (TELEPORT_TARGET_PORT)skill.TeleportTargetType;
        if (where < TELEPORT_TARGET_PORT.HERO_FRONT) return;
        SceneObject? first = m_find_r.targets.Count > 0 ? m_find_r.targets[0] : null;
        // The place is settled now, not at the moment of the jump, so a target that walks on
        // meanwhile is not followed. It stays null when there is no target, no free cell or no
        // spot to take it from.
        Vector3? destination = where switch
        {
            // If the cell asked for gives no position, the opposite side of the same target is
            // tried: with the front cell missing, HERO_FRONT lands behind the target.
            TELEPORT_TARGET_PORT.HERO_FRONT => first?.GetFrontGridPosition(1) ?? first?.GetRearGridPosition(1),
            TELEPORT_TARGET_PORT.HERO_BACK => first?.GetRearGridPosition(1) ?? first?.GetFrontGridPosition(1),
            TELEPORT_TARGET_PORT.FRONT_SPOT => m_find_r.areaFront,
            TELEPORT_TARGET_PORT.CENTER_SPOT => m_find_r.areaCenter,
            TELEPORT_TARGET_PORT.FAR_SPOT => m_find_r.areaFar,
            _ => m_find_r.spots.Count > 0 ? m_find_r.spots[0] : null,
        };
        // Just the two places beside a fighter pass that fighter on as lock target; for a spot or
        // an area it is null, even if targets were found.
        if (destination is { } pos) TeleportAt(skill.TeleportBeginTime, pos, where <= TELEPORT_TARGET_PORT.HERO_BACK ? first : null);
        else Log.Warning("not found teleport pos");
    }

    private void TeleportAt(float moment, Vector3 pos, SceneObject? lockTarget) =>
        m_animCtrl.AddAnimationEvent(moment, _ => MoveController.Teleport(sceneObject, pos, lockTarget));

    private void PlayPrepareFx(SkillFindTargetsResult ft_result, SkillRecord skill)
    {
        // The rows are read by their values alone and the keys are ignored; a member that is not a
        // JsonTree is passed over.
        if (skill.PrepareFx is not { } table) return;
        foreach ((string _, object? member) in table)
            if (member is JsonTree row) PlayPrepareFx(ft_result, row.GetString("id"), row.GetFloat("begin_time"), (FX_TARGET_TYPE)row.GetInt("target_type"));
    }

    private void PlayPrepareFx(SkillFindTargetsResult found, string fx, float at, FX_TARGET_TYPE where)
    {
        switch (where)
        {
            case FX_TARGET_TYPE.SELF:
                m_animCtrl.AddAnimationEvent(at, _ => BattleNews.PutOn(sceneObject, sceneObject, fx));
                break;
            case FX_TARGET_TYPE.TARGET:
                // Each target gets an event of its own, and whether it lives is asked when the
                // event fires, so one that dies during the preparation is left out while the
                // others still get theirs.
                foreach (SceneObject target in found.targets)
                    m_animCtrl.AddAnimationEvent(at, _ => { if (!target.IsNullOrDead()) BattleNews.PutOn(target, sceneObject, fx); });
                break;
            case FX_TARGET_TYPE.AREA_FRONT:
                PlayFxAt(found.areaFront, fx, at);
                break;
            case FX_TARGET_TYPE.AREA_CENTER:
                PlayFxAt(found.areaCenter, fx, at);
                break;
            case FX_TARGET_TYPE.AREA_FAR:
                PlayFxAt(found.areaFar, fx, at);
                break;
            case FX_TARGET_TYPE.AREA_SELECTED_POINT:
                // One effect for each selected spot, all at the same moment: three spots give
                // three events, no spots give none.
                foreach (Vector3 spot in found.spots) PlayFxAt(spot, fx, at);
                break;
        }
    }

    private void PlayFxAt(Vector3 pos, string fx, float at) =>
        m_animCtrl.AddAnimationEvent(at, _ =>
            BattleNews.Show(fx, pos, sceneObject));

    private void AddPrepareEffects(SkillRecord skill)
    {
        if (skill.PrepareEffect is { } table) AddPrepareEffects(skill, table);
    }

    private void AddPrepareEffects(SkillRecord skill, JsonTree table)
    {
        (string id, string uid, string camp) = (m_propCtrl.As<HeroRecord>().Id, m_propCtrl.GetString("uid"), m_propCtrl.GetString("camp"));
        // Id, uid, camp and level are read once and shared by all the rows, whereas GetCombatProps
        // runs inside the closure, so the effect is built with the combat values of its own
        // moment.
        int level = m_propCtrl.As<HeroRecord>().Level;
        foreach ((string _, object? member) in table)
        {
            if (member is not JsonTree row) continue;
            string effect = row.GetString("id");
            // The user is passed in both object places, so these effects do not go to the targets
            // found. The variable effect belongs to one turn of the loop, which gives each closure
            // its own id.
            m_animCtrl.AddAnimationEvent(row.GetFloat("begin_time"), _ => EffectBuilder.AddXObjectEffect(
                sceneObject, sceneObject, effect, skill, camp, id, uid, m_combatCtrl.GetCombatProps(), level, null));
        }
    }
}
