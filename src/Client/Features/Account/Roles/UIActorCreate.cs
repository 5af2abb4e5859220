namespace Dravo.Client;

/// <summary>The player gets a face and a name.</summary>
[Screen("ActorCreateUI")]
public sealed class UIActorCreate : XUI
{
    /// <summary>Whom the player can be.</summary>
    private static readonly string[] s_heroes = ["139", "140"];

    private string m_nationID = "";
    private string m_cur_id = "";
    private string m_suggestion = "";

    public UIActorCreate() => uiType = UI_TYPE.FULL_SCREEN;

    private static KeyValueStore Store => World.Current.Device.Store;

    public static void Show(JsonTree ps) => UIMgr.instance.ShowUI("ActorCreateUI", ps);

    public override void OnStart()
    {
        base.OnStart();
        xButton("create").SetListener(Create);
        InputField name = xWidget<InputField>("name")!;
        name.Submitted = _ => Create();
        // Whoever clicks into the field first to type his own name replaces the suggestion, too.
        name.Object.SetListener(() =>
        {
            if (name.Text == m_suggestion) name.SelectAll();
        });
        xButton("getRandomName").SetListener(() => AskForName());
        xWidget<UIToggleEx>("head_icon")!.SetListener(ChoosePortrait);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xSubObject("BackToLastUI")!.SetActive(e.ps.HaveProperty(RoleCreateState.Home));
        m_nationID = Store.GetText("nation_id", "1");
        string nation = NationMgr.instance.GetNationName(m_nationID);
        xLabel("envoyWords")!.Text = Localization.Get("s_newbie_guide_word_1", nation, nation);
        ShowAvatar(s_heroes[0]);
        FillPortraits();
        // Whoever has no name in mind can go on at once; typing replaces it, and nobody has to wait for it.
        AskForName(AskOptions.Silent | AskOptions.Beside | AskOptions.Once);
    }

    private void ShowAvatar(string id)
    {
        m_cur_id = id;
        xWidget<XModelPreviewer>("avatar_model")!.PreviewModel(ConfigManager.tables.Row<ObjectRow>(id)?.ResPath ?? "", 1, "");
    }

    private void FillPortraits()
    {
        List<ActorIconRow> portraits = [.. ConfigManager.tables.Rows<ActorIconRow>().Where(static row => row.CanSelect)];
        if (portraits.Count == 0) return;
        XList list = xWidget<XList>("head_icon")!;
        list.Resize(portraits.Count);
        for (int i = 0; i < portraits.Count; i++)
        {
            list[i].Object.Name = portraits[i].Id;
            list[i].GetWidget<XSpriteTexture>("Icon")!.SetTextureBySpriteName(portraits[i].Res);
        }
        xWidget<UIToggleEx>("head_icon")!.SetTab(portraits[0].Id, true);
    }

    private void ChoosePortrait()
    {
        string id = xWidget<UIToggleEx>("head_icon")!.currentTab?.Object.Name ?? "";
        Store.SetText("head_id", id);
        foreach (Widget portrait in xWidget<XList>("head_icon")!)
            portrait.Object.FindSubObject("Chosen")!.SetActive(portrait.Object.Name == id);
        // A picture can be changed any day, the figure never: only its own face brings another one.
        string? face = ConfigManager.tables.Row<ActorIconRow>(id)?.Res;
        if (Array.Find(s_heroes, hero => ConfigManager.tables.Row<ObjectRow>(hero)?.Icon == face) is { } own && own != m_cur_id) ShowAvatar(own);
        // Next comes the name, as on any form.
        xWidget<InputField>("name")!.IsFocused = true;
    }

    private void AskForName(AskOptions options = AskOptions.None)
    {
        InputField name = xWidget<InputField>("name")!;
        string before = name.Text;
        Ask("/userMgr/getRandomActorName", JsonTree.Create("locale", LocalizationMgr.language), reply =>
        {
            if (name.Text != before) return; // he has begun to type his own
            name.Text = m_suggestion = reply.GetString("name");
            name.SelectAll();
        }, options: options);
    }

    private void Create()
    {
        // Whoever hears that another name is needed can mend it at once.
        InputField field = xWidget<InputField>("name")!;
        field.IsFocused = true;
        string name = field.Text;
        string complaint = name.Length == 0 ? "s_actor_name_can_not_empty" : BadWordManager.Instance.isBadWord(name) ? "s_is_bad_word_tip" : "";
        if (complaint.Length > 0)
        {
            UIMgr.instance.ShowMessage(complaint);
            return;
        }
        RoleCreateContext role = new RoleCreateContext(m_nationID, name, Store.GetText("head_id"), m_cur_id);
        UserPlatformMgr.instance.NewRole(role, new XUIEventCallback(this, static made =>
        {
            GlobalManager.instance.eventService.FireEvent("role_create", JsonTree.Empty);
            GlobalManager.instance.GotoState(GlobalManager.SN_ENTER_SERVER, false, made);
        }));
    }
}
