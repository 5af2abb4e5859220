namespace Dravo.Client;

/// <summary>
/// Fights in all modes like somebody who can't keep his hands still: he presses ready heroes and the buttons around them, pauses, changes
/// the speed, and his computer is now quick, now slow. Needs a complete player whose server takes him for a tester.
/// </summary>
public sealed partial class RestlessFighter(XRandom chance)
{
    private const int PressesPerSecond = 2;

    /// <summary>So long after a battle no other one of its series begins any more.</summary>
    private const float LongestBreak = 15;

    private static readonly int[] s_rates = [20, 60, 144];

    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(60);

    /// <summary>How a battle has ended, to the last point of health and rage.</summary>
    /// <param name="findings">Of a watch over the pie.</param>
    public static string Outcome(string result, int steps, JsonTree states, JsonTree? findings) =>
        $"{result} after {steps} steps: {string.Join(' ', states.Values.OfType<JsonTree>().Select(static one => $"{one.GetInt("hp")}/{one.GetInt("rage")}"))}{findings}";

    /// <summary>Fights once in a mode, all battles of a series.</summary>
    /// <returns>The outcome of each battle as he has seen it, and what is needed to fight it again.</returns>
    public List<(uint Seed, string Outcome, string How)> Fight(string mode)
    {
        float frame = 1f / s_rates[Below(s_rates.Length)];
        World.Current.Device.Store.SetFloat("battle_time_scale", Below(2) == 0 ? 1 : 2.5f);
        Begin(mode);
        List<(uint, string, string)> seen = [];
        BattleState? fought = null;
        for (float calm = 0; calm < LongestBreak;)
        {
            // Between battles nobody counts frames.
            Step(calm > 0 ? 1f / s_rates[0] : frame);
            // The next battle of a series loads by real time.
            if (GlobalManager.instance.currentBattleState is not { battleState: BATTLE_STATE.IDLE }) calm += 1f / s_rates[0];
            if (GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START } battle)
            {
                (fought, calm) = (battle, 0);
                if (UIMgr.instance.FindUI("CombatUI") is { ActiveInHierarchy: true } && chance.value < frame * PressesPerSecond) Press(frame);
            }
            else if (fought is { battleState: BATTLE_STATE.END })
            {
                seen.Add((fought.combatSeed, Outcome(fought.Result, fought.tickCount, fought.GetHeroState(), (fought as EndlessBattleState)?.Findings), $"{mode}, seed {fought.combatSeed}, orders {string.Join(", ", fought.OrderLog)}"));
                fought = null;
            }
        }
        GoHome();
        return seen;
    }

    private void Press(float frame)
    {
        if (GlobalManager.instance.currentBattleState is EndlessBattleState)
        {
            Help(frame);
            return;
        }
        int what = Below(12);
        if (what == 0) Pause(frame);
        else if (what == 1 && GlobalManager.instance.currentBattleState!.IsCanManaulBattle()) Tap(frame, PlayerHand.Find("CombatUI", "AutoBattle"));
        else if (what == 2) Tap(frame, PlayerHand.Find("CombatUI", "TimeScale"));
        else if (AnyHero() is { } hero) Tap(frame, hero);
    }

    /// <summary>Calls whoever waits first to any place, or lets the guard do one of his tricks.</summary>
    private void Help(float frame)
    {
        if (Below(12) == 0)
        {
            Tap(frame, AnyOf(PlayerHand.Find("CombatUI", "endless_skill_list").GetComponentsInChildren<XViewBox>()).Object);
            for (int frames = 0; frames < 60 && !UIMgr.instance.IsUIActive("EndlessUseSkill"); frames++) Step(frame);
            if (UIMgr.instance.IsUIActive("EndlessUseSkill")) Tap(frame, PlayerHand.Find("EndlessUseSkill", "useBtn"));
        }
        else if (PlayerHand.Find("CombatUI", "prepareHero").GetComponentsInChildren<XActiveSkillButton>().FirstOrDefault() is { } waiting)
        {
            Tap(frame, waiting.Object);
            Tap(frame, World.Current.Screen.Size * new Vector2(0.2f + 0.6f * chance.value, 0.35f + 0.4f * chance.value));
        }
    }

    private SceneObject? AnyHero()
    {
        XActiveSkillButton[] heroes = [.. PlayerHand.Find("CombatUI", "SkillBtnList").GetComponentsInChildren<XActiveSkillButton>().Where(static one => one.Object.ActiveInHierarchy)];
        return heroes.Length == 0 ? null : (heroes.FirstOrDefault(static one => one.IsReady) ?? heroes[Below(heroes.Length)]).Object;
    }

    private static void Tap(float frame, SceneObject widget) => Tap(frame, PlayerHand.PlaceOf(widget));

    private static void Tap(float frame, Vector2 at)
    {
        World.Current.Input.Report(new InputEvent(InputKind.PointerMove, at));
        World.Current.Input.Report(new InputEvent(InputKind.PointerDown, at));
        Step(frame);
        World.Current.Input.Report(new InputEvent(InputKind.PointerUp, at));
        Step(frame);
    }

    private static void Pause(float frame)
    {
        if (!GlobalManager.instance.currentBattleState!.CanPause) return;
        UIBattlePause.Show();
        for (int frames = 0; frames < 30 || !UIMgr.instance.IsUIActive("BattlePauseUI"); frames++) Step(frame);
        UIMgr.instance.CloseUI("BattlePauseUI");
    }

    private static void GoHome()
    {
        GlobalManager.instance.GotoState(GlobalManager.SN_CITY, true, null);
        Until(static () => GlobalManager.instance.currentState is { isStartOK: true, name: GlobalManager.SN_CITY }, "the city");
        UIMgr.instance.ResetAllUI();
    }

    private static void Until(Func<bool> holds, string what)
    {
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        while (!holds())
        {
            if (System.Diagnostics.Stopwatch.GetElapsedTime(start) > s_patience) throw new TimeoutException($"{what} has not come, but {GlobalManager.instance.currentState?.name}");
            Step(1f / s_rates[0]);
        }
    }

    /// <summary>The game's time stands still while the server thinks.</summary>
    private static void Step(float frame)
    {
        SpinWait.SpinUntil(static () => !World.Current.Routines.AwaitsOutside, s_patience);
        World.Current.Step(frame);
    }

    private int Below(int count) => Math.Min((int)(chance.value * count), count - 1);
}
