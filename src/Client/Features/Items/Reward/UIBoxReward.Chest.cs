namespace Dravo.Client;

/// <summary>The chest trembles and its lid flies up before anything comes out.</summary>
public sealed partial class UIBoxReward
{
    private const string Chest = "royal_chest";
    private const float TrembleTime = 0.5f;
    private const float LidTime = 0.07f;

    private static readonly Vector3 s_tremble = new(10, 6, 0);

    /// <summary>Its pictures while the lid goes up.</summary>
    private static readonly int[] s_lid = [2, 4, 6];

    /// <returns>When it is open.</returns>
    private float OpenChest()
    {
        if (!Arrival.IsOn) return 0;
        SpriteWidget chest = Object.GetWidget<SpriteWidget>("box_ui")!;
        TweenShake.Begin(chest.Object, TrembleTime, s_tremble);
        UIMgr.instance.PlaySound("sound/ui_chest_shake");
        float time = TrembleTime;
        m_timeSeq.AddDelayedAction(time, null, static (_, _) => UIMgr.instance.PlaySound("sound/ui_chest_burst"));
        foreach (int step in s_lid)
        {
            m_timeSeq.AddDelayedAction(time, null, (_, _) => chest.SetSpriteName($"{Chest}_{step}"));
            time += LidTime;
        }
        return time;
    }
}
