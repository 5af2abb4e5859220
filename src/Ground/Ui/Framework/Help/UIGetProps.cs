/*
 * Fills the list of topics once, in OnStart, and shows the text of the chosen one. The topics are
 * named "1", "2" and so on, and that name is the link between everything: it is the tab's name,
 * the first part of the help table's keys, and what UpdateSelectedState compares to mark the
 * button.
 */
namespace Dravo.Client;

/// <summary>Help: topics on one side, the text of the chosen one on the other.</summary>
[Screen("GetPropsUI")]
public sealed class UIGetProps : XUI
{
    public override void OnStart()
    {
        base.OnStart();
        FillTopics();
    }

    public void UpdateSelectedState(string name)
    {
        if (xSubObject("ui/helpmethod/help_list") is not { } list) return;
        foreach (Button button in list.GetComponentsInChildren<Button>())
            button.Object.Find("selected")?.SetActive(button.Name == name);
    }

    private void FillTopics()
    {
        if (ConfigManager.tables.Table<HelpRow>() is not { } help) return;
        SceneObject text = xSubObject("ui/help_content")!;
        Label title = text.GetWidget<Label>("title")!, content = text.GetWidget<Label>("content")!;
        XList topics = xWidget<XList>("help_list")!;
        topics.Clear();
        topics.Resize(help.Count);
        // Counts from 1 to match the keys "1.title" and "1.desc"; the table's rows must therefore
        // be numbered without gaps.
        for (int i = 1; i <= topics.count; i++)
        {
            SceneObject topic = topics[i - 1].Object;
            topic.Name = i.ToString(CultureInfo.InvariantCulture);
            topic.GetWidget<Label>("name")!.SetTextKey(help.GetString($"{i}.title"));
        }
        UIToggleEx tabs = topics.Object.GetComponent<UIToggleEx>()!;
        tabs.SetListener(() =>
        {
            // A new text begins at its top, however far the last one was scrolled.
            ScrollView.At(text)?.ResetPosition();
            string chosen = tabs.currentTab?.Name ?? "1";
            title.SetTextKey(help.GetString(chosen + ".title"));
            content.SetTextKey(help.GetString(chosen + ".desc"));
            UpdateSelectedState(chosen);
        });
        // Comes after SetListener, because the listener is what fills in the text.
        tabs.SetTab("1", true);
    }
}
