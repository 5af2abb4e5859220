using Dravo.Engine.Ui;
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A team as a row of icon boxes. Flags hold from the next drawing on, so set them before the heroes.</summary>
public sealed class XHeroViewList : XUIBehaviour
{
    /// <summary>The seventh place of a row belongs to an artifact.</summary>
    private const int ArtifactSlot = 6;

    private List<JsonTree> m_hero_list = [];

    [Layout] public bool showTips = true;
    [Layout] public bool showLevel = true;

    /// <summary>Fills the row from its end.</summary>
    [Layout] public bool reverseShow;

    /// <summary>So many of the last places only say that somebody is there.</summary>
    [Layout] public int hiddenHeroCount;

    public UIEventCallback? viewbox_cb { get; set; }

    public List<JsonTree> hero_list
    {
        get => m_hero_list;
        set
        {
            m_hero_list = value;
            UpdateUI();
        }
    }

    public void UpdateUI()
    {
        try
        {
            XList list = Object.GetComponent<XList>()!;
            list.Resize(HeroRow.Places);
            for (int i = 0; i < list.count; i++)
            {
                XViewBox box = GetViewBoxByReverseShow(list, i);
                HeroRow.Draw(box, i < m_hero_list.Count ? m_hero_list[i] : null, showTips, showLevel, isHidden: list.count - hiddenHeroCount - i <= 0);
                box.Object.Find("SuperScript")?.SetActive(false);
                box.Object.Find("Friend")?.SetActive(false);
            }
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }

    public XViewBox GetViewBoxByReverseShow(XList list, int k) =>
        list[reverseShow ? list.count - 1 - k : k].Object.GetComponent<XViewBox>()!;

    public void SetBorderSpriteName(string name)
    {
        foreach (XViewBox box in Boxes())
            if (box.icon is { ActiveInHierarchy: true } && box.ContainsHero) box.SetBorder(name);
    }

    public void Clean()
    {
        int i = 0;
        foreach (XViewBox box in Boxes())
        {
            box.Clear();
            if (i++ == ArtifactSlot) box.SetBg("artifact_bg");
        }
    }

    public void SetEnabled(bool b)
    {
        SKColor colour = b ? SKColors.White : new SKColor(128, 128, 128);
        foreach (XViewBox box in Boxes())
        {
            if (box.icon?.GetComponent<Widget>() is { } icon) icon.Colour = colour;
            box.Object.GetComponent<SpriteWidget>()!.Colour = colour;
            box.SetEnable(b);
        }
    }

    private IEnumerable<XViewBox> Boxes()
    {
        XList list = Object.GetComponent<XList>()!;
        for (int i = 0; i < list.count; i++) yield return GetViewBoxByReverseShow(list, i);
    }
}

/// <summary>What all rows of heroes have in common.</summary>
internal static class HeroRow
{
    private const int UsualPlaces = 6;

    public static int Places => ConfigManager.misc.GetInt("max_team_count", UsualPlaces);

    public static void Draw(XViewBox box, JsonTree? hero, bool showTips, bool showLevel, bool isHidden)
    {
        box.showTip = showTips;
        box.Clear();
        if (hero is null) return;
        if (!hero.frozen) HeroController.Bind(hero);
        box.showLevel = showLevel;
        if (isHidden) box.SetUnknownHero();
        else box.SetHero(hero);
    }
}
