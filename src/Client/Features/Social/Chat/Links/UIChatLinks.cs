/*
 * Writes the bracketed name of a hero or an item into the input field that the caller gives to
 * Show. OnShow stores that field and then sets the tab; the list is filled by UpdateUI, which is
 * reached only through the listener that OnStart puts on the tabs. A click on a cell ends in Pick.
 */
namespace Dravo.Client;

/// <summary>The player picks one of his heroes or things; its name goes into the message that he is writing.</summary>
[Screen("ChatLinksUI")]
public sealed class UIChatLinks : XUI
{
    private InputField? m_words;

    private UIToggleEx Kinds => xWidget<UIToggleEx>("kinds")!;

    public static void Show(InputField words) => UIMgr.instance.ShowUI("ChatLinksUI", JsonTree.Create("words", words));

    public override void OnStart()
    {
        base.OnStart();
        Kinds.SetListener(UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_words = e.ps.GetObject("words") as InputField;
        Kinds.SetTab("heroes", true);
    }

    private void UpdateUI()
    {
        SceneObject actor = GlobalManager.main_actor!;
        bool areHeroes = Kinds.currentTab!.Object.Name == "heroes";
        // Several stacks of one item would write the same name, so each Id is listed once.
        List<JsonTree> things = areHeroes
            ? actor.GetHeroController()!.GetOwnHeros(static hero => hero.As<HeroRecord>().Type == "hero")
            : [.. actor.GetItemController()!.GetItems(ITEM_TYPE.ANY).DistinctBy(static item => item.As<ItemRecord>().Id)];
        things.Sort(static (a, b) => b.GetInt("quality").CompareTo(a.GetInt("quality")));
        xWidget<XVirtualList>("things")!.Fill(things, (cell, thing) =>
        {
            XViewBox box = cell.Object.GetComponent<XViewBox>()!;
            if (areHeroes) box.SetHero(thing);
            else box.SetItem(thing);
            box.SetListener(thing, _ => Pick(thing));
        });
    }

    private void Pick(JsonTree thing)
    {
        CloseUI();
        if (m_words is not { } words || !words.IsAlive()) return;
        // One space stands on either side of the name, and none in front if the field was empty:
        // "hi  " becomes "hi [Name] ", and "" becomes "[Name] ".
        words.Text = $"{words.Text.TrimEnd()} {ChatLinks.Write(thing)} ".TrimStart();
        words.IsFocused = true;
    }
}
