/*
 * Checks the PlaybackRecorder, from single actions to the packed record of a whole battle. While a
 * recorded Field fights, the recorder collects actions; GetPlaybackData then packs them with short
 * keys and compressed, and the tests unpack them with Decompress and Decode. The recorder is one
 * shared instance, so a test that counts on fresh short names clears it first.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class RecorderTests
{
    private static PlaybackRecorder Recorder => PlaybackRecorder.instance;

    [Fact]
    public void A_recorded_battle_packs_and_unpacks_to_the_same_actions()
    {
        using Field field = new(a: 2, b: 2, isRecorded: true, isWatched: true);
        field.Battle.RunToEnd();
        JsonTree record = Recorder.GetPlaybackData();
        // A second call must hand out the same tree and not pack again.
        Assert.Same(record, Recorder.GetPlaybackData());

        // As it comes back from the server.
        JsonTree read = JsonTree.Parse(record.ToString())!;
        Assert.Equal("zlib", read.GetString("seq.c"));
        // The list lies compressed as text inside the record, so it has to be parsed a second
        // time.
        JsonTree unpacked = JsonTree.Parse(XUtil.Decompress(read.GetString("seq.data")))!;
        List<JsonTree> actions = [.. unpacked.GetSubJsonTreeList("seq").Select(PlaybackRecorder.Decode)];
        Assert.Contains(actions, static a => a.GetString("record_type") == "animation" && a.GetString("ps.sound").Length > 0);
        Assert.Contains(actions, static a => a.GetString("record_type") == "move_to_front_line");

        // Whoever looks at it may speak another language.
        Assert.Contains(actions, static a => a.GetString("record_type") == "flow_tip_id");
        Assert.DoesNotContain(actions, static a => a.GetString("record_type") == "flow_text");

        // Actions name fighters by short keys; this table leads from the key back to the uid.
        JsonTree uids = unpacked.GetSubJsonTree("uids")!;
        JsonTree lastHit = actions.Last(static a => a.GetString("record_type") == "dmg");
        SceneObject loser = field.Battle.GetHeroByUID((string)uids[lastHit.GetString("uid")]!)!;
        Assert.True(loser.IsDead());
        // The value is what the fighter has left, not what the blow took, so the deadly one
        // carries 0.
        Assert.Equal(0, lastHit.GetFloat("value"));

        // The result shows 15 steps after the last one; the winners' joy comes behind it in the list.
        int result = actions.FindIndex(static a => a.GetString("record_type") == "result");
        Assert.Equal(field.Battle.tickCount + 15, actions[result].GetInt("tick"));
        Assert.Equal(field.Battle.Result == "success" ? "a" : "b", actions[result].GetString("winner"));
        Assert.Equal(record.GetString("result"), field.Battle.Result);
        // Only the actions before the result are in order of time. The result's tick lies 15
        // ahead, so what follows it in the list may have a smaller one.
        Assert.Equal(actions.Take(result).Select(static a => a.GetInt("tick")), actions.Take(result).Select(static a => a.GetInt("tick")).Order());
    }

    [Fact]
    public void A_battle_that_nobody_records_leaves_no_actions_and_costs_nothing()
    {
        using Field field = new();
        SceneObject fighter = field.A();
        // Counted only after the field and the fighter exist, so that nothing but the three calls
        // below can allocate.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Recorder.RecordDamage(fighter);
        Recorder.RecordMoveToPos(fighter, Vector3.One, 2);
        Recorder.RecordAnimation(fighter, "Idle", true, JsonTree.Empty);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.False(Recorder.GetPlaybackData().ContainsKey("seq"));
    }

    [Fact]
    public void Actions_name_fighters_places_and_keys_in_short()
    {
        using Field field = new(isRecorded: true);
        // Short names are numbered from 1 in the order of first use, so the numbers below hold
        // only after a clean start.
        Recorder.Clear();
        JsonTree ps = JsonTree.Create(
            "target", field.B(), "targets", new List<SceneObject?> { field.A(), null }, "tgt_pos", new Vector3(1, 0.12345f, 3),
            "on_over", (CsCallbackFunc)(static _ => { }), "userdata", this, "fx_id", "x", "src_object", null);
        // The single target gets a short name, the list keeps uids. The callback, the userdata and
        // the nulls are left out, and the place becomes three numbers.
        Assert.Equal(
            """{"target":"1","targets":["a0"],"tgt_pos":[1,0.12345,3],"fx_id":"x"}""", Recorder.PropObjectToString(ps)!.ToString());
        // "targets" gave a0 no number, so it gets the next one here, while b0 keeps 1 from
        // "target".
        Assert.Equal("2", Recorder.UIDToKey("a0"));
        Assert.Equal("1", Recorder.UIDToKey("b0"));

        // "ol" has no short form and must pass through both ways unchanged.
        JsonTree hit = JsonTree.Create("uid", "3", "value", 0.5f, "record_type", "dmg", "tick", 7, "ol", 1);
        Assert.Equal("""{"1":"3","7":0.5,"5":"dmg","6":7,"ol":1}""", PlaybackRecorder.Encode(hit).ToString());
        Assert.Equal(hit.ToString(), PlaybackRecorder.Decode(PlaybackRecorder.Encode(hit)).ToString());
        Assert.Equal(["19", "37", "56", "76"], ((string[])["font_size", "target", "state", "dimm"]).Select(PlaybackRecorder.encodeKey));
    }

    /// <summary>In the second battle of a series a replay must not show the dead standing.</summary>
    [Fact]
    public void A_record_tells_how_the_heroes_came_into_the_battle()
    {
        using Field field = new(a: 2, isRecorded: true, carried: JsonTree.Create("a1", JsonTree.Create("S", "D")));
        JsonTree record = Recorder.GetPlaybackData();
        Assert.Equal("D", record.GetString("a_player.team.a1.state.S"));
        Assert.False(record.HaveProperty("a_player.team.a0.state"));
        // The state is written into the record only; the data the battle began with must stay as
        // it was.
        Assert.False(field.Battle.A_Init_PKData!.HaveProperty("team.a1.state"));
    }
}
