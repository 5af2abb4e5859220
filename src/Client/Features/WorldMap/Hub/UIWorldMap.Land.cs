namespace Dravo.Client;

/// <summary>
/// The picture of the land with what is known of it: the player's castle, who marches where, guests, mines, and all that was found.
/// Each stands in a clearing of its own; the first is the castle's.
/// </summary>
public sealed partial class UIWorldMap
{
    /// <summary>Where an open umbrella hangs: the player's own castle is higher than the icons of others.</summary>
    private static readonly Vector2 s_overTowers = new(0, -22), s_overIcon = new(0, 12);

    /// <summary>The castle that is painted there: where its middle is from the clearing's, and how large it is.</summary>
    private static readonly Vector2 s_towers = new(0, 61), s_towersSize = new(128, 190);

    private Clearings Land => m_castleCtrl.Land;

    private List<JsonTree> Marches => [.. m_castleCtrl.GetAllMyRelations().Values.OfType<JsonTree>()];

    /// <summary>Bosses who are there for the player: his nation's, and that of his guild who is nearest to his level.</summary>
    private IEnumerable<JsonTree> Guests => new[]
    {
        Land.WorldBoss,
        Land.GuildBosses.Where(static boss => !boss.GetBool("kill")).MinBy(boss => Math.Abs(boss.GetInt("level") - m_psCtrl.GetInt("level"))),
    }.OfType<JsonTree>();

    private void ShowLand()
    {
        string me = m_psCtrl.GetString("uid");
        JsonTree[] places = [.. Places().DistinctBy(static place => place.GetString("uid")).Take(CastleController.MostPlaces)];
        int[] clearings = Land.Settle([.. places.Select(static place => place.GetString("uid"))]);
        XList list = xWidget<XList>("places")!;
        list.Resize(places.Length);
        for (int i = 0; i < places.Length; i++) ShowPlace(list[i], clearings[i], places[i]);
        Dictionary<string, SceneObject> shown = places.Index().ToDictionary(static place => place.Item.GetString("uid"), place => list[place.Index].Object.Find("castle")!);
        xWidget<XMarchTrails>("trails")!.Show(Marches.Where(march => march.As<MarchRecord>().AUid == me
            ? !WorldHelper.IsPartnerRelation((RELATION_TYPE)march.As<MarchRecord>().Type) : march.As<MarchRecord>().TUid == me), shown);
    }

    private void ShowPlace(Widget at, int clearing, JsonTree place)
    {
        xWidget<XLand>("picture")!.PutAt(clearing, at);
        SceneObject tile = at.Object;
        tile.GetComponent<XMapItem>()!.UpdateUI(place);
        CASTLE_TYPE type = (CASTLE_TYPE)place.GetInt("castle_type");
        if (type is CASTLE_TYPE.UNION_MINE) ShowMine(tile, place);
        tile.Find("title")!.SetActive(true);
        SceneObject face = tile.Find("texture")!, castle = tile.Find("castle")!;
        // A march may go to somebody who has left meanwhile.
        if (face.ActiveSelf) face.GetComponent<XSpriteTexture>()!.SetTextureBySpriteName(BossView.IconOf(place) is { Length: > 0 } icon ? icon : CastleIcons.OfPlace(type, place.GetInt("quality")));
        if (type is CASTLE_TYPE.CAVE_MONSTER) castle.GetComponent<SpriteWidget>()!.SetSpriteName(CastleIcons.Of(place));
        bool isHome = clearing == 0;
        tile.Find("ground")!.SetActive(!isHome);
        tile.Find("protect")!.GetComponent<Widget>()!.Shift = isHome ? s_overTowers : s_overIcon;
        TouchArea touch = castle.GetComponent<TouchArea>()!;
        (touch.Enabled, touch.FollowsWidget, touch.Center, touch.Size) = (isHome, false, s_towers, s_towersSize);
        if (!isHome) return;
        // The land itself has a castle there.
        castle.GetComponent<SpriteWidget>()!.Sprite = "";
        tile.GetComponent<XMapItem>()!.Lead(static () => Roads.Open("Castle"));
    }

    /// <summary>What the player is busy with comes first, since the land has only so much room.</summary>
    private IEnumerable<JsonTree> Places()
    {
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        List<JsonTree> found = m_castleCtrl.SearchList;
        List<JsonTree> known = [.. Guests, .. Land.GuildBosses, .. Land.Mines, .. found];
        return
        [
            JsonTree.Create("uid", player.uid, "castle_type", (int)CASTLE_TYPE.PLAYER, "lvl", player.level, "name", m_psCtrl.GetString("name"),
                "protect_time", m_psCtrl.GetString("town.protect_time"), "broken", true, "broken_time", m_psCtrl.GetString("town.broken_time")),
            .. Marches.Select(march => march.GetSubJsonTree("castle") ?? known.Find(place => place.GetString("uid") == march.As<MarchRecord>().TUid) ?? TargetOf(march)),
            .. Guests, .. Land.Mines.Take(1), .. found, .. Land.Mines,
        ];
    }

    private static void ShowMine(SceneObject tile, JsonTree mine)
    {
        SceneObject picture = tile.Find("castle")!;
        picture.SetActive(true);
        picture.GetComponent<SpriteWidget>()!.SetSpriteName(CastleIcons.OfPlace(CASTLE_TYPE.UNION_MINE, mine.GetInt("lvl")));
        tile.GetComponent<XMapItem>()!.Lead(() => UIUnionMineOccupied.Show(mine));
        SceneObject name = tile.Find("name")!;
        name.SetActive(true);
        name.GetComponent<Label>()!.Text = $"[EBEB07]{Localization.Get("s_union_mine")} {UIUnionMineOccupied.GetLevelString(mine.GetInt("lvl"))}[-]";
        if (mine.GetString("owner_name") is not { Length: > 0 } owner) return;
        SceneObject plate = tile.FindSubObjectRecursive("state")!;
        plate.SetActive(true);
        plate.GetComponentInChildren<Label>()!.Text = owner;
    }

    /// <summary>Asks who is out there today: the boss of the player's level, and his guild's bosses and mines.</summary>
    private void LookAround()
    {
        int level = m_psCtrl.GetInt("level");
        if (!Roads.IsClosed("WorldBossUI")) Look("/monster/getWorldBossList", reply => Land.WorldBoss = Guest(CASTLE_TYPE.WORLD_BOSS, reply.GetSubJsonTreeList("boss_list")
            .Find(boss => boss.GetString("event_state") == "on" && level >= boss.GetInt("min_level") && level <= boss.GetInt("max_level"))));
        if (GlobalManager.main_actor!.GetMainActorController()!.gid.Length == 0)
        {
            (Land.GuildBosses, Land.Mines) = ([], []);
            return;
        }
        Look("/monster/getUnionBossList", reply => Land.GuildBosses = [.. reply.GetSubJsonTreeList("boss_list").Select(static boss => Guest(CASTLE_TYPE.UNION_BOSS, boss)!)]);
        Look("castle/getUnionMineList", reply => Land.Mines = reply.GetSubJsonTreeList("list"));
    }

    private void Look(string what, Action<JsonTree> take) => Ask(what, new JsonTree(), reply =>
    {
        take(reply);
        ShowLand();
    }, options: AskOptions.Silent | AskOptions.Beside);

    private static JsonTree? Guest(CASTLE_TYPE type, JsonTree? boss)
    {
        if (boss?.CopyTrees() is not { } place) return null;
        place.SetInt("castle_type", (int)type);
        place.SetInt("lvl", boss.GetInt("level"));
        return place;
    }

    private static JsonTree TargetOf(MarchRecord march)
    {
        (int type, int row) = (march.TCastleType, march.Tree.GetInt("t_quality_type", 1));
        // Mines are told apart by how rich they are.
        return JsonTree.Create("uid", march.TUid, "castle_type", type, "resource_type", march.TResourceType,
            "lvl", type == (int)CASTLE_TYPE.UNION_MINE ? row : march.TLevel, "name", march.TName, "quality", row);
    }
}
