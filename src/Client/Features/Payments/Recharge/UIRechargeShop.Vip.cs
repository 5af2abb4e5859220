/*
 * Shows one VIP rank of the shop at a time, with its rights and its package. Browse stores the
 * rank in m_curVipLevel, writes the texts and then calls UpdatePackageUI, which reads that field.
 * UpdatePackageUI can also run alone and then redraws the package of the rank last browsed.
 * RightsOf only turns a table row into lines: up to three descriptions first, then the entries of
 * s_rights in their order.
 */
namespace Dravo.Client;

/// <summary>What each VIP rank brings, and its package.</summary>
public sealed partial class UIRechargeShop
{
    /// <summary>
    /// Column names the field of the VIP table that holds the number. An entry with IsAlwaysShown
    /// appears even at 0, such as wood purchases; the others, such as sweeps, appear only above 0.
    /// </summary>
    private static readonly (string Title, string Column, string Icon, bool IsAlwaysShown)[] s_rights =
    [
        ("s_vip_buy_stamina_times", "buy_stamina_times", "stamina", true), ("s_vip_buy_money_times", "buy_money_times", "coin", true),
        ("s_vip_buy_wood_times", "buy_wood_times", "wood", true), ("s_vip_buy_water_times", "buy_water_times", "water", true),
        ("s_vip_buy_crystal_times", "buy_crystal_times", "crystal", true), ("s_vip_shop_buy_max_num", "shop_buy_max_num", "basket", true),
        ("s_vip_sweep_item_count", "sweep_item_count", "ticket", false),
        ("s_vip_buy_arena_times", "buy_arena_times", "swords", false), ("s_vip_buy_twm_times", "buy_twm_times", "trophy", false),
        ("s_reset_mainline_boss_level_times", "reset_mainline_boss_level_times", "skull", false),
        ("s_buy_reset_blood_battle_times", "buy_reset_blood_battle_times", "bread", false), ("s_buy_endless_challenge_times", "buy_endless_times", "lantern", false),
    ];

    /// <summary>The lines of a rank: a text, with a number where it has one.</summary>
    public static List<(string Title, string Value, string Icon)> RightsOf(VipRow vip) =>
    [
        .. Enumerable.Range(1, 3).Select(number => vip.Tree.GetString($"open_desc_{number}")).Where(static key => key.Length > 0).Select(key => (Localization.Get(key, vip.VipTimeScale.ToString(LocalizationMgr.Habits)), "", "hourglass")),
        .. s_rights.Where(right => right.IsAlwaysShown || vip.Tree.GetInt(right.Column) > 0).Select(right => (Localization.Get(right.Title, ConfigManager.misc.SweepsFromLevel), WidgetEx.Digits(vip.Tree.GetInt(right.Column)), right.Icon)),
    ];

    [Message]
    public void UpdatePackageUI()
    {
        SceneObject panel = xSubObject("vip_package_panel")!;
        // A package needs four things: the player's record of bought packages, a table row for the
        // rank, items in it, and no key for the rank in the record. With rank 3 browsed and a key
        // "3" the panel is hidden. A missing record hides it too, rather than counting as nothing
        // bought. The player's own rank isn't compared here.
        VipRow? package = GlobalManager.main_actor!.GetPropController()!.GetSubJsonTree("vip.package") is { } bought
            ? ConfigManager.tables.Row<VipRow>(m_curVipLevel) is { } row && row.PackageItemList.Count > 0 && !bought.ContainsKey($"{m_curVipLevel}") ? row : null
            : null;
        panel.SetActive(package is not null);
        if (package is null) return;
        panel.GetWidget<Label>("title")!.Text = Localization.Get("s_vip_package_name", package.Id);
        panel.GetWidget<SpriteWidget>("package_icon")!.SetSpriteName(package.PackageIcon);
        panel.GetWidget<Label>("name_area/discount/val")!.SetTextKey("s_over_value");
        panel.GetWidget<Label>("orig_price/value")!.Text = package.PackageOrigPrice;
        panel.GetWidget<Label>("cur_price/value")!.Text = $"{package.PackageCurPrice}";
        // The listener holds on to this one package, so it has to be set again whenever another
        // rank is shown.
        panel.SetListener(() => UIBuyVipPackage.ShowBuyUI(package));
    }

    private void Browse(int level)
    {
        // Must come before UpdatePackageUI, which would otherwise show the package of the previous
        // rank.
        m_curVipLevel = level;
        // A rank without a table row is drawn from a blank one.
        VipRow vip = ConfigManager.tables.Row<VipRow>(level) ?? new();
        xLabel("cur_vip_title")!.Text = Localization.Get("s_vip_right_title", level);
        // This is the total at which the rank is reached, the same figure UIRechargeDetails
        // compares with vip_exp, and not what the player still lacks.
        xLabel("need_diamond_prompt")!.Text = Localization.Get("s_vip_need_diamond_prompt", WidgetEx.Digits(vip.Diamond));
        // Hiding the buttons at 0 and at the highest rank is what bounds the browsing; the level
        // itself isn't checked here.
        xSubObject("prev_vip_btn")!.SetActive(level > 0);
        xSubObject("next_vip_btn")!.SetActive(level < Player.max_vip_level);
        xWidget<XList>("vip_rule_desc")!.Fill(RightsOf(vip), static (line, right) =>
        {
            line.GetWidget<SpriteWidget>("icon")!.SetSpriteName(right.Icon);
            line.GetWidget<Label>("title")!.Text = right.Title;
            line.GetWidget<Label>("value")!.Text = right.Value;
        });
        UpdatePackageUI();
    }
}
