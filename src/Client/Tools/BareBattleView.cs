namespace Dravo.Client;

/// <summary>Shows the fighters and moves the camera, without screens and sounds: for pictures, measuring and tests.</summary>
/// <param name="isUnread">Nobody looks now, but a replay shall have it all.</param>
public sealed class BareBattleView(bool isUnread = false) : SilentBattleView
{
    public override void AddAvatar(SceneObject fighter)
    {
        GameBattleView.instance.AddAvatar(fighter);
        fighter.GetComponent<AvatarController>()!.IsUnread = isUnread;
    }

    public override bool ShowsFx => true;

    public override void ShowFx(JsonTree ps) => GameBattleView.instance.ShowFx(ps);

    public override bool Follow(Flight flight, JsonTree ps) => GameBattleView.instance.Follow(flight, ps);

    public override void Camera(string state, JsonTree? ps, CsCallbackFunc? on_complete) => GameBattleView.instance.Camera(state, ps, on_complete);
}
