namespace Dravo.Client;

/// <summary>A component that can't live half built: when its start fails, its whole object goes.</summary>
public abstract class XObjectBehaviour : Component
{
    public virtual void OnStart() { }

    protected sealed override void OnStarted()
    {
        try
        {
            OnStart();
        }
        catch (Exception e)
        {
            Log.Exception(e);
            Object.Destroy();
        }
    }
}
