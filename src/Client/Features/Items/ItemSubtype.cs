namespace Dravo.Client;

/// <summary>The sub-types of items that screens treat in their own way.</summary>
public static class ItemSubtype
{
    public const string exp = "1";
    public const string rand_box = "2";
    public const string special_box = "3";
    public const string exp_card = "8";
    public const string frag = "frag";
}
