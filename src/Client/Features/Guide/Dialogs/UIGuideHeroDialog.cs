namespace Dravo.Client;

/// <summary>A line of text, spoken by a hero: one of the enemy's in the running battle, or one of the player's side.</summary>
[Screen("HeroDialogUI")]
public sealed class UIGuideHeroDialog : GuideTalk
{
    public UIGuideHeroDialog() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cfg">"hero_id", left out for the player's own figure, "words", and "action_id" for a gesture.</param>
    /// <param name="cb">Called when the player has read it.</param>
    public static void Say(JsonTree cfg, CsCallbackFunc? cb) => UIMgr.instance.ShowUI("HeroDialogUI", JsonTree.Create("cfg", cfg, "cb", cb));

    [Sample]
    private static void OpenSample() => Say(ConfigManager.tables.Row<GuideListRow>("21")!, null);

    public override void OnStart()
    {
        base.OnStart();
        xButton("NextBtn").SetListener(CloseUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        string id = m_cfg.GetString("hero_id") is { Length: > 0 } named ? named : GlobalManager.main_actor?.GetPropController()?.GetString("master_hero") ?? "";
        if (ConfigManager.tables.Row<ObjectRow>(id) is not { } speaker)
        {
            CloseUI();
            return;
        }
        bool isEnemy = GlobalManager.instance.currentBattleState?.bPlayerFormation?.GetHero(id) is not null;
        Show("MyHero", speaker, !isEnemy);
        Show("EnemyHero", speaker, isEnemy);
        xLabel("Words")!.SetTextKey(m_cfg.GetString("words"));
    }

    private void Show(string place, ObjectRow speaker, bool isSpeaking)
    {
        XModelPreviewer figure = xSubObject(place)!.GetComponent<XModelPreviewer>()!;
        SceneObject name = xSubObject(place + "Name")!;
        figure.Object.SetActive(isSpeaking);
        name.SetActive(isSpeaking);
        if (!isSpeaking) return;
        figure.prefixAnimName = m_cfg.GetString("action_id");
        figure.PreviewModel(speaker.ResPath, 1, "");
        name.GetComponentInChildren<Label>()!.SetTextKey(speaker.Name);
        // Bosses have a name and no title.
        string person = speaker.Name2;
        name.GetWidget<Label>("person")!.SetTextKey(person == speaker.Name ? "" : person);
    }
}
