/*
 * Places effects and plays sounds for the interface, and animates scene objects by scale or
 * position. The animations share one path: each takes an emptied sequence from ClearedSequence,
 * adds its steps as JSON trees and begins it. Sounds share a pool of sources below one child
 * object.
 */
using Dravo.Engine.Sound;

namespace Dravo.Client;

public enum UISlideType { LEFT_TO_RIGHT = 0, RIGHT_TO_LEFT = 1, TOP_TO_BOTTOM = 2, BOTTOM_TO_TOP = 3 }

/// <summary>Effects and sounds on widgets.</summary>
public sealed partial class UIMgr
{
    /// <param name="time">Seconds until it is destroyed; 0 for never.</param>
    public SceneObject? PlayFX(Widget wg, string fx_name, float time, SceneObject? parent = null)
    {
        SceneObject? fx = GlobalManager.CreateFromTemplate(parent ?? GlobalManager.sceneRoot, fx_name);
        if (fx is null) return null;
        // Copied once: the effect doesn't follow the widget unless its parent carries it along.
        fx.Position = wg.Object.Position;
        fx.AddComponent<UIFXRenderQueueModifier>().m_target = wg;
        if (time > 0) fx.Destroy(time);
        return fx;
    }

    /// <summary>Plays a sound once. The caller may let the source loop, or stop it.</summary>
    public AudioSource? PlaySound(string sound_name)
    {
        if (ResourceManager.LoadAudioClip(sound_name) is not { } clip) return null;
        SceneObject sounds = Object.CheckCreateChildObject("uiSounds");
        // An idle source is taken before one is added, so three overlapping sounds need three. A
        // source that a caller kept may play another sound once it has stopped.
        AudioSource source = sounds.GetComponents<AudioSource>().FirstOrDefault(static s => !s.IsPlaying) ?? sounds.AddComponent<AudioSource>();
        source.Clip = clip;
        // A reused source may still loop from its last use.
        source.Loop = false;
        source.Play();
        return source;
    }

    /// <summary>
    /// Growing and returning take half of keepTime each: 0.4 gives 0.2 and 0.2. It ends at scale 1,
    /// whatever the scale was before.
    /// </summary>
    public static void ShowUIWidgetScaleAnimation(SceneObject go, float scaleFactor, float keepTime)
    {
        UITweenSequence sequence = ClearedSequence(go);
        sequence.AddTweener(JsonTree.Create("type", "scale", "duration", keepTime / 2, "scale", new Vector3(scaleFactor)));
        sequence.AddTweener(JsonTree.Create("type", "scale", "duration", keepTime / 2, "scale", Vector3.One));
        sequence.Begin();
    }

    public static void StampEffect(SceneObject go, Action? cb)
    {
        go.SetActive(true);
        go.LocalScale = new Vector3(5);
        UITweenSequence sequence = ClearedSequence(go);
        sequence.AddTweener(JsonTree.Create("type", "scale", "duration", 0.3f, "scale", Vector3.One));
        sequence.SetOnFinished(cb);
        sequence.Begin();
    }

    public static void SlideOutEffect(SceneObject go, UISlideType type, Action? cb)
    {
        go.SetActive(true);
        Widget w = go.GetComponentInChildren<Widget>() ?? throw new InvalidOperationException($"{go} has no widget");
        // Read before go is moved, as that moves the widget too; the tween brings it back here.
        Vector3 home = w.Object.Position;
        Vector2 pivot = w.Pivot.Offset();
        Vector2 size = new(w.Width, w.Height);
        Vector2 half = CalcRealScreenSize() / 2;
        // With a half width of 640 and a centred widget 200 wide on go itself, LEFT_TO_RIGHT
        // starts at -(640 + 0.5 * 200) = -740, its right edge on the screen's left edge.
        go.Position = type switch
        {
            UISlideType.LEFT_TO_RIGHT => home with { X = -(half.X + (1 - pivot.X) * size.X) },
            UISlideType.RIGHT_TO_LEFT => home with { X = half.X + (1 - pivot.X) * size.X },
            UISlideType.TOP_TO_BOTTOM => home with { Y = half.Y + (1 - pivot.Y) * size.Y },
            _ => home with { Y = -(half.Y + (1 - pivot.Y) * size.Y) },
        };
        UITweenSequence sequence = ClearedSequence(w.Object);
        sequence.AddTweener(JsonTree.Create(
            "type", "position", "duration", 0.5f, "position", home, "world_space", true, "method", "BounceOut"));
        sequence.SetOnFinished(cb);
        sequence.Begin();
    }

    /// <summary>
    /// One sequence per object is reused, so steps left from an earlier effect must go first.
    /// </summary>
    private static UITweenSequence ClearedSequence(SceneObject go)
    {
        UITweenSequence sequence = go.CheckAddComponent<UITweenSequence>();
        sequence.Clear();
        return sequence;
    }
}
