namespace Dravo.Rules;

/// <summary>What stands on the world map.</summary>
public enum CASTLE_TYPE { PLAYER = 1, RESOURCE = 2, CAVE_MONSTER = 4, UNION_MINE = 5, UNION_BOSS = 6, WORLD_BOSS = 7, BABEL = 10 }

/// <summary>Who marches: one player, a rally's leader, or somebody who joins one.</summary>
public enum RELATION_TYPE { SINGLE_PLAYER = 1, RALLY = 2, JOIN_JIJIE = 3 }

/// <summary>Where a march is.</summary>
public enum ATTACK_STATE { INVALID = 0, START_OUT = 1, ARRIVE = 2, RETURN_HOME = 4, GUARD = 5, GATHER = 6, MARCH_JOIN_RALY = 7 }
