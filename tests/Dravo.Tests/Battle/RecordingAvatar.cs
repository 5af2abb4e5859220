/*
 * Writes the calls a battle makes on its fighters' views into one shared list of lines, so that
 * tests can compare whole fights. Use swaps HeadlessBattle.View for one that gives each added
 * fighter this component; the calls then go through Note, which adds the line. View, Lines and
 * FailsEvery are static, so the result of Use must be disposed of before another test relies on
 * the usual view.
 */
using System.Globalization;

namespace Dravo.Tests.Battle;

/// <summary>A fighter's view that writes down what it is told: the eyes of the battle's tests.</summary>
public sealed class RecordingAvatar : XBattleSmartBehaviour, IAvatarController
{
    /// <summary>Everything that any fighter's view was told, with the step in which it came.</summary>
    public static List<string> Lines { get; } = [];

    /// <summary>Each so many-th call throws; 0 for none.</summary>
    public static int FailsEvery { get; set; }

    /// <summary>Lets fighters carry this view until the result is disposed of.</summary>
    public static IDisposable Use()
    {
        IBattleView usual = HeadlessBattle.View;
        Lines.Clear();
        HeadlessBattle.View = new Eyes();
        return new Undo(() => (HeadlessBattle.View, FailsEvery) = (usual, 0));
    }

    public string AddFX(SceneObject? sender, string fx_id, string belong_skill_id) => AddFX(sender, null, fx_id, belong_skill_id, 0);

    public string AddFX(SceneObject? sender, string? boneName, string fx_id, string belong_skill_id, float keep_time)
    {
        // An effect without a name leaves no line and does not count towards FailsEvery.
        if (fx_id.Length == 0) return "";
        Note($"fx {fx_id}");
        // The name serves as uid too, so a later RemoveFX notes the same name.
        return fx_id;
    }

    public FxEffect? GetFx(string uid) => null;
    public void RemoveFX(string uid) => Note($"no fx {uid}");
    public void RemoveAllFX() => Note("no fx");
    public void FlowTextByID(string flow_id, string text, float delay) => Note($"{flow_id} {text}");
    public void FlowBuffText(string flow_id, bool positive, string prefix_text, float value, float delay) => Note($"{flow_id} {prefix_text} {value}");
    public void FlowObjectEffectText(string name, string color, float delay) => Note(name);
    public void ShowBeHitFlash() => Note("flash");
    public void SetOverlay(bool on) => Note($"overlay {on}");
    public void FadeOut(float time) => Note($"fade {time}");

    public bool SetVisible(bool on)
    {
        Note($"visible {on}");
        return on;
    }

    /// <summary>
    /// Calls for the blood bar leave no trace in the lines.
    /// </summary>
    public void ShowCombatBloodBar(float show_time) { }
    public void HiddenCombatBloodBar() { }
    /// <summary>
    /// Carried out instead of noted: the size is really changed on the fighter's object.
    /// </summary>
    public string Scale(float scale, float speed, string uid) => ModifierController.Resize(Object, scale, speed, uid);
    public void CancelScale(string uid) => ModifierController.CancelResize(Object, uid);

    private void Note(string what)
    {
        string who = Object.GetPropController()!.GetString("uid");
        Vector3 at = Object.Position;
        // The invariant culture keeps the decimal point the same on every machine, as in "12 a0
        // (1.000,3.000) flash".
        Lines.Add(string.Create(CultureInfo.InvariantCulture, $"{BattleTime.instance!.frameCount} {who} ({at.X:f3},{at.Z:f3}) {what}"));
        // The line is added before the throw, so a failing call is still seen. With FailsEvery at
        // 3, the third and sixth lines throw.
        if (FailsEvery > 0 && Lines.Count % FailsEvery == 0) throw new InvalidOperationException("broken view");
    }

    private sealed class Eyes : SilentBattleView
    {
        public override void AddAvatar(SceneObject fighter) => fighter.CheckAddComponent<RecordingAvatar>();
    }

    private sealed class Undo(Action undo) : IDisposable
    {
        public void Dispose() => undo();
    }
}
