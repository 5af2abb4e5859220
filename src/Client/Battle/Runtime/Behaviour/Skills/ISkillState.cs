/*
 * Gives the preparing and the striking states of a skill a common way to tell its ID.
 */
namespace Dravo.Client;

public interface ISkillPrepareState
{
    string skillID { get; }
}

public interface ISkillExecuteState
{
    string skillID { get; }
}
