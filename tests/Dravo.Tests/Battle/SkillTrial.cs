/*
 * Runs a battle of three against three and records what happens in it. The constructor places and
 * quietens the fighters; Use or Provoke then sets something off, and Watch steps the battle and
 * has Note compare each fighter with its last known HP. Damage, Healing, Newcomers and HasSeen
 * read the sums and sets that Note fills, so they tell only of what was watched. The record grows
 * over the whole life of a trial, and each case needs a new one.
 */
namespace Dravo.Tests.Battle;

/// <summary>
/// One fighter uses one skill among wounded friends and quiet enemies, and everything that comes of it is written down: HP and
/// the effects that took hold of anybody.
/// </summary>
internal sealed class SkillTrial
{
    private const int Level = 30;
    /// <summary>
    /// Three fighters on each side. It must change together with the sides in the constructor,
    /// since Newcomers subtracts it.
    /// </summary>
    private const int Everybody = 6;

    private readonly FieldBattleState _battle;
    private readonly Dictionary<SceneObject, int> _hp = [];
    private readonly HashSet<SceneObject> _known = [];
    /// <summary>
    /// Ids are never taken out, so an effect that has ended by the time of the question still
    /// counts as seen.
    /// </summary>
    private readonly HashSet<string> _effects = [];

    public SkillTrial(string owner)
    {
        _battle = HeadlessBattle.Start(HeadlessBattle.Between(
            HeadlessBattle.Side("a", Level, owner, "100", "116"), HeadlessBattle.Side("b", Level, "101", "109", "117"), limit: 0));
        foreach (SceneObject fighter in _battle.GetAllHeros()) Field.Quieten(fighter);
        Place(Caster, 2, 8);
        // The enemies stand in columns 1 to 3 of the next row, with the middle one straight in
        // front of the caster.
        for (int i = 0; i < 3; i++) Place(_battle.GetHeroByUID($"b{i}")!, 1 + i, 9);
    }

    public SceneObject Caster => _battle.GetHeroByUID("a0")!;

    public int Damage { get; private set; }

    public int Healing { get; private set; }

    /// <summary>Fighters and things on the ground that weren't there at the start.</summary>
    public int Newcomers => _known.Count - Everybody;

    public bool HasSeen(string effect) => _effects.Contains(effect);

    /// <summary>
    /// Runs whole frames, rounded down, and stops early when the battle is over. Notes are taken
    /// after each step, so what comes and goes within a single step isn't seen.
    /// </summary>
    public void Watch(float seconds)
    {
        for (int steps = (int)(seconds / BattleTime.NominalFrame); steps > 0 && _battle.battleState == BATTLE_STATE.START; steps--)
        {
            _battle.StepOnce();
            foreach (SceneObject fighter in _battle.GetAllHeros().Concat(_battle.LandmineMgr)) Note(fighter);
        }
    }

    public void Use(string skill)
    {
        CombatController combat = Caster.GetCombatController()!;
        combat.CheckAddSkill(skill, Level); // a mount's
        foreach (SceneObject fighter in _battle.GetAllHeros())
        {
            // Three fifths of full HP leave room for healing and something to lose. Multiplying
            // first keeps the integer division exact enough: 1000 * 3 / 5 is 600, while 3 / 5
            // alone would be 0.
            fighter.GetPropController()!.SetInt("hp", fighter.GetCombatController()!.GetMaxHP() * 3 / 5, true);
            // Resets the last known HP, so that this wounding isn't booked as damage.
            _hp[fighter] = fighter.Hp();
        }
        if (combat.GetSkillType(skill) == SKILL_TYPE.RAGE_SKILL) combat.FillRage(true);
        // A refused cast would leave an empty record, so it fails here.
        Assert.NotNull(combat.UseSkill(skill));
    }

    /// <summary>Lets an event come about in the way in which it does in a battle.</summary>
    public void Provoke(string name)
    {
        SceneObject enemy = _battle.GetHeroByUID("b0")!;
        switch (name)
        {
            case "request_reborn":
                Caster.GetBehaviorController()!.OnDeath(enemy);
                break;
            case "teamate_die":
                // The dead are passed over, so a second call takes the other friend. First throws
                // when none is left.
                _battle.aPlayerFormation.First(friend => friend != Caster && !friend.IsDead()).GetBehaviorController()!.OnDeath(enemy);
                break;
            case "kill":
                enemy.GetBehaviorController()!.OnDeath(Caster);
                break;
            case "be_damage":
                Hit(enemy, 1);
                break;
            case "last_blood":
                Hit(enemy, 1_000_000);
                break;
            default:
                throw new ArgumentException($"nobody knows how to bring about {name}");
        }
    }

    private void Hit(SceneObject by, int damage) => ((XObjectEffect)by.Make(Caster, "Basic")).DoDirectDamage(Caster, damage, DAMAGE_TYPE.PHYSICAL_ATTACK, 0);

    private void Note(SceneObject fighter)
    {
        _known.Add(fighter);
        bool isFriend = !_battle.IsBPlayerHero(fighter);
        // A fighter seen for the first time is compared with itself and gives 0, so a summon's HP
        // isn't taken for healing.
        int change = fighter.Hp() - _hp.GetValueOrDefault(fighter, fighter.Hp());
        _hp[fighter] = fighter.Hp();
        // Only losses of enemies and gains of friends count. The change is the net of one step: 50
        // lost and 30 regained within it are booked as 20.
        if (change < 0 && !isFriend) Damage -= change;
        if (change > 0 && isFriend) Healing += change;
        foreach ((string _, XEffect effect) in fighter.GetEffectController()!.GetAllEffect()) _effects.Add(effect.effectID);
    }

    /// <summary>
    /// Column and row count from the grid's reference cell. The position is set first and the grid
    /// is then told where the fighter stands.
    /// </summary>
    private void Place(SceneObject fighter, int column, int row)
    {
        fighter.Position = GridManager.instance.GetGridCenter(GridManager.instance.GetRefPosGX() + column, GridManager.instance.GetRefPosGZ() + row);
        GridManager.instance.SetStandPos(fighter);
    }
}
