namespace Dravo.Client;

/// <summary>One of the best three with the hero who leads his team.</summary>
public sealed class XTopThreeRank : XUIBehaviour
{
    private const float ModelScale = 0.8f;

    private Label? m_nameLbl;
    private XModelPreviewer? m_modelPreviewer;

    /// <param name="rankType">Only on the ladder ("twm") a touch shows his team.</param>
    public void SetWideget(JsonTree? rank, string rankType)
    {
        Object.SetActive(!JsonTree.IsNullOrEmpty(rank));
        if (!Object.ActiveSelf) return;
        m_nameLbl ??= xLabel("heroName")!;
        m_modelPreviewer ??= Object.GetWidget<XModelPreviewer>("XModelPreviewer")!;
        m_nameLbl.SetActorName(rank!.GetString("name"));
        JsonTree leader = new JsonTree();
        foreach (HeroRecord hero in (rank.GetSubJsonTree("hero") ?? JsonTree.Empty).Values.OfType<JsonTree>())
        {
            hero.Tree.prototype ??= ConfigManager.tables.Row<ObjectRow>(rank.GetString("master_hero"));
            leader = hero;
        }
        m_modelPreviewer.PreviewHero(leader, ModelScale);
        Object.SetListener(() =>
        {
            if (rankType == "twm") UISimpleHeroList.QueryAndShowActorFormation(rank.GetString("uid"), "arena");
        });
    }
}
