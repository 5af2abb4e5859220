namespace Dravo.Client;

/// <summary>Whether this is a good moment to ask what the player thinks of the game.</summary>
[ActorComponent(41)]
public sealed class ReviewController : XActorBehaviour
{
    private PropController m_psCtrl = null!;

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
    }

    /// <summary>There is no shop here that would take a review, so nothing follows.</summary>
    public void CheckAskForReview(float delay) => Log.Info("check review:" + m_psCtrl.GetBool("review.ask_review"));

    /// <param name="code">"0" no, "1" later, "2" now.</param>
    public void AskReviewResult(string code)
    {
        Server.Ask("review/reviewResult", JsonTree.Create("select_result", code, "os", "android"));
        GlobalManager.instance.eventService.FireEvent("review", JsonTree.Create("result", code));
    }
}

public static partial class GroundComponentEx
{
    public static ReviewController? GetReviewController(this SceneObject o) => o.GetComponent<ReviewController>();
}
