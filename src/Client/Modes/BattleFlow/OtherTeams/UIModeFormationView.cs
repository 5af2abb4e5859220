/*
 * Shows the teams another player keeps for one mode, next to the object that was pressed. Show
 * asks the server first and opens the screen only with the reply, so OnShow already has the
 * player's data, fills the head, name and level, then one row per team, and finally places the
 * frame.
 */
namespace Dravo.Client;

/// <summary>The teams that another player lines up in a mode, beside what was pressed.</summary>
[Screen("ModeFormationViewUI")]
public sealed class UIModeFormationView : XUI
{
    private bool m_showCombatPower;
    private JsonTree m_player = JsonTree.Empty;

    public UIModeFormationView() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(SceneObject? pos_object, string actor_uid, string mode) =>
        Server.Ask("/modelViewMgr/viewPlayerModeFormation", JsonTree.Create("uid", actor_uid, "mode", mode),
            player => UIMgr.instance.ShowUI("ModeFormationViewUI", JsonTree.Create("pos_object", pos_object, "player", player)));

    [Sample]
    private static void OpenSample() => Show(null, GlobalManager.main_actor!.GetPropController()!.GetString("uid"), "world_rank");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Show doesn't send this key, so powers are visible unless another opener turns them off.
        m_showCombatPower = e.ps.GetBool("show_combat_power", true);
        m_player = e.ps.GetSubJsonTree("player") ?? JsonTree.Empty;
        Guard.Run(this, static ui => ui.UpdateUI());
        // The pressed object may have been destroyed while the reply was on its way; PlaceBeside
        // then gets null instead of a dead anchor.
        UIMgr.PlaceBeside(e.ps.GetSceneObject("pos_object") is { IsDestroyed: false } anchor ? anchor : null, topFrame!);
    }

    public override void OnClickScreen()
    {
        base.OnClickScreen();
        CloseUI();
    }

    private void UpdateUI()
    {
        xWidget<XSpriteTexture>("vb/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(m_player.GetString("head_id")));
        xLabel("name")!.SetActorName(m_player.GetString("name"));
        xLabel("nation")!.SetTextKey(m_player.GetString("server_name"));
        // A missing or zero level leaves the text empty.
        xLabel("level")!.Text = m_player.GetInt("level") is >= 1 and int level ? WidgetEx.Level(level) : "";
        // Somebody may have lined up only his second team, so the rows follow the order of the numbers and not the numbers.
        List<JsonTree> teams = [.. (BattleHelper.ConvertToCompleteFormation(m_player.GetSubJsonTree("formation")) ?? JsonTree.Empty)
            .OrderBy(static team => int.Parse(team.Key, CultureInfo.InvariantCulture)).Select(static team => team.Value).OfType<JsonTree>()];
        // The keys were sorted as numbers, so "10" comes after "2", and a key that is no number
        // would throw. With only team "1" saved, it takes the first row.
        xWidget<XList>("formation")!.Fill(teams, Fill);
    }

    private void Fill(Widget row, JsonTree team)
    {
        List<JsonTree> heroes = HeroController.ConvertToHeroList(team.GetSubJsonTree("heroes"));
        row.GetWidget<XHeroViewList>("team")!.hero_list = heroes;
        // The holder and the label inside it share one name: the holder is switched on or off, the
        // label takes the number.
        SceneObject power = row.Object.FindSubObjectRecursive("combat_power")!;
        power.SetActive(m_showCombatPower);
        power.GetWidget<Label>("combat_power")?.SetInt(HeroController.GetTeamCombatPower(heroes));
    }
}
