namespace Dravo.Client;

/// <summary>Texts, effects and looks of fighters that the rules ask for. Nothing is made of them where nobody watches.</summary>
public static partial class BattleNews
{
    /// <summary>A text over a fighter, by its row of the table "effect_flow_tip".</summary>
    public static void Say(SceneObject? who, string id, string text = "") => ViewOf(who)?.FlowTextByID(id, text, 0);

    public static void Say(SceneObject? who, string id, int number) => ViewOf(who)?.FlowTextByID(id, number.ToString(CultureInfo.InvariantCulture), 0);

    public static void Say(SceneObject? who, string id, char sign, int number) => ViewOf(who)?.FlowNumberByID(id, sign, number);

    /// <summary>One of a fighter's numbers has changed.</summary>
    /// <param name="cause">The key of what is told before the number's name.</param>
    public static void SayChange(SceneObject? who, string id, bool isGood, float value, string cause = "", float delay = 0) =>
        ViewOf(who)?.FlowBuffText(id, isGood, cause, value, delay);

    public static void SayName(SceneObject? who, string name, string colour) => ViewOf(who)?.FlowObjectEffectText(name, colour, 0);

    /// <summary>Something reaches a fighter; what it does to him isn't known yet.</summary>
    /// <param name="fxKey">The column of the skill that names what is seen of it.</param>
    public static void Reached(SceneObject who, SkillRecord? skill, string fxKey, SceneObject? by)
    {
        if (skill is not null)
        {
            PutOn(who, by, skill.Tree.GetString(fxKey));
            Shake(skill.DamageShakeFxId);
        }
        if (CombatFreezeManager.instance is { } freeze && freeze.IsCombatFreezeState()) ViewOf(who)?.ShowBeHitFlash();
    }

    /// <summary>An effect that hangs on a fighter.</summary>
    /// <param name="time">Its own when it is left out; 0 for one that stays until it is taken off.</param>
    /// <returns>Its uid; "" when there is none.</returns>
    public static string PutOn(SceneObject? who, SceneObject? by, string fx, string skill = "", float time = -1) =>
        fx.Length > 0 ? ViewOf(who)?.AddFX(by, null, fx, skill, time) ?? "" : "";

    public static void TakeOff(SceneObject? who, string uid)
    {
        if (uid.Length > 0) ViewOf(who)?.RemoveFX(uid);
    }

    /// <summary>The ground trembles, and the camera with it.</summary>
    public static void Shake(string fx)
    {
        if (fx.Length == 0 || !BattleView.instance.ShowsFx) return;
        FxRecord ps = Flights.instance.Parameters.Take();
        ps.FxId = fx;
        BattleView.instance.ShowFx(ps);
    }

    /// <summary>Whether an effect is seen, or may hit somebody where nobody sees it.</summary>
    public static bool IsWanted(string fx) => fx.Length > 0 && (BattleView.instance.ShowsFx || FxHelper.Travels(fx));

    /// <summary>An effect at a place. One that flies or falls is on its way also where nobody sees it.</summary>
    /// <param name="over">Who stands there, if somebody does.</param>
    public static void Show(string fx, Vector3 place, SceneObject? by, SceneObject? over = null)
    {
        if (IsWanted(fx)) Show(JsonTree.Create("fx_id", fx, "src_pos", place, "sender", by, "over_object", over));
    }

    public static void Show(FxRecord ps)
    {
        if (FxHelper.Travels(ps.FxId)) Flights.instance.Launch(ps);
        else BattleView.instance.ShowFx(ps);
    }

    /// <summary>Something is on its way. Its picture, if there is one, follows it and owns the parameters.</summary>
    public static bool SetOut(Flight flight, FxRecord ps) => BattleView.instance.Follow(flight, ps);

    /// <summary>Something has arrived, on a fighter or on the ground.</summary>
    public static void Landed(string fx, SceneObject? by, Vector3 place, SceneObject? on, string bone)
    {
        if (!IsWanted(fx)) return;
        FxRecord ps = JsonTree.Create("fx_id", fx, "sender", by, "src_pos", place);
        if (on.IsAlive())
        {
            ps.SrcObject = on;
            ps.Muzzle = bone;
        }
        else if (ConfigManager.tables.Row<FxRow>(fx)?.Type == "attach")
        {
            ps.Tree.SetString("type", "scene");
        }
        Show(ps);
    }

    public static void SetVisible(SceneObject who, bool isVisible) => ViewOf(who)?.SetVisible(isVisible);

    /// <summary>The fighter is seen before the darkened field.</summary>
    public static void SetOverlay(SceneObject who, bool isOver) => ViewOf(who)?.SetOverlay(isOver);

    public static void ShowBar(SceneObject who) => ViewOf(who)?.ShowCombatBloodBar(0);

    public static void HideBar(SceneObject who) => ViewOf(who)?.HiddenCombatBloodBar();
}
