namespace Dravo.Client;

/// <summary>Places that a reward is for, as the server counts them: from 0, first and last.</summary>
internal static class Places
{
    /// <summary>A medal for each of the first three, else the numbers.</summary>
    public static void Show(Widget row, string first, string last)
    {
        int from = int.Parse(first, CultureInfo.InvariantCulture) + 1, to = int.Parse(last, CultureInfo.InvariantCulture) + 1;
        SceneObject medal = row.Object.FindSubObjectRecursive("RankNoIcon")!;
        medal.SetActive(from is >= 1 and <= 3);
        if (medal.ActiveSelf) medal.GetComponent<SpriteWidget>()!.SetSpriteName($"Rank_No{from}");
        row.GetWidget<Label>("RankNo")!.Text = from > 3 ? $"{WidgetEx.Place(from)}-{WidgetEx.Place(to)}" : "";
    }

    /// <summary>"1" or "4-10".</summary>
    public static string Text(string first, string last)
    {
        int from = int.Parse(first, CultureInfo.InvariantCulture) + 1, to = int.Parse(last, CultureInfo.InvariantCulture) + 1;
        return Localization.Get("s_act_rank", from == to ? $"{from}" : $"{from}-{to}");
    }
}
