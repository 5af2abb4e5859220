namespace Dravo.Client;

/// <summary>How an effect shows itself, and what has to be loaded for it.</summary>
public abstract partial class FxEffect
{
    private static readonly List<ParticleSystem> s_particles = [];
    private static readonly List<Renderer> s_renderers = [];
    private static readonly List<Animation> s_animations = [];

    /// <summary>Starts or holds everything that moves at and below an object.</summary>
    public static void AwakeAllParticleSystems(SceneObject go, bool b)
    {
        if (!go.ActiveSelf) go.SetActive(true);
        go.GetComponentsInChildren(s_particles);
        foreach (ParticleSystem particles in s_particles)
        {
            if (!b) particles.Pause();
            else if (!particles.IsPlaying || particles.IsPaused) particles.Play();
        }
        go.GetComponentsInChildren(s_animations);
        foreach (Animation animation in s_animations) animation.Enabled = b;
    }

    /// <summary>
    /// Adds the resources of an effect and of those that follow where it hits: resource path to the kind of resource.
    /// </summary>
    public static void GetPreLoadResource(string fx_id, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        HashSet<string> visited = new HashSet<string>();
        while (visited.Add(fx_id) && ConfigManager.tables.Row<FxRow>(fx_id) is { } row)
        {
            if (row.ResPath is { Length: > 0 } template) preloads[template] = WaitForLoadLevel.enProloadTypes.Template;
            if (row.Sound is { Length: > 0 } sound) preloads[SoundPath(sound)] = WaitForLoadLevel.enProloadTypes.Audio;
            if (row.Material is { Length: > 0 } material) preloads[material] = WaitForLoadLevel.enProloadTypes.Material;
            fx_id = row.HitFx;
        }
    }

    /// <summary>An effect of the fighter whose rage skill holds the battle is drawn over what darkens the others.</summary>
    public virtual void LaterInit(JsonTree cfg)
    {
        if (m_sender.IsNullOrDead() || m_sender.GetRageSkillController() is not { } rage || !rage.IsInRageState()) return;
        if (CombatFreezeManager.instance is { } freeze && freeze.IsCombatFreezeState()) Object.SetOverlay(true);
    }

    /// <summary>Lets what is in the air burn out where it is, and leaves the template as the next one needs it.</summary>
    internal void HideTemplate()
    {
        if (!m_fx.IsAlive()) return;
        m_fx.GetComponentsInChildren(s_renderers);
        foreach (Renderer renderer in s_renderers)
        {
            // Whoever it hung on may have been seen over the darkness; the next one may not.
            if (renderer.IsOverlay) renderer.Material.RenderQueue = -1;
            (renderer as ParticleSystem)?.Stop();
        }
    }

    /// <summary>Nobody needs the picture of a battle that is not drawn.</summary>
    protected void ShowTemplate(bool isFlying = false)
    {
        string path = res_path;
        if (path.Length == 0 || !World.Current.Visuals.AreDrawn) return;
        m_fx = ResourceObjectPool.instance.Instantiate(Object, path);
        m_fx?.CheckAddComponent<SmoothFlight>().Begin(isFlying);
    }
}
