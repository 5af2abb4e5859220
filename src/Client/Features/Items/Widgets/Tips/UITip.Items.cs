/*
 * Fills the tip's item frame and builds its description row by row. ShowItem sets the fixed
 * labels, then DescribeItem adds properties, text and, if the context asks for it, the heroes who
 * can wear the item. AddRow and AddHeroes are shared with the college skill tip. The description
 * is cleared first and laid out last.
 */
namespace Dravo.Client;

public sealed partial class UITip
{
    private const string DescriptionStyle = "tip/item/desc_wrap";

    /// <summary>So many heroes stand in one line of the list.</summary>
    private const int HeroesInLine = 8;

    private const int GapAboveHeroes = 8;

    private void ShowItem(SceneObject frame, ItemRow item)
    {
        int quality = item.Quality;
        ITEM_TYPE type = (ITEM_TYPE)item.Type;
        frame.GetWidget<XViewBox>("vb")!.SetItem(item.Tree);
        frame.GetWidget<Label>("name")!.SetItemName(item);
        int limit = item.LimitLevel;
        // A limit of 0 or 1 isn't mentioned, and equipment doesn't show one at all.
        bool isLimited = limit >= 2 && type != ITEM_TYPE.EQUIP;
        frame.GetWidget<Label>("level")!.Text = isLimited ? limit.ToString(CultureInfo.InvariantCulture) : "";
        frame.GetWidget<Label>("limit_level")!.Text = isLimited ? Localization.Get("s_limit_level") : "";
        // For these two ids no owned number is shown.
        string owned = item.Id is "EXP" or "HEXP" ? "" : Localization.Get("s_has_item_count", WidgetEx.Digits(Goods.Owned(item.Id)));
        Label count = frame.GetWidget<Label>("ItemCount")!;
        if (type == ITEM_TYPE.EQUIP)
        {
            // For equipment, ItemCount holds the quality's name, so the owned number moves to the
            // free limit label, and only for qualities below 3.
            if (quality < 3) frame.GetWidget<Label>("limit_level")!.Text = owned;
            count.Text = $"{XColorTable.ItemQualityToIBBCode(quality)}{Localization.Get($"s_item_quality_{quality}")}[-]";
        }
        else
        {
            count.Text = owned;
        }
        DescribeItem(frame, item, type);
    }

    private void DescribeItem(SceneObject frame, ItemRow item, ITEM_TYPE type)
    {
        XLayout desc = frame.GetWidget<XLayout>("desc")!;
        desc.Clear();
        desc.SetCSSTag(DescriptionStyle).auto_adjust_size = true;
        if (type is ITEM_TYPE.EQUIP or ITEM_TYPE.RUNE)
        {
            // Equipment has its properties worked out by EquipController, a rune has them in its
            // row; none at all gives no rows.
            JsonTree properties = (type == ITEM_TYPE.EQUIP ? EquipController.GetEquipNcp(item, true) : item.NCp) ?? JsonTree.Empty;
            foreach (string name in properties.GetKeysArray())
                AddRow(desc, "tip/item/ncp").AddText($"{Localization.Get(name)} +{PropertyFormatMgr.FormatPropValue(name, properties.GetFloat(name))}");
        }
        AddRow(desc, "tip/item/desc").AddTextKey(item.Desc);
        if (m_context.GetBool("showCanOnEquipHeroList")) ListWearers(frame, desc, item.Tree);
        desc.Layout();
    }

    /// <summary>
    /// Adds nothing, not even the title, when no hero can wear the item or there is no player.
    /// </summary>
    private static void ListWearers(SceneObject frame, XLayout desc, ItemRecord item)
    {
        List<string> wearers = GlobalManager.main_actor?.GetEquipController()?.GetItemCanOnEquipHeroList(item.Id) ?? [];
        if (wearers.Count == 0) return;
        AddRow(desc, "tip/item/hero_list_title").AddTextKey("s_tip_can_on_equip_hero");
        // The wearers came through main_actor, so a list that isn't empty means there is a player.
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        AddHeroes(desc, wearers.ConvertAll(heroes.GetHeroByID), (box, hero) =>
        {
            // Heroes below the item's level are greyed.
            if (hero.As<HeroRecord>().Level < item.Level) box.SetRTPlusGray(true);
            else box.SetRTPlus(true);
        });
        // Moves the frame by 5 for each hero in an unfinished last line: 11 wearers leave 3, so
        // 15; 8 or 16 leave none and it stays.
        if (wearers.Count % HeroesInLine is > 0 and var rest) frame.LocalPosition += new Vector3(0, 5 * rest, 0);
    }

    /// <summary>
    /// The mark action runs after SetHero on each filled box; null leaves the boxes as they are.
    /// </summary>
    private static void AddHeroes(XLayout desc, List<JsonTree?> heroes, Action<XViewBox, JsonTree>? mark)
    {
        desc.AddEmptyRow(GapAboveHeroes);
        XLayout row = AddRow(desc, "tip/item/hero_list");
        // If the template can't be made, the gap and the empty row remain, but no heroes.
        if (XStyleMgr.AddWidget(row.Object, "tip_item_hero_list") is not { } made) return;
        row.__AddWidget(made.GetComponent<Widget>()!);
        XList list = made.GetComponentInChildren<XList>()!;
        list.Resize(heroes.Count);
        for (int i = 0; i < heroes.Count; i++)
        {
            // A hero that wasn't found is skipped and its box left unfilled; the others keep their
            // positions.
            if (heroes[i]?.As<HeroRecord>() is not { } hero) continue;
            XViewBox box = list[i].Object.GetComponentInChildren<XViewBox>()!;
            box.SetHero(hero);
            mark?.Invoke(box, hero);
        }
    }

    private static XLayout AddRow(XLayout desc, string style) => desc.AddVertical().SetCSSTag(style);
}
