/*
 * Collects a name, a password and four facts about an existing castle, and hands them to
 * RequestAccount in one request once no field is empty, leaving it to the server to judge whether
 * the facts fit.
 */
namespace Dravo.Client;

/// <summary>Gives a castle from before the accounts one of its own. Its lord proves to know it well.</summary>
[Screen("QarvoBindActorUI")]
public sealed class UIQarvoBindActor : UIQarvo
{
    /// <summary>
    /// The order here is the order of complaints: with "id" and "exp" both empty, the player hears
    /// of the id first, and of the exp only at the next try.
    /// </summary>
    private static readonly (string Field, string Name)[] s_proofs =
        [("actorName", "s_actor_name"), ("id", "s_actor_id"), ("level", "s_level"), ("exp", "s_exp")];

    public static void Show() => UIMgr.instance.ShowUI("QarvoBindActorUI");

    public override void OnStart()
    {
        base.OnStart();
        SubmitWith("bind");
        xButton("bind").SetListener(Bind);
    }

    private void Bind()
    {
        if (!HasNameAndPassword(Input("username"), Input("password"))) return;
        foreach ((string field, string name) in s_proofs)
        {
            if (Input(field).Length > 0) continue;
            UIMgr.instance.ShowMessage(Localization.Get("s_fields_can_not_empty", Localization.Get(name)));
            return;
        }
        RequestAccount("checkBindQarvoAccount", JsonTree.Create("id", Input("id"), "name", Input("actorName"), "level", Input("level"),
            "exp", Input("exp"), "username", Input("username"), "password", Input("password")));
    }
}
