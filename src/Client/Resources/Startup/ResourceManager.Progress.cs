/*
 * Turns the stage of the start-up and the job running in it into one fraction and one line of text
 * for the player. EnterStage sets both together, and the two properties work their answers out
 * anew at each read. The language download also puts its job here, but leaves the stage as it is.
 */
namespace Dravo.Client;

/// <summary>How far the start-up is.</summary>
public sealed partial class ResourceManager
{
    /// <summary>
    /// The numbers are indexes into the shares below, so a new stage needs its share at the same
    /// place.
    /// </summary>
    public enum STATE { IDLE = 0, DOWNING_UPDATE_SCRIPT = 1, DOWNING_NOTICE_SCRIPT = 2, PRE_LOAD_SCRIPT = 3, DOWNING_BUNDLES = 4, STARTED = 5 }

    /// <summary>Each stage's share of the start-up.</summary>
    private static readonly float[] state_progress = [0, 0.1f, 0.1f, 0.2f, 0.6f];

    private static STATE m_state;
    private static IWaitForLoad? m_curStartStage;
    private static string m_loading_error = "";

    /// <summary>What the player is told when the start-up has failed; empty when a step broke without a word.</summary>
    internal static string loadingError => m_loading_error;

    internal static void EnterStage(STATE stage, IWaitForLoad? job) => (m_state, m_curStartStage) = (stage, job);

    public static float progress
    {
        get
        {
            float sum = 0;
            // Adds up the finished stages; the current one counts by its job's progress. Half-way
            // through DOWNING_BUNDLES that is 0.4 + 0.6 * 0.5 = 0.7. STARTED has no share and must
            // be answered before the array is read.
            for (int s = 0; s < state_progress.Length && s < (int)m_state; s++) sum += state_progress[s];
            return m_state == STATE.STARTED ? 1 : sum + state_progress[(int)m_state] * (m_curStartStage?.progress ?? 0);
        }
    }

    public static string loading_desc
    {
        get
        {
            // The current job's own error goes before the stored one, and either hides the stage's
            // text.
            if (m_curStartStage is { state: IWaitForLoad.STATE.ERROR }) return m_curStartStage.error;
            if (m_loading_error.Length > 0) return m_loading_error;
            return m_state switch
            {
                STATE.DOWNING_UPDATE_SCRIPT => LocalizationMgr.Get("s_loading_bundles") + "(1/3)",
                STATE.DOWNING_NOTICE_SCRIPT => LocalizationMgr.Get("s_loading_bundles") + "(2/3)",
                STATE.PRE_LOAD_SCRIPT => LocalizationMgr.Get("s_loading_bundles") + "(3/3)",
                STATE.DOWNING_BUNDLES => m_curStartStage?.loading_desc ?? "",
                _ => "",
            };
        }
    }
}
