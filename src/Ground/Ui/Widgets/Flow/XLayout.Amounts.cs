/*
 * Adds counters made of an icon and an amount to the layout. Most methods only choose a style key,
 * a number format and an icon, and pass them to AddCounter, which makes the widget through
 * AddStyled and fills it with Write. AddDiamondNeed also compares the price with what the player
 * owns, and AddResourceRewards fills a list with one element per resource. If the style yields no
 * widget, nothing is written.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>Amounts of currencies, and what something costs.</summary>
public sealed partial class XLayout
{
    /// <summary>
    /// A key that AddStyled looks up in the style, not the name of a template.
    /// </summary>
    private const string Counter = "money_count";
    private const string SmallCounter = "resouce_count";

    /// <summary>Resources of a reward block, in their order.</summary>
    private static readonly string[] s_blockResources = ["diamond", "stamina", "money", "steel", "oil", "alu", "ti"];

    public void AddDiamond(int count, string style = Counter) => AddCounter(style, Plain(count), "Icon_diamond");
    public void AddStamina(int count) => AddCounter(Counter, Plain(count), "Icon_stamina");
    public void AddMoney(int count) => AddCounter(Counter, Plain(count), "Icon_coin");
    public void AddHonor(int count) => AddCounter(Counter, Plain(count), "arena_honor");
    public void AddWorldBossScore(int count) => AddCounter(Counter, Plain(count), "world_boss_score");
    public void AddUnionBossScore(int count) => AddCounter(Counter, Plain(count), "union_score");
    public void AddKingScore(int count) => AddCounter(Counter, Plain(count), "king_score");
    public void AddEMedal(int count) => AddCounter(Counter, Plain(count), "icon_adventure_medal");
    public void AddEnergy(int count) => AddCounter(Counter, Plain(count), "icon_energy");
    public void AddExp(int count) => AddCounter(Counter, Plain(count), "EXP");
    public void AddEndlessScore(int count) => AddCounter(Counter, Plain(count), "wujinjifen_1");
    public void AddWater(int count) => AddCounter(SmallCounter, Plain(count), "icon_water");
    public void AddCrystal(int count) => AddCounter(SmallCounter, Plain(count), "icon_crystal");
    public void AddWood(int count) => AddCounter(SmallCounter, Plain(count), "icon_wood");
    public void AddUnionScore(int count) => AddCounter(SmallCounter, Plain(count), "union_score");
    public void AddSteel(int count) => AddRes("steel", count);
    public void AddOil(int count) => AddRes("oil", count);
    public void AddAlu(int count) => AddRes("alu", count);
    public void AddTi(int count) => AddRes("ti", count);

    /// <summary>
    /// Diamonds and stamina have icons of their own prefix: "diamond" gives "Icon_diamond", "steel"
    /// gives "res_steel".
    /// </summary>
    public void AddRes(string res_type, int count) =>
        AddCounter(SmallCounter, LocalizationMgr.FormatNumber(count), res_type is "diamond" or "stamina" ? "Icon_" + res_type : "res_" + res_type);

    /// <summary>Tells whether the player has so many.</summary>
    public bool AddDiamondNeed(int count, string style)
    {
        // Without an actor or its properties the player counts as owning 0, so any price above 0
        // is too high.
        bool isEnough = (GlobalManager.main_actor?.GetPropController()?.GetInt("diamond") ?? 0) >= count;
        // The answer does not depend on the display, so it is returned even when no widget could
        // be made.
        if (AddStyled<Widget>(style)?.Object is not { } made) return isEnough;
        Write(made, Plain(count), "Icon_diamond");
        // Set after Write has filled the same label; red marks a price the player cannot pay.
        made.GetComponentInChildren<Label>()!.TextColour = isEnough ? SKColors.White : SKColors.Red;
        return isEnough;
    }

    public void AddResourceRewards(JsonTree? cfg, int columns)
    {
        // The rewards are checked first, so that an empty block adds no list to the layout.
        if (JsonTree.IsNullOrEmpty(cfg) || AddStyled<XList>("resource_list") is not { } list) return;
        list.m_columns = columns;
        list.Clear();
        foreach (string type in s_blockResources)
        {
            int count = cfg.GetInt(type);
            // A resource with a count of 0 takes no place in the list.
            if (count == 0 || list.AddElement() is not { } element) continue;
            bool isPlain = type is "diamond" or "stamina";
            Write(element.Object, " X " + (isPlain ? Plain(count) : LocalizationMgr.FormatNumberByResource(count)), (isPlain ? "Icon_" : "res_") + type);
        }
        // Arranged once, after the last element has its text and icon.
        list.Layout(true);
    }

    /// <summary>
    /// Digits without grouping, whatever the language of the device.
    /// </summary>
    private static string Plain(int count) => count.ToString(CultureInfo.InvariantCulture);

    private static void Write(SceneObject counter, string text, string icon)
    {
        // A template for amounts must contain a label; the icon may be missing.
        counter.GetComponentInChildren<Label>()!.Text = text;
        counter.GetComponentInChildren<SpriteWidget>()?.SetSpriteName(icon);
    }

    private void AddCounter(string style, string amount, string icon)
    {
        // AddResourceRewards and AddDiamondNeed call Write themselves, the latter to show the bare
        // number without the " X ".
        if (AddStyled<Widget>(style)?.Object is { } made) Write(made, " X " + amount, icon);
    }
}
