/*
 * Covers the loading of a level with a progress bar, a hero and changing tips. OnStart takes the
 * bar and the tip interval; OnShow sets the bar back, chooses title or journey, and picks the
 * first tip and the hero, who then stays. From there OnRenderFrameUpdate follows LoadingMgr's
 * progress and asks for another tip when the interval has passed. ShowTip lays a tip out by its
 * t_type.
 */
namespace Dravo.Client;

/// <summary>Covers the screen while a level loads: progress, a hero and a tip that changes.</summary>
[Screen("SceneLoadingUI")]
public sealed class UISceneLoading : XUI
{
    private const int SkillTipQuality = 5;
    private const int BestItemQuality = 7;

    private XSmoothSlideBar? m_slider;
    private float m_interval;
    private double m_lastRefreshTiptime;

    public UISceneLoading()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL;
    }

    public static void Show() => UIMgr.instance.ShowUI("SceneLoadingUI");

    public override void OnStart()
    {
        m_slider = xWidget<XSmoothSlideBar>("loading_bar");
        m_interval = ConfigManager.misc.TipRefreshInterval;
        base.OnStart();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // On the way to the login the castle of the start stays as it is.
        bool isAtDoor = GlobalManager.instance.currentState?.name == GlobalManager.SN_PLATFORM_LOGIN;
        xSubObject("title")!.SetActive(isAtDoor);
        xSubObject("journey")!.SetActive(!isAtDoor);
        // The screen may be shown again, so the bar must not start from where the last loading
        // ended.
        m_slider?.SetTargetValue(0);
        m_lastRefreshTiptime = World.Current.Clock.Time;
        // An urgent tip of the campaign comes first, but only at the opening; later changes take
        // theirs from TipManager alone.
        ShowTip(GlobalManager.main_actor?.GetMainlineController()?.UrgentTip?.Tree ?? TipManager.instance.SelectOneTip());
        ShowHero();
    }

    /// <summary>Nobody leaves while the level loads.</summary>
    public override void OnEscape() { }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        m_slider?.SetTargetValue(LoadingMgr.instance.GetLoadProgress(), true);
        double now = World.Current.Clock.Time;
        // The tip changes only once more than the interval has passed: with 5 seconds and a last
        // change at 10.0, it stays at 15.0 and goes in the first frame after that.
        if (now - m_lastRefreshTiptime <= m_interval) return;
        // Set before the tip is tried, so that one that fails waits a full interval and is not
        // tried again in each frame.
        m_lastRefreshTiptime = now;
        // A tip that can't be shown must not stop the progress.
        Guard.Run(this, static screen => screen.UpdateTip());
    }

    public void UpdateTip() => ShowTip(TipManager.instance.SelectOneTip());

    private void ShowTip(JsonTree? tip)
    {
        // With no tip to show, the one before stays.
        if (tip is null) return;
        Label name = xLabel("name")!;
        name.SetTextKey(tip.GetString("name"));
        if (Object.FindSubObjectRecursive("icon_area")?.GetWidget<XViewBox>("vb") is not { } box) return;
        string type = tip.GetString("t_type");
        // Types other than these four get null, so the colour of an earlier tip does not stay on
        // the name.
        name.TextColour = type is "1" or "2" ? XColorTable.orange : type is "3" or "4" ? XColorTable.purple : null;
        switch (type)
        {
            case "1" or "2":
                box.Clear();
                box.SetIcon(tip.GetString("icon"));
                box.SetBorder(XViewBox.GetSkillQualityBoder(SkillTipQuality));
                break;
            case "3" or "4":
                box.showTip = false;
                box.SetItem(tip);
                // Type 3 gets a fixed border after SetItem; type 4 keeps whatever SetItem gives
                // it.
                if (type == "3") box.SetBorder(XViewBox.GetItemQualityBorder(BestItemQuality));
                break;
            default:
                return;
        }
        // The text for type 4 is put together from several pieces and set as it is, while the
        // others name a text key to look up.
        if (type == "4") xLabel("desc")!.Text = DescribeItem(tip);
        else xLabel("desc")!.SetTextKey(tip.GetString("desc"));
    }

    /// <summary>
    /// Gems and runes leave out their description and list only their bonuses. Other items show the
    /// description, then a line break, then all bonuses on one line, each as name, plus sign and
    /// value. Without bonuses the description stands alone, which for a gem or rune is an empty
    /// text.
    /// </summary>
    private static string DescribeItem(ItemRow item)
    {
        string text = (ITEM_TYPE)item.Type is ITEM_TYPE.GEM or ITEM_TYPE.RUNE ? "" : Localization.Get(item.Desc);
        if (item.NCp is not { } bonuses) return text;
        if (text.Length > 0) text += "\n";
        foreach ((string property, _) in bonuses)
            text += $"{Localization.Get(property)} +{PropertyFormatMgr.FormatPropValue(property, bonuses.GetFloat(property))}    ";
        return text;
    }

    private void ShowHero()
    {
        List<string> heroes = ConfigManager.misc.HeroPicIds;
        if (heroes.Count == 0) return;
        // Multiplying by Count - 1 keeps the index inside the list for values from 0 to 1: with
        // five heroes, 0.6 gives 2.4 and so index 2.
        string id = heroes[(int)MathF.Round(RandomSource.Shared.Value * (heroes.Count - 1))];
        if (ConfigManager.tables.Row<ObjectRow>(id) is not { } hero) return;
        xWidget<SpriteWidget>("hero_pic")?.SetSpriteName(hero.Icon + ".large");
        xLabel("position_desc")!.Text = HeroController.DescribePosition(hero.Tree);
        xLabel("hero_intro")!.SetTextKey(hero.Desc);
        xLabel("heroName")!.SetTextKey(hero.Name2);
    }
}
