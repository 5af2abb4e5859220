/*
 * Plays whole fights through the real screens and compares the bars, rings and ready buttons with
 * the fighters' true state while the fights go on. RestlessFighter drives the fights, and an
 * Onlooker on the root object calls Look in its late frame. Look passes the running battle to the
 * checks, which write differences into _lies and the places they reached into _looked. At the end
 * _lies must be empty and _looked must hold the places that belong to the mode, since a check that
 * found nothing to compare would otherwise pass unseen.
 */
using System.Globalization;

namespace Dravo.Tests.Battle;

/// <summary>What the screen shows of a fight is what is true in it, in each single picture.</summary>
[Collection("client")]
[TakesLong]
public sealed class HonestBarsTests
{
    /// <summary>
    /// A set, so the same difference seen in many pictures is reported once.
    /// </summary>
    private readonly SortedSet<string> _lies = [];
    private readonly SortedSet<string> _looked = [];
    /// <summary>
    /// The seed of the battle whose greatest health is kept in _mostA and _mostB. A different seed
    /// means that a new battle has begun and both must be read again.
    /// </summary>
    private uint _battle;
    private float _mostA, _mostB, _fastest;

    /// <summary>At the highest speed, while somebody presses whatever can be pressed. On a march they come hurt from the fight before.</summary>
    [Theory]
    [InlineData("march", 2)]
    [InlineData("watch", 1)]
    public void Bars_rings_and_faces_tell_the_truth(string mode, int fights)
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        // The last entry of the list is taken as the highest speed.
        _fastest = UICombatMain.GetSpeedList().GetFloatList("speedList")[^1];
        GlobalManager.root.AddComponent<Onlooker>().Look = Look;
        RestlessFighter fighter = new RestlessFighter(new XRandom(20_000));
        for (int fight = 0; fight < fights; fight++) fighter.Fight(mode);
        Assert.Empty(_lies);
        Assert.Superset(new HashSet<string>(mode == "watch" ? ["above", "endlessHeros"] : ["above", "SkillBtnList", "defense", "sides"]), _looked);
    }

    private void Look()
    {
        if (GlobalManager.instance.currentBattleState is not { battleState: BATTLE_STATE.START } battle)
        {
            World.Current.Device.Store.SetFloat("battle_time_scale", _fastest); // for the next one
            return;
        }
        // A battle may have started before its screen is there or visible; such pictures are
        // passed over.
        if (UIMgr.instance.FindUI("CombatUI") is not { ActiveInHierarchy: true } screen) return;
        LookAbove(battle);
        foreach (string list in (string[])["SkillBtnList", "defense", "endlessHeros"])
            foreach (XActiveSkillButton face in screen.FindSubObjectRecursive(list)!.GetComponentsInChildren<XActiveSkillButton>()) LookAt(list, face);
        if (battle is not EndlessBattleState) LookAtSides(battle, screen);
    }

    private void LookAbove(BattleState battle)
    {
        foreach (SceneObject hero in battle.GetAllHeros())
        {
            // A bar follows the top of the head if there is one, otherwise the hero itself. The
            // same choice has to be made here, or no bar would match and the hero would be
            // skipped.
            SceneObject head = hero.GetAnimationController()?.attach_top ?? hero;
            HudUIBehavior? bar = GlobalManager.hudRoot.Children.Select(static one => one.GetComponent<HudUIBehavior>()).FirstOrDefault(one => one is not null && one.Object.ActiveSelf && one.Follow.target == head);
            if (bar is not null) Compare("above", "health", bar.bloodBar.targetValue, HealthOf(hero), 0.005f);
        }
    }

    private void LookAt(string list, XActiveSkillButton face)
    {
        if (face.GetHeroObj() is not { IsDestroyed: false } hero) return;
        CombatController combat = hero.GetCombatController()!;
        float rage = combat.GetRage() / (float)Math.Max(1, combat.GetMaxRage());
        // What is compared is the value a bar is moving towards, not where it is drawn at the
        // moment, so its smooth sliding is no lie.
        Compare(list, "health", face.xWidget<XMultiSmoothSlideBar>("HpBar")!.targetValue, HealthOf(hero), 0.005f);
        Compare(list, "rage", face.Object.FindSubObjectRecursive("Rage")!.GetComponent<XSmoothCircleSliderBar>()!.GetTargetValue(), rage, 0.005f);
        if (face.IsReady && (hero.IsDead() || rage < 1)) _lies.Add($"{list}: somebody dead or without rage is ready");
    }

    private void LookAtSides(BattleState battle, SceneObject screen)
    {
        if (_battle != battle.combatSeed)
        {
            // The bars are filled in the first picture.
            (_battle, _mostA, _mostB) = (battle.combatSeed, battle.aPlayerFormation.GetMaxHp(), battle.bPlayerFormation!.GetMaxHp());
            return;
        }
        // The side bars are measured against the health kept from the first picture, not the
        // present maximum, and may be off by 0.02.
        Compare("sides", "A", Shown("AHpBar"), battle.aPlayerFormation.GetHp() / _mostA, 0.02f);
        Compare("sides", "B", Shown("BHpBar"), battle.bPlayerFormation!.GetHp() / _mostB, 0.02f);

        float Shown(string bar) => screen.FindSubObjectRecursive(bar)!.GetComponentInChildren<Slider>(includeInactive: true)!.Value;
    }

    private void Compare(string where, string what, float shown, float isTrue, float most)
    {
        _looked.Add(where);
        // The truth is capped at 1, as a bar cannot show more than full: a true 1.2 asks for 1.
        // With a limit of 0.005, 0.500 shown for 0.503 passes and for 0.510 does not.
        if (MathF.Abs(shown - Math.Min(1, isTrue)) > most) _lies.Add(string.Create(CultureInfo.InvariantCulture, $"{where}: {what} shows {shown:0.000} and is {isTrue:0.000}"));
    }

    private static float HealthOf(SceneObject hero) =>
        hero.GetCombatController() is { } combat ? combat.GetHP() / (float)Math.Max(1, combat.GetMaxHP()) : 1;

    private sealed class Onlooker : Component
    {
        public Action? Look;

        /// <summary>
        /// Look is set only after the component has been added, so it may still be null here.
        /// </summary>
        protected override void OnLateFrame() => Look?.Invoke();
    }
}
