/*
 * Holds the fixed names and limits that the client shares, among them layer names for raycasts and
 * the names by which game states are entered. A state name works only if it equals the name a
 * state class is marked with, since AddStates registers states under those marks and GotoState
 * looks them up by text. As constants, the values are copied into each assembly that uses them, so
 * a change needs all floors rebuilt.
 */
namespace Dravo.Client;

public sealed partial class GlobalManager
{
    /// <summary>
    /// Despite the prefix, RaycastLogicObject passes this as a layer name, which Layers.Number
    /// turns into a number; TAG_TERRAIN goes the same way.
    /// </summary>
    public const string TAG_LOGIC_OBJECT = "XObject";
    public const string TAG_TRIGGER_OBJECT = "Trigger";
    public const string TAG_TERRAIN = "Terrain";
    public const string TAG_RTT = "RTT";
    public const string TAG_UI = "UI";
    public const string TAG_CORPSE = "Corpse";
    public const string TAG_BOX = "Box";

    public const float MAX_RANK = 11;
    public const int MAX_LEVEL = 100;
    public const string MAIN_UI = "MainUI";
    public const string HERO_CONFIG_NAME = "object";
    public const string MONSTER_CONFIG_NAME = "object";
    public const bool hasMasterHero = true;
    public const string CHANGE_NATION_FLAG = "nation_change";
    public const string GET_NATION_INFO_FUNC = "userMgr/getAllNationUserInfo";

    /// <summary>
    /// StartUp enters this state first, and AddStates also makes it the default, so a class must be
    /// marked with this name.
    /// </summary>
    public const string SN_UPDATE = "Update";
    public const string SN_PLATFORM_LOGIN = "UserPlatformLogin";
    public const string SN_APP_BACKGROUND = "app_background";
    public const string SN_ROLE_CREATE = "RoleCreate";
    public const string SN_ROLE_SELECT = "RoleSelect";
    public const string SN_ENTER_SERVER = "EnterServer";
    public const string SN_CITY = "City";
    public const string SN_REGION_SELECT = "Region_Select";
    public const string SN_ARENA = "arena";
    public const string SN_TWM = "twm";
    public const string SN_BABEL = "Babel";
    public const string SN_FRIEND_COMBAT = "friend_combat";
    public const string SN_AUTO_COMBAT = "auto_combat";
    public const string SN_CASTLE_COMBAT = "castle_combat";
    public const string SN_RANK_ARENA_SIXTEEN = "rank_arena_sixteen";
    public const string SN_MAINLINE = "mainline";
    public const string SN_BLOOD_BATTLE = "blood_battle";
    public const string SN_UNION_BOSS = "union_boss";
    public const string SN_WORLD_BOSS = "world_boss";
    public const string SN_SKILL = "Skill";
    public const string SN_TEST_COMBAT_2 = "test_combat_2";
    public const string SN_ENDLESS = "endless";
    public const string SN_PLAYBACK = "playback";
    public const string SN_EDITOR = "editor";

    // Names without a state of their own: a switch to them lands in the default state.
    public const string SN_UNION_MINE_PVP = "union_mine_pvp";
    /// <summary>
    /// After a logged switch to such a name, cur_state_name is read from the state entered, not
    /// from the name asked for.
    /// </summary>
    public const string SN_COMBAT_TEST = "combat_test";
    public const string SN_SERVER_SELECT = "server_select";
    public const string SN_BIND_LOGIN = "bind_login";
    public const string SN_RANK_ARENA = "rank_arena";
    public const string SN_SERVER_MODE = "ServerMode";
}
