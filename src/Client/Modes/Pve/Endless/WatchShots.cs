using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of a watch: the first guests and words, a hero on his way to a place, the field with all helpers, and a trick.</summary>
public static class WatchShots
{
    [Shot("watch")]
    public static Film Watch() => new(static look => Play(look));

    private static IEnumerator Play(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        GlobalManager.main_actor!.GetEndlessController()!.EnterLevel(1);
        while (!GlobalManager.instance.isBattleStart) yield return null;
        EndlessBattleState battle = (EndlessBattleState)GlobalManager.instance.currentBattleState!;
        yield return new WaitSeconds(3);
        yield return look("1-guests");
        UIGuideDialog.ShowGuideDialog(ConfigManager.tables.Rows<GuideListRow>().First(static row => row.Words == "s_guide_first_watch_3"), null);
        yield return new WaitSeconds(1);
        yield return look("2-words");
        UIMgr.instance.CloseUI("GuideDialogUI");
        EndlessPlaces.ShowMarks(battle);
        yield return new WaitSeconds(0.5f);
        yield return look("3-places");
        EndlessPlaces.HideMarks();
        for (int placed = 0; placed < 6 && GlobalManager.instance.isBattleStart; placed++)
        {
            while (battle.WhyNot() is not null && GlobalManager.instance.isBattleStart) yield return null;
            yield return CallFirst();
            yield return new WaitSeconds(1);
        }
        yield return look("4-helpers");
        yield return PlayerHand.Click(PlayerHand.Find("CombatUI", "endless_skill_list").Child(1));
        yield return new WaitSeconds(0.5f);
        yield return look("5-trick");
        UIMgr.instance.CloseUI("EndlessUseSkill");
        while (battle.useBattleTimeF < 60 && GlobalManager.instance.isBattleStart) yield return null;
        yield return look("6-later");
        battle.m_guardHero?.GetBehaviorController()?.__goDeath(); // else he might hold out for a quarter of an hour
        while (UIMgr.instance.FindUI("EndlessEndUI") is null && UIMgr.instance.FindUI("LevelCombatFailUI") is null) yield return null;
        yield return new WaitSeconds(3);
        yield return look("7-end");
    }

    /// <summary>Touches whoever waits first, and then the middle of the field.</summary>
    private static IEnumerator CallFirst()
    {
        yield return PlayerHand.Click(PlayerHand.Find("CombatUI", "prepareHero").Child(0));
        yield return PlayerHand.Touch(GlobalManager.uiCamera.PixelSize / 2);
    }
}
