namespace Dravo.Client;

/// <summary>Daily tasks and achievements. No tasks are given out yet.</summary>
[ActorComponent(21)]
public sealed class TaskController : XActorBehaviour
{
    public bool IsTaskOpen(string task_type) => false;

    public void IncTaskProgress(string task_type, JsonTree? ps) { }

    public JsonTree? GetTask(string task_type) => null;
}

public static partial class SceneObjectComponentEx
{
    public static TaskController? GetTaskController(this SceneObject o) => o.GetComponent<TaskController>();
}
