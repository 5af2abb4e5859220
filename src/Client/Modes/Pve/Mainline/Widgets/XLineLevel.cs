/*
 * Draws a level on the map in one of two looks: a flat mark with a face, or the model of a hero.
 * SetStage picks the look from the level's drops and keeps the choice in isBoss. SetListener reads
 * that choice to find what can be touched, so SetStage has to come first. SetWhite colours both
 * looks, whichever is shown.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A level on the road of the map: the face of its strongest enemy, or the hero whose memories it gives.</summary>
public sealed class XLineLevel : XUIBehaviour
{
    public bool isBoss { get; private set; }

    private SpriteWidget Mark => Object.GetWidget<SpriteWidget>("mark")!;

    private XTextureWithMask Face => Object.Find("Face")!.GetComponent<XTextureWithMask>()!;

    private XModelPreviewer Model => Object.GetWidget<XModelPreviewer>("ModelPreviewer")!;

    /// <summary>
    /// Follows isBoss at the moment of the call; a listener set before SetStage may sit on the look
    /// that is then hidden.
    /// </summary>
    private SceneObject Touched => isBoss ? Model.Object : Mark.Object;

    /// <param name="v">Not used.</param>
    public void SetStage(JsonTree level, int v = 0)
    {
        ObjectRow? hero = HeroOf(level);
        isBoss = hero is not null;
        Mark.Enabled = !isBoss;
        Model.Object.SetActive(isBoss);
        Face.Object.SetActive(!isBoss);
        if (hero is not null) Model.PreviewModel(hero.ResPath, 1, "");
        else ShowFace(level);
        xLabel("Name")!.Text = MainlineController.GetLevelName(level.GetString("id"));
        // A level without star_level gives -1, which hides the stars, while 0 shows them as empty
        // slots.
        ShowStars(level.GetInt("star_level", -1));
    }

    /// <summary>The picture, and the stars and the number below it.</summary>
    public void SetListener(Action cb)
    {
        Touched.SetListener(cb);
        xSubObject("sign")!.SetListener(cb);
    }

    public void SetDisable() => SetListener(static () => UIMgr.instance.ShowMessage(Localization.Get("s_level_not_activate")));

    public void SetWhite(bool b)
    {
        SKColor colour = b ? SKColors.White : XColorTable.NameToColor("gray");
        xLabel("Name")!.TextColour = colour;
        Model.Colour = colour;
        Mark.Colour = colour;
        Face.SetGray(!b);
    }

    public void SetStarActive(bool b)
    {
        foreach (XStar star in Stars()) star.Object.SetActive(b);
    }

    /// <summary>The next step is shown by the map itself.</summary>
    public void SetHighlight(bool v) { }

    private void ShowFace(JsonTree level)
    {
        Mark.SetSpriteName("mark-" + level.GetString("map"));
        Face.SetTextureBySpriteName(level.GetString("icon"));
    }

    private IEnumerable<XStar> Stars() => xChildren<XStar>(xSubObject("start-group")!, null);

    private void ShowStars(int count)
    {
        SetStarActive(count >= 0);
        int i = 0;
        foreach (XStar star in Stars())
        {
            // With a count of 2, the stars at 0 and 1 are lit and the one at 2 shows its slot. The
            // index rises only in the second call, so both calls judge the same star.
            star.ShowStar(i < count);
            star.ShowStarSlot(i++ >= count);
        }
    }

    /// <summary>The last memory among the drops decides, if its hero exists.</summary>
    private static ObjectRow? HeroOf(JsonTree level)
    {
        // Ids without an item row give null, which the test passes over instead of failing.
        ItemRow? memory = level.GetStringList("drop_item_ids").Select(static id => ConfigManager.tables.Row<ItemRow>(id))
            .LastOrDefault(static item => (ITEM_TYPE?)item?.Type == ITEM_TYPE.HERO_MEMORY);
        ObjectRow? hero = memory?.HeroId is { Length: > 0 } id ? ConfigManager.tables.Row<ObjectRow>(id) : null;
        return JsonTree.IsNullOrEmpty(hero) ? null : hero;
    }
}
