namespace Dravo.Client;

/// <summary>What the chosen hero wears: equipment around him, gems below.</summary>
public sealed partial class UIHeroList
{
    private static EquipController Equips => GlobalManager.main_actor!.GetEquipController()!;

    private void UpdataHeroEquip()
    {
        if (m_hero?.As<HeroRecord>() is not { } hero) return;
        int slot = 0;
        foreach (SceneObject place in xSubObject("equip")!.Children) place.GetComponent<XEquipViewBox>()!.SetHeroAndSlot(hero, ++slot);
        UpdateHeroEquipRedPointState();
    }

    private void UpdateHeroEquipRedPointState()
    {
        if (m_hero?.As<HeroRecord>().Uid is not { } uid) return;
        int slot = 0;
        foreach (SceneObject place in xSubObject("equip")!.Children)
            place.GetComponent<XEquipViewBox>()!.SetGuidePoint(m_guideCtrl.IsHeroEquipSlotNeedHandle(uid, ++slot));
        // A better piece that must be enchanted first is no work for the button.
        xButton("gear_up")!.SetGuidePoint(m_guideCtrl.IsHeroEquipsNeedHandle(uid) && Equips.FindBest(m_hero).Count > 0);
    }

    private void __update_hero_gems()
    {
        foreach ((string row, string group) in (ReadOnlySpan<(string, string)>)[("atk_gems", Gems.Attack), ("def_gems", Gems.Defence)])
            foreach (SceneObject place in xSubObject(row)!.Children)
                GemSlots.Show(place.GetComponent<XViewBox>()!, m_hero!, group, int.Parse(place.Name, CultureInfo.InvariantCulture));
    }

    private static int PowerOf(List<JsonTree> heroes) => heroes.Sum(static hero => HeroController.GetCombatPower(hero));

    /// <summary>The chosen hero chooses first; what he leaves goes to those who fight beside him.</summary>
    private void GearUp()
    {
        if (m_hero is null) return;
        List<string> team = m_propCtrl.GetSubJsonTree("mode_form.mainline.0.heroes")?.GetKeys() ?? [];
        List<JsonTree> friends = [.. team.Where(uid => uid != m_hero.As<HeroRecord>().Uid).Select(m_heroCtrl!.GetHeroByUID).OfType<JsonTree>()];
        int before = PowerOf(friends);
        // The page itself tells of the chosen hero.
        void TellOfFriends()
        {
            if (PowerOf(friends) - before is > 0 and int gain)
                UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("s_hero_friends_geared", WidgetEx.Digits(gain)), "flow_tip", "", 0);
        }
        if (!Equips.GearBest([m_hero, .. friends], TellOfFriends)) UIMgr.instance.ShowMessage("s_hero_wears_best");
    }
}
