/*
 * Takes calls that tell of battle events, from blows and healing to moves, looks and the camera,
 * and keeps none of them. The Record methods and Clear have empty bodies, so a call changes
 * nothing, whatever its arguments and in whatever order the calls come. The class has no fields,
 * and so GetPlaybackData has nothing from earlier calls to hand out.
 */
namespace Dravo.Client;

/// <summary>Records what one can see of a battle, action by action.</summary>
public sealed class PlaybackRecorder : XSmartBehaviour
{
    /// <summary>
    /// A constant no that depends on no battle setting, so code that asks before it records will
    /// leave its recording out.
    /// </summary>
    public bool isNeedRecord => false;

    /// <summary>
    /// There is no state to empty, so it makes no difference whether this runs before a battle,
    /// after it or twice.
    /// </summary>
    public void Clear() { }
    /// <summary>
    /// Builds a new empty tree at each call. Two callers never share one, and what one of them
    /// writes into his is not seen by the other.
    /// </summary>
    public JsonTree GetPlaybackData() => new();
    public void RecordBattleTotalHp(FormationController a, FormationController? b) { }
    public void RecordBattleResult(SceneObject? winner, SceneObject? loser) { }
    public void RecordCreateXViewObject(SceneObject master, JsonTree ps, Vector3 pos, Quaternion orient) { }
    public void RecordHeroDeath(SceneObject obj, bool isNeedReborn) { }
    public void RecordCreateCorpse(Vector3 pos) { }
    public void RecordDestroyCorpse(int idx) { }
    public void RecordCamera(string state, JsonTree? ps) { }
    public void RecordRage(SceneObject go) { }
    public void RecordDamage(SceneObject go) { }
    public void RecordHeal(SceneObject go) { }
    public void RecordAnimation(SceneObject obj, string name, bool restartSame, JsonTree? cfg) { }
    public void RecordAnimPause(SceneObject obj) { }
    public void RecordAnimResume(SceneObject obj) { }
    public void RecordChangeMoveSpeed(SceneObject obj, float speed) { }
    public void RecordMoveToPos(SceneObject obj, Vector3 pos, float speed) { }
    public void RecordMoveToFrontLine(SceneObject obj, SceneObject target, int dist, float speed) { }
    public void RecordStopMove(SceneObject obj) { }
    public void RecordLineMove(SceneObject obj, Vector3[] points, float keepTime, string ease, float delayTime) { }
    public void RecordHitFly(SceneObject obj, Vector3 pos, float time, float angle) { }
    public void RecordHitBack(SceneObject obj, Vector3 pos, float time) { }
    /// <summary>
    /// The two forms differ in lockTarget alone: here an object, or null for none, and below a
    /// fixed point, which can't be left out.
    /// </summary>
    public void RecordTeleport(SceneObject obj, Vector3 pos, SceneObject? lockTarget) { }
    public void RecordTeleport(SceneObject obj, Vector3 pos, Vector3 lockTarget) { }
    public void RecordForwardChange(SceneObject obj, Vector3 forward) { }
    public void RecordBounce(SceneObject obj, float height, float floatingTime, float keepTime) { }
    public void RecordCharge(SceneObject obj, SceneObject target, float speed, float farDist) { }
    public void RecordStopCharge(SceneObject obj) { }
    public void RecordUpdateChargeTarget(SceneObject obj, SceneObject? target) { }
    public void RecordFlowText(SceneObject obj, string text, string template, string color, int font_size, float delay) { }
    public void RecordOverlay(SceneObject obj, int overlay) { }
    public void RecordHidden(SceneObject obj) { }
    public void RecordCancelHidden(SceneObject obj) { }
    public void RecordScale(SceneObject obj, float scale, float speed, string uid) { }
    public void RecordCancelScale(SceneObject obj, string uid) { }
    public void RecordDimm(bool dimm) { }
    public void RecordModifyPosition(SceneObject obj, Vector3 pos, float speed, float time) { }
}
