namespace Dravo.Client;

/// <summary>Pieces of an invitation: how far their guest still is.</summary>
public sealed partial class UIBoxReward
{
    private const float GatherTime = 0.15f;
    private const float CountTime = 0.35f;
    private const float HoldTime = 0.55f;
    private const int AboveOthers = 100;
    private const float WholeGathering = GatherTime + HoldTime + GatherTime;

    /// <summary>Pieces before and after this entry and how many it takes; none for anything else and for guests who are here already.</summary>
    private (int Before, int After, int Need)? MemoryOf(int index)
    {
        string id = m_itemIDList[index].GetString("id");
        if (IsHero(m_itemIDList[index]) || ConfigManager.tables.Row<ItemRow>(id) is not { } row || (ITEM_TYPE)row.Type != ITEM_TYPE.HERO_MEMORY) return null;
        SceneObject player = GlobalManager.main_actor!;
        string hero = row.HeroId;
        int need = ConfigManager.tables.Row<ObjectRow>(hero)?.ActivateItemCount ?? 0;
        if (need == 0 || player.GetHeroController()!.GetHeroByID(hero) is not null) return null;
        // The bag holds everything already, also what comes out later.
        int later = m_itemIDList.Skip(index + 1).Where(entry => entry.GetString("id") == id).Sum(static entry => entry.GetInt("count"));
        int after = player.GetItemController()!.GetItemCount(id) - later;
        return (after - m_itemIDList[index].GetInt("count"), after, need);
    }

    /// <summary>The pieces grow in the middle, their bar fills, and they go to their place.</summary>
    private void ShowHeroMemory(SceneObject element, float time, float time2, int old_count, int count, int need_count)
    {
        Vector3 place = element.LocalPosition, middle = element.Parent!.InverseTransformPoint(xSubObject("ItemDisplayCenterPos")!.Position);
        element.Position = m_itemDisplayPos;
        element.LocalScale = new Vector3(0.2f);
        Raise(element, AboveOthers);
        TweenScale.Begin(element, time, new Vector3(1.3f));
        TweenPosition flight = TweenPosition.Begin(element, time, middle);
        flight.Finished = () =>
        {
            // The way back is the same tween.
            flight.Finished = () => Raise(element, -AboveOthers);
            UIMgr.instance.PlaySound("sound/ui_get_chenghao");
            ShowMemory(element, old_count, count, need_count, isMoving: true);
            CallLater(HoldTime, () =>
            {
                TweenPosition.Begin(element, time2, place);
                TweenScale.Begin(element, time2, Vector3.One);
            });
        };
    }

    private static void Raise(SceneObject element, int by)
    {
        foreach (Widget widget in element.GetComponentsInChildren<Widget>(includeInactive: true)) widget.Depth += by;
    }

    private static void ShowMemory(SceneObject element, int before, int after, int need, bool isMoving)
    {
        SceneObject progress = element.FindSubObjectRecursive("progress")!;
        progress.SetActive(true);
        XSmoothMemorySlideBar bar = progress.GetComponent<XSmoothMemorySlideBar>()!;
        bar.SetText($"/{need}");
        bar.SetSlideValue(Math.Min(1, (float)before / need));
        bar.speed = (float)(after - before) / need / CountTime;
        bar.SetTargetValue(Math.Min(1, (float)after / need), isMoving);
        bar.SetTextTarget(before, after, isMoving ? CountTime : 0);
    }
}
