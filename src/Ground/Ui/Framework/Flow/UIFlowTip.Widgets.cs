/*
 * Builds the widget for one message when StartFlow asks for it. CreateWidget lets the message's
 * template choose both the widget to add and the method that fills it, and Fill does the steps
 * that are common to them. A null result makes StartFlow log an error and show nothing, so a new
 * template needs its own case here.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>What a tip looks like: its template, and how a message fills it.</summary>
public partial class UIFlowTip
{
    /// <summary>None for a template that is no tip.</summary>
    public static SceneObject? CreateWidget(SceneObject parent, JsonTree msg)
    {
        string template = msg.GetString("template");
        return template switch
        {
            "flow_tip" => Fill(parent, template, w => FillText(w, msg)),
            "flow_combat_tip" => Fill(parent, template, w => w.GetWidget<Label>("tip")!.Text = msg.GetString("tip")),
            "flow_power_tip" => Fill(parent, template, w =>
            {
                w.GetWidget<Label>("oldLabel")!.Text = msg.GetString("oldPower");
                w.GetWidget<Label>("newLabel")!.Text = msg.GetString("newPower");
            }),
            "flow_resource_tip" or "flow_resource_tip_fast" => Fill(parent, template, w => FillResource(w, msg)),
            "flow_resource_tip_critical" => Fill(parent, template, w =>
            {
                FillResource(w, msg);
                w.GetWidget<Label>("multi")!.Text = "X " + msg.GetString("multi");
            }),
            "flow_item" or "flow_item_2" => Fill(parent, template, w => FillItem(w, msg.GetSubJsonTree("item")!)),
            "hero" => Fill(parent, "flow_item", w => FillHero(w, msg.GetSubJsonTree("item")!)),
            _ => null,
        };
    }

    /// <summary>
    /// Gives null, without calling fill, when the widget cannot be added.
    /// </summary>
    private static SceneObject? Fill(SceneObject parent, string template, Action<SceneObject> fill)
    {
        if (XStyleMgr.AddWidget(parent, template) is not { } made) return null;
        fill(made);
        // Runs after fill, so that touch areas which filling brings in are switched off too.
        foreach (TouchArea area in made.GetComponentsInChildren<TouchArea>()) area.Enabled = false; // the page below stays in reach
        return made;
    }

    private static void FillText(SceneObject widget, JsonTree msg)
    {
        Label tip = widget.GetWidget<Label>("tip")!;
        // Without the flag the label keeps the colour that it has in the template.
        if (msg.GetBool("needTipColor")) tip.TextColour = SKColors.White;
        tip.Text = msg.GetString("tip");
    }

    private static void FillResource(SceneObject widget, JsonTree msg)
    {
        widget.GetWidget<Label>("money_count/value")!.SetInt(msg.GetInt("count"));
        widget.GetWidget<SpriteWidget>("money_count/icon")!.SetSpriteName(UIMgr.GetResourceIcon(msg.GetString("type")));
    }

    private static void FillItem(SceneObject widget, ItemRecord item)
    {
        widget.GetComponentInChildren<XViewBox>()!.Show(item: item);
        Label name = widget.GetWidget<Label>("name")!;
        // Translated here because the amount is joined on: three of an item named Sword read
        // "Sword X 3".
        name.Text = $"{Localization.Get(item.Name)} X {item.AmountOrOne}";
        name.TextColour = XColorTable.ItemQualityToColor(item.Quality);
    }

    /// <summary>
    /// The hero travels under the message's "item" key and borrows the flow_item widget; its name
    /// stands alone, so the text key is enough.
    /// </summary>
    private static void FillHero(SceneObject widget, HeroRecord hero)
    {
        widget.GetComponentInChildren<XViewBox>()!.Show(hero: hero);
        Label name = widget.GetWidget<Label>("name")!;
        name.SetTextKey(hero.Name2);
        name.TextColour = XColorTable.QualityToColor(hero.Quality);
    }
}
