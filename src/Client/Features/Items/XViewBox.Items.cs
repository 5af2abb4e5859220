/*
 * Fills an icon box with an item, a reward or a single currency. SetItem and SetItem_Sprit clear
 * the box, choose a picture, then leave border and background to ShowKindOfItem and count and tip
 * to ShowMarksOfItem. SetReward either forwards its first item to SetItem or lets IconOfReward
 * pick a picture, which SetCurrency draws with a fixed border. The flags showCount, showCanUseHero
 * and showTip decide which marks appear.
 */
namespace Dravo.Client;

/// <summary>Items, rewards and currencies.</summary>
public partial class XViewBox
{
    /// <summary>
    /// The currencies drawn by SetCurrency bring no quality with them, so they share this border.
    /// </summary>
    private const int RewardQuality = 7;

    /// <summary>Currencies of a reward and their icons; the first that a reward has is shown.</summary>
    private static readonly (string Key, string Icon)[] s_rewardIcons =
    [
        ("diamond", "i-301"), ("stamina", "i-311"), ("i-321", "icon_energy"), ("honor", "arena_honor"), ("e_medal", "icon_adventure_medal"),
        ("w_boss_score", "world_boss_score"), ("exp", "EXP"), ("money", "icon_jinbi1"), ("icon", ""), ("wood", "chengbao_icon_wood"),
        ("water", "chengbao_icon_water"), ("crystal", "chengbao_icon_crystal"), ("king_score", "king_score"),
    ];

    /// <summary>Whether a part of a reward is a currency that has a picture here.</summary>
    public static bool IsCurrency(string key) => key != "icon" && Array.Exists(s_rewardIcons, known => known.Key == key);

    /// <summary>
    /// Goes through the virtual SetItem, so a subclass that overrides it is honoured here too.
    /// </summary>
    partial void ShowItem(JsonTree item) => SetItem(item);

    public void SetItem(string itemID) => SetItem(itemID, 1);

    public void SetItem(string itemID, int count)
    {
        // Only the count is set on the new tree; icon, type and quality are read through the table
        // row that becomes its prototype.
        JsonTree item = JsonTree.Create("count", count);
        item.prototype = ConfigManager.tables.Row<ItemRow>(itemID);
        SetItem(item);
    }

    public virtual void SetItem(JsonTree item)
    {
        if (!Object.ActiveSelf) Object.SetActive(true);
        Clear();
        // A model path wins: the icon is read only when res_path is missing or empty.
        if (item.GetString("res_path") is { Length: > 0 } model) SetModel(model);
        else SetIcon(item.GetString("icon"));
        ITEM_TYPE type = item.GetEnum<ITEM_TYPE>("type");
        ShowKindOfItem(item, type, hasMask: true);
        if (type == ITEM_TYPE.EQUIP)
        {
            SetEnchantStar(item.GetInt("enhance_level"));
            if (item.GetString("category") == "AR") ShowGems(item);
        }
        ShowMarksOfItem(item);
    }

    /// <summary>The same with a plain sprite as its icon.</summary>
    public void SetItem_Sprit(JsonTree item)
    {
        if (!Object.ActiveSelf) Object.SetActive(true);
        Clear_Sprit();
        SetIcon_Sprit(item.GetString("icon"));
        ShowKindOfItem(item, item.GetEnum<ITEM_TYPE>("type"), hasMask: false);
        ShowMarksOfItem(item);
    }

    public void SetReward(JsonTree cfg)
    {
        Clear();
        SetMaskTexture("item");
        // Only the first item is shown, with a count of 1, and SetItem then clears again and sets
        // its own mask. An empty list falls through to the currencies.
        if (cfg.GetStringList("item_list") is { Count: > 0 } items)
        {
            SetItem(items[0], 1);
            return;
        }
        SetCurrency(IconOfReward(cfg));
    }

    /// <summary>
    /// This and the shortcuts below go straight to SetCurrency, without the Clear and the mask that
    /// SetReward applies first.
    /// </summary>
    public void SetMoney() => SetCurrency("icon_jinbi1");

    public void SetDiamond() => SetCurrency("i-301");

    public void SetExp() => SetCurrency("EXP");

    public void SetStamina() => SetCurrency("i-311");

    public void SetWood() => SetCurrency("chengbao_icon_wood");

    public void SetWater() => SetCurrency("chengbao_icon_water");

    public void SetCrystal() => SetCurrency("chengbao_icon_crystal");

    private static string IconOfReward(JsonTree cfg)
    {
        // The order of the table decides: with exp 100 and money 50 the picture is "EXP". A
        // reward's own icon stands after money and before wood, so it yields to the one and beats
        // the other.
        foreach ((string key, string icon) in s_rewardIcons)
        {
            if (key == "icon" && cfg.GetString("icon") is { Length: > 0 } own) return own;
            if (key != "icon" && cfg.GetInt(key) != 0) return icon;
        }
        return "MainUI_Icon_Email";
    }

    private void SetCurrency(string icon)
    {
        SetIcon(icon);
        SetBorder(GetItemQualityBorder(RewardQuality));
    }

    private void ShowKindOfItem(JsonTree item, ITEM_TYPE type, bool hasMask)
    {
        int quality = item.GetInt("quality");
        // Fragments and hero memories leave early with their own corner mark, border and
        // background. Their stars come from the row of hero_id, or are 0 if there is no such row.
        if (type is ITEM_TYPE.FRAGMENT or ITEM_TYPE.HERO_MEMORY)
        {
            SetLtImg(type == ITEM_TYPE.FRAGMENT ? "Icon_Fragment" : "hero_stone");
            if (quality != 0) SetBorder(GetFragmentQualityBorder(quality));
            if (hasMask) SetMaskTexture("fragment");
            SetBg("fragment_bg");
            if (item.GetInt("hero_id") != 0) SetStar(ConfigManager.tables.Row<ObjectRow>(item.GetString("hero_id"))?.Star ?? 0);
            return;
        }
        if (quality != 0) SetBorder(GetItemQualityBorder(quality));
        if (hasMask) SetMaskTexture("item");
        // Only the masked form has a background that depends on quality.
        SetBg(hasMask ? "item_bg" + ItemController.GetItemRealQuality(quality) : "item_bg");
    }

    private void ShowMarksOfItem(JsonTree item)
    {
        int count = item.GetInt("count");
        // A count of 0 or less writes no number, even when counts are switched on.
        if (showCount && count > 0) SetRbText(WidgetEx.Digits(count));
        if (showCanUseHero) ShowCanUseHero(item);
        // The tip is built from this item at the moment of the press, not now.
        SetTip(() => UITip.ShowItemTip(item, showCanUseHero));
    }

    /// <summary>Pressing the box shows the tip, letting go hides it.</summary>
    private void SetTip(Action show)
    {
        if (!showTip) return;
        Object.SetPressListener((_, isPressed) =>
        {
            if (isPressed) show();
            else UITip.Close();
        });
    }
}
