/*
 * Describes everything a player can own, from gear and gems to boxes and fragments, in the one
 * table "item". The kinds share one wide row, so a given item fills only some columns and the rest
 * yield their fallbacks. Columns marked Price are costs, while the sale and decompose columns are
 * what the player gets back. Code that holds a JsonTree can use it as an ItemRow directly through
 * the implicit conversion at the end.
 */
using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>A thing that players own.</summary>
[Table("item")]
public class ItemRow : TableRow
{
    /// <summary>Stands for diamonds wherever rewards are listed as items.</summary>
    public const string Diamonds = "5019";

    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    public string Icon => Tree.GetString("icon");
    public int Quality => Tree.GetInt("quality");
    public int Type => Tree.GetInt("type");
    public string SubType => Tree.GetString("sub_type");
    /// <summary>
    /// Also the fallback of Level: a row with limit_level 30 and no level gives 30 for both, while
    /// one that also has level 20 gives 20 for heroes.
    /// </summary>
    public int LimitLevel => Tree.GetInt("limit_level");

    /// <summary>From which level heroes may wear it, when that is not the player's.</summary>
    public int Level => Tree.GetInt("level", LimitLevel);

    public string ResPath => Tree.GetString("res_path");
    public bool CanSale => Tree.GetBool("can_sale");
    public bool IsHide => Tree.GetBool("is_hide");
    public bool ForceHide => Tree.GetBool("force_hide");
    /// <summary>
    /// Pairs with one item id each. IsPrice marks them as something the player pays, unlike the
    /// pairs in SaleGetItem, which the player receives.
    /// </summary>
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> NeedItem => Tree.GetStringList("need_item");
    public List<string> DropSourceList => Tree.GetStringList("drop_source_list");
    public int SaleGetMoney => Tree.GetInt("sale_get_money");
    [Refers<ObjectRow>] public string HeroId => Tree.GetString("hero_id");
    public string Category => Tree.GetString("category");
    public int Slot => Tree.GetInt("slot");
    /// <summary>
    /// A subtree tied to rows of PropertyDescRow. It can be null, so check before reading from it.
    /// </summary>
    [Refers<PropertyDescRow>] public JsonTree? NCp => Tree.GetSubJsonTree("n_cp");
    public string Skill => Tree.GetString("skill");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    public int Exp => Tree.GetInt("exp");
    /// <summary>
    /// Nullable like NCp, but without a Refers that ties its content to a table.
    /// </summary>
    public JsonTree? DropLevels => Tree.GetSubJsonTree("drop_levels");
    public int GemLevel => Tree.GetInt("gem_level");
    public int EType => Tree.GetInt("e_type");
    [Price] public int NeedCrystal => Tree.GetInt("need_crystal");
    [Price] public int NeedWater => Tree.GetInt("need_water");
    [Price] public int NeedWood => Tree.GetInt("need_wood");
    [Price] public int UninstallNeedMoney => Tree.GetInt("uninstall_need_money");
    public int NeedCategory => Tree.GetInt("need_category");
    [Price] public int ComposeNeedCrystal => Tree.GetInt("compose_need_crystal");
    [Price] public int ComposeNeedMoney => Tree.GetInt("compose_need_money");
    public int DecomposeCrystal => Tree.GetInt("decompose_crystal");
    public int Mins => Tree.GetInt("mins");
    /// <summary>
    /// Names a group in ItemGroupRow, whose lists go in threes because each entry also carries a
    /// weight; the pairs in special_box_item have none.
    /// </summary>
    [Refers<ItemGroupRow>] public string IgBox => Tree.GetString("ig_box");
    [Refers<ItemRow>(Every = 2)] public List<string> SpecialBoxItem => Tree.GetStringList("special_box_item");
    [Price] public int SpecialBoxDiamond => Tree.GetInt("special_box_diamond");
    public int SaleGetWood => Tree.GetInt("sale_get_wood");
    public int SaleGetWater => Tree.GetInt("sale_get_water");
    public int SaleGetCrystal => Tree.GetInt("sale_get_crystal");
    public int SaleGetDiamond => Tree.GetInt("sale_get_diamond");
    public int SaleGetStamina => Tree.GetInt("sale_get_stamina");
    public int SaleGetBlood => Tree.GetInt("sale_get_blood");
    public int AccelerateMins => Tree.GetInt("accelerate_mins");
    [Price] public int BuyPriceDiamond => Tree.GetInt("buy_price_diamond");
    /// <summary>
    /// Falls back on 1, so an item that says nothing takes one piece to compose instead of none.
    /// </summary>
    [Price] public int ComposeNeedCount => Tree.GetInt("compose_need_count", 1);
    [Refers<ItemGroupRow>] public string ComposeGroup => Tree.GetString("compose_group");
    [Refers<ItemRow>(Every = 2)] public List<string> SaleGetItem => Tree.GetStringList("sale_get_item");

    /// <summary>
    /// Tells the compiler that a non-null tree gives a non-null row, so callers need no null check
    /// after converting one. A null tree skips As and comes out as null.
    /// </summary>
    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator ItemRow?(JsonTree? tree) => tree?.As<ItemRow>();
}
