/*
 * Shows one dungeon as a button with icon, name, lock and a bar of stars. SetDungeon puts the
 * widget back to its plain, unlocked state, so lock, grey, process and enabling have to be set
 * after it.
 */
namespace Dravo.Client;

/// <summary>A dungeon on the map of its area, with the stars that were won there.</summary>
public sealed class XDungeon : XUIBehaviour
{
    private XTextureWithMask Icon => Object.GetWidget<XTextureWithMask>("Icon")!;

    private SceneObject Process => xSubObject("Process")!;

    private SceneObject Perfect => Object.Find("Perfect")!;

    private Button Button => Object.GetComponentInChildren<Button>()!;

    public void SetDungeon(JsonTree dungeon)
    {
        Clear();
        SetLock(false);
        Icon.SetTextureBySpriteName(dungeon.GetString("icon"));
        xLabel("Name")!.SetTextKey(dungeon.GetString("name"));
    }

    /// <summary>
    /// An unknown id changes nothing: the widget goes on showing what it had.
    /// </summary>
    public void SetDungeon(string dungeonID)
    {
        if (ConfigManager.GetConfig("dungeons", dungeonID) is { } row) SetDungeon(row);
    }

    /// <summary>
    /// Leaves the lock alone; SetDungeon takes it off itself.
    /// </summary>
    public void Clear()
    {
        SetGray(false);
        Process.SetActive(false);
        Perfect.SetActive(false);
        SetEnable(true);
    }

    /// <summary>
    /// Swaps icon and lock only. The button can still be pressed until SetEnable(false).
    /// </summary>
    public void SetLock(bool b)
    {
        xSubObject("Icon")!.SetActive(!b);
        xSubObject("Lock")!.SetActive(b);
    }

    public void SetGray(bool b) => Icon.SetGray(b);

    public void SetEnable(bool b) => Button.IsInteractable = b;

    public void SetProcess(int curStar, int countStar)
    {
        Process.SetActive(true);
        XSmoothSlideBar bar = Process.GetComponentInChildren<XSmoothSlideBar>()!;
        // Without the cast whole numbers would be divided and 12 of 48 stars would give 0, not
        // 0.25.
        bar.SetTargetValue(countStar > 0 ? (float)curStar / countStar : 0, true);
        bar.SetText(WidgetEx.Share(curStar, countStar));
        Perfect.SetActive(curStar == countStar);
    }

    public void SetListener(JsonTree userdata, Action<JsonTree> cb) => Button.SetListener(() => cb(userdata));
}
