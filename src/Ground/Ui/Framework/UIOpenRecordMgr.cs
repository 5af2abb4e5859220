namespace Dravo.Client;

/// <summary>One opened screen with the parameters it was last opened with; a full screen also keeps the pop-ups over it.</summary>
public sealed class UIOpenRecord(string name, JsonTree cfg)
{
    private readonly List<UIOpenRecord> m_subUIOpenRecords = [];

    public string uiName { get; } = name;

    public JsonTree cfg { get; private set; } = cfg;

    /// <summary>Opening the same screen twice in a row gives one record with the latest parameters.</summary>
    public static void AddUIOpenRecord(List<UIOpenRecord> recordList, string uiName, JsonTree cfg)
    {
        if (recordList.Count > 0 && recordList[^1].uiName == uiName) recordList[^1].cfg = cfg;
        else recordList.Add(new UIOpenRecord(uiName, cfg));
    }

    /// <summary>Only the newest can be taken off.</summary>
    public static void RemoveUIOpenRecord(List<UIOpenRecord>? recordList, string uiName)
    {
        if (recordList is { Count: > 0 } && recordList[^1].uiName == uiName) recordList.RemoveAt(recordList.Count - 1);
    }

    /// <summary>The way back leads to the same screen, which has something else to show by then.</summary>
    public void Change(JsonTree shown) => cfg = shown;

    public void AddSubUI(string name, JsonTree cfg) => AddUIOpenRecord(m_subUIOpenRecords, name, cfg);

    public void RemoveSubUI(string uiName) => RemoveUIOpenRecord(m_subUIOpenRecords, uiName);

    public UIOpenRecord? PopSubUI()
    {
        if (m_subUIOpenRecords.Count == 0) return null;
        UIOpenRecord last = m_subUIOpenRecords[^1];
        m_subUIOpenRecords.RemoveAt(m_subUIOpenRecords.Count - 1);
        return last;
    }

    /// <summary>The pop-up that is to be opened again. One whose subject has gone meanwhile, such as the player's guild, stays away.</summary>
    internal UIOpenRecord? PopSubUIToReopen()
    {
        while (PopSubUI() is { } popup)
            if (UIMgr.instance.FindUI(popup.uiName)?.GetComponent<XUI>() is not { IsWithoutSubject: true }) return popup;
        return null;
    }

    public bool Contains(XUI ui) => ui.uiName == uiName || m_subUIOpenRecords.Exists(record => record.uiName == ui.uiName);
}

/// <summary>The way back: full screens that were opened, each with the pop-ups that stood over it.</summary>
public sealed class UIOpenRecordMgr
{
    private readonly List<UIOpenRecord> m_fullScreenUIRecordList = [];

    public static UIOpenRecordMgr instance { get; } = new();

    public void Init() => ClearUIRecord();

    public void ClearUIRecord() => m_fullScreenUIRecordList.Clear();

    public void AddUIRecord(SceneObject ui, JsonTree cfg)
    {
        if (ui.GetComponent<XUI>() is not { } xui) return;
        if (xui.isFullScreenType) UIOpenRecord.AddUIOpenRecord(m_fullScreenUIRecordList, xui.uiName, cfg);
        else if (m_fullScreenUIRecordList.Count > 0) m_fullScreenUIRecordList[^1].AddSubUI(xui.uiName, cfg);
    }

    public void RemoveUIRecord(SceneObject ui)
    {
        if (ui.GetComponent<XUI>() is not { } xui || m_fullScreenUIRecordList.Count == 0) return;
        if (xui.isFullScreenType) UIOpenRecord.RemoveUIOpenRecord(m_fullScreenUIRecordList, xui.uiName);
        else m_fullScreenUIRecordList[^1].RemoveSubUI(xui.uiName);
    }

    public UIOpenRecord? Find(string uiName) => m_fullScreenUIRecordList.FindLast(record => record.uiName == uiName);

    public UIOpenRecord? PopLastUI()
    {
        if (m_fullScreenUIRecordList.Count == 0) return null;
        UIOpenRecord last = m_fullScreenUIRecordList[^1];
        if (last.PopSubUI() is { } popup) return popup;
        m_fullScreenUIRecordList.RemoveAt(m_fullScreenUIRecordList.Count - 1);
        return last;
    }

    public bool IsInHistoryList(XUI ui) => m_fullScreenUIRecordList.Exists(record => record.Contains(ui));

    /// <summary>Opens again what stood over a full screen that is shown.</summary>
    public void ShowSubUI(SceneObject fullScreenUI)
    {
        if (m_fullScreenUIRecordList.Count == 0 || fullScreenUI.GetComponent<XUI>() is not { } xui) return;
        if (m_fullScreenUIRecordList[^1].uiName != xui.uiName) return;
        if (m_fullScreenUIRecordList[^1].PopSubUIToReopen() is { } popup) UIMgr.instance.ShowUI(popup.uiName, popup.cfg, true);
    }

    public XUI? GetLastFullScreenUI() =>
        m_fullScreenUIRecordList.Count == 0 ? null : UIMgr.instance.FindUI(m_fullScreenUIRecordList[^1].uiName)?.GetComponentInChildren<XUI>();

    public void BackToLastUI() => GlobalManager.instance.StartRoutine(_BackToLastUIAsync());

    public IEnumerator BackToLastUIAsync()
    {
        yield return GlobalManager.instance.StartRoutine(_BackToLastUIAsync());
    }

    public void ShowLastUI() => GlobalManager.instance.StartRoutine(_ShowLastUIAsync());

    public IEnumerator ShowLastUIAsync() => _ShowLastUIAsync();

    private IEnumerator _ShowLastUIAsync()
    {
        if (m_fullScreenUIRecordList.Count == 0)
        {
            yield return UIMgr.instance.ShowUIAsync("MainUI", JsonTree.Empty, false);
            yield break;
        }
        UIOpenRecord full = m_fullScreenUIRecordList[^1];
        if (full.PopSubUIToReopen() is not { } popup)
        {
            // Showing it records it again.
            m_fullScreenUIRecordList.RemoveAt(m_fullScreenUIRecordList.Count - 1);
            yield return UIMgr.instance.ShowUIAsync(full.uiName, full.cfg, true);
            yield break;
        }
        if (!UIMgr.instance.IsUIActive(full.uiName))
        {
            // All that stood over it comes again, the lowest first.
            Stack<UIOpenRecord> below = [];
            while (full.PopSubUIToReopen() is { } lower) below.Push(lower);
            yield return UIMgr.instance.ShowUIAsync(full.uiName, full.cfg, true);
            foreach (UIOpenRecord lower in below) UIMgr.instance.ShowUI(lower.uiName, lower.cfg, true);
        }
        yield return UIMgr.instance.ShowUIAsync(popup.uiName, popup.cfg, true);
    }

    private IEnumerator _BackToLastUIAsync()
    {
        if (m_fullScreenUIRecordList.Count > 0)
        {
            if (PopLastUI() is { } left) UIMgr.instance.SystemCloseUI(left.uiName);
            bool wasLast = m_fullScreenUIRecordList.Count == 0;
            yield return GlobalManager.instance.StartRoutine(_ShowLastUIAsync());
            if (!wasLast) yield break;
        }
        yield return GlobalManager.instance.StartRoutine(GlobalManager.LeaveGame());
    }
}
