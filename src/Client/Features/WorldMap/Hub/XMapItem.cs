namespace Dravo.Client;

/// <summary>One place on a picture of the land: what stands there, how it is, and a press leads to its screen.</summary>
public sealed class XMapItem : Component
{
    public const int TILE_WIDTH = 254;
    public const int TILE_HEIGHT = 128;

    private const int HalfWidth = 640 + TILE_WIDTH / 2;
    private const int HalfHeight = 400 + TILE_HEIGHT / 2;

    private JsonTree m_castleView = JsonTree.Empty;

    public void UpdateUI(JsonTree data)
    {
        foreach (SceneObject child in Object.Children) child.SetActive(false);
        if (data.GetString("status") == "empty")
        {
            Object.Find("castle")?.SetListener(static () => { });
            return;
        }
        m_castleView = data;
        switch ((CASTLE_TYPE)data.GetInt("castle_type"))
        {
            case CASTLE_TYPE.PLAYER: ShowPlayer(); break;
            case CASTLE_TYPE.RESOURCE: ShowField(); break;
            case CASTLE_TYPE.CAVE_MONSTER: ShowCave(); break;
            case CASTLE_TYPE.UNION_BOSS: ShowGuildBoss(); break;
            case CASTLE_TYPE.WORLD_BOSS: ShowBoss(data.GetString("name")); break;
            case CASTLE_TYPE.BABEL: ShowTower(); break;
        }
        Object.Find("castle")?.SetListener(() => UISearch.ShowCastleUI(m_castleView));
    }

    public bool IsVisible()
    {
        Vector3 place = (Object.Parent?.LocalPosition ?? Vector3.Zero) + Object.LocalPosition;
        return MathF.Abs(place.X) <= HalfWidth && MathF.Abs(place.Y) <= HalfHeight;
    }

    private void ShowPlayer()
    {
        bool isBroken = m_castleView.GetBool("broken") && m_castleView.GetTime("broken_time", DateTime.MinValue) > GlobalManager.serverUTCTime;
        ShowCastle(isBroken ? "chengbao_2" : "chengbao_1");
        if (isBroken) Show("fire");
        bool isOwn = m_castleView.GetString("uid") == GlobalManager.main_actor?.GetPropController()?.GetString("uid");
        Write($"[{(isOwn ? "00FF00" : "EBEB07")}]{WidgetEx.LevelOf(m_castleView.GetInt("lvl"))} {m_castleView.GetString("name")}[-]");
        if (CastleController.IsCastleInProtect(m_castleView)) Show("protect");
    }

    private void ShowField()
    {
        string kind = m_castleView.GetString("resource_type");
        ShowCastle(kind == "money" ? $"chengbao_money_{CastleController.GetMoneyResourceIcon(m_castleView.GetInt("lvl"))}" : $"chengbao_{kind}");
        Write($"[EBEB07]{WidgetEx.LevelOf(m_castleView.GetInt("lvl"))} {Localization.Get(m_castleView.GetString("name"))}[-]", hasPlate: false);
        if (m_castleView.GetString("owner_name") is { Length: > 0 } owner) Show("state")?.GetComponentInChildren<Label>()!.Text = owner;
    }

    private void ShowCave()
    {
        ShowCastle("chengbao_monster");
        Object.FindSubObjectRecursive("texture")?.SetActive(false);
        if (States is { Count: > 0 } states && states.Average(static state => state.GetFloat("hp_percent", 1)) is var mean) ShowHealth(mean > 0 ? mean : null);
        string colour = XColorTable.ItemQualityToColor(m_castleView.GetInt("quality", 1)).ToString()[3..].ToUpperInvariant();
        Write($"[{colour}]{m_castleView.GetInt("lvl")} {Localization.Get(m_castleView.GetString("name"))}[-]");
    }

    private void ShowGuildBoss()
    {
        ShowBoss("s_union_boss");
        if (States is { Count: > 0 } states) ShowHealth(states[^1].GetFloat("hp_percent"));
    }

    private void ShowBoss(string name)
    {
        ShowCastle("");
        Show("texture");
        Write($"[EBEB07]{WidgetEx.LevelOf(m_castleView.GetInt("lvl"))} {Localization.Get(name)}[-]");
    }

    private void ShowTower()
    {
        ShowCastle("babel_tower");
        Widget picture = Object.Find("castle")!.GetComponent<Widget>()!;
        (picture.Width, picture.Height) = (200, 198);
        Write($"[FF6600]{Localization.Get("s_babel_name")}[-]");
        if (m_castleView.GetString("top") is not { Length: > 0 } top || Object.Find("babel") is not { } plate) return;
        plate.SetActive(true);
        Label label = plate.GetComponentInChildren<Label>()!;
        label.Depth = plate.GetComponent<Widget>()!.Depth + 1;
        label.Text = top[..^1];
    }

    private List<JsonTree> States => m_castleView.GetSubJsonTree("hero_state")?.Values.OfType<JsonTree>().ToList() ?? [];

    private void ShowCastle(string sprite)
    {
        SceneObject castle = Object.Find("castle")!;
        castle.SetActive(true);
        if (castle.GetComponent<UISpriteAnimationEx>() is { } motion) motion.Enabled = false;
        castle.GetComponent<SpriteWidget>()!.SetSpriteName(sprite);
    }

    private void ShowHealth(float? share)
    {
        SceneObject bar = Show("hp_progress")!;
        if (share is { } value) bar.FindSubObjectRecursive("progress")!.GetComponent<Slider>()!.Value = value;
    }

    private void Write(string text, bool hasPlate = true)
    {
        if (Object.Find("name") is not { } name) return;
        Object.Find("title")?.SetActive(hasPlate);
        name.SetActive(true);
        name.GetComponent<Label>()!.Text = text;
    }

    private SceneObject? Show(string part)
    {
        SceneObject? found = Object.FindSubObjectRecursive(part);
        found?.SetActive(true);
        return found;
    }
}
