namespace Dravo.Client;

/// <summary>Lies around a sleeping fighter and wakes it when an enemy comes near.</summary>
public sealed class SleepAlerter : Component
{
    public SceneObject? alerter_object;

    [Message]
    private void OnTriggerEnter(SceneObject other)
    {
        if (!other.IsLogicObject() || !alerter_object.IsAlive()) return;
        if (other.GetCombatController() is not { } combat || !combat.IsEnemy(alerter_object)) return;
        alerter_object.GetBehaviorController()?.Alert();
        Object.Destroy();
    }
}

/// <summary>Marks a group of spawn places in a scene; only editors need it on.</summary>
public sealed class SpawnGroupController : Component
{
    protected override void OnStarted() => Enabled = false;
}

/// <summary>Marks a single spawn place in a scene.</summary>
public sealed class SpawnOnceController : Component
{
    [Layout] public string objectID = "1001";

    protected override void OnStarted() => Enabled = false;
}
