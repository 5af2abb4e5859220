/*
 * Covers gravestones and chests, the objects a fight leaves behind. Gravestones are made by the
 * battle, which keeps a limited number; chests come from ObjectBuilder, open by tap or by
 * themselves, and then vanish. Objects are used again, so the chest test also checks that a
 * returning one is closed and runs its new callback.
 */
namespace Dravo.Tests.Battle;

/// <summary>What fights leave on the ground.</summary>
[Collection("client")]
public sealed class LeavingsTests
{
    [Fact]
    public void A_gravestone_stands_on_the_ground_and_there_are_only_so_many()
    {
        using Field field = new();
        // Asked for one unit above the ground, the stone still ends at height 0.
        SceneObject first = field.Battle.CreateCorpse(field.Cell(0, 3) + Vector3.UnitY)!;
        Assert.Equal((0f, true), (first.Position.Y, first.IsCorpse()));
        Assert.Equal("mubei_body", Assert.Single(first.Children).Name);
        Assert.Null(field.Battle.CreateCorpse(new Vector3(5000, 0, 0)));

        // With the first stone these make eleven. The list stays at ten, and the oldest is the one
        // switched off.
        for (int i = 0; i < 10; i++) field.Battle.CreateCorpse(field.Cell(0, i));
        Assert.Equal(10, field.Battle.GetCorpseList.Count);
        Assert.False(first.ActiveSelf);
    }

    [Fact]
    public void A_chest_opens_once_after_a_moment_or_when_it_is_tapped()
    {
        using Field field = new();
        int opened = 0;
        SceneObject chest = ObjectBuilder.CreateBox(Vector3.UnitX, Quaternion.Identity, ObjectBuilder.ITEM_BOX_RES, new JsonTree(), () => opened++)!;
        SceneObject money = ObjectBuilder.CreateMoneyBox(Vector3.UnitZ, Quaternion.Identity, ObjectBuilder.MONEY_BOX_RES, 50, () => opened++)!;
        money.SendMessage("OnClick");
        Assert.Equal(1, opened);
        Assert.True(money.Find("money_box_3")!.ActiveSelf);

        // The tapped money box adds nothing more when its own moment comes; only the untapped
        // chest raises the count to 2.
        field.Game.Run(2.6f);
        Assert.Equal(2, opened);
        Assert.True(chest.GetComponent<FCMain>()!.IsOpened());
        // An open lid stands behind the chest.
        Assert.True(chest.Find("Lid")!.TransformPoint(Vector3.UnitZ).Y > 0.9f);
        // What was inside hovers above it, and is gone before the chest comes back.
        Assert.True(chest.GetComponent<FCProp>()!.m_PropSceneObject!.Position.Y > 0.9f);
        field.Game.Run(3);
        Assert.False(chest.ActiveSelf || money.ActiveSelf);
        Assert.Null(chest.GetComponent<FCProp>()!.m_PropSceneObject);

        SceneObject again = ObjectBuilder.CreateMoneyBox(Vector3.UnitZ, Quaternion.Identity, ObjectBuilder.MONEY_BOX_RES, 50, null)!;
        Assert.Same(money, again);
        Assert.False(again.Find("money_box_3")!.ActiveSelf);
        // Who taps the next chest at once gets what is in it.
        SceneObject next = ObjectBuilder.CreateBox(Vector3.UnitX, Quaternion.Identity, ObjectBuilder.ITEM_BOX_RES, new JsonTree(), () => opened++)!;
        Assert.Same(chest, next);
        // The count rises by exactly one, so the callback from the chest's earlier use is not run
        // again.
        next.SendMessage("OnClick");
        Assert.Equal(3, opened);
    }
}
