namespace Dravo.Server.Features;

/// <summary>Which lessons of the guide a player has finished.</summary>
internal sealed class Guide : Module
{
    private const int LongestId = 40;

    /// <summary>Many more than there are lessons.</summary>
    private const int MostLessons = 500;

    public override void Prepare(PlayerWriter player) => player.SetMissing("guide", new JsonTree());

    [Endpoint("guide/setFinishFlag")]
    private void Finish(PlayerCall call)
    {
        string id = call.Body.GetString("type_id");
        Refusal.Unless(id.Length is > 0 and <= LongestId && id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-'), "s_error_input");
        call.Player.MakeRoom("guide", id, MostLessons);
        call.Player.Set($"guide.{id}", true);
    }
}
