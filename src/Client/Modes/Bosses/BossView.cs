namespace Dravo.Client;

/// <summary>What the screens of all bosses show of him: his figure, his skills and his health.</summary>
internal static class BossView
{
    /// <summary>The boss among his side; an empty record when he isn't there.</summary>
    public static JsonTree Find(JsonTree info)
    {
        string id = info.GetString("monster_id");
        JsonTree? boss = info.GetSubJsonTree("formation.0.heroes")?.Values.OfType<JsonTree>().FirstOrDefault(hero => hero.As<HeroRecord>().Id == id);
        JsonTree found = boss?.CopyTrees() ?? new JsonTree();
        found.prototype = ConfigManager.tables.Row<ObjectRow>(found.GetString("id"));
        return found;
    }

    /// <param name="mode">Whose boss he is: a table of <see cref="BossRow"/>.</param>
    public static void ShowFigure(XUI screen, string mode, JsonTree info)
    {
        ShowPlace(screen, mode, info);
        JsonTree boss = Find(info);
        if (boss.GetString("res_path") is { Length: > 0 } figure)
            screen.xWidget<XModelPreviewer>("XModelPreviewer")!.PreviewModel(figure, 1, Vector3.Zero, true, "", "preview");
        List<JsonTree> skills = [];
        foreach ((string id, object? value) in boss.GetSubJsonTree("skill") ?? JsonTree.Empty)
        {
            SkillRecord skill = (value as JsonTree)?.CopyTrees() ?? new JsonTree();
            skill.Tree.prototype = ConfigManager.tables.Row<SkillRow>(id);
            if ((SKILL_TYPE)skill.SkillType != SKILL_TYPE.NORMAL_ATTACK) skills.Add(skill);
        }
        screen.xSubObject("boss_skill")!.GetWidget<XList>("skill")!.Fill(skills, static (box, skill) => box.Object.GetComponentInChildren<XViewBox>()!.SetSkill(skill));
    }

    /// <summary>The one out of a list whom the player would go to, as large as he is; nobody while there is none.</summary>
    public static void ShowChosen(XUI screen, string mode, JsonTree? boss)
    {
        ObjectRow? row = boss is null ? null : ConfigManager.tables.Row<ObjectRow>(boss.GetString("monster_id"));
        screen.xSubObject("chosen")!.SetActive(row is not null);
        if (row is null) return;
        ShowPlace(screen, mode, boss!);
        screen.xLabel("chosen_name")!.SetTextKey(boss!.GetString("name"));
        screen.xWidget<XModelPreviewer>("View")!.PreviewModel("preview_whole", row.ResPath, 1, "", true);
    }

    /// <summary>Where he will be fought.</summary>
    private static void ShowPlace(XUI screen, string mode, JsonTree boss) =>
        screen.xWidget<XPlace>("place")!.ShowField(ConfigManager.tables.Row<BossRow>(mode, boss.GetString("boss_id"))?.Map ?? "");

    public static void ShowHealth(SceneObject place, float share)
    {
        place.FindSubObjectRecursive("hp_progress")!.GetComponentInChildren<Slider>()!.Value = share;
        place.GetWidget<Label>("percent")!.Text = Percent(share);
    }

    public static string Percent(float share) => LocalizationMgr.Habits.Percent(share, "0.00");

    public static string IconOf(JsonTree boss) => ConfigManager.tables.Row<ObjectRow>(boss.GetString("monster_id"))?.Icon ?? "";
}
