namespace Dravo.Client;

/// <summary>One cast of a skill of the guard, for diamonds. It is paid when it has struck.</summary>
[Screen("EndlessUseSkill")]
public sealed class UIEndlessUseSkill : XUI
{
    /// <summary>A trick may be broken off before it strikes.</summary>
    private static readonly string[] s_ends = ["skill_exe_state_end", "skill_pre_state_broken"];

    private string m_skill_id = "";
    private SceneObject? m_skill_view_box;

    /// <summary>Guests don't wait for an answer, so the fight must stay in sight and in reach.</summary>
    public UIEndlessUseSkill()
    {
        modal = MODAL_TYPE.NONE;
        m_takesKeys = true;
    }

    /// <param name="ps">"skill_id", and the pressed button as "gameObject".</param>
    public static void Show(JsonTree ps) => UIMgr.instance.ShowUI("EndlessUseSkill", ps);

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("skill_id", ConfigManager.tables.Row<EndlessLevelRow>("1")!.ManualSkills[0]));

    public override void OnStart()
    {
        base.OnStart();
        xButton("close").SetListener(CloseUI);
        xButton("useBtn").SetListener(__on_use_skill);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_skill_view_box = e.ps.GetObject("gameObject") as SceneObject;
        m_skill_id = e.ps.GetString("skill_id");
        UpdateSkillInfo(m_skill_id);
    }

    private void UpdateSkillInfo(string skill_id)
    {
        SkillRow row = ConfigManager.tables.Row<SkillRow>(skill_id)!;
        string kind = row.SkillAttr switch { 1 => "s_skill_attr_physical", 2 => "s_skill_attr_magical", _ => "" };
        if (kind.Length == 0) Log.Exception(new InvalidDataException("unknown skill attr skill id:" + skill_id));
        xLabel("name")!.Text = Localization.Get(row.Name) + (kind.Length > 0 ? Localization.Get(kind) : "");
        XViewBox box = xWidget<XViewBox>("skill_vb")!;
        box.showTip = false;
        box.SetSkill(row.Tree);
        xLabel("desc")!.Text = TagParser.instance.ParseSkillDesc(row.Tree, Localization.Get(row.Desc));
        ShowPrice(row);
    }

    private void ShowPrice(SkillRow trick)
    {
        bool canPay = GlobalManager.instance.currentBattleState is not EndlessBattleState battle || battle.CanPay(trick.Id);
        Label price = xLabel("money")!;
        price.SetInt(trick.NeedDiamond);
        price.TextColour = canPay ? null : XColorTable.NameToColor("red");
        xButton("useBtn")!.Object.GetComponent<Widget>()!.Style = canPay ? "button.primary" : "button.ghost";
    }

    private void __on_use_skill()
    {
        CloseUI();
        if (GlobalManager.instance.currentBattleState is not EndlessBattleState { m_guardHero: { } guard } battle || guard.IsNullOrDead()
            || guard.GetCombatController() is not { } combat || !combat.SeemsUsable(m_skill_id))
        {
            UIMgr.instance.ShowMessage("s_error_skill_cannot_use");
            return;
        }
        if (!battle.CanPay(m_skill_id)) UIMgr.instance.ShowMessage("s_no_enough_diamond");
        else if (battle.Order("skill", m_skill_id)) WaitForStrike(guard, m_skill_id, m_skill_view_box);
    }

    /// <summary>Listens until this one skill has ended; the screen is long closed by then.</summary>
    private static void WaitForStrike(SceneObject guard, string skill_id, SceneObject? button)
    {
        EventController events = guard.GetEventController()!;
        PropController owner = guard.GetPropController()!;
        foreach (string end in s_ends) events.SetEventListener(end, owner, Heard, false);

        void Heard(XEvent e)
        {
            if (e.ps!.GetString("skill_id") != skill_id) return;
            foreach (string end in s_ends) events.RemoveEventListener(end, owner, Heard);
            if (!e.ps.GetBool("is_attack"))
            {
                UIMgr.instance.ShowMessage("s_error_skill_cannot_use");
                return;
            }
            if (button.IsAlive() && guard.GetCombatController()!.GetSkillObject(skill_id) is ActionSkillObject action) button.GetWidget<XSkillCD>("skill_cd")?.StartCD(action.GetSkillCD());
            Server.Ask("endless/useskill", JsonTree.Create("skill_id", skill_id), AskOptions.Silent | AskOptions.Beside);
            UIMgr.instance.ShowMessage(Localization.Get("s_use_skill_ok", Localization.Get(ConfigManager.tables.Row<SkillRow>(skill_id)!.Name)));
        }
    }
}
