namespace Dravo.Client;

/// <summary>The rules of the march; its template has them all.</summary>
[Screen("BloodBattleRuleUI")]
public sealed class UIBloodBattleRule : XUI;
