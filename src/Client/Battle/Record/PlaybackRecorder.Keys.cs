/*
 * Shortens the keys of an action before it is stored and restores them for reading. Both
 * dictionaries are built from the one list s_keys through Numbered, so that they cannot drift
 * apart: "uid" is "1" and "pos" is "20". RecordAction calls Encode after it has added type and
 * step, so these two are shortened as well.
 */
namespace Dravo.Client;

/// <summary>How actions are kept small: their own keys become numbers. Keys of trees within them stay as they are.</summary>
public sealed partial class PlaybackRecorder
{
    /// <summary>The key's place, counted from 1, is its short form. Stored records depend on the order: only append.</summary>
    private static readonly string[] s_keys =
    [
        "uid", "animation", "restart", "ps", "record_type", "tick", "value", "rage", "heal", "dmg",
        "fx", "del_fx", "flow_tip_id", "flow_tip_buf", "flow_tip_obj", "text", "template", "color", "font_size", "pos",
        "keep_time", "angle", "hitfly", "hitback", "bounce", "height", "floating_time", "points", "circle_move", "frozen",
        "hidden", "cancel_hidden", "set_pos", "charge", "stop_charge", "update_charge", "target", "target_uid", "dist", "speed",
        "move_to_front_line", "move_to_pos", "stop_move", "change_speed", "teleport", "death", "create_corpse", "destroy_corpse", "id", "level",
        "quality", "sub_quality", "skill", "xobject", "master", "state", "camera", "scale", "s_uid", "cancel_scale",
        "forward", "result", "winner", "line_move", "prefix_text", "delay", "is_reborn", "set_material", "restore_material", "material_name",
        "is_add_material", "total_hp", "anim_pause", "anim_resume", "overlay", "dimm",
    ];

    /// <summary>
    /// Must stay below s_keys, as static fields are filled in the order of the text and Numbered
    /// reads the list. A key listed twice would throw here.
    /// </summary>
    public static Dictionary<string, string> encodeKeys { get; } = Numbered().ToDictionary(static k => k.Long, static k => k.Short);

    public static Dictionary<string, string> decodeKeys { get; } = Numbered().ToDictionary(static k => k.Short, static k => k.Long);

    /// <summary>
    /// Null for a key that is not listed, whereas Encode leaves such a key as it is.
    /// </summary>
    public static string? encodeKey(string key) => encodeKeys.GetValueOrDefault(key);

    public static JsonTree Encode(JsonTree jt) => Rename(jt, encodeKeys);

    /// <summary>
    /// Undoes Encode as long as no unlisted key is itself a number of the list: "4" would be read
    /// as "ps".
    /// </summary>
    public static JsonTree Decode(JsonTree jt) => Rename(jt, decodeKeys);

    /// <summary>
    /// Fills a new tree and leaves the given one alone. Only keys change; values, inner trees among
    /// them, are passed on.
    /// </summary>
    private static JsonTree Rename(JsonTree jt, Dictionary<string, string> names)
    {
        JsonTree renamed = new JsonTree();
        foreach ((string key, object? value) in jt) renamed[names.GetValueOrDefault(key, key)] = value;
        return renamed;
    }

    private static IEnumerable<(string Long, string Short)> Numbered() =>
        s_keys.Select(static (key, i) => (key, (i + 1).ToString(CultureInfo.InvariantCulture)));
}
