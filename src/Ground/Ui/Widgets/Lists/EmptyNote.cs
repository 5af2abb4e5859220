namespace Dravo.Client;

/// <summary>What a list without rows shows in their place.</summary>
internal static class EmptyNote
{
    private const string Name = "empty";

    /// <param name="list">The widget that the rows would stand in.</param>
    /// <param name="adjusts">The list is as high as its content.</param>
    public static void Show(Widget list, string text, bool isEmpty, bool adjusts)
    {
        SceneObject? note = list.Object.Find(Name);
        note?.SetActive(isEmpty);
        if (!isEmpty || text.Length == 0) return;
        if (adjusts) list.FixedWidth = null;
        note ??= Create(list.Object);
        note.GetWidget<Label>("Text")!.SetTextKey(text);
        Widget widget = note.GetComponent<Widget>()!;
        widget.Width = list.Width;
        int height = widget.Height;
        if (adjusts) list.Height = height;
        Vector3[] corners = list.LocalCorners;
        widget.SetRect(corners[0].X, (corners[0].Y + corners[2].Y - height) / 2, widget.Width, height);
    }

    /// <summary>The rows of a list: its children but for the note.</summary>
    public static IEnumerable<Widget> RowsOf(SceneObject list) =>
        list.Children.Where(static child => child.Name != Name).Select(static child => child.GetComponent<Widget>()).OfType<Widget>();

    private static SceneObject Create(SceneObject list)
    {
        SceneObject note = UiTemplates.Create("ListNote", list)!;
        note.Name = Name;
        return note;
    }
}
