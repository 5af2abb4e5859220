/*
 * Binds buttons of the test window to server commands and clock shifts by means of tables, and
 * turns a table row into a request. OnStart walks both tables and gives each button a listener. A
 * click then reads the input fields its row names, builds a JSON command and hands it to the
 * player's test controller. The reply arrives in a callback, where a few commands have a follow-up
 * on the client. Without a main actor there is no controller, and a click sends nothing.
 */
namespace Dravo.Client;

/// <summary>What the buttons send. "level:level" sends the number in a field, "id=item_id" its text.</summary>
public sealed partial class UITest
{
    /// <summary>
    /// Button must be the name of a widget in the window, because OnStart looks it up by that name.
    /// Keys is a comma-separated list with the command's property to the left of the sign and the
    /// input field to the right; an empty string sends the name alone. With "12" and "5" typed, the
    /// add_item row becomes name "addItem", id "12" as text and count 5 as a number.
    /// </summary>
    private static readonly (string Button, string Command, string Keys)[] s_commands =
    [
        ("get_all_heros", "activateAllHeros", ""), ("hero_full_level", "setHeroLevel", "level:level"),
        ("hero_full_quality", "setHeroQuality", "quality:quality"), ("full_star", "setHeroStar", "star_level:star_level"),
        ("hero_full_skill", "activateAllSkills", "level:level"), ("skin", "setSkin", "quality:quality"), ("full_rune", "setRune", "quality:quality"),
        ("full_equip", "full_equip", "quality:quality"), ("full_enchant", "full_enchant", "level:level"), ("full_aureole", "setAureole", "level:level"),
        ("full_war_temple_skill", "fullWarTempleSkill", "quality:quality"), ("ReEquipUpgrade", "reEquipUpgrade", ""),
        ("add_item", "addItem", "id=item_id,count:item_count"), ("giftPackage", "refreshGiftPackage", ""),
        ("levelUpBuilding", "levelUpBuilding", "id=Building,level:BuildingLevel"), ("reset_vip_shop", "refresh_vip_shop", ""),
        ("world_currency", "addWorldItem", "id=world_currency_name,count:world_currency_count"), ("add_boss_score", "addBossScore", "count:boss_score"),
        ("activateMainline", "activateAllMainline", ""), ("SetEndlessStartWave", "setEndlessStartWave", "level:level"),
        ("fullBabelLevel", "fullBabelLevel", ""), ("ClearBabel", "clearBabel", ""), ("ResetTWM", "resetTwm", ""),
        ("refreshWBoss", "refreshWBoss", ""), ("kill_world_boss", "killWorldBoss", ""), ("refreshUBoss", "refreshUBoss", ""),
        ("refresh_union_mine", "refreshUnionMine", ""), ("recommend_friends", "forceRecommendFriend", ""), ("force_add_friends", "forceAddFriend", ""),
        ("sys_msg", "add_system_msg", ""), ("del_actor", "delActor", ""),
    ];

    private static readonly (string Button, int Seconds)[] s_clock =
        [("forward", 3600), ("forward1", 60), ("forward2", 86400), ("back", -3600), ("back1", -60), ("back2", -86400)];

    /// <summary>
    /// The position is what a tester types into "combatMode": 0 is arena, 8 is rank_arena_stage. A
    /// number outside 0 to 8 throws, so a new mode belongs at the end if the known numbers are to
    /// stay.
    /// </summary>
    private static readonly string[] s_reportModes =
        ["arena", "mainline", "babel", "castle", "world_boss", "nobility", "endless", "rank_arena_score", "rank_arena_stage"];

    public static IEnumerable<string> CommandButtons => s_commands.Select(static one => one.Button);

    private string Text(string field) => xWidget<InputField>(field)!.Text;

    /// <summary>A field without a number ends the click; its error is logged.</summary>
    private int Number(string field) => int.Parse(Text(field), CultureInfo.InvariantCulture);

    private void Send(string button, string name, string keys)
    {
        JsonTree command = JsonTree.Create("name", name);
        // Dropping empty entries lets a row without keys skip the loop; an empty key would have no
        // second part to read.
        foreach (string key in keys.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = key.Split(':', '=');
            // A bad number throws here, before the command is handed over, so nothing half-filled
            // is sent.
            command[parts[0]] = key.Contains(':') ? Number(parts[1]) : Text(parts[1]);
        }
        if (button == "sys_msg") command["text"] = "SPRING IS COMMING.ATTENTION!";
        // The button goes along with the callback because OnDone tells the cases apart by button,
        // not by command name.
        Controller?.ExecTestCmd(command, reply => OnDone(button, reply));
    }

    private static void OnDone(string button, JsonTree reply)
    {
        if (button == "del_actor") GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, new JsonTree());
        else if (button == "ReEquipUpgrade") Log.Info($"=========== old_tcp: {reply.GetString("info.old_t_cp")} ================");
    }

    /// <summary>From then on every countdown follows the moved time.</summary>
    private static void MoveClock(int seconds) => Controller?.ExecTestCmd(JsonTree.Create("name", "modify_time", "seconds", seconds), reply =>
    {
        // A reply without "info" leaves the clock as it was.
        if (reply.HaveProperty("info")) TimeMgr.instance!.SyncServerTime(reply.GetTime("info"));
    });
}
