namespace Dravo.Client;

/// <summary>How fighters go, fly and turn, and the clips that they play. One who watches sees it anyway; a replay has to be told.</summary>
public static partial class BattleNews
{
    /// <summary>Whoever reaches more rows than this throws, shoots or casts.</summary>
    private const int LongestArm = 2;

    public static bool IsClipNoted => Recorder.isNeedRecord;

    public static void ClipBegun(SceneObject who, string clip, bool restart, JsonTree? ps) => Recorder.RecordAnimation(who, clip, restart, ps);

    public static void ClipHeld(SceneObject who) => Recorder.RecordAnimPause(who);

    public static void ClipWentOn(SceneObject who) => Recorder.RecordAnimResume(who);

    /// <summary>The clip that has just begun strikes somebody. Who does it by hand is seen to go there.</summary>
    public static void SetAbout(SceneObject who, SkillRecord skill, params IReadOnlyList<SceneObject> victims)
    {
        bool hurts = skill is { AttackType: "general", ExecuteDepth: > 0, TargetCamp: (int)TARGET_CAMP.ENEMY };
        if (hurts && victims.Count > 0 && who.GetPropController()!.As<HeroRecord>().FormationRow <= LongestArm) SetAbout(who, victims);
    }

    /// <summary>The same for whoever is surely there with his hands.</summary>
    public static void SetAbout(SceneObject who, params IReadOnlyList<SceneObject> victims)
    {
        Recorder.RecordLeap(who, victims);
        ViewOf(who)?.LeapAt(victims);
    }

    public static void WentTo(SceneObject who, Vector3 pos, float speed) => Recorder.RecordMoveToPos(who, pos, speed);

    public static void WentToFight(SceneObject who, SceneObject enemy, int dist, float speed) => Recorder.RecordMoveToFrontLine(who, enemy, dist, speed);

    public static void WentAlong(SceneObject who, Vector3[] points, float time) => Recorder.RecordLineMove(who, points, time, "linear", 0);

    public static void ChangedPace(SceneObject who, float speed) => Recorder.RecordChangeMoveSpeed(who, speed);

    public static void Stopped(SceneObject who) => Recorder.RecordStopMove(who);

    public static void Charged(SceneObject who, SceneObject target, float speed, float farDist) => Recorder.RecordCharge(who, target, speed, farDist);

    public static void ChargedAnother(SceneObject who, SceneObject? target) => Recorder.RecordUpdateChargeTarget(who, target);

    public static void EndedCharge(SceneObject who) => Recorder.RecordStopCharge(who);

    public static void Pushed(SceneObject who, Vector3 to, float time) => Recorder.RecordHitBack(who, to, time);

    public static void Pulled(SceneObject who, Vector3 to, float speed, float time) => Recorder.RecordModifyPosition(who, to, speed, time);

    /// <param name="angle">In degrees, of its way up.</param>
    public static void Thrown(SceneObject who, Vector3 to, float time, float angle) => Recorder.RecordHitFly(who, to, time, angle);

    public static void ThrownUp(SceneObject who, float height, float floatingTime, float time) => Recorder.RecordBounce(who, height, floatingTime, time);

    public static void Teleported(SceneObject who, Vector3 to, SceneObject? facing) => Recorder.RecordTeleport(who, to, facing);

    public static void Teleported(SceneObject who, Vector3 to, Vector3 facing) => Recorder.RecordTeleport(who, to, facing);

    public static void Turned(SceneObject who) => Recorder.RecordForwardChange(who, who.Forward);

    public static void Resized(SceneObject who, float scale, float speed, string uid) => Recorder.RecordScale(who, scale, speed, uid);

    public static void RegainedSize(SceneObject who, string uid) => Recorder.RecordCancelScale(who, uid);
}
