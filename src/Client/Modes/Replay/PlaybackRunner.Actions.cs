namespace Dravo.Client;

/// <summary>What each kind of action does. A new one is named twice: in <see cref="Play"/> and where it is played. Kinds that nobody knows, and actions of fighters that are gone, are passed over.</summary>
public sealed partial class PlaybackRunner
{
    private const float DeathFade = 2;
    private const float DeathTime = 3;

    private void Play(JsonTree action)
    {
        string type = action.GetString("record_type");
        switch (type)
        {
            case "dmg" or "heal" or "rage":
                __play_property(type, action);
                break;
            case "xobject" or "death" or "create_corpse" or "destroy_corpse" or "fx" or "del_fx":
                __play_object(type, action);
                break;
            case "scale" or "cancel_scale" or "frozen" or "hidden" or "cancel_hidden" or "animation" or "anim_pause" or "anim_resume" or "overlay":
                __play_visual(type, action);
                break;
            case "dimm" or "camera" or "result":
                __play_global(type, action);
                break;
            default:
                if (type.StartsWith("flow_", StringComparison.Ordinal)) __play_flow_text(type, action);
                else __play_move(type, action);
                break;
        }
    }

    private SceneObject? ActorOf(JsonTree action) => GetHero(action.GetString("uid")) is { IsDestroyed: false } actor ? actor : null;

    private void __play_property(string type, JsonTree action)
    {
        if (ActorOf(action) is not { } actor) return;
        if (type != "rage") actor.GetAvatarController()?.ShowCombatBloodBar(0);
        if (type == "heal") Rise(actor);
        Tell(actor, type == "rage" ? "rage" : "hp", action.GetFloat("value"));
    }

    /// <summary>Bars hear of the share; the fighter's own numbers stay as they are.</summary>
    private static void Tell(SceneObject actor, string property, float share) =>
        actor.GetPropController()?.FirePropertyChangeEvent(property, JsonTree.Create("percent", share));

    private void __play_object(string type, JsonTree action)
    {
        switch (type)
        {
            case "xobject" when GetMaster(action.GetString("master")) is { } master && action.GetSubJsonTree("ps")?.As<HeroRecord>() is { } hero:
                hero.Tree["is_landmine"] = hero.Id == "landmine"; // nobody's target
                if (ViewBuilder.CreateXViewObject(master, hero, Place(action), Quaternion.Identity) is { } made) master.GetFormationController()?.AddHero(made);
                break;
            case "death":
                if (!action.GetBool("is_reborn") && ActorOf(action) is { } actor) Die(actor);
                break;
            case "create_corpse":
                Battle?.CreateCorpse(Place(action));
                break;
            case "destroy_corpse":
                Battle?.DestroyCorpse(action.GetInt("idx"));
                break;
            case "fx":
                PlayFx(PropStringToObject(action.GetSubJsonTree("ps")) ?? new JsonTree());
                break;
            case "del_fx":
                FxBuilder.DestroyFxEffect(action.GetString("uid"));
                break;
        }
    }

    /// <summary>Some come back to life while they fade already.</summary>
    private static void Rise(SceneObject actor)
    {
        PropController prop = actor.GetPropController()!;
        if (!prop.GetBool("view_obj_death")) return;
        prop.SetBool("view_obj_death", false, true);
        actor.GetAvatarController()?.SetVisible(true);
    }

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
        if (made is not null && ps.GetString("type") == "scene" && ps.GetObject("sender") is SceneObject { IsDestroyed: false } sender)
            made.SetOrientation(sender.GetOrientation());
    }

    private void __play_flow_text(string type, JsonTree action)
    {
        if (ActorOf(action)?.GetAvatarController() is not { } avatar) return;
        float delay = action.GetFloat("delay");
        switch (type)
        {
            case "flow_tip_id":
                avatar.FlowTextByID(action.GetString("flow_id"), action.GetString("text"), delay);
                break;
            case "flow_tip_buf":
                avatar.FlowBuffText(action.GetString("flow_id"), action.GetBool("positive"), action.GetString("prefix_text"), action.GetFloat("value"), delay);
                break;
            case "flow_text":
                (avatar as AvatarController)?.FlowText(
                    action.GetString("text"), action.GetString("template"), action.GetString("color"), action.GetInt("font_size"), delay);
                break;
            case "flow_tip_eff":
                avatar.FlowObjectEffectText(action.GetString("name"), action.GetString("color"), delay);
                break;
        }
    }

    private void __play_visual(string type, JsonTree action)
    {
        if (ActorOf(action) is not { } actor) return;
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
                avatar?.SetVisible(type == "cancel_hidden");
                break;
            case "overlay":
                actor.SetOverlay(action.GetInt("ol") > 0);
                break;
            default:
                if (actor.IsStarted() && actor.GetAnimationController() is { } clips) PlayClip(type, actor, clips, action);
                break;
        }
    }

    private void PlayClip(string type, SceneObject actor, IAnimationController clips, JsonTree action)
    {
        if (type == "anim_pause") clips.PauseCurrentAnimation();
        else if (type == "anim_resume") clips.ResumeCurrentAnimation();
        else
        {
            JsonTree? cfg = PropStringToObject(action.GetSubJsonTree("ps"));
            clips.Play(action.GetString("animation"), cfg);
            if (cfg?.GetObject("forward") is Vector3 forward) actor.SetForward(forward);
        }
    }

    private void __play_global(string type, JsonTree action)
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
                battle.MarkGameOver(winner, winner == battle.GetAPlayer ? battle.GetBPlayer : battle.GetAPlayer);
                break;
        }
    }

    private static Vector3 Place(JsonTree action, string key = "pos") => ListToVector(action.GetFloatList(key));
}
