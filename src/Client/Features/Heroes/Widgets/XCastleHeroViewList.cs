namespace Dravo.Client;

/// <summary>A team as a row of icon boxes with the health of each hero below.</summary>
public sealed class XCastleHeroViewList : XUIBehaviour
{
    private List<JsonTree> m_hero_list = [];
    private JsonTree? m_heroListState;

    [Layout] public bool showTips = true;
    [Layout] public bool showLevel = true;
    [Layout] public bool reverseShow;
    [Layout] public int hiddenHeroCount;

    public UIEventCallback? viewbox_cb { get; set; }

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

    public void UpdateUI()
    {
        try
        {
            XList list = Object.GetComponent<XList>()!;
            list.Resize(HeroRow.Places);
            for (int i = 0; i < list.count; i++)
            {
                JsonTree? hero = i < m_hero_list.Count ? m_hero_list[i] : null;
                SceneObject element = list[reverseShow ? list.count - 1 - i : i].Object;
                XViewBox box = element.Find("vb")!.GetComponent<XViewBox>()!;
                HeroRow.Draw(box, hero, showTips, showLevel, isHidden: list.count - hiddenHeroCount - i <= 0);
                SceneObject health = element.Find("hp")!;
                health.SetActive(hero is not null);
                if (hero is null) continue;
                float share = m_heroListState?.GetSubJsonTree(hero.GetString("uid"))?.GetFloat("hp_percent") ?? 1;
                box.SetGray(share == 0);
                health.GetComponentInChildren<XSmoothSlideBar>()!.SetTargetValue(share, false);
            }
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }
}
