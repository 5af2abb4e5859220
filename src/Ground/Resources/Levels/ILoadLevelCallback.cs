namespace Dravo.Client;

/// <summary>A state that has a level loaded and fills it before the loading screen goes.</summary>
public interface ILoadLevelCallback
{
    /// <summary>Fills the level while the loading screen shows how far it is.</summary>
    IEnumerator StartLoad(string name, JsonTree ps)
    {
        yield break;
    }

    float GetLoadProgress() => 0;

    /// <summary>The level stands; the loading screen goes after this.</summary>
    IEnumerator OnLoadOver(string name, JsonTree ps);
}
