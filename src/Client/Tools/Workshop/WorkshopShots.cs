/*
 * Brings a player into the city, starts the skill trial and waits until the preview has something
 * to show.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>The workshop over a running battle.</summary>
public static class WorkshopShots
{
    [Shot("skill-preview")]
    public static IEnumerator Skills()
    {
        yield return SampleScenes.RichPlayer();
        yield return SampleScenes.City();
        GlobalManager.main_actor!.GetTestController()!.TrySkills();
        while (!UIMgr.instance.IsUIActive("SkillPreviewUI")) yield return null;
        yield return new WaitSeconds(2);
        // Waits while the view finds nobody, so that the picture has marked targets in it. A
        // missing view ends the wait, too.
        SceneObject fighter = GlobalManager.instance.currentBattleState!.aPlayerFormation.First();
        while (fighter.GetComponent<SkillSelectionView>() is { targets.Count: 0 }) yield return null;
        yield return null;
    }
}
