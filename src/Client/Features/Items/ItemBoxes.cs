/*
 * Fills an XViewBox with the picture, border, marks and tip of an item, a reward or a currency.
 * The SetItem overloads end in the one that takes a record: it clears the box, sets a model or an
 * icon, then adds what depends on kind, equipment and amount. SetReward shows the first listed
 * item that way, or else a single icon chosen by IconOfReward. The box's own flags showCount,
 * showCanUseHero and showTip decide which marks appear, so they must be set before the box is
 * filled.
 */
namespace Dravo.Client;

/// <summary>Items, rewards and currencies.</summary>
public static class ItemBoxes
{
    private const int RewardQuality = 7;

    /// <summary>Currencies of a reward and their icons; the first that a reward has is shown.</summary>
    private static readonly (string Key, string Icon)[] s_rewardIcons =
    [
        ("diamond", "i-301"), ("stamina", "i-311"), ("i-321", "icon_energy"), ("honor", "arena_honor"), ("e_medal", "icon_adventure_medal"),
        ("w_boss_score", "world_boss_score"), ("exp", "EXP"), ("money", "icon_jinbi1"), ("icon", ""), ("wood", "chengbao_icon_wood"),
        ("water", "chengbao_icon_water"), ("crystal", "chengbao_icon_crystal"), ("king_score", "king_score"),
    ];

    extension(XViewBox box)
    {
        /// <summary>Whether a part of a reward is a currency that has a picture here.</summary>
        public static bool IsCurrency(string key) => key != "icon" && Array.Exists(s_rewardIcons, known => known.Key == key);

        public void SetItem(string itemID) => box.SetItem(itemID, 1);

        public void SetItem(string itemID, int count)
        {
            ItemRecord item = JsonTree.Create("count", count);
            // The new record holds only the count and reads the rest from the row behind it, so
            // the count never gets into the shared table row.
            item.Tree.prototype = ConfigManager.tables.Row<ItemRow>(itemID);
            box.SetItem(item);
        }

        public void SetItem(ItemRecord item)
        {
            if (!box.Object.ActiveSelf) box.Object.SetActive(true);
            // The setters below are partly conditional; a quality of 0, for instance, sets no
            // border. Without clearing, a box used again could keep marks of its last item.
            box.Clear();
            if (item.ResPath is { Length: > 0 } model) box.SetModel(model);
            else box.SetIcon(item.Icon);
            ITEM_TYPE type = (ITEM_TYPE)item.Type;
            box.ShowKindOfItem(item, type, hasMask: true);
            if (type == ITEM_TYPE.EQUIP)
            {
                box.SetEnchantStar(item.EnhanceLevel);
                if (item.Category == "AR") box.ShowGems(item);
            }
            box.ShowMarksOfItem(item);
        }

        /// <summary>The same with a plain sprite as its icon.</summary>
        public void SetItem_Sprit(ItemRow item)
        {
            if (!box.Object.ActiveSelf) box.Object.SetActive(true);
            box.Clear_Sprit();
            box.SetIcon_Sprit(item.Icon);
            // Without a mask the background is the plain "item_bg", whatever the quality.
            box.ShowKindOfItem(item, (ITEM_TYPE)item.Type, hasMask: false);
            box.ShowMarksOfItem(item.Tree);
        }

        public void SetReward(JsonTree cfg)
        {
            box.Clear();
            box.SetMaskTexture("item");
            if (cfg.GetStringList("item_list") is { Count: > 0 } items)
            {
                // Only the first entry is shown, with a count of 1 whatever number the list holds.
                // SetItem clears the box again and sets the mask that fits the item's kind.
                box.SetItem(items[0], 1);
                return;
            }
            box.SetCurrency(IconOfReward(cfg));
        }

        public void SetMoney() => box.SetCurrency("icon_jinbi1");

        public void SetDiamond() => box.SetCurrency("i-301");

        public void SetExp() => box.SetCurrency("EXP");

        public void SetStamina() => box.SetCurrency("i-311");

        public void SetWood() => box.SetCurrency("chengbao_icon_wood");

        public void SetWater() => box.SetCurrency("chengbao_icon_water");

        public void SetCrystal() => box.SetCurrency("chengbao_icon_crystal");

        // Sets only icon and border. Count, mask and marks stay as they are, which is why
        // SetReward clears the box first.
        private void SetCurrency(string icon)
        {
            box.SetIcon(icon);
            box.SetBorder(XViewBox.GetItemQualityBorder(RewardQuality));
        }

        private void ShowKindOfItem(ItemRow item, ITEM_TYPE type, bool hasMask)
        {
            int quality = item.Quality;
            // Fragments and memories have their own badge, border, mask and background, and return
            // before the common ones could replace them.
            if (type is ITEM_TYPE.FRAGMENT or ITEM_TYPE.HERO_MEMORY)
            {
                box.SetLtImg(type == ITEM_TYPE.FRAGMENT ? "Icon_Fragment" : "hero_stone");
                if (quality != 0) box.SetBorder(XViewBox.GetFragmentQualityBorder(quality));
                if (hasMask) box.SetMaskTexture("fragment");
                box.SetBg("fragment_bg");
                if (item.HeroId.Length > 0) box.SetStar(ConfigManager.tables.Row<ObjectRow>(item.HeroId)?.Star ?? 0);
                return;
            }
            if (quality != 0) box.SetBorder(XViewBox.GetItemQualityBorder(quality));
            if (hasMask) box.SetMaskTexture("item");
            // Quality 4 gives "item_bg3" and quality 7 "item_bg5"; quality 0 adds no ending.
            box.SetBg(hasMask ? "item_bg" + ItemController.GetItemRealQuality(quality) : "item_bg");
        }

        private void ShowGems(ItemRecord item)
        {
            int count = EquipHelper.GetGemSlotCount(item);
            box.SetGemSlots(count);
            // Slots count from 1: an item with three slots reads "gem.1", "gem.2" and "gem.3".
            for (int slot = 1; slot <= count; slot++) box.SetGem(slot, item.Tree.GetString($"gem.{slot}"));
        }

        /// <summary>Shows a living model where the icon would be.</summary>
        private void SetModel(string res_path)
        {
            // The node "mp" is made once for a box and found again on later calls. A new one takes
            // the layer of the box.
            SceneObject node = box.Object.Find("mp") ?? new SceneObject("mp", box.Object) { Layer = box.Object.Layer };
            XModelPreviewer model = node.GetOrAddComponent<XModelPreviewer>();
            Widget icon = box.icon!.GetComponent<Widget>()!;
            // Depth and size are taken from the icon, so the model fills the same place in the
            // same drawing order.
            model.Depth = icon.Depth;
            (model.Width, model.Height) = (icon.Width, icon.Height);
            box.ShowInPlaceOfIcon(node);
            model.PreviewModel(res_path, 1, Vector3.Zero, "", "preview_" + res_path);
        }

        private void ShowMarksOfItem(ItemRecord item)
        {
            int count = item.Amount;
            if (box.showCount && count > 0) box.SetRbText(WidgetEx.Digits(count));
            // Without a player or equipment controller the comparison with null is false, and the
            // mark is off.
            if (box.showCanUseHero) box.SetGuidePoint(GlobalManager.main_actor?.GetEquipController()?.GetItemCanOnEquipHeroList(item.Id).Count > 0);
            // The item is captured, but showCanUseHero is read only when the tip opens.
            box.SetTip(() => UITip.ShowItemTip(item, box.showCanUseHero));
        }

        /// <summary>Pressing the box or pointing at it shows the tip.</summary>
        internal void SetTip(Action show)
        {
            if (!box.showTip) return;
            box.Object.SetTipListener(isShown =>
            {
                if (isShown) show();
                else UITip.Close();
            });
        }
    }

    private static string IconOfReward(JsonTree cfg)
    {
        // The order of the table decides: a reward with both stamina and money shows stamina. A
        // sprite named under "icon" wins over wood, water, crystal and king_score, which stand
        // after it, but not over the currencies before it. A reward with none of these gets the
        // mail icon.
        foreach ((string key, string icon) in s_rewardIcons)
        {
            if (key == "icon" && cfg.GetString("icon") is { Length: > 0 } own) return own;
            if (key != "icon" && cfg.GetInt(key) != 0) return icon;
        }
        return "MainUI_Icon_Email";
    }
}
