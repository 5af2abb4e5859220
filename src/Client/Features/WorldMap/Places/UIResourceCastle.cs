/*
 * Draws one resource field from m_castle_info, the data that its parts read afresh whenever
 * UpdateUI runs. OnStart must have fetched the two controllers before that, since distance and
 * action depend on them. UpdateUI then hands each area of the screen to its own method. The
 * countdowns end in Refresh, which asks for the relation to be synced and draws nothing itself.
 */
namespace Dravo.Client;

/// <summary>A field: who is there, what it yields, and what the player's team can do about it.</summary>
[Screen("ResourceCastleUI")]
public sealed partial class UIResourceCastle : LandPlaceScreen
{
    /// <summary>
    /// ShowYield looks only at the CastleResourceRow entries with this Type.
    /// </summary>
    private const int FieldRows = 2;

    /// <summary>
    /// Each name is also the key of an amount in m_castle_info. The order matters in ShowYield,
    /// where a later resource overwrites an earlier one.
    /// </summary>
    private static readonly (string Resource, string Icon)[] s_yields = [("wood", "icon_wood"), ("water", "icon_water"), ("crystal", "icon_crystal"), ("money", "Icon_coin")];

    private CastleController m_castleCtrl = null!;
    private PropController m_propCtrl = null!;

    private int Level => m_castle_info.GetInt("lvl");

    public static void Show(string castle_uid) => Show(castle_uid, "ResourceCastleUI");

    [Sample]
    private static void OpenSample() => SampleLand.Open("wood", CASTLE_TYPE.RESOURCE, "wood", "s_land_field_wood", "ResourceCastleUI");

    public override void OnStart()
    {
        base.OnStart();
        SceneObject actor = GlobalManager.main_actor!;
        (m_castleCtrl, m_propCtrl) = (actor.GetCastleController()!, actor.GetPropController()!);
        // The relation's uid is read at the click, so setting the listener once is enough even
        // when the castle data change later.
        xButton("withdraw").SetListener(() => m_castleCtrl.WithdrawResource(m_castle_info.GetString("relation.uid"), null));
    }

    /// <summary>
    /// Null is accepted and asks nothing, so the result of a lookup can be passed in unchecked.
    /// </summary>
    private void Refresh(MarchRecord? relation)
    {
        if (relation is not null) m_castleCtrl.SyncRelation(relation, null);
    }

    protected override void UpdateUI()
    {
        ShowField();
        XWorldMapTeamPanel.ShowDefenders(this, m_castle_info.GetSubJsonTree("pk_data"));
        ShowYield();
        ShowAction();
        ShowHolder();
        ShowProgress();
    }

    private void ShowField()
    {
        xLabel("Title")!.Text = Localization.Get("s_resource_title", Localization.Get("s_" + m_castle_info.GetString("resource_type")));
        SceneObject info = xSubObject("mine_info")!;
        info.GetWidget<SpriteWidget>("icon")!.SetSpriteName(CastleIcons.Of(m_castle_info));
        info.GetWidget<Label>("name")!.SetTextKey(m_castle_info.GetString("name"));
        info.GetWidget<Label>("level")!.Text = WidgetEx.Level(Level);
        ShowQuality(info.GetWidget<Label>("quality")!, m_castle_info);
        // Whoever gathers there has shown the way: nobody marches then.
        info.FindSubObjectRecursive("way")!.SetActive(m_castle_info.GetString("owner_uid").Length == 0);
        int seconds = m_castleCtrl.CalArriveNeedSecAsync(m_castle_info.GetInt("posx"), m_castle_info.GetInt("posy"));
        // Minutes are rounded up and never fall below one: 60 seconds give 1, 61 give 2, and 0
        // still gives 1.
        info.GetWidget<Label>("distance")!.Text = Localization.Get("s_land_way", Math.Max(1, (seconds + 59) / 60));
    }

    /// <summary>How good a place is, in the colour of that quality.</summary>
    internal static void ShowQuality(Label label, JsonTree castle)
    {
        // A place without a quality counts as quality 1, for the text as well as for the colour.
        int quality = castle.GetInt("quality", 1);
        label.SetTextKey($"s_item_quality_{quality}");
        label.TextColour = XColorTable.ItemQualityToColor(quality);
    }

    private void ShowYield()
    {
        SceneObject reward = xSubObject("resouce_reward")!;
        // Hidden until a resource with an amount above zero is found. There is one icon and one
        // count, so with several amounts the last one stays.
        reward.SetActive(false);
        foreach ((string resource, string icon) in s_yields)
        {
            if (m_castle_info.GetInt(resource) <= 0) continue;
            reward.SetActive(true);
            reward.GetWidget<SpriteWidget>("icon")!.SetSpriteName(icon);
            reward.GetWidget<Label>("count")!.SetInt(m_castle_info.GetInt(resource));
        }
        // The first row whose level range holds this field wins, both ends included; a Level list
        // with fewer than two entries never matches. The column is named after the resource, such
        // as "wood_items". Without a row or a column the list is empty.
        List<string> drops = ConfigManager.tables.Rows<CastleResourceRow>()
            .FirstOrDefault(row => row.Type == FieldRows && row.Level is [var low, var high, ..] && low <= Level && Level <= high)
            ?.Tree.GetStringList(m_castle_info.GetString("resource_type") + "_items") ?? [];
        // Shown before the lookup in the next step, because widgets are only found in what is
        // shown.
        xSubObject("maybeList")!.SetActive(true);
        // The strings come in threes: id, count and a third that is not read here. Six strings
        // thus give two rewards, from places 0 and 1 and from 3 and 4. An incomplete three at the
        // end is dropped by the division, but a count that is no number throws.
        xWidget<XRewardRow>("maybeList")!.SetRewards([.. Enumerable.Range(0, drops.Count / 3).Select(i => new ID_Count(drops[3 * i], int.Parse(drops[3 * i + 1], CultureInfo.InvariantCulture)))]);
    }

    private void ShowHolder()
    {
        SceneObject area = xSubObject("owner_area")!;
        JsonTree? holder = m_castle_info.GetSubJsonTree("owner_info");
        area.SetActive(holder is not null);
        if (holder is null) return;
        area.GetWidget<Label>("name")!.SetActorName(holder.GetString("name"));
        area.GetWidget<Label>("level")!.Text = WidgetEx.Level(holder.GetInt("level"));
        bool hasGuild = holder.GetString("union_id").Length > 0;
        area.GetWidget<Label>("union")!.Text = hasGuild ? $"{Localization.Get("s_union")} {holder.GetString("union_name")}" : "";
        area.GetComponentInChildren<XSpriteTexture>()!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(holder.GetString("head_id")));
    }

    private void ShowProgress()
    {
        // If both times are missing they are equal, the total is 0 and the area stays hidden. The
        // bar is therefore never started with a total below one second.
        int total = (int)(m_castle_info.GetTime("guard_end_time", DateTime.MinValue) - m_castle_info.GetTime("guard_start_time", DateTime.MinValue)).TotalSeconds;
        xSubObject("progress_area")!.SetActive(total >= 1);
        if (total >= 1) xWidget<XCountDownSlideBar>("progress")!.StartCountDown(SecondsLeft(), total, false);
    }

    private int SecondsLeft() => XDateEx.SecondsTo(m_castle_info.GetTime("guard_end_time", DateTime.MinValue));
}
