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
        Refusal.Unless(World.Nations.IsOpen(call.Body.GetString("nation_id")), "s_btn_full_nation");
        return Task.CompletedTask;
    }
}
