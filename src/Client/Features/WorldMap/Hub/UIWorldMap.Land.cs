using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>
/// The picture of the land with what is known of it: the player's castle, the guest of the day, where teams are, and all that was found.
/// Each stands in a clearing of its own; the first is the castle's.
/// </summary>
public sealed partial class UIWorldMap
{
    private const int MostPlaces = 12;

    private JsonTree? m_guest;

    private void ShowLand()
    {
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        List<JsonTree> places = [JsonTree.Create("uid", player.uid, "castle_type", (int)CASTLE_TYPE.PLAYER, "lvl", player.level, "name", m_psCtrl.GetString("name"),
            "protect_time", m_psCtrl.GetString("town.protect_time"), "broken", true, "broken_time", m_psCtrl.GetString("town.broken_time"))];
        if (m_guest is not null) places.Add(m_guest);
        places.AddRange(m_castleCtrl.GetAllMyRelations().Values.OfType<JsonTree>().Where(march => march.GetString("a_uid") == player.uid).Select(TargetOf));
        places.AddRange(m_castleCtrl.SearchList);
        JsonTree[] shown = [.. places.DistinctBy(static place => place.GetString("uid")).Take(MostPlaces)];
        XList list = xWidget<XList>("places")!;
        list.Resize(shown.Length);
        for (int i = 0; i < shown.Length; i++) ShowPlace(list[i], i, shown[i]);
    }

    private void ShowPlace(Widget at, int clearing, JsonTree place)
    {
        xWidget<XLand>("picture")!.PutAt(clearing, at);
        SceneObject tile = at.Object;
        tile.GetComponent<XMapItem>()!.UpdateUI(place);
        tile.Find("title")!.SetActive(true);
        SceneObject face = tile.Find("texture")!;
        if (face.ActiveSelf) face.GetComponent<SpriteWidget>()!.SetSpriteName(BossView.IconOf(place));
        bool isHome = clearing == 0;
        tile.Find("ground")!.SetActive(!isHome);
        if (!isHome) return;
        // The land itself has a castle there.
        SceneObject castle = tile.Find("castle")!;
        castle.GetComponent<SpriteWidget>()!.Sprite = "";
        castle.SetListener(static () => Roads.Open("Castle"));
    }

    /// <summary>Asks whether the boss of the player's level is out.</summary>
    private void LookForGuest()
    {
        if (Roads.IsClosed("WorldBossUI")) return;
        int level = m_psCtrl.GetInt("level");
        Ask("/monster/getWorldBossList", new JsonTree(), reply =>
        {
            m_guest = reply.GetSubJsonTreeList("boss_list").Find(boss => boss.GetString("event_state") == "on" && level >= boss.GetInt("min_level") && level <= boss.GetInt("max_level"))?.CopyTrees();
            m_guest?.SetInt("castle_type", (int)CASTLE_TYPE.WORLD_BOSS);
            m_guest?.SetInt("lvl", m_guest.GetInt("level"));
            ShowLand();
        }, options: AskOptions.Silent | AskOptions.Beside);
    }

    private static JsonTree TargetOf(JsonTree march) => JsonTree.Create("uid", march.GetString("t_uid"), "castle_type", march.GetInt("t_castle_type"),
        "resource_type", march.GetString("t_resource_type"), "lvl", march.GetInt("t_level"), "name", march.GetString("t_name"), "quality", march.GetInt("t_quality_type", 1));
}
