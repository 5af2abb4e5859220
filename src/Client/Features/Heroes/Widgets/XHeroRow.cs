namespace Dravo.Client;

/// <summary>What all rows of heroes have in common. Flags hold from the next drawing on, so set them before the heroes.</summary>
public abstract class XHeroRow : XUIBehaviour
{
    private protected List<JsonTree> m_hero_list = [];

    [Layout] public bool showTips = true;
    [Layout] public bool showLevel = true;

    /// <summary>Fills the row from its end.</summary>
    [Layout] public bool reverseShow;

    /// <summary>So many of the last places only say that somebody is there.</summary>
    [Layout] public int hiddenHeroCount;

    /// <summary>Kept for the screen that owns the row.</summary>
    public Action<JsonTree>? viewbox_cb { get; set; }

    public void UpdateUI() => Guard.Run(this, static row => row.Draw());

    private protected virtual int Places => ConfigManager.misc.MaxTeamCount;

    private protected SceneObject PlaceAt(XList list, int i) => list[reverseShow ? list.count - 1 - i : i].Object;

    private protected abstract XViewBox BoxIn(SceneObject place);

    /// <param name="hero">None if the place stays empty.</param>
    private protected abstract void Finish(SceneObject place, XViewBox box, HeroRecord? hero);

    private void Draw()
    {
        XList list = Object.GetComponent<XList>()!;
        list.Resize(Places);
        for (int i = 0; i < list.count; i++)
        {
            SceneObject place = PlaceAt(list, i);
            XViewBox box = BoxIn(place);
            box.showTip = showTips;
            box.Clear();
            HeroRecord? hero = i < m_hero_list.Count ? m_hero_list[i] : null;
            if (hero is not null) Show(box, hero, isHidden: list.count - hiddenHeroCount - i <= 0);
            Finish(place, box, hero);
        }
    }

    private void Show(XViewBox box, HeroRecord hero, bool isHidden)
    {
        if (!hero.Tree.frozen) HeroController.Bind(hero);
        box.showLevel = showLevel;
        if (isHidden) box.SetUnknownHero();
        else Fill(box, hero);
    }

    private protected virtual void Fill(XViewBox box, HeroRecord hero) => box.SetHero(hero);
}
