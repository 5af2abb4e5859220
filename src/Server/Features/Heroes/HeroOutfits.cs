/*
 * Sews, puts on and takes off the outfits of the player's figure. The stage under skin.skins tells
 * how far each is sewn, and skin.current holds the id of the one worn, or empty text for none. Sew
 * raises the stage by one, and Wear accepts an outfit once its stage is above 0. DressHost follows
 * each change.
 */
namespace Dravo.Server.Features;

/// <summary>Outfits of the player's own figure.</summary>
internal sealed class HeroOutfits : Module
{
    private const string Feature = "SkinUI";

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        if (!player.IsFeatureOpen(Feature)) return;
        // The first outfit gets stage 4, the next 3, and from the fifth on 0, so the sample also
        // shows outfits not yet sewn.
        foreach ((int number, string outfit) in player.Tables.Table<SkinListRow>().GetKeys().Index()) player.Set($"skin.skins.{outfit}.stage", Math.Max(0, 4 - number));
        player.DressHost();
    }

    [Endpoint("skin/upgradeSkin")]
    private void Sew(PlayerCall call)
    {
        string id = Find(call);
        int stage = call.Player.Int($"skin.skins.{id}.stage") + 1;
        SkinRow step = Outfits.At(id, stage, call.Tables) ?? throw new Refusal("s_skin_reached_highest_level");
        call.Player.TakeItems(step.NeedItems);
        call.Player.Pay("money", step.NeedMoney);
        call.Player.Set($"skin.skins.{id}.stage", stage);
        call.Player.DressHost();
    }

    [Endpoint("skin/selectSkin")]
    private void Wear(PlayerCall call)
    {
        string id = Find(call);
        Refusal.Unless(call.Player.Int($"skin.skins.{id}.stage") > 0, "s_skin_not_activate");
        call.Player.Set("skin.current", id);
        call.Player.DressHost();
    }

    [Endpoint("skin/pullOffSkin")]
    private void TakeOff(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        call.Player.Set("skin.current", "");
        call.Player.DressHost();
    }

    private static string Find(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        // Returns the id from the table row, so the paths above are built only with outfits that
        // exist.
        return call.Tables.Row<SkinListRow>(call.Body.GetString("skin_id"))?.Id ?? throw new Refusal("s_error_input");
    }
}
