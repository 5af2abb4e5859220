namespace Dravo.Server.Features;

/// <summary>The look in every few minutes, by which a client hears of what happened without it.</summary>
internal sealed class Sync : Module
{
    [Endpoint("sync/slowSync")]
    private void Answer(PlayerCall call)
    {
        JsonTree news = new JsonTree();
        foreach (Module module in World.Endpoints.Modules) module.LookIn(call, news);
        call.Reply["sync"] = news;
        // Games of an earlier version send no packs with each request, and ask here whether the server has got other tables meanwhile.
        if (call.Body.GetString("tables") is { Length: > 0 } tables && !World.Packs.Holds(tables)) call.Reply["has_new_tables"] = true;
        if (!call.Body.Has("global_data_version_info.nation")) return;
        RequestBody known = call.Body.GetSubJsonTree("global_data_version_info.nation");
        JsonTree changed = new JsonTree();
        foreach (JsonTree nation in World.Nations.All)
            if (known.GetInt(nation.GetString("uid"), -1) != nation.GetInt("version", 0)) changed[nation.GetString("uid")] = nation;
        foreach (string gone in known.Keys.Except(World.Nations.All.Select(static nation => nation.GetString("uid")))) changed[gone] = null;
        if (!changed.IsEmpty()) call.Reply["global_data"] = Trees.Of(("nation", changed));
    }

    [Endpoint("node/ping")]
    private Task Ping(OpenCall call) => Task.CompletedTask;
}
