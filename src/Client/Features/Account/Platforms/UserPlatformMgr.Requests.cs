namespace Dravo.Client;

/// <summary>What servers are told about this client, and the requests that carry it.</summary>
public sealed partial class UserPlatformMgr
{
    public static void FillClientContext(JsonTree msg)
    {
        Device device = World.Current.Device;
        msg.SetString("channel", ResourceManager.clientConfig.GetString("channel"));
        msg.SetString("publisher", instance.publisherName);
        msg.SetString("client_ver", VersionNo.core_version_string);
        msg.SetString("recharge_shop_id", instance.curRechargeShopID);
        msg.SetString("language", LocalizationMgr.language);
        msg.SetString("os_lang", LocalizationMgr.os_lang);
        msg.SetInt("utc_offset", (int)World.Current.Clock.UtcOffset.TotalMinutes);
        msg.SetString("device_model", device.Model);
        msg.SetString("device_id", device.Id);
        msg.SetInt("shader_level", device.ShaderLevel);
        msg.SetString("gpu_api_version", device.GraphicsApi);
        msg.SetString("os", device.SystemName);
        msg.SetString("os2", device.SystemText);
        msg.SetString("package", device.PackageId);
        msg.SetString("referer", device.Store.GetText("referer"));
        msg.SetInt("m", device.MemoryMegabytes);
        msg.SetInt("rtt", GlobalManager.requestMgr.rtt);
    }

    public void ReportDeviceStart()
    {
        JsonTree body = new JsonTree();
        FillClientContext(body);
        // Without a server the start-up itself complains; a second box for a mere report helps nobody.
        Server.Ask("/userMgr/device_start", body, AskOptions.Silent | AskOptions.Once);
    }

    /// <summary>Makes a role; the callback gets the record that enters the world with it.</summary>
    public void NewRole(RoleCreateContext cxt, XUIEventCallback cb)
    {
        JsonTree body = GlobalManager.instance.userInfo.Clone();
        FillClientContext(body);
        body.SetString("nation_id", cxt.nation_id);
        body.SetString("name", cxt.name);
        body.SetString("head_id", cxt.head_id);
        body.SetString("master_hero", cxt.master_hero);
        Server.Ask("/userMgr/newRole", body, reply =>
        {
            body.SetString("uid", reply.GetString("actor_uid"));
            body.SetString("account_uid", reply.GetString("account_uid"));
            cb.Callback(body);
        });
    }
}

/// <summary>What a new role begins with.</summary>
/// <param name="nation_id">The server.</param>
/// <param name="head_id">The portrait.</param>
/// <param name="master_hero">The leading hero.</param>
public readonly record struct RoleCreateContext(string nation_id, string name, string head_id, string master_hero);
