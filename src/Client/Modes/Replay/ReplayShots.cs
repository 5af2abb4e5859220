/*
 * Sets up two scenes for the shot tool: a replay under way, and the result screen after one. Both
 * get their data from Record, which fights a battle between two made-up players and returns what
 * PlaybackRecorder hands out.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of a replay.</summary>
public static class ReplayShots
{
    [Shot("replay")]
    public static IEnumerator Replay()
    {
        yield return SampleScenes.RichPlayer();
        // The battle begins some frames after this call, so the loop waits for START before the 12
        // seconds are counted.
        PlaybackMgr.instance.StartPlayback(Record());
        while (GlobalManager.instance.currentBattleState is not { battleState: BATTLE_STATE.START }) yield return null;
        yield return new WaitSeconds(12);
    }

    [Shot("replay-result")]
    public static IEnumerator Result()
    {
        yield return SampleScenes.RichPlayer();
        JsonTree record = Record();
        yield return SampleScenes.City();
        UIPlaybackResult.Show(record);
        yield return new WaitSeconds(1);
    }

    private static JsonTree Record()
    {
        JsonTree ps = HeadlessBattle.Between(
            Player("Rowan", "1", 3, "139", "101", "125", "117", "133", "109"), Player("Tilda", "2", 5, "100", "108", "116", "124", "131", "135"), seed: 3);
        ps.SetBool("need_record", true);
        ps.SetBool("show_b_hp_number", true);
        ps.SetString("scene_name", "jingjichang");
        ps.SetString("combat_name", "s_nobility_arena");
        // HeadlessBattle.View is static and shared, so the usual view is kept here and put back
        // after the fight.
        IBattleView usual = HeadlessBattle.View;
        HeadlessBattle.View = new BareBattleView(); // who is to be seen again must be seen once
        HeadlessBattle.Fight(ps);
        HeadlessBattle.View = usual;
        return PlaybackRecorder.instance.GetPlaybackData();
    }

    private static JsonTree Player(string name, string head, int nobility, params string[] heroes)
    {
        JsonTree side = HeadlessBattle.Side(name, 30, heroes);
        // The result screen reads head_id for the portrait and nobility for the rank icon.
        side["head_id"] = head;
        side["nobility"] = nobility;
        return side;
    }
}
