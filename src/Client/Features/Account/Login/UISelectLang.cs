/*
 * Lists the languages and switches to the one that the player confirms. Rows and tabs are tied
 * together by index: Fill names each row after its place in the list, and Select turns the name of
 * the current tab back into a language, then fills again to move the green colour. The game's
 * language stays as it is until Confirm has its OK.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>The choice of a language.</summary>
[Screen("SelectLangUI")]
public sealed class UISelectLang : XUI
{
    private Action? m_cb;
    private UIToggleEx m_toggle = null!;
    private string m_currentLang = "";
    private string m_currentLangName = "";

    public UISelectLang() => isNeedGoBack = true;

    public static void Show(Action? cb) => UIMgr.instance.ShowUI("SelectLangUI", JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        base.OnStart();
        m_toggle = xWidget<UIToggleEx>("lang_list")!.SetListener(Select);
        xButton("Ok").SetListener(Confirm);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_cb = e.ps.GetObject("cb") as Action;
        m_currentLang = LocalizationMgr.language;
        // Filling comes first because SetTab below goes by the names that Fill gives the rows; the
        // third language is tab "2".
        Fill();
        m_toggle.RefreshTab();
        m_toggle.SetTab($"{LocalizationMgr.GetLanguageList().FindIndex(one => one.GetString("lang") == m_currentLang)}", false);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        Action? callback = m_cb;
        // Cleared before the call, so that a callback which closes this window again isn't run a
        // second time.
        m_cb = null;
        callback?.Invoke();
    }

    private void Select()
    {
        List<JsonTree> languages = LocalizationMgr.GetLanguageList();
        if (!int.TryParse(m_toggle.currentTab?.Name, out int index) || index >= languages.Count) return;
        m_currentLang = languages[index].GetString("lang");
        Fill();
    }

    private void Fill()
    {
        List<JsonTree> languages = LocalizationMgr.GetLanguageList();
        XList list = xWidget<XList>("lang_list")!;
        list.Resize(languages.Count);
        for (int i = 0; i < languages.Count; i++)
        {
            bool isChosen = languages[i].GetString("lang") == m_currentLang;
            if (isChosen) m_currentLangName = languages[i].GetString("name");
            list[i].Object.Name = i.ToString();
            Label name = list[i].Object.GetComponentInChildren<Label>()!;
            name.SetTextKey(languages[i].GetString("name"));
            name.TextColour = isChosen ? XColorTable.NameToColor("green") : SKColors.White;
        }
    }

    private void Confirm()
    {
        if (m_currentLang == LocalizationMgr.language)
        {
            CloseUI();
            return;
        }
        string question = Localization.Get("s_prompt_switch_language", Localization.Get(m_currentLangName));
        // The lambda reads m_currentLang when the player agrees, not when the question opens.
        // After a refusal this window stays open with the same choice.
        UIMgr.instance.ShowOKCancelMessageBox(question, () => GlobalManager.instance.StartRoutine(LocalizationMgr.SwitchLanguage(m_currentLang)), null);
    }
}
