namespace Dravo.Engine.Figures;

/// <summary>A named place on a bone where effects, bars, weapons or riders are fixed.</summary>
public sealed record AttachPoint(Bone Bone, Vector3 Offset)
{
    /// <summary>Above the head; does not nod with it. For health bars and names.</summary>
    public const string Top = "Attach_Top";

    /// <summary>Front of the chest, where blows land.</summary>
    public const string HitPoint = "Attach_HitPoint";

    /// <summary>On the ground between the feet.</summary>
    public const string Bottom = "Attach_Bottom";

    /// <summary>Middle of the body.</summary>
    public const string Center = "Attach_Center";

    public const string MainHand = "Attach_MainHand";

    public const string SecondHand = "Attach_SecondHand";

    /// <summary>Far end of the weapon: start of a trail or a spell.</summary>
    public const string WeaponTip = "Attach_WeaponTip";

    /// <summary>Ends of what the two hands hold.</summary>
    public const string Weapon1 = "AP_WCP_1", Weapon2 = "AP_WCP_2";

    /// <summary>Back and belt.</summary>
    public const string Body1 = "AP_BCP_1", Body2 = "AP_BCP_2";

    /// <summary>The seat of a mount.</summary>
    public const string RideOn = "Ride_On";
}
