/*
 * Holds ids in one table against the keys of another, driven by a list of references. For each
 * entry Run goes through the rows of the source table, Named takes the ids out of the column as
 * the entry's kind tells, and each id that the target lacks is reported on the row that names it.
 * A new reference of a known kind needs only a new entry. Ids that lie deeper in a skill's steps
 * are checked by SkillsAreWhole.
 */
namespace Dravo.Rules;

/// <summary>Every id that one table names stands in the other. "keys" means the members' names, "pairs" id and count.</summary>
[DataCheck]
internal sealed class ReferencesExist : IDataCheck
{
    /// <summary>
    /// Path is a member of the row itself, and Kind tells Named how to read it. The same column may
    /// be checked only against one target per entry.
    /// </summary>
    private static readonly (string Table, string Path, string Kind, string Target)[] s_references =
    [
        ("mainline_area", "dungeon_ids", "list", "dungeons"),
        ("dungeons", "level_ids", "list", "levels"),
        ("levels", "dungeon_id", "id", "dungeons"),
        ("levels", "area_id", "id", "mainline_area"),
        ("levels", "spawn_id", "id", "spawn"),
        ("levels", "camera", "list", "scene_camera"),
        ("levels", "common_drop", "triples", "item"),
        ("levels", "drop_item_ids", "list", "item"),
        ("levels", "first_pass_items", "pairs", "item"),
        ("spawn", "heros", "list", "object"),
        ("spawn", "monster_id", "id", "object"),
        ("spawn", "monster_factor", "keys", "property_desc"),
        ("object", "skill", "keys", "skill"),
        ("object", "n_cp", "keys", "property_desc"),
        ("object", "n_cp_grow", "keys", "property_desc"),
        ("object", "behavior_id", "id", "behavior"),
        ("object", "fragment_id", "id", "item"),
        ("object", "hero_speak", "list", "hero_speak"),
        ("object", "decompose_item", "pairs", "item"),
        ("skill", "skill_effect_id", "list", "effect"),
        ("skill", "shake_fx_id", "id", "fx"),
        ("effect", "fx_id", "id", "fx"),
        ("effect", "start_fx_id", "id", "fx"),
        ("effect", "hit_fx_id", "id", "fx"),
        ("effect", "attach_effect_id", "list", "effect"),
        ("effect", "cast_effect", "list", "effect"),
        ("effect", "end_effect", "list", "effect"),
        ("effect", "effect_id", "id", "effect"),
        ("effect", "skill_id", "id", "skill"),
        ("effect", "flow_id", "id", "effect_flow_tip"),
        ("effect", "effect_type", "id", "effect_buf_type"),
        ("fx", "hit_fx", "id", "fx"),
        ("item", "hero_id", "id", "object"),
        ("item", "n_cp", "keys", "property_desc"),
        ("item", "ig_box", "id", "item_group"),
        ("item", "special_box_item", "pairs", "item"),
        ("item", "need_item", "pairs", "item"),
        ("item_group", "items", "triples", "item"),
        ("resource_item", "item_list", "list", "item"),
        ("memory", "need_item", "pairs", "item"),
        ("memory", "n_cp_grow", "keys", "property_desc"),
        ("awake", "need_item", "pairs", "item"),
        ("enchant_grow", "need_item", "pairs", "item"),
        ("aureole", "star_level_ids", "list", "aureole_star"),
        ("aureole_star", "need_item", "pairs", "item"),
        ("tip", "t_type", "id", "tip_category"),
        ("nobility", "reward_items", "pairs", "item"),
        ("castle_resource", "wood_items", "triples", "item"),
        ("castle_resource", "money_items", "triples", "item"),
    ];

    public void Run(GameData data, Report report)
    {
        foreach ((string table, string path, string kind, string target) in s_references)
        {
            // Fetched once per entry, since all rows of the source table are held against the same
            // target.
            JsonTree rows = data.Tables.Table(target);
            foreach ((string id, object? row) in data.Tables.Table(table))
            {
                // A row may leave the column out, and then it names nothing. A misspelled path
                // looks just the same, so such an entry would check nothing.
                if (row is not JsonTree tree || !tree.HaveProperty(path)) continue;
                foreach (string named in Named(tree, path, kind))
                {
                    // An empty text means that nothing is named. An id that a row names twice is
                    // reported twice.
                    if (named.Length > 0 && !rows.ContainsKey(named)) report.Error(table, id, $"{path} names {named}, which table {target} lacks");
                }
            }
        }
    }

    /// <summary>
    /// Pairs and triples are flat lists with the id first in each group: of a, 2, b, 5 the pairs
    /// give a and b, at places 0 and 2, while triples take places 0, 3, 6. Any other kind, "list"
    /// among them, takes every member as an id.
    /// </summary>
    private static IEnumerable<string> Named(JsonTree row, string path, string kind) => kind switch
    {
        "id" => [row.GetString(path)],
        "keys" => row.GetSubJsonTree(path)?.Keys ?? [],
        "pairs" => row.GetStringList(path).Where((_, i) => i % 2 == 0),
        "triples" => row.GetStringList(path).Where((_, i) => i % 3 == 0),
        _ => row.GetStringList(path)
    };
}
