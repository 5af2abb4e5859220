namespace Dravo.Client;

/// <summary>Would tell an analytics service of purchases. None is connected, so nobody starts it.</summary>
public sealed class EngineAnalyticsProvider : XSmartBehaviour
{
    public static EngineAnalyticsProvider? instance { get; private set; }

    public bool isAnalyticsStarted { get; set; }

    protected override void OnCreated() => instance = this;

    public void OnChargeSuccess(JsonTree charge)
    {
        if (isAnalyticsStarted) Log.Info($"charge {charge.GetFloat("price")} {charge.GetString("currency_type")}");
    }
}

/// <summary>The place of the second such service.</summary>
public sealed class QarvoAppsFlyerProvider : XSmartBehaviour;
