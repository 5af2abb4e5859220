namespace Dravo.Client;

/// <summary>The rules of the march.</summary>
[Screen("BloodBattleRuleUI")]
public sealed class UIBloodBattleRule : XUI
{
    public override void OnStart()
    {
        base.OnStart();
        xLabel("battles")!.Text = Localization.Get("s_march_rule_1", ConfigManager.tables.Rows<BloodBattleRow>().Count());
    }
}
