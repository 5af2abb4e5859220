namespace Dravo.Client;

/// <summary>How inviting works.</summary>
[Screen("FBInviteRuleUI")]
public sealed class UIFBInviteRule : XUI;
