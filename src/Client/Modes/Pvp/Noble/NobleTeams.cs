namespace Dravo.Client;

/// <summary>The player's three teams for the Noble Arena: lining one up anew.</summary>
internal static class NobleTeams
{
    public const string Mode = "nobility";
    public const int Count = 3;

    private static ModeFormationController Formations => GlobalManager.main_actor!.GetModeFormationController()!;

    public static JsonTree All => Formations.GetCompleteModeFormation(Mode) ?? JsonTree.Empty;

    /// <param name="chosen">Is called with OK; <see cref="Save"/> then keeps the team.</param>
    public static void Adjust(int index, Action chosen) => UIAdjustTeam.ShowAdjustTeamUIByHeroList(Formations.GetHeroTeam(Mode, index),
        JsonTree.Create("team_param", ""), Formations.GetAvailableHeroes(Mode, index), _ => chosen(), null);

    /// <param name="saved">Is called while the owner is there.</param>
    public static void Save(int index, XUIBehaviour owner, Action saved)
    {
        Formations.UpdateModeFormation(Mode, index, UIAdjustTeam.GetTeam(), new XUIEventCallback(owner, _ =>
        {
            UIAdjustTeam.CloseUI();
            saved();
        }));
    }
}
