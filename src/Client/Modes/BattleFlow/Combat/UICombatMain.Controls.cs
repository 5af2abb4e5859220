/*
 * Sets up the buttons for speed, rage skills and pause. GetSpeedList gathers the speeds open to
 * the player, and each press on the speed button steps to the next one, sets the clock and stores
 * the choice on the device. The stored value is the only memory of the speed, so it is read again
 * at each press.
 */
namespace Dravo.Client;

/// <summary>Speed, pause and who decides on rage skills.</summary>
public sealed partial class UICombatMain
{
    private const string SpeedKey = "battle_time_scale";

    private static float StoredSpeed => World.Current.Device.Store.GetFloat(SpeedKey, 1);

    /// <summary>The speeds that the player may choose, slowest first: his VIP levels and the feature's own.</summary>
    public static JsonTree GetSpeedList()
    {
        List<float> speeds = [1];
        int level = GlobalManager.main_actor?.GetPropController()?.GetInt("vip_level") ?? 0;
        float own = ConfigManager.tables.Row<VipRow>(level.ToString(CultureInfo.InvariantCulture))?.VipTimeScale ?? 1;
        foreach (VipRow row in ConfigManager.tables.Rows<VipRow>())
        {
            float speed = row.VipTimeScale;
            bool isReached = int.Parse(row.Id, CultureInfo.InvariantCulture) <= level;
            // The rows must come in rising order of level, as the first unreached row with another
            // speed ends the search. At level 2, with speeds 1, 1.5, 2, 2, 3 for levels 0 to 4,
            // level 3 is passed over, level 4 stops the loop, and the list is 1, 1.5, 2.
            if (!isReached && speed != own) break;
            if (isReached && !speeds.Contains(speed)) speeds.Add(speed);
        }
        float more = ConfigManager.tables.Row<FeatureRow>("CombatUI")?.Speed ?? 1;
        bool isOpen = GlobalManager.main_actor?.GetFeatureController()?.IsFeatureOpen("CombatUI") ?? false;
        if (isOpen && !speeds.Contains(more)) speeds.Add(more);
        // The feature's speed was added last and may belong in the middle; the button relies on
        // rising order.
        speeds.Sort();
        JsonTree list = new JsonTree();
        list.SetFloatList("speedList", speeds);
        return list;
    }

    private void __update_time_scale()
    {
        List<float> speeds = GetSpeedList().GetFloatList("speedList");
        xSubObject("TimeScale")!.SetActive(true);
        ShowSpeed(StoredSpeed);
        // The remainder leads from the fastest back to the slowest: of 1, 1.5, 2 the stored 2 has
        // index 2, and 3 % 3 = 0 gives 1. An unknown speed has index -1 and leads to the slowest
        // as well.
        xButton("TimeScale").SetListener(() =>
        {
            // A speed that another account has left here counts as the last one.
            float next = speeds[(speeds.IndexOf(StoredSpeed) + 1) % speeds.Count];
            World.Current.Clock.TimeScale = next;
            World.Current.Device.Store.SetFloat(SpeedKey, next);
            ShowSpeed(next);
        });
    }

    private void ShowSpeed(float speed)
    {
        xLabel("time_speed")!.Text = "x " + speed.ToString("0.##", LocalizationMgr.Habits);
        xSubObject("TimeScale")!.GetComponent<Widget>()!.Style = speed > 1 ? "button.primary.small" : "button.ghost.small";
    }

    private void __update_pause_btn()
    {
        SceneObject auto = xSubObject("AutoBattle")!;
        auto.SetActive(m_battleType != GlobalManager.SN_SKILL && Battle!.IsCanManaulBattle());
        if (auto.ActiveSelf)
        {
            SceneObject mark = auto.FindSubObjectRecursive("Auto")!;
            mark.SetActive(Battle!.IsTeamAutoUseActiveSkill);
            // The battle is looked up again at the press, as it may be over by then. The mark
            // follows what the switch returns.
            auto.GetComponentInChildren<Button>().SetListener(() => mark.SetActive(Battle?.SwitchTeamAutoUseActiveSkill() ?? false));
        }
        xSubObject("PauseBtn")!.SetActive(true);
        xButton("PauseBtn").SetListener(UIBattlePause.Show);
    }
}
