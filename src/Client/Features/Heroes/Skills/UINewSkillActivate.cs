/*
 * Announces one skill over a darkened screen: Show puts the row into a tree under "skill", and
 * OnShow reads it back as a record to fill picture, name and description.
 */
namespace Dravo.Client;

/// <summary>Announces a skill that has just woken.</summary>
[Screen("NewSkillActivateUI")]
public sealed class UINewSkillActivate : XUI
{
    public UINewSkillActivate()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        holdsNews = true;
    }

    public static void Show(SkillRow skill) => UIMgr.instance.ShowUI("NewSkillActivateUI", JsonTree.Create("skill", skill));

    [Sample]
    private static void OpenSample() => Show(ConfigManager.tables.Row<SkillRow>("1003")!);

    public override void OnShow(XEvent e)
    {
        UIMgr.instance.PlaySound("sound/ui_skill_activate");
        base.OnShow(e);
        // Opened without a skill, the screen still sounds and appears, but its widgets stay
        // unfilled.
        if (e.ps.GetSubJsonTree("skill")?.As<SkillRecord>() is not { } skill) return;
        xWidget<XViewBox>("vb")!.SetSkill(skill);
        xLabel("Name")!.SetTextKey(skill.Name);
        xLabel("Desc")!.Text = TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.Desc));
    }
}
