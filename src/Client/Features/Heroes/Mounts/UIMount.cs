/*
 * Fills the growth shelf with one entry for each kind of mount and adds a panel for the trick that
 * the chosen mount teaches. The ids passed through the overrides are kinds, not row ids; RowOf
 * leads from a kind back to its row. ShowModel draws the preview and the trick panel together.
 * Taming, riding and teaching are asked of RideController, and UpdateUI redraws the page
 * afterwards.
 */
namespace Dravo.Client;

/// <summary>The stable: mounts rise in rank, teach their rider a trick each, and one of them is ridden.</summary>
[Screen("MountUI")]
public sealed class UIMount : GrowthShelf
{
    private const float TipTime = 2.2f;

    /// <summary>To the left. From the other side the weapon in the right hand hides the face.</summary>
    private static readonly Vector3 s_side = new(0, 45, 0);

    /// <summary>
    /// Whether the preview shows the master hero with the mount or the mount alone; btn_preview
    /// flips it.
    /// </summary>
    private bool m_with_master_hero = true;

    private static RideController Stable => Player.GetRideController()!;

    protected override IReadOnlyList<Thing> Things => Stable.GetAvailMountList().ConvertAll(static row =>
    {
        // Ownership goes by kind, but the ridden mount is known by its row id, which changes as
        // the mount moves to its next level.
        bool isOwned = Stable.IsOwnMount(row.Type), isWorn = Stable.CurMountID == row.Id;
        return new Thing(row.Type, row.Icon, row.Name, isWorn ? Localization.Get("s_mount_ridden") : StateOf(isOwned, isWorn), row.Quality, isOwned, isWorn);
    });

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_preview").SetListener(() =>
        {
            m_with_master_hero = !m_with_master_hero;
            ShowModel(xWidget<XModelPreviewer>("view")!, Chosen);
        });
    }

    protected override GrowthStep StepOf(string id) => Stable.NextStep(id);

    /// <summary>
    /// A kind that the player does not own yet counts as rank 0, and StarsOf likewise gives it no
    /// stars.
    /// </summary>
    protected override string About(string id) => Localization.Get("s_mount_rank", Stable.GetOwnMount(id)?.Class ?? 0);

    protected override int StarsOf(string id) => Stable.GetOwnMount(id)?.Star ?? 0;

    protected override void ShowModel(XModelPreviewer view, string id)
    {
        ShowTrick(RowOf(id));
        view.prefixAnimName = "Win";
        string mount = RowOf(id).ResPath;
        if (m_with_master_hero) view.PreviewModel(Host.GetString("res_path"), 1, s_side, mount, Stage);
        else view.PreviewModel(mount, 1, s_side, "", Stage);
    }

    protected override void Take(Thing thing) => Growth.Take(done => Stable.UpgradeRide(thing.Id, done), UpdateUI);

    /// <summary>
    /// The base class decides whether the mount can be ridden now; only the wording is replaced.
    /// </summary>
    protected override string? WearText(Thing thing) => base.WearText(thing) is null ? null : "s_mount_ride";

    protected override void Wear(Thing thing) => Stable.ChangeMount(thing.Id, UpdateUI);

    /// <summary>
    /// The kind must come from Things, which is built from the same list; for any other, Find gives
    /// null.
    /// </summary>
    private static RideRow RowOf(string kind) => Stable.GetAvailMountList().Find(mount => mount.Type == kind)!;

    private void ShowTrick(RideRow mount)
    {
        string id = mount.SkillId;
        // For a trick not yet taught this is an empty record, which counts as level 0 below.
        SkillRecord known = Stable.GetSkillByID(id);
        int level = known.Level;
        // A record made for display only. An untaught trick is described as at level 1, but is
        // marked unusable and greyed, and its name line still says level 0.
        SkillRecord skill = JsonTree.Create("id", id, "skill_id", id, "level", Math.Max(1, level), "usable", level > 0);
        skill.Tree.prototype = ConfigManager.tables.Row<SkillRow>(id);
        XViewBox box = xWidget<XViewBox>("cur_skill")!;
        box.SetSkill(skill);
        box.SetGray(level == 0);
        xLabel("skill_name")!.Text = Localization.Get("s_mount_trick", Localization.Get(skill.Name), level);
        xLabel("skill_desc")!.Text = Described(skill);
        // The row id is the trick's id with the next level in three digits: level 3 looks for the
        // id followed by 004. No row means the last level. An untaught trick is not looked up, so
        // it has no lesson to buy either.
        RdSkillUpgradeRow? next = level > 0 ? RideController.GetNextSkill(known) : null;
        Label state = xLabel("skill_state")!;
        // Seen only when there is no next row, so any level above 0 here means the trick is at its
        // last one.
        state.SetTextKey(level == 0 ? "s_mount_no_trick" : "s_town_skill_max_desc");
        state.Object.SetActive(next is null);
        xSubObject("lesson")!.SetActive(next is not null);
        xSubObject("skill_next")!.SetActive(next is not null);
        if (next is null) return;
        // The box keeps the record for its tip.
        SkillRecord raised = skill.Tree.CopyTrees();
        raised.Level = level + 1;
        xLabel("skill_next")!.Text = Localization.Get("s_skill_next", raised.Level, UISkill.WorthOf(raised));
        List<ID_Count> herbs = [.. JsonTree.ToID_CountArray(next.Cost)];
        xWidget<XItemNeeds>("herbs")!.SetNeeds(herbs);
        xWidget<XPriceButton>("teach")!.SetPrice("money", next.NeedMoney, () => Teach(id, herbs));
    }

    /// <summary>What a trick does at its level.</summary>
    internal static string Described(SkillRecord skill)
    {
        // The text on growth is optional and goes on a line of its own.
        string gain = skill.LevelupDesc is { Length: > 0 } key ? "\n" + Localization.Get(key) : "";
        return TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.Desc) + gain);
    }

    private void Teach(string trick, List<ID_Count> herbs)
    {
        // With 3 herbs of the 5 needed, the player is shown where that herb comes from and the
        // server is not asked.
        if (herbs.Find(static herb => Goods.Owned(herb.id) < herb.count) is { } scarce)
        {
            UIItemOutput.ShowItemOutputUI(scarce.id);
            return;
        }
        // The tip takes its words from the page's labels, and the line break that Described may
        // put in becomes a space.
        Action<bool> tell = WhileShown<bool>(_ =>
        {
            UpdateUI();
            // The page says by now what the trick has become.
            UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("s_chat_portable", xLabel("skill_name")!.Text, xLabel("skill_desc")!.Text.ReplaceLineEndings(" ")), TipTime, "flow_tip", "sound/ui_skill_upgrade");
        });
        Stable.UpgradeRideSkill(trick, () => tell(true));
    }
}
