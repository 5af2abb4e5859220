namespace Dravo.Rules;

/// <summary>A wish of the team: what sort of heroes it lacks.</summary>
[Table("formation_req")]
public sealed class FormationReqRow : TableRow
{
    public JsonTree? ReqGender => Tree.GetSubJsonTree("req_gender");
    public JsonTree? ReqTalent => Tree.GetSubJsonTree("req_talent");
    public JsonTree? ReqElement => Tree.GetSubJsonTree("req_element");
    public string Desc => Tree.GetString("desc");
}
