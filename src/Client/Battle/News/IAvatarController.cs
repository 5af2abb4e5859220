namespace Dravo.Client;

/// <summary>The view of one fighter, as the news of the battle reach it. Fighters that nobody watches have none.</summary>
public interface IAvatarController
{
    /// <summary>Shows an effect on the fighter and returns its uid, "" when there is none.</summary>
    string AddFX(SceneObject? sender, string fx_id, string belong_skill_id);

    string AddFX(SceneObject? sender, string? boneName, string fx_id, string belong_skill_id, float keep_time);
    FxEffect? GetFx(string uid);
    void RemoveFX(string uid);
    void RemoveAllFX();

    /// <summary>An effect that hung on the fighter is ending by itself.</summary>
    void OnAttachFxDestroyed(FxEffect fx) { }

    void FlowText(string text, string template, string color, int font_size, float delay) { }
    void FlowTextByID(string flow_id, string text, float delay);

    /// <summary>A signed number as text; views that draw nothing make no text of it.</summary>
    void FlowNumberByID(string flow_id, char sign, int number) =>
        FlowTextByID(flow_id, sign + number.ToString(CultureInfo.InvariantCulture), 0);

    void FlowBuffText(string flow_id, bool positive, string prefix_text, float value, float delay);
    void FlowObjectEffectText(string name, string color, float delay);

    /// <summary>The clip that has just begun strikes somebody by hand: he is seen to leap there.</summary>
    void LeapAt(IReadOnlyList<SceneObject> victims) { }

    void ShowBeHitFlash();
    void SetOverlay(bool on);

    /// <summary>Something new hangs on the fighter and is to be drawn as the fighter is.</summary>
    void RefreshOverlay() { }

    void FadeOut(float time);
    bool SetVisible(bool on);
    void ShowCombatBloodBar(float show_time);
    void HiddenCombatBloodBar();
    string Scale(float scale, float speed, string uid);
    void CancelScale(string uid);
}

public static partial class BattleComponentEx
{
    public static IAvatarController? GetAvatarController(this SceneObject o) => o.GetComponent<IAvatarController>();
}
