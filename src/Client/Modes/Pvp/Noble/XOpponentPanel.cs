/*
 * Draws one opponent and leads into the fight against him. Setting b_player stores the record,
 * works out the formation and draws the panel. The start button then opens the lineup screen,
 * whose callbacks come back here to attack or to adjust one of three teams. An adjusted team is
 * saved, and the lineup screen gets fresh data by message.
 */
namespace Dravo.Client;

/// <summary>An opponent of the Noble Arena, and the way into the fight: lineups, teams, challenge.</summary>
public sealed class XOpponentPanel : XUIBehaviour
{
    private const string Lineups = "BabelSelectHeroListUI";

    private JsonTree? m_b;
    private JsonTree? m_b_f;

    public JsonTree? b_player
    {
        get => m_b;
        set
        {
            // Both fields must be set before Draw, which reads them. Null draws nothing, and the
            // start and the attack then do nothing either.
            m_b = value;
            m_b_f = BattleHelper.ConvertToCompleteFormation(value?.GetSubJsonTree("formation"));
            if (value is not null) Guard.Run(this, static panel => panel.Draw(panel.m_b!));
        }
    }

    public NobilityRow? b_nobility => ConfigManager.tables.Row<NobilityRow>(m_b?.GetString("nobility") ?? "");

    private static NobilityArenaController Arena => GlobalManager.main_actor!.GetArenaController()!;

    public void OnStartBattle()
    {
        if (m_b is null) return;
        // Without a challenge left, the press goes to buying and the lineup screen stays closed.
        if (Arena.challenge_times < 1) Arena.BuyChallengeTimes();
        else UISelectHeroList.ShowHeroListUI(NobleTeams.Count, NobleTeams.All, m_b_f ?? JsonTree.Empty, _ => on_attack(), _ => ShowAdjust(0), _ => ShowAdjust(1), _ => ShowAdjust(2));
    }

    public void ShowAdjust(int cur_index) => NobleTeams.Adjust(cur_index, () => __update_team(cur_index));

    /// <summary>
    /// The list is built inside the callback of Save, so it reads the teams as they are at that
    /// time.
    /// </summary>
    public void __update_team(int cur_index) => NobleTeams.Save(cur_index, this, () => UIMgr.instance.OnEvent(Lineups, "SetMessageAndUpdata",
        UISelectHeroList.CreateAllHeroListInfo(NobleTeams.Count, NobleTeams.All, m_b_f ?? JsonTree.Empty)));

    public void on_attack()
    {
        if (m_b is not null) Arena.StartCombat(m_b);
    }

    private void Draw(JsonTree player)
    {
        xLabel("name")!.SetActorName(player.GetString("name"));
        xLabel("AddMedal/Value")!.SetInt(player.GetInt("diff"));
        xLabel("combat_power")!.SetInt(ModeFormationController.GetFormationCombatPower(m_b_f));
        Object.GetWidget<SpriteWidget>("icon_nobility")!.SetSpriteName(b_nobility?.Icon);
        xButton("start").SetListener(OnStartBattle);
    }
}
