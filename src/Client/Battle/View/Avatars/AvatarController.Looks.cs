namespace Dravo.Client;

/// <summary>How the fighter's body is drawn.</summary>
public sealed partial class AvatarController
{
    private const string FadeShader = "Unlit/Texture-Fade";

    private bool m_isFading;

    /// <summary>Draws the fighter over the darkened field until every wish for it has been taken back.</summary>
    public void SetOverlay(bool on)
    {
        m_overlay = Math.Max(0, m_overlay + (on ? 1 : -1));
        RefreshOverlay();
        PlaybackRecorder.instance.RecordOverlay(Object, m_overlay);
    }

    /// <summary>For effects that have come to hang on the fighter meanwhile.</summary>
    public void RefreshOverlay() => Object.SetOverlay(m_overlay > 0);

    public void LeapAt(IReadOnlyList<SceneObject> victims) => m_body.LeapAt(victims);

    public void ShowBeHitFlash()
    {
        if (m_beHitFlashTime == 0) SetOverlay(true);
        m_beHitFlashTime = FlashTime;
    }

    /// <summary>Who is shown again while it fades has its full colours back.</summary>
    public bool SetVisible(bool on)
    {
        if (on)
        {
            m_isFading = false;
            m_body.Rise();
        }
        foreach (Renderer renderer in Object.GetComponentsInChildren<Renderer>()) renderer.Enabled = on;
        if (on) PlaybackRecorder.instance.RecordCancelHidden(Object);
        else PlaybackRecorder.instance.RecordHidden(Object);
        return true;
    }

    public void FadeOut(float time)
    {
        m_isFading = true;
        m_body.Sink();
        StartRoutine(__FadeOut(time));
        DelayCall(time, _ => { if (m_isFading && Object.IsAlive()) SetVisible(false); });
    }

    public string Scale(float scale, float speed, string uid) => ModifierController.Resize(Object, scale, speed, uid);

    public void CancelScale(string uid) => ModifierController.CancelResize(Object, uid);

    /// <summary>Only bodies fade; all else stays until it is hidden at the end.</summary>
    private IEnumerator __FadeOut(float time)
    {
        Model[] bodies = [.. Object.GetComponentsInChildren<Model>()];
        string[] shaders = Array.ConvertAll(bodies, static body => body.Material.Shader);
        foreach (Model body in bodies) body.Material.Shader = FadeShader;
        for (float start = GetTime(); m_isFading;)
        {
            float rest = MathF.Max(1 - (GetTime() - start) / time, 0);
            foreach (Model body in bodies) body.Material.SetFloat("_Fade", rest);
            yield return null;
        }
        for (int i = 0; i < bodies.Length; i++) bodies[i].Material.Shader = shaders[i];
    }
}
