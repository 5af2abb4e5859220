using SkiaSharp;

namespace Dravo.Client;

/// <summary>"Won" in green and "Lost" in red, as all reports say it.</summary>
public static class BattleOutcome
{
    public static SKColor Good => XColorTable.NameToColor("green");

    public static void ShowOutcome(this Label label, bool hasWon)
    {
        label.SetTextKey(hasWon ? "s_combat_success" : "s_combat_fail");
        label.TextColour = hasWon ? Good : XColorTable.NameToColor("red");
    }
}
