namespace Dravo.Client;

/// <summary>What an attack needs to know. The attack copies the lists and never changes the trees.</summary>
public struct AttackContext
{
    public string attackerUID;
    public string attackerID;
    public SceneObject? attacker;
    public int attackerLevel;
    public JsonTree attacker_cp;
    public SkillRecord skillProp;
    public DAMAGE_TYPE damageType;
    public string camp;
    public int extraAttack;
    public List<SceneObject> targets;
    public List<Vector3> spots;
    public Vector3 areaFront;
    public Vector3 areaCenter;
    public Vector3 areaFar;
}
