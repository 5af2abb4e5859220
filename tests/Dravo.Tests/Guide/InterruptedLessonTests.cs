/*
 * Plays the first lessons in many short sessions, each a new GameDriver on the same server and
 * device, until every lesson in s_lessons is noted as learnt. The test registers the account and
 * creates the role once, then calls PlayUntilSomethingNew again and again. _seen lives as long as
 * the test, so each session gets past what earlier ones have met and closes at the first new
 * thing.
 */
using Dravo.Server;

namespace Dravo.Tests.Guide;

/// <summary>A new player whose evening is short: he closes the game at whatever the hand shows him for the first time.</summary>
[Collection("client"), TakesLong]
public sealed class InterruptedLessonTests : IDisposable
{
    private const int MostStarts = 60;

    private static readonly string[] s_lessons = ["battle", "rage", "skill", "invitation", "quest"];

    private readonly GameServer _server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, IsHurried = true });
    private readonly Device _device = new();
    private readonly HashSet<string> _seen = [];

    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    public void Dispose() => _server.Dispose();

    [Fact]
    public void At_the_next_start_the_hand_leads_him_on_until_he_has_learnt_everything()
    {
        using (GameDriver game = new GameDriver(_server, _device))
        {
            game.ReachLogin();
            game.Click("PlatformLoginUI", "switch_account");
            game.Register("rowan", "porridge");
            game.ReadStory();
            game.CreateRole("Rowan");
        }
        int starts = 0;
        while (!PlayUntilSomethingNew()) Assert.True(++starts < MostStarts, string.Join(", ", _seen));
    }

    /// <returns>He has learnt everything.</returns>
    private bool PlayUntilSomethingNew()
    {
        using GameDriver game = new GameDriver(_server, _device);
        game.ReachLogin();
        GuideManager.instance.isMuted = false;
        game.LogIn("rowan", "porridge");
        bool isClosing = false;
        Routine play = game.Root.StartRoutine(new GuidedPlayer(Look).Play(static () => s_lessons.All(static lesson => Player.GetBool("guide.first_" + lesson))));
        while (!play.IsDone && !isClosing) game.Step();
        return play.IsDone;

        System.Collections.IEnumerator Look(string what)
        {
            // Add is true only for something not seen before. The wait of one frame matters: the
            // loop above sees isClosing and leaves before the press is done, so the game closes
            // with the hand still pointing.
            isClosing = _seen.Add(what);
            yield return null;
        }
    }
}
