/*
 * Plays a new player's shortest way from the login screen to the first hit in battle, and reports
 * the clicks and seconds it took. Play is a routine that waits for each screen before it clicks,
 * then follows the guide's button until an enemy has lost health. Clicks and Seconds are final
 * only once Play has run to its end.
 */
using System.Diagnostics;

namespace Dravo.Client;

/// <summary>A new player who reads nothing and chooses nothing: from the start of the program to the first blow of his first fight.</summary>
public sealed class FirstBlow
{
    public int Clicks { get; private set; }

    /// <summary>Since the program was started.</summary>
    public double Seconds { get; private set; }

    public IEnumerator Play()
    {
        yield return Click("PlatformLoginUI", "enter_game");
        yield return PlayerHand.Until(static () => PlayerHand.IsReady("HistoricalBackgroundUI") && PlayerHand.Find("HistoricalBackgroundUI", "words").ActiveSelf, "the story");
        yield return Click("HistoricalBackgroundUI", "dark_shade");
        yield return PlayerHand.Until(static () => PlayerHand.Find("HistoricalBackgroundUI", "Next").ActiveSelf, "the end of the story");
        yield return Click("HistoricalBackgroundUI", "Next");
        // The name field has to be filled before "create" is clicked, since this player types
        // nothing.
        yield return PlayerHand.Until(static () => PlayerHand.IsReady("ActorCreateUI") && PlayerHand.Find("ActorCreateUI", "name").GetComponent<Dravo.Engine.Ui.InputField>()!.Text.Length > 0, "a name");
        yield return Click("ActorCreateUI", "create");
        while (!IsHit)
        {
            if (PlayerHand.IsReady("GuideClickUI")) yield return Click("GuideClickUI", "Btn");
            // Gives the game a frame between two looks; without it the loop would never let the
            // battle move on.
            yield return null;
        }
        // The process reports its start in local time, so it is converted before it is taken from
        // the UTC clock.
        Seconds = (World.Current.Clock.UtcNow - TimeZoneInfo.ConvertTimeToUtc(Process.GetCurrentProcess().StartTime)).TotalSeconds;
    }

    /// <summary>
    /// False while there is no battle, no enemy formation or a state other than START, so the loop
    /// can ask at any time.
    /// </summary>
    private static bool IsHit => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START, bPlayerFormation: { } enemies } && enemies.GetHp() < enemies.GetMaxHp();

    private IEnumerator Click(string screen, string path)
    {
        yield return PlayerHand.Click(screen, path);
        // Counted only after the hand has finished. The four fixed clicks plus those on the guide
        // make the total.
        Clicks++;
    }
}
