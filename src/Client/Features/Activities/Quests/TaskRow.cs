namespace Dravo.Client;

/// <summary>What the rows of all quest lists have in common.</summary>
internal static class TaskRow
{
    /// <summary>The row is named after its step, so that a lesson can point at it.</summary>
    public static void ShowStep(this Widget row, QuestRow step, string counter)
    {
        row.Object.Name = step.Id;
        row.GetWidget<Label>("counter")!.Text = counter;
        row.GetWidget<XRewardRow>("reward_layout")!.SetRewards(QuestRewards.For(ConfigManager.tables, step, GlobalManager.main_actor!.GetMainActorController()!.level));
    }

    /// <param name="act">None: there is nothing to press.</param>
    public static void ShowAction(this Widget row, string text, bool isReady, Action? act)
    {
        Button button = row.GetWidget<Button>("action")!;
        button.Object.GetComponent<Widget>()!.Style = isReady ? "button.primary.small" : "button.secondary.small";
        button.SetTextKey(text);
        button.IsInteractable = act is not null;
        button.SetListener(() => act?.Invoke());
    }
}
