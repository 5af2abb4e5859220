/*
 * Plays the same effect twice in a test battle, first with a pause in the middle and then
 * undisturbed, for somebody to watch.
 */
namespace Dravo.Client;

/// <summary>Shows an effect, holds it for a while and lets it end.</summary>
[ActorComponent(38)]
public sealed class FxTestController : TestControllerBase
{
    public override IEnumerator Test()
    {
        yield return StartRoutine(EnterBatteleState());
        yield return StartRoutine(TestFx());
    }

    private static IEnumerator TestFx()
    {
        FxEffect? held = Show()?.GetComponent<FxEffect>();
        held?.Pause();
        // Four seconds are longer than the effect's keep_time of 3, so it is still there
        // afterwards only if the pause holds its time.
        yield return new WaitSeconds(4);
        held?.Resume();
        yield return new WaitSeconds(3.5f);
        Show();
        yield return new WaitSeconds(3.5f);
        Log.Info("test fx finish");
    }

    private static SceneObject? Show() =>
        FxBuilder.instance.CreateFxEffect(JsonTree.Create("fx_id", "10104", "keep_time", 3f, "src_pos", Vector3.Zero), false);
}
