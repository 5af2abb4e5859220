namespace Dravo.Client;

/// <summary>Kinds of item, as tables store them. ANY is only a question.</summary>
public enum ITEM_TYPE
{
    INVALID = 0, CONSUMABLE = 1, EQUIP = 2, MATERIAL = 3, HERO_MEMORY = 4, GEM = 6, RUNE = 7, FRAGMENT = 8, ANY = 100,
}
