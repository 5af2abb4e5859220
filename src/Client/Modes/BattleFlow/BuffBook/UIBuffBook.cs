/*
 * Shows a row of the player's fighters and, below it, the effects on the selected one. OnShow
 * fills the row through UpdateHeroList, which ends by selecting the first fighter. Select moves
 * the mark and hands the fighter to UpdateBuff, which builds the effect rows anew each time.
 * m_heros and the boxes of the list share their indices, so both must be filled together. The
 * effects are read at the moment of selection and don't follow the fight afterwards.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>What works on the player's fighters right now, and who has cast it.</summary>
[Screen("BuffBookUI")]
public sealed class UIBuffBook : XUI
{
    private const string IconStyle = "buff/icon";
    private const int Harmful = 2;

    private readonly List<SceneObject> m_heros = [];
    private int selectIndex;

    /// <summary>After the last blow nothing works any more, and the winners are to be seen.</summary>
    protected override bool HasSubject => GlobalManager.instance.isBattleStart;

    private XList List => xWidget<XList>("list")!;

    /// <summary>Its button can still be pressed while the combat screen fades.</summary>
    public static void Show()
    {
        if (GlobalManager.instance.isBattleStart) UIMgr.instance.ShowUI("BuffBookUI");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        selectIndex = 0;
        UpdateHeroList();
    }

    private void UpdateHeroList()
    {
        m_heros.Clear();
        // Without a combat actor or formation the list stays empty, and the screen shows
        // "nothing".
        foreach (SceneObject hero in GlobalManager.main_combat_actor?.GetFormationController()?.GetCurrentHeroList(HERO_FILTER.EXCLUDE_SUMMONED) ?? [])
            if (!hero.IsCaptive() && !hero.IsSummonMonster() && hero.Name.Length > 0) m_heros.Add(hero);
        List.Resize(m_heros.Count);
        for (int i = 0; i < m_heros.Count; i++)
        {
            // The listener needs a copy of its own, because all closures of a for loop share the
            // one i, which has moved on by the time of a press.
            int index = i;
            XViewBox box = BoxOf(i);
            box.showTip = false;
            box.SetHero(m_heros[i].GetPropController()!.__GetJsonTree());
            box.Object.SetListener(() => Select(index));
        }
        Select(0);
    }

    private XViewBox BoxOf(int index) => List[index].Object.GetComponentInChildren<XViewBox>()!;

    private void Select(int index)
    {
        // Both bounds checks are for the empty list: Select(0) then marks no box and passes null
        // to UpdateBuff.
        if (selectIndex < m_heros.Count) BoxOf(selectIndex).SetSelected(false);
        selectIndex = index;
        if (index < m_heros.Count) BoxOf(index).SetSelected(true);
        UpdateBuff(index < m_heros.Count ? m_heros[index] : null);
    }

    private void UpdateBuff(SceneObject? hero)
    {
        XLayout layout = xWidget<XLayout>("buff")!;
        layout.Clear();
        layout.auto_adjust_size = true;
        // Effects without a description get no row. AddHorizontal runs only for the others, so the
        // number of children below tells whether there is anything to show.
        foreach ((string _, XEffect effect) in hero?.GetEffectController()?.GetAllEffect() ?? [])
            if (effect.GetFormattedDesc() is { Length: > 0 } text) AddEffect(layout.AddHorizontal(), effect, text);
        layout.LayoutToScroll();
        xSubObject("nothing")!.SetActive(layout.children.Count == 0);
        Layouts.UpdateAll();
        // The rows are laid out first, and then the view goes back to its start, since the last
        // fighter may have been scrolled down.
        ScrollView.At(xSubObject("SubPanel"))?.ResetPosition();
    }

    private static void AddEffect(XLayout row, XEffect effect, string desc)
    {
        JsonTree props = effect.prop;
        // An effect that names no skill gets its text alone, without icons.
        if (props.GetString("belong_skill_id") is { Length: > 0 } skill)
        {
            if (props.GetString("attacker_id") is { Length: > 0 } attacker) row.SetCSSTag(IconStyle).AddHeroIcon(attacker);
            // Its tip tells what the skill does: many effects have only a name.
            if (props.GetSubJsonTree("skill_prop") is { Count: > 0 } used) row.SetCSSTag(IconStyle).AddSkill(used);
            else row.SetCSSTag(IconStyle).AddSkillIcon(skill);
        }
        row.SetCSSTag("buff/desc").AddText(desc, out Label? text);
        // A missing "buff_type" counts as 1 and is shown in green; only 2 is red.
        if (text is not null) text.TextColour = props.GetInt("buff_type", 1) == Harmful ? new SKColor(255, 0, 0) : XColorTable.quality_green;
    }
}
