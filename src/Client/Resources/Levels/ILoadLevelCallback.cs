namespace Dravo.Client;

/// <summary>A state that has a level loaded and fills it before the loading screen goes.</summary>
public interface ILoadLevelCallback
{
    IEnumerator StartLoad(string name, JsonTree ps);
    float GetLoadProgress();
    IEnumerator OnLoadOver(string name, JsonTree ps);
}
