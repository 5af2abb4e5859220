namespace Dravo.Client;

/// <summary>A team as a row of icon boxes with the health of each hero below.</summary>
public sealed class XCastleHeroViewList : XHeroRow
{
    private JsonTree? m_heroListState;

    public bool showArenaCD { get; set; }

    /// <summary>By uid, a record with "hp_percent". Set it before the heroes.</summary>
    public JsonTree? heroListState
    {
        set => m_heroListState = value;
    }

    public List<JsonTree> heroList
    {
        get => m_hero_list;
        set
        {
            m_hero_list = value;
            UpdateUI();
        }
    }

    private protected override XViewBox BoxIn(SceneObject place) => place.Find("vb")!.GetComponent<XViewBox>()!;

    private protected override void Finish(SceneObject place, XViewBox box, HeroRecord? hero)
    {
        SceneObject health = place.Find("hp")!;
        health.SetActive(hero is not null);
        if (hero is null) return;
        float share = m_heroListState?.GetSubJsonTree(hero.Uid)?.GetFloat("hp_percent") ?? 1;
        box.SetGray(share == 0);
        health.GetComponentInChildren<XSmoothSlideBar>()!.SetTargetValue(share, false);
    }
}
