namespace Dravo.Client;

/// <summary>Gives a fighter's body another material, say of ice or stone, for as long as it lasts.</summary>
[FxKind("material")]
public sealed class MaterialFxEffect : FxEffect
{
    private static readonly List<Model> s_bodies = [];

    private SceneObject? m_hero;
    private Material? m_newMaterial;

    public override void Init(FxRecord ps)
    {
        base.Init(ps);
        m_hero = ps.SrcObject;
        string path = ps.Material;
        m_newMaterial = m_hero.IsAlive() && path.Length > 0 ? ResourceManager.LoadMaterial(path) : null;
        if (m_newMaterial is null)
        {
            OnPlayOver();
            return;
        }
        m_hero!.GetComponentsInChildren(s_bodies, includeInactive: true);
        foreach (Model body in s_bodies) body.Object.CheckAddComponent<MaterialSwaps>().Add(this, m_newMaterial);
    }

    public override void Dispose()
    {
        if (m_hero.IsAlive() && m_newMaterial is not null)
        {
            m_hero.GetComponentsInChildren(s_bodies, includeInactive: true);
            foreach (Model body in s_bodies) body.Object.GetComponent<MaterialSwaps>()?.Remove(this);
        }
        (m_hero, m_newMaterial) = (null, null);
        base.Dispose();
    }
}

/// <summary>
/// What covers a body's own material. The newest cover shows; whatever order they end in, the body's own comes back last.
/// </summary>
public sealed class MaterialSwaps : Component
{
    private readonly List<(MaterialFxEffect By, Material Cover)> m_covers = [];
    private Material? m_own;

    public void Add(MaterialFxEffect by, Material cover)
    {
        if (m_covers.Count == 0) m_own = Object.GetComponent<Model>()!.SharedMaterial;
        m_covers.Add((by, cover));
        Show();
    }

    public void Remove(MaterialFxEffect by)
    {
        if (m_covers.RemoveAll(cover => cover.By == by) > 0) Show();
    }

    private void Show() => Object.GetComponent<Model>()!.SharedMaterial = m_covers.Count > 0 ? m_covers[^1].Cover : m_own!;
}
