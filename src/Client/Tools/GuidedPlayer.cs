namespace Dravo.Client;

/// <summary>Somebody who has never seen the game: clicks where the guide's hand points, and in a fight whoever has a full ring.</summary>
/// <param name="look">Gets a name for what the hand shows.</param>
public sealed class GuidedPlayer(Func<string, IEnumerator> look)
{
    private const string Hand = "GuideClickUI";
    private const float Patience = 120;

    /// <summary>Skills that he has pressed by himself.</summary>
    public int Presses { get; private set; }

    private static double Now => World.Current.Clock.UnscaledTime;

    public IEnumerator Play(Func<bool> isThere)
    {
        for (double clicked = Now; !isThere();)
        {
            if (UIMgr.instance.FrontUI is UICombatMain { ReadyHero: { } hero } fight && !PlayerHand.IsReady(Hand))
            {
                yield return PlayerHand.Click(fight.Object.FindSubObjectRecursive("SkillBtnList")!.FindSubObjectRecursive(hero)!);
                (Presses, clicked) = (Presses + 1, Now);
            }
            else if (PlayerHand.IsReady(Hand))
            {
                yield return new WaitSeconds(0.3f);
                if (!PlayerHand.IsReady(Hand)) continue;
                yield return look($"{UIGuideClick.Shown!.GetString("ui")}-{UIGuideClick.Shown.GetString("widget_path")}");
                yield return PlayerHand.Click(Hand, "Btn");
                clicked = Now;
            }
            if (Now - clicked > Patience) throw new TimeoutException($"the guide leads nowhere from {UIMgr.instance.FrontUI?.uiName}");
            yield return new WaitSeconds(0.2f);
        }
    }
}
