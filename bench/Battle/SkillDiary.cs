/*
 * Prints what skills say and what they do, in a form that can be compared between runs. Write
 * walks the owners in the tables, picks the skills not told before, prints the game's own
 * description and hands the skill to Try. Try plays a fresh battle for it with a fixed seed, notes
 * the fighters after every step and returns a line for those to whom something happened. The notes
 * are kept in one Diary a fighter, which counts while the battle runs and makes words of the
 * counts only at the end.
 */
using System.Globalization;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Bench.Battle;

/// <summary>
/// Lets each skill work once among wounded fighters and writes beside its text whom it reached, how hard and for how long; above them, how the page
/// of a level says that their owner fights. It judges nothing: kept from before a change, "diff" shows what has to be read again.
/// </summary>
internal static class SkillDiary
{
    private const int Level = 60, SkillLevel = 1, Seed = 7;
    /// <summary>
    /// The owner with this id is also tried with the skills of the mounts, which come from RideRow
    /// and not from the owner's own list.
    /// </summary>
    private const string Host = "139";

    /// <summary>
    /// With the owner in front these make a side of six. An owner who is listed here is not
    /// doubled, so that side then has five; the foes are thinned in the same way.
    /// </summary>
    private static readonly string[] s_friends = ["100", "109", "117", "127", "133"];

    /// <summary>Tansy and Mimi are among them: two bosses do nothing without them.</summary>
    private static readonly string[] s_foes = ["101", "108", "118", "124", "131", "135"];

    /// <param name="wanted">Parts of skills' names; none means all.</param>
    public static void Write(string[] wanted)
    {
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        GameTables tables = ConfigManager.tables;
        HashSet<string> known = [];
        foreach (ObjectRow owner in tables.Rows<ObjectRow>().Where(static row => row.Type is "hero" or "master" or "monster" or "boss"))
        {
            IEnumerable<string> skills = (owner.Skill ?? JsonTree.Empty).Keys;
            if (owner.Id == Host) skills = skills.Concat(tables.Rows<RideRow>().Select(static mount => mount.SkillId));
            // known.Add must stay the last condition: it marks a skill as told, and a skill that
            // the wanted names leave out must not be marked. A skill shared by several owners
            // appears under the first of them.
            SkillRow[] rows = [.. skills.Distinct().Select(id => tables.Need<SkillRow>(id))
                .Where(row => (wanted.Length == 0 || wanted.Any(row.Name.Contains)) && known.Add(row.Id))];
            if (rows.Length == 0) continue;
            Console.WriteLine($"\n{Localization.Get(owner.Name2)}{(owner.Type is "hero" or "master" ? "" : $": {Localization.Get(owner.Name2 + "_way")}")}");
            foreach (SkillRow row in rows)
            {
                string text = TagParser.instance.ParseSkillDesc(Plain(row.Id).As<SkillRecord>(), Localization.Get(row.Desc));
                // The beginning is cut off by its length, eight characters, without a look at what
                // it says, so names have to begin with it.
                Console.WriteLine($"  {row.Name["s_skill_".Length..]}: {text}");
                foreach (string line in Try(owner.Id, row.Id)) Console.WriteLine("    " + line);
            }
        }
    }

    /// <summary>
    /// Both the description and the battle take their record from here, so the text and the deeds
    /// are of the same skill level.
    /// </summary>
    private static JsonTree Plain(string skill) => JsonTree.Create("skill_id", skill, "usable", true, "level", SkillLevel);

    private static IEnumerable<string> Try(string owner, string id)
    {
        // The owner goes first because he is looked up as "a0" from here on.
        JsonTree mine = HeadlessBattle.Side("a", Level, [owner, .. s_friends.Where(one => one != owner)]);
        JsonTree theirs = HeadlessBattle.Side("b", Level, s_foes.Where(one => one != owner));
        foreach (JsonTree fighter in mine.GetSubJsonTree("team")!.Values.Concat(theirs.GetSubJsonTree("team")!.Values).Cast<JsonTree>())
        {
            string basic = ConfigManager.tables.Need<ObjectRow>(fighter.GetString("id")).Skill!.Keys.First();
            // The whole skill list is replaced by the first skill alone, so that no other skill of
            // a fighter blurs the result. Only "a0" gets the tested one besides; if that is his
            // first skill, the entry is merely written again.
            fighter["skill"] = JsonTree.Create(basic, Plain(basic));
            if (fighter.GetString("uid") == "a0") fighter.GetSubJsonTree("skill")![id] = Plain(id);
        }
        FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(mine, theirs, Seed, limit: 0));
        // This comes before the approach, so that the tested skill is not spent before the diary
        // begins.
        foreach (SceneObject fighter in battle.GetAllHeros()) fighter.GetBehaviorController()!.SetAutoUseSkill(false);
        battle.Run(7); // to where they fight
        foreach (SceneObject fighter in battle.GetAllHeros()) fighter.GetBehaviorController()!.SetNoMove(true);
        SceneObject me = battle.GetHeroByUID("a0")!, foe = battle.GetHeroByUID("b0")!;
        CombatController combat = me.GetCombatController()!;
        // Read before the skill is used, so that a skill which raises attack does not change the
        // measure of its own blows.
        float attack = combat.GetCombatProps().GetFloat("attack");
        int place = 0;
        Dictionary<SceneObject, Diary> diaries = [];
        // A fighter seen for the first time only gets a diary, with his present health as the
        // start; blows and effects count from the next call. Somebody who joins during the battle
        // is taken up in the same way.
        void Note()
        {
            foreach (SceneObject fighter in battle.GetAllHeros())
                if (diaries.TryGetValue(fighter, out Diary? diary)) diary.Note(fighter);
                else diaries[fighter] = new Diary(fighter, me, attack);
        }
        foreach (SceneObject fighter in battle.GetAllHeros())
        {
            // Places 0 to 6 get 90, 40, 60, 80, 30, 50 and 70 percent; place 7 begins again with
            // 90.
            int left = 90 - 10 * (place++ * 5 % 7); // everybody another share, so that "weakest" means somebody
            fighter.GetPropController()!.SetInt("hp", fighter.GetCombatController()!.GetMaxHP() * left / 100, true);
        }
        // The diaries open after the wounds are dealt, or these would be counted as blows.
        Note();
        if (combat.GetSkillType(id) == SKILL_TYPE.STATE_SKILL)
        {
            // What such skills wait for: a blow, a friend who faints, the owner's own end.
            Hit(me, foe, 1);
            battle.GetHeroByUID("a2")!.GetBehaviorController()!.OnDeath(foe);
            Watch(3);
            // The deadly blow waits three seconds, so that what the first two events set off is
            // noted before it.
            Hit(me, foe, 100_000_000);
        }
        else
        {
            // Rage has to be full before the skill is called.
            if (combat.GetSkillType(id) == SKILL_TYPE.RAGE_SKILL) combat.FillRage(true);
            combat.UseSkill(id);
        }
        Watch(9);
        // The battle is over by now; only the wording of the lines waits until the caller reads
        // them.
        return diaries.Values.Select(static diary => diary.Tell()).Where(static line => line.Length > 0);

        void Watch(float seconds)
        {
            // Part of a step is dropped, and a battle that ends early ends the watch too.
            for (int steps = (int)(seconds / BattleTime.NominalFrame); steps > 0 && battle.battleState == BATTLE_STATE.START; steps--)
            {
                battle.StepOnce();
                Note();
            }
        }
    }

    private static void Hit(SceneObject target, SceneObject by, int amount) => CombatController.DoDamage(target, new DamageContext
    {
        attacker = by,
        attackerUID = by.GetPropController()!.GetString("uid"),
        attacker_cp = by.GetCombatController()!.GetCombatProps(),
        camp = by.GetCombatController()!.camp,
        damageType = DAMAGE_TYPE.PHYSICAL_ATTACK,
        directDmgValue = amount,
    }, 1);

    /// <summary>What happened to one fighter.</summary>
    private sealed class Diary
    {
        private readonly string _name;
        private readonly float _attack;
        private readonly List<int> _blows = [], _heals = [];
        private readonly Dictionary<string, int> _steps = [];
        /// <summary>
        /// Health at the last look; the next look is compared with it.
        /// </summary>
        private int _hp;

        public Diary(SceneObject who, SceneObject owner, float attack)
        {
            (_attack, _hp) = (attack, who.GetCombatController()!.GetHP());
            CombatController combat = who.GetCombatController()!;
            string side = who == owner ? "itself" : combat.camp == owner.GetCombatController()!.camp ? "friend" : "foe";
            string name = ConfigManager.tables.Need<ObjectRow>(who.GetPropController()!.GetString("id")).Name2;
            // Whole percent, rounded down: 493 of 1234 is told as 39 %.
            _name = $"{side} {Localization.Get(name)}, {100 * _hp / combat.GetMaxHP()} %";
        }

        public void Note(SceneObject who)
        {
            int hp = who.GetCombatController()!.GetHP();
            // Only the difference between two looks is seen: a blow of 50 and a heal of 20 within
            // one step become one blow of 30.
            if (hp != _hp) (hp < _hp ? _blows : _heals).Add(Math.Abs(hp - _hp));
            _hp = hp;
            foreach ((string _, XEffect effect) in who.GetEffectController()!.GetAllEffect())
            {
                EffectRow row = ConfigManager.tables.Need<EffectRow>(effect.effectID);
                string told = row.EffectType;
                string sign = row.BuffType == 2 ? "-" : "+";
                if (row.NumericType.Length > 0) told += string.Create(CultureInfo.InvariantCulture, $" {row.NumericType} {sign}{row.BaseValueAdded}");
                // Counts effects, not only steps: two with the same wording at the same time add
                // two, so 3 seconds of both are told as 6.
                _steps[told] = _steps.GetValueOrDefault(told) + 1;
            }
        }

        public string Tell()
        {
            List<string> told = [];
            // The owner's attack is the measure for everybody. Blows of 300 and 200 with an attack
            // of 200 give "2 blows, 2.5 × attack".
            if (_blows.Count > 0) told.Add(string.Create(CultureInfo.InvariantCulture, $"{_blows.Count} blows, {_blows.Sum() / _attack:0.0} × attack"));
            if (_heals.Count > 0) told.Add(string.Create(CultureInfo.InvariantCulture, $"{_heals.Count} heals, {_heals.Sum() / _attack:0.0} × attack"));
            // Steps become whole seconds, so an effect that lasts well under half a second is told
            // as "0 s".
            told.AddRange(_steps.Select(static step => $"{step.Key} for {step.Value * BattleTime.NominalFrame:0} s"));
            return told.Count == 0 ? "" : $"{_name}: {string.Join("; ", told)}";
        }
    }
}
