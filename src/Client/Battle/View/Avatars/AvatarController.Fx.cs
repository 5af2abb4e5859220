/*
 * Starts, finds and ends the fighter's effects by the uid that AddFX creates and returns.
 * FxBuilder makes and destroys the effects, while the dictionary only remembers them. Because a
 * remembered effect may meanwhile carry another uid, RemoveFX, GetFx and RemoveAllFX ask IsOwn
 * before they use one.
 */
namespace Dravo.Client;

/// <summary>The effects that hang on the fighter, by uid.</summary>
public sealed partial class AvatarController
{
    private static readonly string[] s_ownKinds = ["frost", "material", "surround", "color_hue"];

    private readonly Dictionary<string, FxEffect> m_fxEffects = [];

    public string AddFX(SceneObject? sender, string fx_id, string belong_skill_id) => AddFX(sender, "", fx_id, belong_skill_id, -1);

    /// <param name="keep_time">-1 for the effect's own.</param>
    public string AddFX(SceneObject? sender, string? boneName, string fx_id, string belong_skill_id, float keep_time)
    {
        if (fx_id.Length == 0) return "";
        string uid = LocalUIDGenerator.NextUID();
        FxRow? row = ConfigManager.tables.Row<FxRow>(fx_id);
        string type = row?.Type ?? "";
        // A type outside s_ownKinds, or a missing row, is recorded as "attach".
        FxRecord ps = JsonTree.Create(
            "uid", uid, "fx_id", fx_id, "src_object", Object, "sender", sender, "belong_skill_id", belong_skill_id,
            "type", s_ownKinds.Contains(type) ? type : "attach");
        if (!string.IsNullOrEmpty(boneName)) ps.Tree.SetString("bone_name", boneName);
        if (keep_time != -1) ps.Tree.SetFloat("keep_time", keep_time);
        ps.Tree.prototype = row;
        if (FxBuilder.instance.CreateFxEffect(ps, false)?.GetComponent<FxEffect>() is not { } fx) return "";
        // An effect not initialised under this uid is not kept; the caller still gets the uid, but
        // GetFx returns null for it.
        if (IsOwn(uid, fx)) m_fxEffects[uid] = fx;
        return uid;
    }

    public void RemoveFX(string? uid)
    {
        // The entry goes in either case, but the effect is destroyed only if it still belongs to
        // this uid.
        if (uid is not null && m_fxEffects.Remove(uid, out FxEffect? fx) && IsOwn(uid, fx)) FxBuilder.DestroyFxEffect(fx);
    }

    public FxEffect? GetFx(string uid) => m_fxEffects.TryGetValue(uid, out FxEffect? fx) && IsOwn(uid, fx) ? fx : null;

    /// <summary>Hits and shakes play on.</summary>
    public void RemoveAllFX()
    {
        // Walks a copy, so OnAttachFxDestroyed may alter the dictionary meanwhile. Effects spared
        // here are forgotten as well, and RemoveFX can no longer end them.
        foreach ((string uid, FxEffect fx) in m_fxEffects.ToArray())
            if (IsOwn(uid, fx) && !fx.isHitFx && !fx.isScreenShakeFx) FxBuilder.DestroyFxEffect(fx);
        m_fxEffects.Clear();
    }

    public void OnAttachFxDestroyed(FxEffect fx)
    {
        // Removes the entry only if it holds this very effect.
        if (m_fxEffects.GetValueOrDefault(fx.uid) == fx) m_fxEffects.Remove(fx.uid);
    }

    /// <summary>An effect's object may serve another one by now.</summary>
    private static bool IsOwn(string uid, FxEffect fx) => fx.IsAlive() && fx.State == FxEffect.STATE.INITED && fx.uid == uid;

    /// <summary>Effects that should still be running when the fighter comes, say after a break.</summary>
    private void InitFx()
    {
        // Only entries whose "ot" lies after the server time are started, with the fighter itself
        // as sender.
        foreach ((_, object? value) in m_propCtrl.GetSubJsonTree("fx") ?? JsonTree.Empty)
            if (value is JsonTree entry && entry.GetTime("ot") > GlobalManager.serverUTCTime) AddFX(Object, entry.GetString("id"), "");
    }
}
