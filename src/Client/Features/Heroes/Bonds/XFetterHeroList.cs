namespace Dravo.Client;

/// <summary>The two heroes of a bond. Who hasn't joined yet is grey.</summary>
public sealed class XFetterHeroList : XHeroRow
{
    public List<JsonTree> hero_list
    {
        get => m_hero_list;
        set
        {
            m_hero_list = value;
            UpdateUI();
        }
    }

    /// <summary>The uid of the one who is marked as leader.</summary>
    public string hero_captain { get; set; } = "-1";

    private protected override int Places => 2;

    private protected override XViewBox BoxIn(SceneObject place) => place.GetComponent<XViewBox>()!;

    /// <summary>A face is enough: there is no room for his class and stars.</summary>
    private protected override void Fill(XViewBox box, HeroRecord hero)
    {
        box.SetHeroIcon(hero.Id);
        box.SetBorder(MemoryController.GetQualitySN(hero));
    }

    private protected override void Finish(SceneObject place, XViewBox box, HeroRecord? hero)
    {
        box.SetGray(hero is not null && GlobalManager.main_actor?.GetHeroController()?.IsOwnHero(hero.Id) == false);
        if (place.Find("SuperScript") is not { } mark) return;
        mark.SetActive(hero?.Uid == hero_captain);
        if (mark.ActiveSelf) mark.GetWidget<Label>("SLabel")!.SetTextKey("s_captain");
    }
}
