namespace Dravo.Client;

/// <summary>
/// Everything that the battle tells screens, camera and speakers. The battle never waits for any of it but the close-up at
/// the end, and never reads anything back that could change a fight.
/// </summary>
public interface IBattleView
{
    /// <summary>The player wants the 45-degree view in place of the views from the side.</summary>
    bool PrefersSide45 { get; }

    /// <summary>Gives a fighter the components that show its bars, texts and effects.</summary>
    void AddAvatar(SceneObject fighter);

    void BattleEntered(BattleState battle);
    void BattleStarted(BattleState battle, JsonTree ps);
    void BattleOver(BattleState battle);
    void BattleLeft(BattleState battle);

    /// <summary>Sends the main camera to a state; a close-up calls back at its end.</summary>
    void Camera(string state, JsonTree? ps, CsCallbackFunc? on_complete);

    /// <summary>Otherwise nobody needs to make parameters for them.</summary>
    bool ShowsFx { get; }

    /// <summary>Shows an effect, which owns the parameters from then on.</summary>
    void ShowFx(JsonTree ps);

    /// <summary>Shows something that flies for as long as it is on its way. False: nobody sees it, or needs the parameters.</summary>
    bool Follow(Flight flight, JsonTree ps);

    void LoseFocus();
    void PlayMusic(string name);
    void PlaySound(string name);
    void FlowTip(Vector3 pos, string text, float times, string template);
    void Died(SceneObject? who, SceneObject? killer);
    void Reborn(SceneObject who);
    void ChangedSides(SceneObject who);
    void Decided(SceneObject? winner);
    void ShowError(string text, Action? onClosed);
}

/// <summary>Where the battle finds its view. Each battle sets its own when it begins.</summary>
public static class BattleView
{
    public static IBattleView instance { get; internal set; } = new SilentBattleView();

    /// <summary>The one that players see; the start sets it.</summary>
    public static IBattleView Usual { get; internal set; } = new SilentBattleView();
}

/// <summary>A battle that nobody watches. Base of fakes that want to see only some of it.</summary>
public class SilentBattleView : IBattleView
{
    public virtual bool PrefersSide45 => false;

    public virtual void AddAvatar(SceneObject fighter) { }

    public virtual void BattleEntered(BattleState battle) { }
    public virtual void BattleStarted(BattleState battle, JsonTree ps) { }
    public virtual void BattleOver(BattleState battle) { }
    public virtual void BattleLeft(BattleState battle) { }

    public virtual void Camera(string state, JsonTree? ps, CsCallbackFunc? on_complete) => on_complete?.Invoke(XEvent.Empty);

    public virtual bool ShowsFx => false;

    public virtual void ShowFx(JsonTree ps) { }
    public virtual bool Follow(Flight flight, JsonTree ps) => false;
    public virtual void LoseFocus() { }
    public virtual void PlayMusic(string name) { }
    public virtual void PlaySound(string name) { }
    public virtual void FlowTip(Vector3 pos, string text, float times, string template) { }
    public virtual void Died(SceneObject? who, SceneObject? killer) { }
    public virtual void Reborn(SceneObject who) { }
    public virtual void ChangedSides(SceneObject who) { }
    public virtual void Decided(SceneObject? winner) { }

    public virtual void ShowError(string text, Action? onClosed)
    {
        Log.Error(text);
        onClosed?.Invoke();
    }
}
