namespace Dravo.Server.Content;

/// <summary>The configuration from which a client learns where its servers are. This server is its only region.</summary>
internal static class ServerConfiguration
{
    /// <summary>The channel that clients of this server belong to.</summary>
    public const string Channel = "local";

    // Everybody can read what is published, so it is only what a client asks for by name. Keys of the server's own stay here by themselves.
    public static readonly IReadOnlySet<string> OfClients = new HashSet<string>
    {
        "ad", "alipay2_gateway", "alipay_gateway", "app_id", "auto_enter_game", "bind_qarvo_account_tip", "cipher_iv", "cipher_key", "copyright",
        "customized_main_activity", "debug", "down_url", "edition_guide_res_path", "edition_hide_hero_ids", "facebook", "facebookAppID",
        "facebookClientToken", "facebook_proxy_app_id", "google_client_id", "google_pay_test_mode", "google_play_referer", "google_public_key",
        "has_translator", "hide_guest_login", "hide_ids", "hide_logo", "login_platform", "login_platform_list", "logout", "mailto",
        "more_pay_options", "not_support_langs", "notice_url", "one_zone_package", "own_world", "pay_cb_url", "pay_page", "pay_platform", "paypal_pay_page",
        "publish_copyright", "publisher_name", "recharge_shop_id", "secret_key", "shop_debug", "show_advice", "show_exit_game_ui",
        "show_guest_login", "show_qarvo_bind_account", "show_select_lang", "show_switch_account_ui", "social_system", "store_page",
        "sub_publisher_name", "support_facebook_invite", "support_invitation_codes", "support_langs", "support_url", "switch_account",
        "test_devices", "test_uids", "update_price", "welmo_pay_page", "wx_pay_cb_url", "wx_pay_page", "yellow_diamond_aid",
        "yellow_diamond_pay_url",
    };

    // Built into a client and never sent.
    private static readonly string[] s_private = ["cipher_key", "cipher_iv"];

    private const string OwnAddress = "{server}";

    /// <summary>Addresses of this server are written without its own, which nobody knows beforehand.</summary>
    public static string Fill(string text, string url) => text.Replace(OwnAddress, url);

    public static JsonTree For(string url, JsonTree settings, bool withKey)
    {
        JsonTree configuration = new JsonTree();
        foreach ((string key, object? value) in settings)
            if (OfClients.Contains(key) && (withKey || !s_private.Contains(key))) configuration[key] = value is string text ? Fill(text, url) : value;

        JsonTree region = new JsonTree();
        if (settings["region"] is JsonTree common) region.Replace(common);
        region["server_url"] = url;
        region["down_url"] = $"{url}/{Http.Site.PackFolder}";
        region["server_update_url"] = $"{url}/{Http.Site.UpdateFolder}";
        region["gateway"] = Trees.Of(("urls", new List<string> { $"ws{url["http".Length..]}/{Http.Site.GatewayPath}" }));
        configuration["regions"] = Trees.Of((Channel, new List<object?> { region }));
        return configuration;
    }
}
