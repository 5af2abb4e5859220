/*
 * Carries out one decoded action, which DoAction hands to Play. Play offers it to a chain of
 * handlers that look at its record_type; a handler answers true when the action is dealt with and
 * false to let the next one see it. Fighters are found through ActorOf and places through Place. A
 * death sets view_obj_death, which a later heal reads in Rise, and looks into m_tracks to learn
 * who will remove the fighter.
 */
namespace Dravo.Client;

/// <summary>What each kind of action does. Whoever plays it says so. Kinds that nobody knows, and actions of fighters that are gone, are passed over.</summary>
public sealed partial class PlaybackRunner
{
    /// <summary>
    /// Handed to FadeOut. It must stay below DeathTime, or the fighter is destroyed before he has
    /// faded.
    /// </summary>
    private const float DeathFade = 2;
    private const float DeathTime = 3;

    private void Play(JsonTree action)
    {
        string type = action.GetString("record_type");
        // The first true ends the chain: "overlay" is refused by the first two handlers and taken
        // by __play_visual. A kind that nobody knows gets through to __play_move, where no case
        // matches it.
        if (__play_property(type, action) || __play_object(type, action) || __play_visual(type, action) || __play_global(type, action) || __play_flow_text(type, action)) return;
        __play_move(type, action);
    }

    /// <summary>
    /// The recorded uid goes through GetHero, which maps it to the one used in this battle. An
    /// empty uid, an unknown one and a destroyed fighter all give null, so callers have one case to
    /// check.
    /// </summary>
    private SceneObject? ActorOf(JsonTree action) => GetHero(action.GetString("uid")) is { IsDestroyed: false } actor ? actor : null;

    private bool __play_property(string type, JsonTree action)
    {
        if (type is not ("dmg" or "heal" or "rage")) return false;
        // These kinds are handled nowhere else, so the answer is true even when the fighter is
        // gone.
        if (ActorOf(action) is not { } actor) return true;
        if (type != "rage") actor.GetAvatarController()?.ShowCombatBloodBar(0);
        if (type == "heal") Rise(actor);
        // Both "dmg" and "heal" report "hp". The value is passed on as the new share and not added
        // to anything: a blow with value 0.4 sends a percent of 0.4.
        Tell(actor, type == "rage" ? "rage" : "hp", action.GetFloat("value"));
        return true;
    }

    /// <summary>Bars hear of the share; the fighter's own numbers stay as they are.</summary>
    private static void Tell(SceneObject actor, string property, float share) =>
        actor.GetPropController()?.FirePropertyChangeEvent(property, JsonTree.Create("percent", share));

    private bool __play_object(string type, JsonTree action)
    {
        switch (type)
        {
            // Without a master or a usable hero record the guard fails, the default answers false,
            // and the action passes through the other handlers without effect.
            case "xobject" when GetMaster(action.GetString("master")) is { } master && action.GetSubJsonTree("ps")?.As<HeroRecord>() is { } hero:
                hero.Tree["is_landmine"] = hero.Id == "landmine"; // nobody's target
                if (ViewBuilder.CreateXViewObject(master, hero, Place(action), Quaternion.Identity) is { } made) master.GetFormationController()?.AddHero(made);
                break;
            case "change_camp":
                if (ActorOf(action) is { } deserter) Battle?.CaptureHero(deserter);
                break;
            case "death":
                // A death marked is_reborn is passed over entirely: no fade, no empty bars, no
                // removal.
                if (!action.GetBool("is_reborn") && ActorOf(action) is { } actor) Die(actor);
                break;
            case "create_corpse":
                Battle?.CreateCorpse(Place(action));
                break;
            case "destroy_corpse":
                Battle?.DestroyCorpse(action.GetInt("idx"));
                break;
            case "fx":
                // Uids in the parameters must become scene objects first, as PlayFx looks for its
                // sender as an object. Without parameters the effect is asked for with an empty
                // tree.
                PlayFx(PropStringToObject(action.GetSubJsonTree("ps")) ?? new JsonTree());
                break;
            case "del_fx":
                FxBuilder.DestroyFxEffect(action.GetString("uid"));
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>Some come back to life while they fade already.</summary>
    private static void Rise(SceneObject actor)
    {
        PropController prop = actor.GetPropController()!;
        // The flag is set by Die, so healing someone who has not died stops here and leaves his
        // visibility alone.
        if (!prop.GetBool("view_obj_death")) return;
        prop.SetBool("view_obj_death", false, true);
        actor.GetAvatarController()?.SetVisible(true);
    }

    /// <summary>
    /// Empties the bars, starts the fade and gives up the fighter's place on the grid at once,
    /// without waiting for his removal. A delayed call destroys him only if he has no track;
    /// otherwise PlaceFighters does so once his track has ended, if that is before the last step of
    /// all tracks.
    /// </summary>
    private void Die(SceneObject actor)
    {
        PropController prop = actor.GetPropController()!;
        prop.SetBool("show_blood_bar", false, true);
        prop.SetBool("view_obj_death", true, true);
        Tell(actor, "hp", 0);
        Tell(actor, "rage", 0);
        actor.GetAvatarController()?.FadeOut(DeathFade);
        GridManager.instance.ClearStandPos(actor);
        // Whose way is known goes at its end.
        if (!m_tracks.ContainsKey(prop.GetString("uid"))) actor.GetMoveController()?.DelayCall(DeathTime, _ => ObjectBuilder.instance.DestroyXObject(actor));
    }

    private static void PlayFx(JsonTree ps)
    {
        SceneObject? made = FxBuilder.instance.CreateFxEffect(ps, false);
        // Only an effect of type "scene" is turned the way its sender faces, and only while the
        // sender still exists.
        if (made is not null && ps.GetString("type") == "scene" && ps.GetObject("sender") is SceneObject { IsDestroyed: false } sender)
            made.SetOrientation(sender.GetOrientation());
    }

    private bool __play_flow_text(string type, JsonTree action)
    {
        if (ActorOf(action)?.GetAvatarController() is not { } avatar) return false;
        float delay = action.GetFloat("delay");
        switch (type)
        {
            case "flow_tip_id":
                avatar.FlowTextByID(action.GetString("flow_id"), action.GetString("text"), delay);
                break;
            case "flow_tip_buf":
                avatar.FlowBuffText(action.GetString("flow_id"), action.GetBool("positive"), action.GetString("prefix_text"), action.GetFloat("value"), delay);
                break;
            // FlowText is called on an AvatarController only. With another kind of avatar nothing
            // is shown, yet the action counts as done.
            case "flow_text":
                (avatar as AvatarController)?.FlowText(
                    action.GetString("text"), action.GetString("template"), action.GetString("color"), action.GetInt("font_size"), delay);
                break;
            case "flow_tip_eff":
                avatar.FlowObjectEffectText(action.GetString("name"), action.GetString("color"), delay);
                break;
            default:
                return false;
        }
        return true;
    }

    private bool __play_visual(string type, JsonTree action)
    {
        // This must be false and not true: "dimm", "camera" and "result" come by here on their way
        // to __play_global and need no fighter.
        if (ActorOf(action) is not { } actor) return false;
        IAvatarController? avatar = actor.GetAvatarController();
        switch (type)
        {
            case "scale":
                avatar?.Scale(action.GetFloat("scale"), action.GetFloat("speed"), action.GetString("s_uid"));
                break;
            case "cancel_scale":
                avatar?.CancelScale(action.GetString("s_uid"));
                break;
            case "frozen":
                actor.GetComponent<FrozenController>()?.Frozen(action.GetFloat("keep_time"));
                break;
            case "hidden" or "cancel_hidden":
                // One case serves both kinds: "cancel_hidden" makes the comparison true and shows
                // him, "hidden" makes it false.
                avatar?.SetVisible(type == "cancel_hidden");
                break;
            case "leap":
                string[] victims = [action.GetString("target"), .. action.GetStringList("others")];
                // The main target stays in front and the others keep their order, less those who
                // are gone. With target "7" and others "9" and "12", of whom "9" is destroyed, the
                // leap gets 7 and 12.
                avatar?.LeapAt([.. victims.Select(GetHero).OfType<SceneObject>().Where(static victim => !victim.IsDestroyed)]);
                break;
            case "overlay":
                actor.SetOverlay(action.GetInt("ol") > 0);
                break;
            case "animation" or "anim_pause" or "anim_resume":
                // A fighter that has not started or has no animation controller skips the clip,
                // but the action still counts as done.
                if (actor.IsStarted() && actor.GetAnimationController() is { } clips) PlayClip(type, actor, clips, action);
                break;
            default:
                return false;
        }
        return true;
    }

    private void PlayClip(string type, SceneObject actor, IAnimationController clips, JsonTree action)
    {
        if (type == "anim_pause") clips.PauseCurrentAnimation();
        else if (type == "anim_resume") clips.ResumeCurrentAnimation();
        else
        {
            JsonTree? cfg = PropStringToObject(action.GetSubJsonTree("ps"));
            clips.Play(action.GetString("animation"), cfg);
            // The parameter is a Vector3 only if the record held exactly three numbers, since
            // PropStringToObject drops other lists. Without it he keeps his direction.
            if (cfg?.GetObject("forward") is Vector3 forward) actor.SetForward(forward);
        }
    }

    private bool __play_global(string type, JsonTree action)
    {
        switch (type)
        {
            case "dimm":
                ScreenEffectManager.instance.ShowScreenDimmed(action.GetBool("dimm"));
                break;
            case "camera":
                BattleView.instance.Camera(action.GetString("state"), PropStringToObject(action.GetSubJsonTree("ps")), null);
                break;
            case "result" when Battle is { } battle:
                // The battle itself tells of its end, once.
                SceneObject? winner = GetMaster(action.GetString("winner"));
                // GetMaster takes "a" for side A and any other text for side B, and the loser is
                // whichever side is left: "a" gives A over B, "b" gives B over A.
                battle.MarkGameOver(winner, winner == battle.GetAPlayer ? battle.GetBPlayer : battle.GetAPlayer);
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>
    /// A missing list or one with fewer than three numbers gives the zero vector and no error;
    /// numbers after the third are ignored.
    /// </summary>
    private static Vector3 Place(JsonTree action, string key = "pos") => ListToVector(action.GetFloatList(key));
}
