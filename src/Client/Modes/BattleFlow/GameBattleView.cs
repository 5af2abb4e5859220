/*
 * Turns what happens in a battle into screens, sounds, camera moves, effects and log lines. It
 * holds no state of a battle: each call gets what it needs as arguments or asks the global
 * managers, so one shared instance is enough. BattleEntered resets the log that deaths, rebirths
 * and changes of side are then written to, and BattleStarted opens the live or the playback
 * screen. BattleOver ends the effects and reports judged battles, while BattleLeft closes the
 * screens and stops the music.
 */
namespace Dravo.Client;

/// <summary>Shows a battle to the player: the combat screen, the camera, music and sounds, tips and the text log.</summary>
public sealed class GameBattleView : IBattleView
{
    /// <summary>
    /// The order matters: BattleStarted takes index 0 for a live battle and 1 for a playback.
    /// </summary>
    private static readonly string[] s_combatScreens = ["CombatUI", "PlaybackCombatUI"];

    public static GameBattleView instance { get; } = new();

    public bool PrefersSide45 => SettingMgr.side_45;

    public void AddAvatar(SceneObject fighter)
    {
        fighter.CheckAddComponent<PreloadController>();
        fighter.CheckAddComponent<AvatarController>();
        fighter.CheckAddComponent<ItemBoxController>();
    }

    public void BattleEntered(BattleState battle)
    {
        BattleLogMgr.Reset();
        HudMgr.instance.CoverWholeScreen();
        HudMgr.instance.SetDepth(1);
    }

    public void BattleStarted(BattleState battle, JsonTree ps)
    {
        UIMgr.instance.ShowUI(s_combatScreens[battle.IsPlayBackState ? 1 : 0], ps);
        PlaySound("sound/battle_start");
        // Lessons are only looked for in live battles that have a level; watching a playback must
        // not set one off.
        if (!battle.IsPlayBackState && battle.LevelID.Length > 0) GlobalManager.main_actor?.GetGuideController()?.CheckGuide("enter_level");
    }

    public void BattleOver(BattleState battle)
    {
        EndEffects();
        if (battle.IsJudged) Server.Ask("contest/over", BattleHelper.Report(JsonTree.Create("seed", battle.combatSeed)), AskOptions.Silent | AskOptions.Beside | AskOptions.Once);
        UIMgr.instance.eventService.FireEvent("battle_over", JsonTree.Empty);
    }

    public void BattleLeft(BattleState battle)
    {
        // Both names are closed, so nobody has to remember which of the two BattleStarted opened.
        foreach (string screen in s_combatScreens) UIMgr.instance.CloseUI(screen);
        GlobalManager.instance.StopBackGroundMusic();
        ScreenEffectManager.instance.ShowScreenDimmed(false);
    }

    public void Camera(string state, JsonTree? ps, CsCallbackFunc? on_complete)
    {
        // Without a main camera the move can't happen, but the callback still runs at once, so
        // that whoever waits for its end goes on.
        if (GlobalManager.mainCamera is not { } camera)
        {
            on_complete?.Invoke(XEvent.Empty);
            return;
        }
        ps ??= new JsonTree();
        // This writes into the caller's own tree. A tree used again for a call without a callback
        // would still carry the old one.
        if (on_complete is not null) ps.SetObject("on_complete", on_complete);
        camera.Object.CheckAddComponent<CameraController>().GotoState(state, ps);
    }

    public bool ShowsFx => true;

    public void ShowFx(JsonTree ps) => FxBuilder.instance.CreateFxEffect(ps, false);

    public bool Follow(Flight flight, JsonTree ps) => FxBuilder.instance.Follow(flight, ps);

    /// <summary>Where others wait, the fight goes on: a glance at another window is no wish to leave.</summary>
    public void LoseFocus()
    {
        // CanPause is asked here because UIBattlePause.Show would otherwise offer to leave, or
        // show a message, in modes that can't wait.
        if (GlobalManager.instance.currentBattleState is { CanPause: true }) UIBattlePause.Show();
    }

    public void PlayMusic(string name) => GlobalManager.instance.PlayBackGroundMusic(name);

    public void PlaySound(string name) => UIMgr.instance.PlaySound(name);

    public void FlowTip(Vector3 pos, string text, float times, string template) => UIFlowTip.FlowTip(pos, text, times, template, "");

    public void Died(SceneObject? who, SceneObject? killer) => BattleLogMgr.OnDie(who, killer);

    public void Reborn(SceneObject who)
    {
        PlaySound("sound/battle_reborn");
        BattleLogMgr.OnReborn(who);
    }

    public void ChangedSides(SceneObject who) => BattleLogMgr.OnRenegade(who);

    public void Decided(SceneObject? winner) => BattleLogMgr.OnBattleOver(winner);

    public void ShowError(string text, Action? onClosed) =>
        UIMgr.instance.ShowOKMessageBox(text, onClosed is null ? null : () => onClosed());

    /// <summary>Nothing moves or ends them any more: what flies would hang in the air, and what a great skill has stopped in the picture.</summary>
    private static void EndEffects()
    {
        // Walks over a copy, since destroying an effect may change the collection it came from.
        // Flights are destroyed at once; the others play to their end.
        foreach (FxEffect fx in FxBuilder.instance.GetAllFxEffects().ToArray())
            if (fx is FlightFxEffect) FxBuilder.DestroyFxEffect(fx);
            else fx.PlayOut();
    }
}
