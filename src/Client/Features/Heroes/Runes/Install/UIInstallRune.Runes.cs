/*
 * Handles the rune side of the page: which runes suit the chosen slot, what choosing one would
 * change, and fitting or removing it. UpdateRuneList fills the list and chooses its first rune,
 * and ChooseRune sets the buttons and has UpdateAttrList compare the totals. The choice lives in
 * m_selectRune and the rune already in the slot in m_selectSlotRune, and both must be current
 * before the comparison is drawn. Installing asks the server, flies the icon into the slot and
 * only then calls UpdateUI, while uninstalling calls it straight after the reply.
 */
namespace Dravo.Client;

/// <summary>The runes for the chosen slot, and fitting them.</summary>
public sealed partial class UIInstallRune
{
    private const float FlyTime = 0.5f;

    /// <summary>
    /// The icon in the chosen list entry, where the flight to the slot begins. It is null when
    /// nothing is chosen.
    /// </summary>
    private SceneObject? initGo;

    private void UpdateRuneList(List<JsonTree> runes, string hint)
    {
        xSubObject("Inside")!.SetActive(m_selectSlotRune is not null);
        if (m_selectSlotRune is { } inside)
        {
            xWidget<SpriteWidget>("RuneIcon")!.SetSpriteName(inside.As<ItemRecord>().Icon);
            xLabel("RuneName")!.Text = RuneController.GetRuneName(inside);
            xLabel("RuneProp")!.Text = RuneController.GetRuneLine(inside);
        }
        // With nothing to choose from, the slot's own rune has the whole place.
        xSubObject("RunePanel")!.SetActive(runes.Count > 0 || m_selectSlotRune is null);
        Label tip = xSubObject("Tip")!.GetComponent<Label>()!;
        // The hint stands in for the list, so it appears only when there is no rune to offer.
        tip.Object.SetActive(runes.Count == 0);
        tip.Text = hint;
        XList list = xWidget<XList>("RuneList")!;
        list.Fill(runes, (entry, rune) =>
        {
            entry.GetWidget<SpriteWidget>("rune_icon")!.SetSpriteName(rune.As<ItemRecord>().Icon);
            entry.GetWidget<Label>("rune_name")!.Text = $"{RuneController.GetRuneName(rune)} ({m_runeCtrl.GetPropItemCount(rune.As<ItemRecord>().Id)})";
            entry.GetWidget<Label>("rune_attr")!.Text = RuneController.GetRuneLine(rune);
            entry.GetWidget<Button>("Close")!.SetListener(AskToInstall);
            entry.Object.SetListener(() => ChooseRune(entry, rune));
        });
        // The list may have been scrolled for another slot, and the rune chosen next is the first
        // one.
        ScrollView.At(list.Object)?.ResetPosition();
        // With an empty list the choice is cleared too, or a rune from the slot before could still
        // be installed.
        if (runes.Count > 0) ChooseRune(list[0], runes[0]);
        else ChooseRune(null, null);
    }

    private void ChooseRune(Widget? entry, ItemRow? rune)
    {
        (m_selectRune, initGo) = (rune, entry?.Object.FindSubObjectRecursive("rune_icon"));
        // Only the chosen entry shows its "Close" button, which is the one that installs. With no
        // entry it is hidden in every row.
        foreach (Widget other in xWidget<XList>("RuneList")!.children) other.Object.FindSubObjectRecursive("Close")!.SetActive(other == entry);
        xButton("GoInstall")!.IsInteractable = rune is not null;
        xButton("GoUninstall")!.IsInteractable = m_selectSlotRune is not null;
        UpdateAttrList();
    }

    /// <summary>What all runes give now, and what they will give with the chosen one in place of the present one.</summary>
    private void UpdateAttrList()
    {
        // The present rune's gains are taken off only when another is chosen to replace it.
        // Without a choice nothing is subtracted, and the list shows the plain totals.
        JsonTree replaced = (m_selectRune is null ? null : m_selectSlotRune?.GetSubJsonTree("n_cp")) ?? JsonTree.Empty;
        XList list = xWidget<XList>("AttrList")!;
        list.Fill([.. RuneController.GetChangeAddAttrList(RuneController.GetRuneTotalCp(m_hero), m_selectRune)], (row, pair) =>
        {
            (string name, (float now, float? rune)) = (pair.Key, pair.Value);
            // If all runes give 50 now, the present one 10 of it and the chosen one 25, the result
            // is 50 - 10 + 25 = 65. A property that the chosen rune lacks adds 0.
            float after = now - replaced.GetFloat(name) + (rune ?? 0);
            row.GetWidget<Label>("key_title")!.SetTextKey(name);
            row.GetWidget<Label>("value0")!.Text = Write(name, now);
            // The arrow and the second value appear only for a property that would change, so the
            // red chosen below for "not greater" is seen only for a loss.
            row.Object.FindSubObjectRecursive("arrow")!.SetActive(after != now);
            Label value = row.GetWidget<Label>("value1")!;
            value.Object.SetActive(after != now);
            value.Text = Write(name, after);
            value.TextColour = after > now ? XColorTable.quality_green : XColorTable.NameToColor("red");
        });
        ScrollView.At(list.Object)?.ResetPosition();

        // Adding and subtracting floats leaves tiny remainders. Rounding to three places turns
        // 0.30000001 into 0.3 before it is formatted.
        static string Write(string name, float value) => "+" + PropertyFormatMgr.FormatPropValue(name, MathF.Round(value, 3, MidpointRounding.ToEven));
    }

    /// <summary>The better rune uses up the one below it. That is no loss only where it goes on with the same property.</summary>
    private void AskToInstall()
    {
        if (m_selectRune?.As<ItemRecord>() is not { } rune) return;
        // An empty slot or a rune of the same sub_type is fitted without a question. With another
        // sub_type the present rune's property would be lost, so the player has to agree first.
        if (m_selectSlotRune is not { } present || present.GetString("sub_type") == rune.SubType) Install(rune);
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_rune_uses_up", RuneController.GetRuneName(present)), () => Install(rune), null);
    }

    private void Install(ItemRow rune)
    {
        // The slot is remembered before the request, so the icon flies to the slot that was meant
        // even if another is selected before the reply.
        SceneObject? slot = m_selectSlot;
        Ask("/rune/install", JsonTree.Create("hero_id", m_hero.Id, "slot_id", m_selectSlotIndex, "rune_id", rune.Id), () =>
        {
            UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("s_rune_install_tip", RuneController.GetRuneName(rune)) + " " + RuneController.GetRuneAddAttr(rune), "flow_tip", "", 0);
            // While it flies there, it is what can be taken out again.
            (m_selectRune, m_selectSlotRune) = (null, RuneController.GetHeroSlotRuneData(m_selectSlotIndex, m_hero));
            // The page is redrawn only after the landing, because filling the list again could
            // take away the icon from which the flight starts.
            PlayAnimation(initGo, slot, rune.Icon, () =>
            {
                PlayLightAnimation(slot);
                UpdateUI();
            });
        });
    }

    private void AskToUninstall()
    {
        if (m_selectSlotRune?.As<ItemRecord>() is not { } rune) return;
        string name = RuneController.GetRuneUninstallName(rune);
        // The price is part of the question, so the player sees the cost before anything is sent.
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_rune_uninstall_tip", name, name, m_runeCtrl.GetRuneUninstallNeedMoney(rune)),
            () => Ask("/rune/uninstall", JsonTree.Create("hero_id", m_hero.Id, "slot_id", m_selectSlotIndex), () =>
            {
                UIMgr.instance.ShowMessage(Localization.Get("s_rune_uninstall_tip_2", RuneController.GetRuneName(rune)) + " " + RuneController.GetRuneSubAttr(rune));
                // The choice is cleared before the redraw, so it does not start from a rune chosen
                // while the slot was still filled.
                m_selectRune = null;
                UpdateUI();
            }), null);
    }

    /// <summary>The rune flies from the list into its slot.</summary>
    private void PlayAnimation(SceneObject? from, SceneObject? to, string icon, Action landed)
    {
        SceneObject fly = xSubObject("fly")!;
        // Either end may be missing or destroyed by now. The flight is then left out, but landed
        // still has to run, since it lights the slot and redraws the page.
        if (!from.IsAlive() || !to.IsAlive())
        {
            landed();
            return;
        }
        fly.SetActive(true);
        fly.GetWidget<SpriteWidget>("normal_icon")!.SetSpriteName(icon);
        // The icon must stand at the start before the tween begins, as the tween is given only its
        // target.
        fly.Position = from.Position;
        Action<bool> end = WhileShown<bool>(_ =>
        {
            fly.SetActive(false);
            landed();
        });
        TweenPosition.Begin(fly, FlyTime, to.Position, isWorld: true).Finished = () => end(true);
    }

    private static void PlayLightAnimation(SceneObject? slot)
    {
        // A slot that is gone or has no "light" is left alone, because the glow is only
        // decoration.
        if (!slot.IsAlive() || slot.FindSubObjectRecursive("light") is not { } light) return;
        light.SetActive(true);
        // The tweens may have run to their end for an earlier rune, so they are started again from
        // the beginning.
        foreach (Tween tween in light.GetComponentsInChildren<Tween>()) tween.Restart();
    }
}
