/*
 * Decides from a cell's flag whether one fighter may enter: 0 admits anyone, BLOCK_INVALID or both
 * side bits admit nobody, and a single side bit admits the other side's fighters.
 */
namespace Dravo.Client;

/// <summary>Flags that bar a cell to one side or to all.</summary>
public static class Grid_Nav
{
    public const int BLOCK_INVALID = 1;
    public const int BLOCK_A = 32;
    public const int BLOCK_B = 64;
    public const int BLOCK_AB = BLOCK_A | BLOCK_B;

    public static bool IsNavigable(SceneObject go, int flag)
    {
        if (flag == 0) return true;
        if ((flag & BLOCK_INVALID) != 0 || (flag & BLOCK_AB) == BLOCK_AB) return false;
        if ((flag & BLOCK_AB) == 0) return true;
        BattleState? battle = GlobalManager.instance.currentBattleState;
        FormationController? admitted = (flag & BLOCK_A) != 0 ? battle?.bPlayerFormation : battle?.aPlayerFormation;
        // Without a battle or that formation, a one-sided block bars everyone.
        return admitted?.IsMyHero(go) ?? false;
    }
}
