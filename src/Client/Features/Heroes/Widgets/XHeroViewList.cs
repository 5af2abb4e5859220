/*
 * Gives the shared hero row its plain form, in which each place is itself the box, and adds the
 * friend mark. Setting hero_list redraws the row through the base class, which calls BoxIn and
 * Finish for each place. The other public methods work on the boxes already there, without a
 * redraw.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A team as a row of icon boxes.</summary>
public sealed class XHeroViewList : XHeroRow
{
    /// <summary>The seventh place of a row belongs to an artifact.</summary>
    private const int ArtifactSlot = 6;

    public List<JsonTree> hero_list
    {
        get => m_hero_list;
        set
        {
            m_hero_list = value;
            UpdateUI();
        }
    }

    /// <summary>
    /// With reverseShow and seven places, k = 0 gives the box at index 6 and k = 6 the one at index
    /// 0.
    /// </summary>
    public XViewBox GetViewBoxByReverseShow(XList list, int k) => BoxIn(PlaceAt(list, k));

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
            // The index is compared before it is raised, so the seventh box in showing order gets
            // the artifact ground, after its Clear. Shorter rows have none.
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

    private protected override XViewBox BoxIn(SceneObject place) => place.GetComponent<XViewBox>()!;

    private protected override void Finish(SceneObject place, XViewBox box, HeroRecord? hero)
    {
        place.Find("SuperScript")?.SetActive(false);
        if (place.Find("Friend") is not { } mark) return;
        // Reached for empty places too, so a mark left by an earlier hero is switched off.
        mark.SetActive(hero is not null && GlobalManager.main_actor?.GetFriendController()?.GetFriendHero(hero.Uid) is not null);
        if (mark.ActiveSelf) mark.GetWidget<Label>("Label")!.SetTextKey("s_friend");
    }
}
