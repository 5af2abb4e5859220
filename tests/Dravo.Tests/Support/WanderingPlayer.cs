/*
 * Makes up request bodies from values found in the player's record, the tables and earlier
 * replies, and leans towards combinations that were accepted before. A caller takes a path from
 * Next and a body from AnythingFor, sends it and hands the reply to Hear before asking for another
 * body, because Hear files the choices that the latest AnythingFor left in _from. AnythingFor
 * picks a place for each parameter name, and Value turns that place into a value. Hear feeds the
 * pools that those places draw on: _seen, the _near list of the request's area, _worked and
 * _known.
 */
using Dravo.Server;

namespace Dravo.Tests.Support;

/// <summary>
/// A player who asks for anything that can be asked for, with values that he has seen somewhere: in his record, in answers, in the tables.
/// He learns which of them fit, and goes on with what has just worked.
/// </summary>
internal sealed class WanderingPlayer(GameTables tables, Func<JsonTree> record, Dice dice)
{
    /// <summary>
    /// Bounds each list in _seen and, after each answer, the list of an area; the oldest values go
    /// first.
    /// </summary>
    private const int MostSeen = 60;
    /// <summary>
    /// Half of the draws from "near" look only at this many of the newest values.
    /// </summary>
    private const int JustSeen = 5;

    /// <summary>Where the values of a request are found: "own" is a place in his record, "table" has its rows, "seen" what answers call so, "same" the value that has just worked.</summary>
    private static readonly Dictionary<string, string> s_places = new()
    {
        ["id"] = "own:activity own:items.*.id own:hero.*.id table:object table:title table:online_reward table:gift_package table:resource_item seen:id seen:uid 1 2 3",
        ["uid"] = "seen:uid own:friend.friends own:friend.requests",
        ["hero_uid"] = "own:hero",
        ["hero_id"] = "own:hero.*.id",
        ["item_id"] = "own:items.*.id table:item table:shop seen:id",
        ["item_uid"] = "own:items",
        ["opponent_uid"] = "seen:uid seen:opponent_uid",
        ["count"] = "1 1 2 10",
        ["level"] = "1 2 5 20",
        ["level_id"] = "table:dungeons table:mainline 1 2 3 10",
        ["area_id"] = "table:mainline_area",
        ["dungeon_id"] = "1 2",
        ["type"] = "1 2 3 common boss",
        ["skill_id"] = "own:hero.*.skill table:college_skill table:war_temple_skill table:rd_skill_upgrade table:skill",
        ["relation_uid"] = "seen:uid seen:relation_uid",
        ["castle_uid"] = "seen:uid seen:t_uid",
        ["boss_uid"] = "seen:uid",
        ["room_uid"] = "seen:uid seen:room_uid",
        ["report_uid"] = "seen:report_uid seen:uid",
        ["target_uid"] = "seen:uid",
        ["jijie_uid"] = "seen:uid seen:jijie_uid",
        ["gid"] = "seen:gid seen:uid",
        ["mem_uid"] = "seen:uid",
        ["req_uid"] = "seen:uid",
        ["player_uid"] = "seen:uid",
        ["mail_uid"] = "own:mails own:mail seen:uid",
        ["who"] = "seen:uid",
        ["mode"] = "mainline arena babel castle twm blood_battle 1 2",
        ["index"] = "1 2 3 4 5",
        ["quality"] = "1 2",
        ["times"] = "1 2 10",
        ["text"] = "Hello",
        ["name"] = "name",
        ["name2"] = "name",
        ["union_name"] = "name",
        ["title"] = "Hello",
        ["words"] = "Hello",
        ["slot_id"] = "0 1 2 3 4 5 6",
        ["slot_group"] = "A D 1 2 3",
        ["gem_slot"] = "1 2",
        ["gem_id"] = "own:items.*.id",
        ["target_gem_id"] = "own:items.*.id table:item",
        ["rune_id"] = "own:items.*.id table:item",
        ["package_id"] = "own:gift_package seen:package_id seen:id table:gift_package table:vip_shop_discount",
        ["shop_id"] = "table:mall own:shop seen:shop_id 1 2 3",
        ["mall"] = "table:mall own:shop",
        ["box_index"] = "1 2 3",
        ["box_id"] = "1 2 3",
        ["vip_level"] = "1 2 3 4 5 6",
        ["wave"] = "1 2 10",
        ["time_type"] = "1 2 3",
        ["task_id"] = "table:hero_awake_task",
        ["task_type"] = "own:tasks",
        ["speed_up_type"] = "1 2 3 4 5 6 7 8",
        ["cost_type"] = "1 2",
        ["skin_id"] = "table:skin own:skin",
        ["select_id"] = "table:item own:items.*.id",
        ["res_name"] = "wood water crystal",
        ["rank_type"] = "level cp wz_stars wz_cp",
        ["category"] = "nation world",
        ["pp_id"] = "table:actor_icon",
        ["zone_id"] = "1 2",
        ["out_count"] = "1 2",
        ["no"] = "1 2 3",
        ["mount_type"] = "table:mount_type",
        ["memory_id"] = "table:memory",
        ["lottery_id"] = "table:lottery",
        ["logo"] = "guild_logo_1 guild_logo_2",
        ["form_id"] = "table:form",
        ["ex_id"] = "0 6 12",
        ["channel"] = "world guild",
        ["battle_index"] = "0 1 2",
        ["activity_id"] = "own:activity seen:id",
        ["type_id"] = "a b",
        ["result"] = "success success fail",
        ["types"] = "types",
        ["hero_uids"] = "hero_uids",
        ["team"] = "team",
        ["teams"] = "teams",
        ["formation"] = "formation",
        ["f"] = "formation",
        ["hero_use_info"] = "hero_use_info",
        ["items"] = "items",
        ["params"] = "params",
        ["free"] = "true false",
        ["multi"] = "true false",
        ["consec_ten"] = "true false",
        ["auto_join"] = "true false",
        ["diamond"] = "0",
        ["save_condition"] = "none",
        ["select_result"] = "0 1 2",
        ["tag"] = "1",
        ["ad_type"] = "point",
        ["produceCount"] = "1 5",
    };

    /// <summary>Where some requests find what hardly anything else is good for.</summary>
    private static readonly Dictionary<string, string> s_special = new()
    {
        ["item/openRandomBox item_id"] = "rows:item.ig_box",
        ["item/openRewardBox item_id"] = "rows:item.special_box_item",
        ["item/openRewardBox select_id"] = "lists:item.special_box_item",
        ["item_craft/combine item_id"] = "rows:item.compose_group",
        ["item/useActorExpMultiItem item_id"] = "rows:item.exp rows:item.mins",
        ["item/useExpItem item_id"] = "rows:item.exp",
        ["castle/accelerate item_id"] = "rows:item.accelerate_mins",
        ["buff/buyBuff item_id"] = "rows:item.mins",
        ["alchemy/openAlchemyBox item_id"] = "lists:alchemy.need_item_id",
        ["hero/activate id"] = "rows:object.fragment_id",
        ["gift_package/wantToBuy package_id"] = "own:gift_package.package.*.id",
        ["vip_shop/buy package_id"] = "own:vip_shop.package own:shop.vip_shop.package",
        ["activity id"] = "table:activity",
        ["activity activity_id"] = "table:activity",
        ["arena opponent_uid"] = "near",
        ["twm opponent_uid"] = "near own:twm.match.opponents.*.uid",
        ["rank_arena opponent_uid"] = "near",
        ["friend opponent_uid"] = "own:friend.friends people",
        ["friend uid"] = "own:friend.friends own:friend.requests own:friend.my_requests own:friend.suggest_friend.friends people",
        ["guild mem_uid"] = "people near",
        ["guild req_uid"] = "people near",
        ["guild gid"] = "near",
        ["babel/reqTakeBigRewards level_id"] = "rows:babel.big_rewards",
        ["guild_match gid"] = "own:guild.gid near",
        ["monster boss_uid"] = "near",
        ["guild_match room_uid"] = "near",
        ["castle castle_uid"] = "near people",
        ["castle target_uid"] = "near people",
        ["castle relation_uid"] = "near",
        ["castle jijie_uid"] = "near",
        ["equip item_uid"] = "pieces",
        ["gem gem_id"] = "gems",
        ["gem target_gem_id"] = "gems",
        ["rune rune_id"] = "runes",
        ["skin skin_id"] = "own:skin.skins",
        ["ride skill_id"] = "own:ride_skill",
        ["res_exchange id"] = "own:res_exchange.package own:res_exchange.package.*.id",
        ["prison hero_uid"] = "own:prison.my_captive own:prison.captive",
        ["war_temple skill_id"] = "table:war_temple_skill",
        ["town skill_id"] = "own:town.college.res.skill own:town.college.war.skill",
        ["memory memory_id"] = "1 2 3 4 5 6",
        ["title/activateTitle id"] = "own:title.title_list",
        ["rune/install slot_id"] = "0 1 2 3 4 5",
        ["mail/takeMail mail_uid"] = "near",
        ["awake/setCurrentTask task_id"] = "table:hero_awake_task",
    };

    /// <summary>
    /// Keyed by the whole place with its prefix, so "table:item" and "rows:item.exp" are kept
    /// apart.
    /// </summary>
    private readonly Dictionary<string, string[]> _tables = [];
    /// <summary>
    /// By field name, the texts that answers gave under it, without duplicates and with the newest
    /// last.
    /// </summary>
    private readonly Dictionary<string, List<string>> _seen = [];

    /// <summary>By the first part of a request, whom and what its answers have named.</summary>
    private readonly Dictionary<string, List<string>> _nearOf = [];
    /// <summary>
    /// The list of the area in hand. Hear makes it the one stored in _nearOf, so that Note can add
    /// to it; for an area not heard of yet, AnythingFor uses an empty one that isn't stored.
    /// </summary>
    private List<string> _near = [];
    private string _last = "";
    /// <summary>
    /// By parameter name, the value in the latest accepted body that had it, whatever the request
    /// was; the place "same" reads it.
    /// </summary>
    private readonly Dictionary<string, object?> _worked = [];

    /// <summary>By request, what has answered to it before: the place of each value.</summary>
    private readonly Dictionary<string, List<Dictionary<string, (string Place, object? Value)>>> _known = [];

    /// <summary>
    /// The place and value chosen for each name by the latest AnythingFor, including names whose
    /// value was null. Since it covers all of s_places, a stored way can be indexed by any of those
    /// names.
    /// </summary>
    private Dictionary<string, (string Place, object? Value)> _from = [];

    /// <summary>Uids of others whom he knows.</summary>
    public IReadOnlyList<string> People { get; set; } = [];

    /// <summary>
    /// Falls back to the usual number when the variable is missing or isn't a whole number that
    /// fits an int.
    /// </summary>
    public static int Setting(string name, int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), System.Globalization.CultureInfo.InvariantCulture, out int given) ? given : usual;

    /// <summary>
    /// Compares the whole part before the first slash, so "item/useExpItem" and
    /// "item_craft/combine" differ. Both paths need a slash: without one IndexOf gives -1 and the
    /// slice throws.
    /// </summary>
    public static bool AreOfOneKind(string path, string other) => path.AsSpan(0, path.IndexOf('/')).SequenceEqual(other.AsSpan(0, other.IndexOf('/')));

    /// <summary>Mostly he stays with what he is doing.</summary>
    public string Next(string[] paths) => _last = _last.Length > 0 && dice.Below(2) == 0 ? OneOf([.. paths.Where(path => AreOfOneKind(_last, path))]) : OneOf(paths);

    /// <summary>A request's values, most of which it doesn't read.</summary>
    public (string Key, object? Value)[] AnythingFor(string path)
    {
        // In seven cases of ten he repeats one of the ways that have worked for this path, if
        // there are any; otherwise known is null and each value is drawn afresh.
        Dictionary<string, (string Place, object? Value)>? known = _known.TryGetValue(path, out var ways) && dice.Below(10) < 7 ? ways[dice.Below(ways.Count)] : null;
        string area = path.Split('/')[0];
        // Must be set before the loop, because Value reads it for "near".
        _near = _nearOf.GetValueOrDefault(area) ?? [];
        _from = [];
        List<(string Key, object? Value)> body = [];
        foreach (var (name, places) in s_places)
        {
            // A known way keeps its place nine times in ten; the tenth draw tries something else.
            // A fresh draw takes "same" one time in four if the name has worked anywhere, or else
            // one word of a list: the entry for path and name wins over that for area and name,
            // and that over s_places. For "item/useExpItem" and item_id this is "rows:item.exp".
            // Repeated words weigh more: "1 1 2 10" gives 1 in half of the draws.
            string place = known is not null && dice.Below(10) > 0 ? known[name].Place
                : _worked.ContainsKey(name) && dice.Below(4) == 0 ? "same" : OneOf((s_special.GetValueOrDefault($"{path} {name}") ?? s_special.GetValueOrDefault($"{area} {name}") ?? places).Split(' '));
            // Half of the time a known way also lends its exact value. A null, as from a pool that
            // is still empty, is left out of the body but recorded in _from.
            object? value = known is not null && dice.Below(2) == 0 ? known[name].Value : Value(name, place);
            _from[name] = (place, value);
            if (value is not null) body.Add((name, value));
        }
        // Some values only fit together.
        object? Of(string name) => body.LastOrDefault(one => one.Key == name).Value;
        // The ids of a level's dungeon and area are cut from its own id, so that the three agree:
        // level "1203" gives dungeon "12" and area "1". More than three characters are needed for
        // the area not to be empty. The pairs come after those of the loop, and aren't in _from,
        // so a known way works them out anew.
        if (area == "mainline" && OneOf([.. Own(["mainline", "areas", "*", "dungeons", "*", "levels"], record())]) is { Length: > 3 } level && dice.Below(3) > 0)
            body.AddRange([("level_id", level), ("dungeon_id", level[..^2]), ("area_id", level[..^3])]);
        // The skill is taken from the hero whom the body names, since one drawn by itself would
        // mostly belong to another hero.
        if (area == "skill") body.Add(("skill_id", OneOf([.. Own(["hero", $"{Of("hero_uid")}", "skill"], record())])));
        // The choice has to come from the list of the very box in the body; an unknown box gives
        // an empty list and so null.
        if (path == "item/openRewardBox") body.Add(("select_id", OneOf([.. tables.Row<ItemRow>($"{Of("item_id")}")?.SpecialBoxItem ?? []])));
        return [.. body];
    }

    /// <summary>He learns from every answer.</summary>
    public void Hear(string path, (string Key, object? Value)[] body, JsonTree reply)
    {
        // Creates and stores the area's list at its first answer, before Harvest fills it through
        // Note.
        _near = _nearOf.TryGetValue(path.Split('/')[0], out var near) ? near : _nearOf[path.Split('/')[0]] = [];
        Harvest("", reply);
        // Note doesn't bound this list, so it is cut here once the whole answer has been read,
        // from the front, where the oldest stand.
        if (_near.Count > MostSeen) _near.RemoveRange(0, _near.Count - MostSeen);
        // Refused requests still teach him names and uids through Harvest, but their values don't
        // count as having worked.
        if (reply.GetString("errorCode") != "ok") return;
        foreach (var (key, value) in body) _worked[key] = value;
        if (!_known.TryGetValue(path, out var ways)) _known.Add(path, ways = []);
        // Keeps eight ways for a path; a ninth replaces one picked by the dice, so that newer ways
        // keep coming in.
        if (ways.Count < 8) ways.Add(_from);
        else ways[dice.Below(8)] = _from;
    }

    /// <summary>
    /// Walks down an answer, where name is the key that the value stands under; the entries of a
    /// list go by the list's own name. Only texts of 1 to 59 characters are noted, so ids given as
    /// numbers are passed over.
    /// </summary>
    private void Harvest(string name, object? value)
    {
        switch (value)
        {
            case JsonTree tree:
                foreach (var (key, below) in tree)
                {
                    // Uids are often keys rather than values, and are told by shape alone: more
                    // than five characters, no dot, and a tree below. The dot rules out keys that
                    // are paths, as in change sets.
                    if (below is JsonTree && key.Length > 5 && !key.Contains('.')) Note("uid", key);
                    Harvest(key, below);
                }
                break;
            case System.Collections.IList list:
                foreach (object? one in list) Harvest(name, one);
                break;
            case string text when text.Length is > 0 and < 60 && (name.EndsWith("uid", StringComparison.Ordinal) || name.EndsWith("id", StringComparison.Ordinal)):
                Note(name, text);
                // Noted under the general name too, so that a "room_uid" can also be found by
                // "seen:uid".
                if (name.EndsWith("uid", StringComparison.Ordinal)) Note("uid", text);
                break;
        }
    }

    private void Note(string name, string value)
    {
        if (!_seen.TryGetValue(name, out List<string>? values)) _seen.Add(name, values = []);
        // Removing before adding moves a known value to the end, which keeps the list ordered by
        // when a value was last heard.
        values.Remove(value);
        values.Add(value);
        // Uids that begin with 'h' stay out of the area's list but remain in _seen.
        if (name == "uid" && !value.StartsWith('h'))
        {
            _near.Remove(value);
            _near.Add(value);
        }
        if (values.Count > MostSeen) values.RemoveAt(0);
    }

    /// <summary>
    /// Turns a place into a value by its prefix, or by the word itself if it has none. Null means
    /// that nothing was found there, or that the parameter is to be left out.
    /// </summary>
    private object? Value(string name, string place)
    {
        if (place == "same") return _worked.GetValueOrDefault(name);
        if (place.StartsWith("own:", StringComparison.Ordinal)) return OneOf([.. Own(place[4..].Split('.'), record())]);
        if (place.StartsWith("table:", StringComparison.Ordinal)) return OneOf(Rows(place, () => tables.Table(place[6..]).Keys));
        // The ids of those rows whose column holds something: "rows:item.exp" gives the items with
        // an exp that is neither missing, empty nor 0.
        if (place.StartsWith("rows:", StringComparison.Ordinal) && place[5..].Split('.') is [var table, var column])
            return OneOf(Rows(place, () => tables.Table(table).Keys.Where(id => tables.Row(table, id)!.GetObject(column) is not (null or "" or 0 or 0L))));
        // Here the column's contents are the values, not the row ids; a column may hold a single
        // text or a list of them.
        if (place.StartsWith("lists:", StringComparison.Ordinal) && place[6..].Split('.') is [var from, var list])
            return OneOf(Rows(place, () => tables.Rows(from).SelectMany(row => row.GetObject(list) is string one ? [one] : row.GetStringList(list))));
        // The inner throw limits how far back the outer one may reach, which favours what was
        // heard last: of two values the newer comes up three times in four, given even dice.
        if (place.StartsWith("seen:", StringComparison.Ordinal)) return _seen.TryGetValue(place[5..], out List<string>? seen) ? seen[^(1 + dice.Below(1 + dice.Below(seen.Count)))] : null;
        // Words without a prefix. The last arm takes any other word literally and makes it an int
        // if it reads as one, so level "20" becomes 20; for id, type, mall, slot_group and
        // task_type it stays text, so type "1" remains "1".
        return place switch
        {
            "near" => OneOf([.. dice.Below(2) == 0 ? _near : _near.TakeLast(JustSeen)]),
            "people" => OneOf([.. People]),
            "pieces" => OneOf([.. Own(["items"], record()).Where(uid => tables.Row<ItemRow>(record().GetString($"items.{uid}.id"))?.Type == 2)]),
            "gems" => OneOf([.. Own(["items", "*", "id"], record()).Where(static id => id.StartsWith('G'))]),
            "runes" => OneOf([.. Own(["items", "*", "id"], record()).Where(static id => id.StartsWith("rune_", StringComparison.Ordinal))]),
            "name" => $"Name {dice.Below(1000)}",
            "true" => true,
            "false" => false,
            "none" => null,
            "types" => new List<object?> { OneOf(["castle", "monster", "wood", "water", "crystal", "5", "10", "19"]) },
            "hero_uids" => Heroes(3).Keys.ToList<object?>(),
            "team" => Heroes(5),
            "teams" => Trees.Of(("0", Heroes(5))),
            "formation" => Trees.Of(("0", Trees.Of(("heroes", Heroes(5))))),
            "items" => Trees.Of((OneOf([.. Own(["items"], record())]) ?? "x", 1)),
            "hero_use_info" => dice.Below(2) == 0 ? Trees.Of((OneOf([.. Own(["items", "*", "id"], record())]) ?? "x", Trees.Of(("itemAdd", 1)))) : Trees.Of((OneOf([.. Own(["hero"], record())]) ?? "x", 1)),
            "params" => dice.Below(2) == 0 ? Trees.Of(("diamond", dice.Below(100))) : Trees.Of(("item_id", OneOf([.. Own(["items", "*", "id"], record())])), ("item_count", 1)),
            _ => int.TryParse(place, out int number) && name is not ("id" or "type" or "mall" or "slot_group" or "task_type") ? number : place,
        };
    }

    /// <summary>
    /// Runs find only the first time a place is asked for, which spares going through a table for
    /// each request; the rows are taken not to change during this player's life.
    /// </summary>
    private string[] Rows(string place, Func<IEnumerable<string>> find)
    {
        if (!_tables.TryGetValue(place, out string[]? rows)) _tables.Add(place, rows = [.. find()]);
        return rows;
    }

    /// <summary>
    /// Picks one to most heroes, or none if the record has none. Adding 0 to 29 to the level mixes
    /// the order but favours the strong: a hero of level 50 still comes before one of level 20,
    /// which reaches 49 at best.
    /// </summary>
    private JsonTree Heroes(int most)
    {
        JsonTree team = new JsonTree();
        foreach (string hero in Own(["hero"], record()).OrderByDescending(hero => record().GetInt($"hero.{hero}.level") + dice.Below(30)).Take(1 + dice.Below(most))) team[hero] = new JsonTree();
        return team;
    }

    /// <summary>
    /// Follows a path down the record, where "*" goes into each subtree. A path that ends at a tree
    /// gives its keys, one that ends at a text gives that text, and anything else gives nothing.
    /// With one item "a" whose id is "G1", the path "items" gives "a" and "items.*.id" gives "G1".
    /// </summary>
    private static IEnumerable<string> Own(string[] path, JsonTree tree)
    {
        if (path.Length == 0) return tree.Keys;
        if (path[0] == "*") return tree.Values.OfType<JsonTree>().SelectMany(below => Own(path[1..], below));
        return tree.GetObject(path[0]) switch
        {
            JsonTree below => Own(path[1..], below),
            string text when path.Length == 1 => [text],
            _ => [],
        };
    }

    /// <summary>
    /// An empty array gives the default, null for texts, instead of throwing; AnythingFor's loop
    /// then leaves the parameter out.
    /// </summary>
    private T OneOf<T>(T[] values) => values.Length == 0 ? default! : values[dice.Below(values.Length)];
}
