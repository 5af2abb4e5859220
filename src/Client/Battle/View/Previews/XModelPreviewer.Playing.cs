/*
 * Runs the clips, sounds and effects of the figure on the stage. ShowModel looks up the animation
 * players once the figure has been placed; after that Animate, called each frame, returns to Idle
 * when a clip is over and builds effects that are waiting. Clips go through PlayAnimation, which
 * notes the name and end time that Animate checks. ForgetPlayers has to run before the next load,
 * as ShowModel counts on finding both players null.
 */
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>What the shown model does: clips, their sounds, and effects for a limited time.</summary>
public sealed partial class XModelPreviewer
{
    private const string Idle = "Idle";

    private readonly List<SceneObject> m_fx_list = [];
    private Animation? m_animRide, m_animObj;
    private string m_curAnimName = "";
    private double m_idlePlayOverTime;
    private int m_curDemoAnimIndex;
    private JsonTree? m_fx_cfg = new();
    private bool m_fxChange;

    /// <summary>The clip to begin with, if the model has it.</summary>
    public string prefixAnimName { get; set; } = "";

    /// <summary>What clicks go through.</summary>
    public List<string> demoAnimList { get; set; } = ["Attack1", "Attack2", "Attack3", "Attack4", "Win"];

    /// <summary>Degrees of turn for each unit of a drag.</summary>
    public float rotateFactor { get; set; } = 1;

    public bool isCanRotate { get; set; } = true;

    /// <summary>In a list that is longer than its window a drag moves the list.</summary>
    protected override bool TakesDrags => isCanRotate && ScrollView.At(Object) is not { IsLonger: true };

    /// <summary>
    /// Only marks the change. ShowModel or Animate builds the effects once FxBuilder is there, so
    /// this may be called before the figure is loaded.
    /// </summary>
    public void SetFx(JsonTree fx) => (m_fx_cfg, m_fxChange) = (fx, true);

    /// <summary>
    /// Measured on the model and not on the mount, so the end time of a mount's clip follows the
    /// model's too. It is 0 while the model has no player.
    /// </summary>
    public float GetAnimationLength(string name) => m_animObj.IsAlive() ? m_animObj.LengthOf(name) : 0;

    /// <summary>The mount plays the clip itself, its rider the one that keeps the seat.</summary>
    public void PlayAnimation(string anim_name)
    {
        // If neither player has the clip, name and end time stay as they were and the running clip
        // goes on.
        double now = World.Current.Clock.Time;
        if (m_animRide.IsAlive() && m_animRide[anim_name] is not null)
        {
            (m_curAnimName, m_idlePlayOverTime) = (anim_name, now + GetAnimationLength(anim_name));
            m_animRide.Play(anim_name);
            PlaySound(anim_name);
        }
        if (m_animObj.IsAlive() && m_animObj[anim_name] is not null)
        {
            (m_curAnimName, m_idlePlayOverTime) = (anim_name, now + GetAnimationLength(anim_name));
            m_animObj.CrossFade(m_animRide.IsAlive() ? "Ride_" + anim_name : anim_name, 0.15f);
            PlaySound(anim_name);
        }
    }

    [Message]
    public void OnClick()
    {
        if (demoAnimList.Count == 0) return;
        PlayAnimation(demoAnimList[m_curDemoAnimIndex]);
        // Moves on even if the model lacks the clip, so the next click tries another. With five
        // clips, index 4 goes back to 0: (4 + 1) % 5.
        m_curDemoAnimIndex = (m_curDemoAnimIndex + 1) % demoAnimList.Count;
    }

    [Message]
    public void OnDrag(Vector2 delta)
    {
        // With a factor of 1, a delta.X of 30 turns the figure by -30 degrees.
        if (isCanRotate && figure is { } shown) shown.LocalRotation *= Rotations.Euler(0, -rotateFactor * delta.X, 0);
    }

    private void ShowModel()
    {
        m_animRide = m_loadModel.ride?.GetComponentInChildren<Animation>();
        // The mount comes first, while m_animObj is still null: the length of the opening clip
        // then reads 0 and the mount starts with Idle. The second call knows the length and plays
        // the opening clip on both.
        if (m_animRide is not null) StartOpeningClip(m_animRide);
        m_animObj = m_loadModel.model?.GetComponentInChildren<Animation>();
        if (m_animObj is not null) StartOpeningClip(m_animObj);
        if (m_fxChange && FxBuilder.IsThere) InitFX();
    }

    private void StartOpeningClip(Animation player)
    {
        player.AnimatesOnlyWhileVisible = false;
        PlayAnimation(prefixAnimName.Length > 0 && GetAnimationLength(prefixAnimName) > 0 ? prefixAnimName : Idle);
    }

    private void Animate()
    {
        if (!m_animObj.IsAlive()) return;
        // A clip of 1.2 seconds begun at 10 gives way to Idle in the first frame after 11.2. Idle
        // is left out, or it would be started anew each time its end had passed.
        if (m_curAnimName != Idle && World.Current.Clock.Time > m_idlePlayOverTime) PlayAnimation(Idle);
        if (m_fxChange && FxBuilder.IsThere) InitFX();
    }

    private void ForgetPlayers() => (m_animRide, m_animObj) = (null, null);

    /// <summary>Sounds of a model are named after it and the clip: "knight_m_s_attack1".</summary>
    private void PlaySound(string anim_name)
    {
        if (figure is not { } shown || anim_name == Idle) return;
        // The name is built from m_res_path, so a clip of the mount looks for its sound under the
        // model's name as well.
        if (FigureClips.SoundOf($"{m_res_path}_s_{anim_name.ToLowerInvariant()}") is not { } clip) return;
        AudioSource audio = shown.CheckAddComponent<AudioSource>();
        (audio.Clip, audio.Loop) = (clip, false); // the figure does it once, however often its clip could go round
        audio.Play();
    }

    private void InitFX()
    {
        // Leaves m_fxChange set, so that the effects are tried again when the model, and the mount
        // if one was asked for, have come.
        if (m_loadModel.model is null || (m_ride_path.Length > 0 && m_loadModel.ride is null)) return;
        ClearFx();
        m_fxChange = false;
        if (m_fx_cfg is null || figure is not { } shown) return;
        // The effects below are attached by this name, so a figure without such a bone gets an
        // empty object 0.1 above its position.
        if (shown.FindSubObjectRecursive("Attach_Bottom") is null)
            GlobalManager.CreateEmptyObject(shown, "Attach_Bottom").Position = shown.Position + new Vector3(0, 0.1f, 0);
        foreach ((string _, object? entry) in m_fx_cfg)
        {
            // An entry counts as over from the very moment "ot" is reached.
            if (entry is not JsonTree fx || GlobalManager.serverUTCTime >= fx.GetTime("ot")) continue;
            FxRecord ps = JsonTree.Create("fx_id", fx.GetString("id"), "src_object", shown, "bone_name", "Attach_Bottom");
            if (FxBuilder.instance.CreateFxEffect(ps, true) is not { } made) continue;
            // The camera draws only this layer. BuildStage set it for what stood there at the
            // time, so objects added below the stage since then need it too.
            m_previewNode!.SetLayerRecursively(layer);
            m_fx_list.Add(made);
        }
    }

    private void ClearFx()
    {
        // An effect may be gone before this runs, so each is checked first; the list is emptied in
        // any case.
        foreach (SceneObject fx in m_fx_list)
            if (fx.IsAlive() && fx.GetComponent<FxEffect>() is { } effect) FxBuilder.DestroyFxEffect(effect);
        m_fx_list.Clear();
    }
}
