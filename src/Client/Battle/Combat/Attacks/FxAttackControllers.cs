/*
 * Each class here only hands its attack type's name to the base constructor and adds no behaviour
 * of its own.
 */
namespace Dravo.Client;

public sealed class FlyAttackController() : AttackController("fly");

public sealed class FlyColliderAttackController() : AttackController("fly_collider");

public sealed class FallAttackController() : AttackController("fall");

public sealed class ChainManyAttackController() : AttackController("chain_many");

public sealed class FlyManyAttackController() : AttackController("fly_many");
