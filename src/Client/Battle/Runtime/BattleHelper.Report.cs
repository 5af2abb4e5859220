namespace Dravo.Client;

/// <summary>What client and server tell each other of a battle, in all modes: the server fights it again, and its result counts.</summary>
public static partial class BattleHelper
{
    /// <summary>Adds to a mode's report what the current battle was made of besides its sides and its seed.</summary>
    public static JsonTree Report(JsonTree body)
    {
        BattleState battle = GlobalManager.instance.currentBattleState!;
        body.SetInt("steps", battle.tickCount);
        body["orders"] = battle.OrderLog.ToList();
        return body;
    }

    /// <summary>The result that counts.</summary>
    /// <param name="seen">What the player has seen.</param>
    public static string Verdict(JsonTree reply, string seen)
    {
        string result = reply.GetString("result", seen);
        if (result != seen && GlobalManager.instance.currentBattleState is { } battle)
            Log.Error($"{battle.name}: the player saw {seen}, the server {result}; seed {battle.combatSeed}, orders {string.Join(", ", battle.OrderLog)}");
        return result;
    }
}
