namespace Dravo.Server.Features;

/// <summary>Data that belongs to no single player; so far the list of nations.</summary>
internal sealed class Nations : Module
{
    [Endpoint("globalDataMgr/getAllDataList")]
    private Task SendAll(OpenCall call)
    {
        call.Reply["data"] = call.Body.GetString("data_type") == "global"
            ? Trees.Of(("nation", World.Nations.All.ToList()))
            : new JsonTree();
        return Task.CompletedTask;
    }

    [Endpoint("nationMgr/isCanEnterNation")]
    private Task CheckOpen(OpenCall call)
    {
        if (World.Nations.WhyClosed(call.Body.GetString("nation_id")) is { } reason) throw new Refusal(reason);
        return Task.CompletedTask;
    }
}
