/*
 * Fills a level's card from its row of data: picture, border, names, stamina, drops and, for a
 * boss, the tries that are left. The SetStage that takes a row does the whole drawing; the one
 * that takes an id only looks the row up first. Listener, greying and highlight are separate calls
 * for the card's owner. No level is kept in a field, so what is shown lives in the child widgets
 * alone.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A level as a card in a list.</summary>
public sealed class XLevel : XUIBehaviour
{
    private const string Ground = "Group26";

    private Button Button => Object.GetComponent<Button>()!;

    private XViewBox Box => xWidget<XViewBox>("Box")!;

    public void SetListener(JsonTree userdata, Action<JsonTree> cb) => Button.SetListener(() => cb(userdata));

    public void SetEnable(bool b) => Button.IsInteractable = b;

    /// <param name="b">True for the normal look.</param>
    public void SetGray(bool b)
    {
        // Only the drop boxes that are in the list now change, so call this after SetStage, which
        // resizes the list.
        foreach (XViewBox item in Items()) item.SetGray(!b);
        Box.SetGray(!b);
        xLabel("Name")!.TextColour = b ? SKColors.White : XColorTable.NameToColor("gray");
        xLabel("title")!.TextColour = b ? null : XColorTable.NameToColor("gray");
    }

    public void SetHighlight(bool b) => xSubObject("Highlight")!.SetActive(b);

    /// <param name="type">All types look alike.</param>
    public void SetBg(int type)
    {
        Button.SetButtonSpriteName(Ground);
        Object.GetComponent<SpriteWidget>()?.SetSpriteName(Ground);
    }

    public void SetStage(string levelID)
    {
        if (ConfigManager.GetConfig("levels", levelID) is { } row) SetStage(row, false);
        else GlobalManager.LogException(new KeyNotFoundException("there is no level " + levelID));
    }

    public void SetStage(JsonTree level, bool isShowGuideBtn)
    {
        bool isBoss = MainlineController.TypeOf(level) == MAINLINE_LEVEL_TYPE.Boss;
        xWidget<XStarLevel>("StarLevel")!.SetStarLevel(level.GetInt("star_level"));
        xSubObject("reset")!.SetActive(isBoss);
        int tries = level.GetInt("free_times");
        // With free_times 5 and cur_times 2 the label gets the share of 3 in 5. Other levels keep
        // the old text, since "reset" is hidden for them.
        if (isBoss) xLabel("reset")!.Text = WidgetEx.Share(tries - level.GetInt("cur_times"), tries);
        SetHighlight(false);
        DrawItems(level.GetStringList("drop_item_ids"));
        Box.Clear();
        Box.SetIcon(level.GetString("icon"));
        Box.CutIconToEightCorners();
        Box.SetBorder(XViewBox.GetFindingQualityBorder(level.GetInt("border", 1)));
        SetBg(0);
        xSubObject("BossTag")!.SetActive(isBoss);
        xLabel("Name")!.Text = MainlineController.GetLevelName(level.GetString("id"));
        xLabel("title")!.SetTextKey(level.GetString("name"));
        xLabel("stamina")!.SetInt(level.GetInt("need_stamina"));
        xSubObject("Pass")!.SetActive(false);
        xSubObject("GuideBtn")!.SetActive(isShowGuideBtn);
    }

    private void DrawItems(List<string> ids)
    {
        XList list = xWidget<XList>("ItemList")!;
        // One box per id must exist before the loop, which walks the boxes and takes the next id
        // for each; a box too many would read past the end of ids.
        list.Resize(ids.Count);
        int i = 0;
        foreach (XViewBox box in Items())
        {
            box.showTip = false;
            box.SetItem(ids[i++]);
        }
    }

    private IEnumerable<XViewBox> Items() => xWidget<XList>("ItemList")!.Select(static item => item.Object.GetComponent<XViewBox>()!);
}
