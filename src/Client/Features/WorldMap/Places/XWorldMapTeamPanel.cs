namespace Dravo.Client;

/// <summary>A team on the map: its heroes with their health, and its power.</summary>
public sealed class XWorldMapTeamPanel : XUIBehaviour
{
    private List<JsonTree> m_hero_list = [];
    private JsonTree? m_heroUseState;

    /// <summary>By uid, a record with "hp_percent". Set it before the team.</summary>
    public JsonTree? heroUseState
    {
        set => m_heroUseState = value;
    }

    public int power { get; private set; }

    /// <summary>What a march request wants to know of the team.</summary>
    public JsonTree teamJt
    {
        get
        {
            JsonTree team = new JsonTree();
            foreach (HeroRecord hero in m_hero_list) team[hero.Uid] = new JsonTree();
            return JsonTree.Create("team", team, "power", power);
        }
    }

    /// <returns>The team's power.</returns>
    public int SetTeam(List<JsonTree> heroList)
    {
        m_hero_list = heroList;
        return UpdateUI();
    }

    public int UpdateUI()
    {
        XCastleHeroViewList row = xWidget<XCastleHeroViewList>("team")!;
        row.heroListState = m_heroUseState;
        row.heroList = m_hero_list;
        power = HeroController.GetTeamCombatPower(m_hero_list);
        xLabel("power")!.SetInt(power);
        return power;
    }

    /// <summary>Shows all teams of a place, as its screens do.</summary>
    internal static void ShowDefenders(XUI screen, JsonTree? pk_data)
    {
        List<JsonTree> teams = [.. (pk_data?.GetSubJsonTree("formation") ?? JsonTree.Empty).Values.OfType<JsonTree>()];
        SceneObject defense = screen.xSubObject("defense")!;
        // Widgets are only found in what is shown.
        defense.SetActive(true);
        screen.xSubObject("NoDefenseTip")!.SetActive(teams.Count == 0);
        screen.xWidget<XList>("defenseTeamList")!.Fill(teams, (row, team) =>
        {
            XWorldMapTeamPanel panel = row.Object.GetComponentInChildren<XWorldMapTeamPanel>()!;
            panel.heroUseState = pk_data!.GetSubJsonTree("hero_state");
            panel.SetTeam(HeroController.ConvertToHeroList(team.GetSubJsonTree("heroes")));
            row.Object.FindSubObjectRecursive("clear")?.SetActive(false);
        });
        defense.SetActive(teams.Count > 0);
    }
}
