/*
 * Draws one opponent as soon as he is assigned and leads from his challenge button into battle.
 * The path runs from the button through the team screen to saving the team, and only then to the
 * fight. Opponents are remembered by uid, which is what the listeners carry.
 */
namespace Dravo.Client;

/// <summary>Somebody whom the player can challenge.</summary>
public sealed class XTwmOpponentPanel : XUIBehaviour
{
    private JsonTree? m_opponent;

    public JsonTree? opponent
    {
        get => m_opponent;
        // Assigning redraws at once. Null is stored too, but UpdateUI then does nothing, so what
        // was drawn before stays on the panel.
        set
        {
            m_opponent = value;
            UpdateUI();
        }
    }

    /// <summary>The row of his rank.</summary>
    public NobilityRow? nobility => ConfigManager.tables.Row<NobilityRow>(m_opponent?.GetString("arena.nobility") ?? "");

    private static TwmController Arena => GlobalManager.main_actor!.GetTwmController()!;

    public static string GetTeamTitle(JsonTree ps) => ps.GetString("title.activated");

    public void UpdateUI()
    {
        if (m_opponent is not null) Guard.Run(this, static panel => panel.Draw(panel.m_opponent!));
    }

    private void Draw(JsonTree player)
    {
        Object.SetActive(true);
        xLabel("heroName")!.SetActorName(player.GetString("name"));
        xLabel("combat_power")!.SetInt(player.GetInt("t_cp"));
        // The rank counts from 0, so 0 is shown as first place.
        xLabel("rank")!.Text = WidgetEx.Place(player.GetInt("twm.rank") + 1);
        xLabel("level")!.Text = WidgetEx.Level(player.GetInt("level"));
        Object.GetWidget<XHeroViewList>("team")!.hero_list = HeroController.ConvertToHeroList(player.GetSubJsonTree("formation.0.heroes"));
        // A player without a head_id gets the head "1".
        string head = player.GetString("head_id");
        Object.GetWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(head.Length > 0 ? head : "1"));
        Button challenge = xButton("challenge")!;
        challenge.IsInteractable = true;
        string uid = player.GetString("uid");
        challenge.SetListener(() => Challenge(uid));
        Object.SetListener(() => UISimpleHeroList.QueryAndShowActorFormation(uid, "arena"));
    }

    /// <summary>While the player chooses his team, somebody else may come to stand here.</summary>
    private static void Challenge(string uid)
    {
        // Without a challenge left the tap leads to buying some, and the player has to tap again
        // to fight.
        if (Arena.challenge_times < 1) Arena.BuyChallengeTimes();
        else UIAdjustTeam.ShowAdjustTeamUI(Arena.team, null, _ => SaveAndFight(uid));
    }

    private static void SaveAndFight(string uid)
    {
        JsonTree team = UIAdjustTeam.GetTeam();
        // The fight starts from the callback of the save, so the server knows the new team before
        // the battle is asked for. An empty team neither saves nor fights.
        if (!team.IsEmpty()) Arena.UpdateTeamConfig(team, () => Arena.StartCombat(uid));
    }
}
