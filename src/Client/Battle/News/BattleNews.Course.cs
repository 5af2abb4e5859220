namespace Dravo.Client;

/// <summary>How the battle goes as a whole.</summary>
public static partial class BattleNews
{
    /// <summary>What has been written down so far, for a replay.</summary>
    public static JsonTree Record => Recorder.GetPlaybackData();

    /// <summary>Both sides are being called up.</summary>
    public static void Announced() => Statistics.StartCombat(null);

    public static void Begun(BattleState battle, JsonTree ps)
    {
        BattleView.instance.BattleStarted(battle, ps);
        Recorder.RecordBattleTotalHp(battle.aPlayerFormation, battle.bPlayerFormation);
    }

    /// <summary>Everybody has had his turn.</summary>
    public static void Stepped(BattleState battle) => Recorder.RecordStep(battle);

    public static void Decided(SceneObject? winner) => BattleView.instance.Decided(winner);

    public static void Over(BattleState battle, SceneObject? winner, SceneObject? loser)
    {
        BattleView.instance.BattleOver(battle);
        Recorder.RecordBattleResult(winner, loser);
    }

    public static void Won(bool isOwnSide) => BattleView.instance.PlaySound(isOwnSide ? "sound/ui_battle_win" : "sound/ui_battle_lose");

    /// <summary>The camera goes close to a winner and tells when it has seen enough.</summary>
    public static void Cheered(SceneObject winner, CsCallbackFunc? onSeen)
    {
        JsonTree closeup = JsonTree.Create("target", winner, "can_transfer", false);
        Recorder.RecordCamera("Closeup", closeup);
        BattleView.instance.Camera("Closeup", closeup, onSeen);
    }

    /// <summary>The battle has been left, and nobody asks for what was counted and written down any more.</summary>
    public static void Forgotten(int seconds)
    {
        Statistics.EndCombat(seconds);
        Recorder.Clear();
    }
}
