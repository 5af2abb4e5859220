/*
 * Turns the current start-up stage and the job running in it into one fraction and one line of
 * text. The start-up routines set s_state and s_curStartStage, and both getters work from this
 * static pair whenever they are read, so the stage must be set before its work begins. UpdateState
 * passes the results on to the loading screen.
 */
namespace Dravo.Client;

/// <summary>How far the start-up is.</summary>
public sealed partial class ResourceManager
{
    public enum STATE { IDLE = 0, DOWNING_UPDATE_SCRIPT = 1, DOWNING_NOTICE_SCRIPT = 2, PRE_LOAD_SCRIPT = 3, DOWNING_BUNDLES = 4, STARTED = 5 }

    /// <summary>Each stage's share of the start-up.</summary>
    private static readonly float[] s_state_progress = [0, 0.1f, 0.1f, 0.2f, 0.6f];

    private static STATE s_state;
    private static IWaitForLoad? s_curStartStage;
    private static string s_loading_error = "";

    /// <summary>What the player is told when the start-up has failed; empty when a step broke without a word.</summary>
    internal static string loadingError => FirstLineOf(s_loading_error);

    internal static void EnterStage(STATE stage, IWaitForLoad? job) => (s_state, s_curStartStage) = (stage, job);

    public static float progress
    {
        get
        {
            float sum = 0;
            // Adds the shares of the stages already behind us: in DOWNING_BUNDLES that is 0 + 0.1
            // + 0.1 + 0.2 = 0.4, so a job half done gives 0.4 + 0.6 * 0.5 = 0.7.
            for (int s = 0; s < s_state_progress.Length && s < (int)s_state; s++) sum += s_state_progress[s];
            // STARTED is tested first because it has no entry in the table of shares and would
            // index past its end.
            return s_state == STATE.STARTED ? 1 : sum + s_state_progress[(int)s_state] * (s_curStartStage?.progress ?? 0);
        }
    }

    public static string loading_desc
    {
        get
        {
            // A failed job outranks the stored error, and both outrank the stage's text.
            if (s_curStartStage is { state: IWaitForLoad.STATE.ERROR }) return FirstLineOf(s_curStartStage.error);
            if (s_loading_error.Length > 0) return loadingError;
            return s_state switch
            {
                STATE.DOWNING_UPDATE_SCRIPT => Localization.Get("s_loading_bundles") + " (1/3)",
                STATE.DOWNING_NOTICE_SCRIPT => Localization.Get("s_loading_bundles") + " (2/3)",
                STATE.PRE_LOAD_SCRIPT => Localization.Get("s_loading_bundles") + " (3/3)",
                STATE.DOWNING_BUNDLES => s_curStartStage?.loading_desc ?? "",
                _ => "",
            };
        }
    }

    /// <summary>The rest is for the log.</summary>
    private static string FirstLineOf(string error) => error.Split('\n')[0].TrimEnd(',');
}
