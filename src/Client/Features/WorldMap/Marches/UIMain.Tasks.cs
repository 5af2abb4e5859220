/*
 * Keeps the task list in the main screen up to date: news of marches redraws it, and BuildingPlate
 * learns the new count.
 */
namespace Dravo.Client;

/// <summary>What is under way, also over the city.</summary>
public sealed partial class UIMain
{
    [Message] public void SyncRelation() => ShowTasks();

    [Message] public void UpdateAllMyRelation2() => ShowTasks();

    private void SyncTasks()
    {
        ShowTasks();
        // The list already shows what is known; the marches are asked for only if the map is open
        // to the player.
        if (!Roads.IsClosed("WorldMapUI")) GlobalManager.main_actor!.GetCastleController()!.SyncAllMyRelations(WhileShown<JsonTree>(_ => ShowTasks()));
    }

    private void ShowTasks()
    {
        if (xWidget<TimeTaskListView>("task_list_view") is not { } list) return;
        list.UpdateUI();
        BuildingPlate.MakeRoom(list.Count);
    }
}
